namespace Kel;

/// <summary>Buttons that say whether they can be used.</summary>
internal static class ReadyButtons
{
    /// <summary>
    /// While it isn't ready the button is grey, and a click does nothing but tell why. The question is asked again and again, so whatever
    /// it depends on, it must read anew: from its manager or the window, not from what was true when the button was drawn.
    /// </summary>
    /// <param name="dot">Where a red dot stands while the button is ready.</param>
    /// <param name="caption">Says the reason, in place of what the button does.</param>
    public static void Offer(this SceneObject button, Func<Readiness> question, Vector3? dot = null, Label? caption = null) =>
        button.GetOrAdd<FollowsReadiness>().Follow(question, dot, caption);

    /// <inheritdoc cref="Offer(SceneObject, Func{Readiness}, Vector3?, Label?)"/>
    public static void Offer(this Component button, Func<Readiness> question, Vector3? dot = null, Label? caption = null) =>
        button.Object.Offer(question, dot, caption);
}
