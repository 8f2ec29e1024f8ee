namespace Kel;

/// <summary>Buttons that say whether they can be used, and red dots on the way to them.</summary>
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

    /// <summary>
    /// Shows a red dot while that is so: on a tab, a row or whatever else leads to something that can be done. The question is asked again
    /// and again, as that of <see cref="Offer(SceneObject, Func{Readiness}, Vector3?, Label?)"/> is.
    /// </summary>
    public static void ShowDotWhile(this SceneObject marked, Func<bool> question, Vector3 place) =>
        marked.GetOrAdd<FollowsDot>().Follow(question, place);

    /// <inheritdoc cref="ShowDotWhile(SceneObject, Func{bool}, Vector3)"/>
    public static void ShowDotWhile(this Component marked, Func<bool> question, Vector3 place) => marked.Object.ShowDotWhile(question, place);
}
