/*
 * Begin measures the text, sizes the band and sets the age to zero; Step, meant for each frame,
 * then ages, fades and moves it. The returned room lets a caller stack the next toast above. The
 * object's active state is what tells whether it is alive, so an ended toast can begin again.
 */
namespace Kel;

/// <summary>One toast on its band.</summary>
public sealed class ToastLine : Component
{
    private const float FadeIn = 0.15f;
    private const float FadeOut = 0.4f;
    private const float ShortestStay = 2.2f;
    private const float LongestStay = 6;
    private const float UnitsReadPerSecond = 150;
    private const float WidestText = 720;
    private const float Gap = 4;
    private const float Glide = 14;

    private static readonly Vector2 Padding = new(28, 7);

    private Widget Band => field ??= Get<Widget>()!;
    private float _age;
    private float _stay;

    public string Text { get; private set; } = "";

    public bool IsAlive => Object.ActiveSelf;

    public void Begin(string text)
    {
        Label label = Find<Label>("Label");
        // Free first, so that the width is that of the unwrapped text, from which the stay is
        // taken before wrapping.
        label.Resize = LabelResize.Free;
        label.Text = Text = text;
        _age = 0;
        // A width of 450 stays 3 seconds; up to 330 it is 2.2, from 900 on 6.
        _stay = Math.Clamp(label.Width / UnitsReadPerSecond, ShortestStay, LongestStay);
        if (label.Width > WidestText)
        {
            label.Resize = LabelResize.Height;
            label.Width = WidestText;
        }

        Band.Size = label.Size + 2 * Padding;
        Band.Alpha = 0.1f;
        Object.LocalPosition = new Vector3(0, -Band.Height / 2, 0);
        Object.SetActive(true);
    }

    /// <summary>Flashes, and stays as long again.</summary>
    public void Renew() => _age = FadeIn / 3;

    public void End() => Object.SetActive(false);

    /// <summary>Ages it and glides its lower edge towards that height. Gives the room that it takes.</summary>
    public float Step(float bottom)
    {
        if (!IsAlive) return 0;

        _age += Time.UnscaledDeltaTime;
        // The lower of two ramps: one reaches 1 at 0.15 s, the other leaves 1 at the end of the
        // stay.
        Band.Alpha = Math.Min(_age / FadeIn, (_stay + FadeOut - _age) / FadeOut);
        // The exponent makes the glide independent of the frame rate: after 0.05 s about half the
        // way is left.
        float y = float.Lerp(bottom + Band.Height / 2, Object.LocalPosition.Y, MathF.Exp(-Glide * Time.UnscaledDeltaTime));
        Object.LocalPosition = new Vector3(0, y, 0);
        if (_age >= _stay + FadeOut) End();
        return Band.Height + Gap;
    }
}
