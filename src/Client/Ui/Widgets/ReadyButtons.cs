namespace Kel;

/// <summary>Buttons that say whether they can be used.</summary>
internal static class ReadyButtons
{
    /// <summary>While it is not ready the button is grey, and a click does nothing but tell why.</summary>
    public static void Offer(this SceneObject button, Readiness readiness)
    {
        button.ShowReady(readiness);
        button.Get<UIEventSend>()!.Readiness = readiness;
    }

    /// <inheritdoc cref="Offer(SceneObject, Readiness)"/>
    public static void Offer(this Component button, Readiness readiness) => button.Object.Offer(readiness);

    /// <summary>Only the look: the window still gets the clicks, as where it offers to buy what is missing.</summary>
    public static void ShowReady(this SceneObject button, Readiness readiness) => button.Get<Widget>()!.Grey = !readiness.IsReady;
}
