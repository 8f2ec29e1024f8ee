namespace Kel;

/// <summary>Buttons that send what stands in a field.</summary>
internal static class FieldButtons
{
    /// <summary>While the field is blank, the button is grey and says what is missing.</summary>
    public static void AwaitText<T>(this SceneObject button, TextInput field, T reason) where T : struct, Enum
    {
        field.Written += Offer;
        Offer();

        void Offer()
        {
            button.Offer(string.IsNullOrWhiteSpace(field.Value) ? Readiness.Not(reason) : Readiness.Ready);
            if (button.Get<UIButtonEnabled>() is { isEnabled: false }) button.Get<Widget>()!.Grey = true;
        }
    }
}
