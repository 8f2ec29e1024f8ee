namespace Kel;

/// <summary>The strip at the bottom of the main screen, where the chat makes room for the heroes' buttons.</summary>
public sealed class UIHeroAndChat : UIController
{
    public const int HeroFunction = 201;

    private MainChatUI mc => field ??= Find<MainChatUI>("UIChat");
    internal float ChatSurplus => mc.Surplus;

    private UIHeroBtnList Heroes => field ??= Find<UIHeroBtnList>("Heroes/UIHeroBtnList");

    /// <summary>The heroes' buttons are shown, and the chat is collapsed.</summary>
    public bool IsOpen
    {
        get;
        set
        {
            field = value;
            TryInit();
            mc.OpenPanel(collapse: value);
            Find("Heroes").SetActiveScale(value);
        }
    } = true;

    /// <summary>The opening film has yet to lend its hero, and covers the heroes' buttons.</summary>
    public bool IsNewPlayer
    {
        get;
        set
        {
            field = value;
            TryInit();
            Heroes.ShowBlock(value);
        }
    }

    private static bool HasHeroes => DataManager.Instance.FunctionCanUse(HeroFunction) || TimeLineManager.Instance.IsInOpeningFilm;

    /// <summary>The heroes may have been unlocked.</summary>
    public void FollowUnlock()
    {
        if (IsOpen != HasHeroes) IsOpen = HasHeroes;
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        IsOpen = HasHeroes;
        mc.Open();
        Heroes.Open();
    }

    public override void Clear() => IsNewPlayer = false;
}
