namespace Kel;

/// <summary>What comes onto the screen unasked, from the most patient to the most pressing.</summary>
public enum Urgency
{
    Banner,

    /// <summary>The offer of an item.</summary>
    Offer,

    /// <summary>A remark from the side, or a new title.</summary>
    Aside,
    Guide,

    /// <summary>Something newly obtained, on a screen of its own.</summary>
    Prize,
    Showcase,

    /// <summary>A film, a talk, the greeting or the loading screen.</summary>
    Story,
}

/// <summary>A finished quest sets off several of them at once. They take turns, so that none covers another.</summary>
public static class Attention
{
    private static readonly UI_ID_ENUM[] Stories = [UI_ID_ENUM.UI_QuestTalk, UI_ID_ENUM.UINPCTalk, UI_ID_ENUM.UI_FirstGame];
    private static readonly UI_ID_ENUM[] Prizes = [UI_ID_ENUM.UI_Exhibition, UI_ID_ENUM.UIShowGainGoods, UI_ID_ENUM.UIMarriagePopUp];

    public static bool IsPrizeShown => Array.Exists(Prizes, IsShown);

    /// <summary>Something more pressing has the screen.</summary>
    /// <param name="window">Needn't wait for a guide that points into it.</param>
    public static bool IsTakenFrom(Urgency urgency, SceneObject? window = null) =>
        (urgency < Urgency.Story && (TimeLineManager.Instance.PlayStartMovie || WindowLoading.Instance is { Object.ActiveSelf: true } || Array.Exists(Stories, IsShown)))
        || (urgency < Urgency.Showcase && IsShown(UI_ID_ENUM.UINewFunction))
        || (urgency == Urgency.Guide && DataManager.Instance.IsUnlocking)
        || (urgency < Urgency.Prize && IsPrizeShown)
        || (urgency < Urgency.Guide && WindowNoviceGuide.Instance is { Step: not null } guide && !guide.PointsInto(window))
        || (urgency < Urgency.Aside && IsShown(UI_ID_ENUM.UI_GetTitle))
        || (urgency < Urgency.Offer && UITriggerCase.Instance is { IsSpeaking: true });

    /// <summary>The same, or the player is in some window: for what belongs to the main screen.</summary>
    public static bool IsMainScreenTakenFrom(Urgency urgency, SceneObject? window = null) =>
        IsTakenFrom(urgency, window) || (UIManager.Instance.IsMainScreenCovered && WindowNoviceGuide.Instance?.PointsInto(window) != true);

    private static bool IsShown(UI_ID_ENUM window) => UIManager.Instance.GetActiveWindow(window) is { Object.IsShown: true };
}
