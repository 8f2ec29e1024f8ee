namespace Kel;

/// <summary>Buttons that say whether they can be used.</summary>
internal static class ReadyButtons
{
    /// <summary>While it is not ready the button is grey, and a click does nothing but tell why.</summary>
    public static void Offer(this SceneObject button, Readiness readiness)
    {
        button.Get<FollowsReadiness>()?.Question = null;
        button.Apply(readiness);
    }

    /// <summary>
    /// The same for an answer that depends on what the player holds, or on the server's flags: it is
    /// asked for again after each change.
    /// </summary>
    /// <param name="dot">Where a red dot stands while the button is ready.</param>
    public static void Offer(this SceneObject button, Func<Readiness> question, Vector3? dot = null)
    {
        FollowsReadiness follower = button.GetOrAdd<FollowsReadiness>();
        follower.Question = question;
        follower.Dot = dot;
        follower.Ask();
    }

    /// <inheritdoc cref="Offer(SceneObject, Readiness)"/>
    public static void Offer(this Component button, Readiness readiness) => button.Object.Offer(readiness);

    /// <inheritdoc cref="Offer(SceneObject, Func{Readiness}, Vector3?)"/>
    public static void Offer(this Component button, Func<Readiness> question, Vector3? dot = null) =>
        button.Object.Offer(question, dot);

    /// <summary>Only the look: the window still gets the clicks, as where it offers to buy what is missing.</summary>
    public static void ShowReady(this SceneObject button, Readiness readiness) =>
        button.Get<Widget>()!.Grey = !readiness.IsReady;

    internal static void Apply(this SceneObject button, Readiness readiness)
    {
        button.ShowReady(readiness);
        button.Get<UIEventSend>()!.Readiness = readiness;
    }
}
