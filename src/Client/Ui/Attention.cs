namespace Kel;

/// <summary>What comes onto the screen unasked, from the most patient to the most pressing.</summary>
public enum Urgency
{
    /// <summary>Nothing waits for it.</summary>
    None,

    /// <summary>What the player has gained: strength, an achievement or a title.</summary>
    Banner,

    /// <summary>The offer of an item.</summary>
    Offer,

    /// <summary>A remark from the side.</summary>
    Aside,

    /// <summary>What another player asks, who waits for a hand that is free.</summary>
    Request,
    Guide,

    /// <summary>Something newly obtained, on a screen of its own.</summary>
    Prize,
    Showcase,

    /// <summary>A result, a question, a roll, a ready check or a death.</summary>
    Decision,

    /// <summary>A film, a talk, the greeting or the loading screen.</summary>
    Story,
}

/// <summary>A finished quest sets off several of them at once. They take turns, so that none covers another.</summary>
public static class Attention
{
    private const float PatienceWithWriters = 40;

    /// <summary>
    /// Something more pressing has the screen. Nothing up to a guide is worth a look in a battle, or begins
    /// just before a new function is announced.
    /// </summary>
    /// <param name="window">Needn't wait for a guide that points into it.</param>
    public static bool IsTakenFrom(Urgency urgency, SceneObject? window = null) =>
        UIManager.Instance.IsShownAbove(urgency, window)
        || (urgency < Urgency.Story && (TimeLineManager.Instance.PlayStartMovie || WindowLoading.Instance is { Object.ActiveSelf: true }))
        || (urgency <= Urgency.Guide && WindowMain.Instance is { IsInBattle: true })
        || (urgency <= Urgency.Guide && DataManager.Instance.IsUnlocking)
        || (urgency == Urgency.Banner && FightsByHand)
        || (urgency == Urgency.Request && IsHandTaken);

    /// <summary>The same, or the player is in some window: for what belongs to the main screen.</summary>
    public static bool IsMainScreenTakenFrom(Urgency urgency, SceneObject? window = null) =>
        IsTakenFrom(urgency, window) || (UIManager.Instance.IsMainScreenCovered && WindowNoviceGuide.Instance?.PointsInto(window) != true);

    /// <summary>
    /// There is time for a question that comes from others: it takes the keys, with which the player may be fighting or writing.
    /// </summary>
    public static bool HasHandFree => HasHandFreeAfter(0);

    /// <summary>The same for a question that has waited so many seconds. An invitation runs out behind a letter without a pause.</summary>
    public static bool HasHandFreeAfter(float wait) =>
        !IsTakenFrom(Urgency.Aside) && !(wait < PatienceWithWriters ? IsHandTaken : FightsByHand);

    private static bool IsHandTaken => FightsByHand || TextInput.IsWriting;

    // A banner lies where the opponent stands.
    private static bool FightsByHand =>
        Player.MainPlayer is { FightStatus: PersonBaseStatus.Fight, IsOnHook: false };
}
