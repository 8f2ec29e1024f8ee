namespace Kel;

/// <summary>The strip at the bottom of the main screen, where the chat makes room for the heroes' buttons.</summary>
public sealed class UIHeroAndChat : UIController
{
    public const int HeroFunction = 201;

    private MainChatUI mc = null!; // bound in Init

    /// <summary>The heroes' buttons are shown, and the chat is collapsed.</summary>
    public bool IsOpen
    {
        get;
        set
        {
            field = value;
            TryInit();
            mc.OpenPanel(collapse: value);
        }
    } = true;

    /// <summary>The opening film has lent its hero.</summary>
    // LATER(heroes): setting it shows the blocking layer of UIHeroBtnList exactly when it is true
    public bool IsNewPlayer { get; set; }

    public override bool Init()
    {
        mc = Find<MainChatUI>("UIChat");
        return base.Init();
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        IsOpen = DataManager.Instance.FunctionCanUse(HeroFunction) || TimeLineManager.Instance is { CurItem: not null, IsInOpeningFilm: true };
        mc.Open();
        // LATER(heroes): UIHeroBtnList._Open()
    }

    public override void Clear() => IsNewPlayer = false;
}
