namespace Kel;

/// <summary>
/// The frame round the six tabs, of which it shows one. It is opened by <see cref="UIManager.OpenForgeUI"/>.
/// </summary>
public sealed class UIForge : Window
{
    // As the panels, in the order of EForgeType.
    private static readonly string[] TabButtons = ["rstrongBtn", "rinlayBtn", "rrecastBtn", "rupStarBtn", "bloodstoneBtn", "rsuitBtn"];

    private static readonly EForgeType[] ClosingOrder =
        [
            EForgeType.EFT_STRENGTHEN,
            EForgeType.EFT_UPSTAR,
            EForgeType.EFT_RECAST,
            EForgeType.EFT_SUIT,
            EForgeType.EFT_INLAY,
            EForgeType.EFT_BLOODSTONE,
        ];

    private Window[] Panels => field ??=
    [
        Find<Window>("UI_strong"),
        Find<Window>("UI_inlay"),
        Find<Window>("UI_recast"),
        Find<Window>("UI_upStar"),
        Find<Window>("UI_bloodstone"),
        Find<Window>("UI_Suit"),
    ];

    private GridLayout switchPanel => field ??= Find<GridLayout>("switchPanel");

    public EForgeType fType { get; private set; }

    /// <summary>The slot that the strengthen tab starts with.</summary>
    public int equipPos { get; private set; } = (int)EquipPos.WEAPON;

    public override bool Init()
    {
        foreach (Window panel in Panels) panel.SetActiveScale(false);
        return base.Init();
    }

    /// <param name="args">The tab and the slot; without them, those of the last time.</param>
    public override void Open(params object?[] args)
    {
        base.Open(args);
        if (args is [_, int slot, ..]) equipPos = slot;
        ForgeLook.ShowCurrencies(this, UI_ID_ENUM.UI_Forge);

        // A link may arrive while the window shows another tab.
        if (args is [EForgeType type, ..] && type != fType)
        {
            HideChildUI();
            fType = type;
        }

        SwitchUI(fType);
        switchPanel.Arrange();
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        UIManager.Instance.HideCurrencyUI();
        foreach (EForgeType tab in ClosingOrder) Panels[(int)tab].Close(showLastWindow: false);
        base.Close(showLastWindow, hideBySelf);
    }

    public override void Clear()
    {
        fType = EForgeType.EFT_STRENGTHEN;
        equipPos = (int)EquipPos.WEAPON;
    }

    public void SwitchUI(EForgeType type)
    {
        if (type != fType) HideChildUI();
        if (!Enum.IsDefined(type)) return;

        Window panel = Panels[(int)type];
        panel.Open();
        (panel as UIStrong)?.SetSelectItem(equipPos);
        fType = type;
        switchPanel.Find(TabButtons[(int)type]).Choose();
    }

    public void HideChildUI() => Panels.ElementAtOrDefault((int)fType)?.Close();

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name is "Btn_Close" or "Btn_Back") Close();
        if (name == "Btn_Back") WindowMain.Instance?.SetSubPanelActive(true, MainSubPanel.UIFountionBtnList);
        if (Array.IndexOf(TabButtons, name) is var index and >= 0) SwitchUI((EForgeType)index);
    }
}
