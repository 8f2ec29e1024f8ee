namespace Kel;

/// <summary>Buttons that send what stands in a field.</summary>
internal static class FieldButtons
{
    /// <summary>While the field is blank, the button is grey and says what is missing.</summary>
    /// <param name="first">What else the button needs, which is told before that.</param>
    public static void AwaitText<T>(this SceneObject button, TextInput field, T reason, Func<Readiness>? first = null) where T : struct, Enum
    {
        button.Offer(
            () => (first?.Invoke() ?? Readiness.Ready).Then(Readiness.When(!string.IsNullOrWhiteSpace(field.Value), reason)));

        // Whoever types fast also clicks fast.
        field.Written += () =>
        {
            FollowsReadiness offer = button.Get<FollowsReadiness>()!;
            offer.ForgetAnswer();
            offer.Ask();
        };
    }

    /// <summary>Enter does what a click on the button does, and is refused as that is. Then the next letters replace what was refused.</summary>
    public static void SubmitBy(this TextInput field, SceneObject button) => field.Submitted = () =>
    {
        button.Get<HitArea>()!.Click();
        if (button.Get<FollowsReadiness>() is { Answer.IsReady: false }) field.FocusAll();
    };
}
