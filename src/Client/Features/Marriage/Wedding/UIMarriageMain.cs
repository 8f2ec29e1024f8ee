namespace Kel;

/// <summary>The matchmaker's window: one of five pages, which lead to one another.</summary>
public sealed class UIMarriageMain : WindowSingleton<UIMarriageMain>
{
    // As the pages, in the order of their enumeration.
    private static readonly string[] Titles = ["yinyuan", "xijieliangyuan", "woyaotiqin", "yuyuehunli", "jiechuguanxi"];

    private Sprite SpTitle => field ??= Find<Sprite>("Sp_Title");
    private UIController[] _pages = [];

    public MarriageUiType currentUiType { get; private set; }

    public override bool Init()
    {
        _pages =
        [
            Find<UIMarriageOption>("Option"),
            Find<UIMarryFlow>("MarryFlow"),
            Find<UIProposal>("Proposal"),
            Find<UIOrderWedding>("OrderWedding"),
            Find<UIDivorce>("Divorce"),
        ];
        return base.Init();
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        if (args is [MarriageUiType page, ..]) FoodOfLoveManager.Instance.defaultMarriageUiType = page;
        currentUiType = MarriageUiType.NULL;
        SwitchUI(FoodOfLoveManager.Instance.defaultMarriageUiType);
    }

    /// <summary>The window's page stops listening too, or a late answer would act on a window that is gone.</summary>
    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        _pages.TurnTo(null);
        base.Close(showLastWindow, hideBySelf);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Btn_Close") Close();
    }

    public void SwitchUI(MarriageUiType uiType)
    {
        if (uiType == currentUiType) return;

        currentUiType = uiType;
        if (!Enum.IsDefined(uiType)) return;

        int index = Math.Max(0, uiType - MarriageUiType.MARRIAGEOPTION);
        _pages.TurnTo(_pages[index]);
        SpTitle.ShowFitted(Titles[index]);
    }
}

/// <summary>A page of the marriage window.</summary>
public abstract class MarriagePage : UIController
{
    protected UIMarriageMain TuiMarriageMain => field ??= Object.Parent!.Get<UIMarriageMain>()!;
}
