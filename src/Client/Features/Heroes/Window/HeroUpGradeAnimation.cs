/*
 * Animates one floating label by elapsed time: it grows to full size during FirstTime, then moves
 * to its end position and fades during secondTime. SetData starts it, the owner calls
 * PlayAnimation each frame, and Stop hides it and clears bPlay, after which it can be started
 * again.
 */
namespace Kel;

/// <summary>A text that grows into place, and then drifts off while it fades. Its owner steps it.</summary>
public sealed class HeroUpGradeAnimation : Component
{
    private Vector3 StartScale, StartPosition, EndPosition;
    private float FirstTime, secondTime, timer;

    public bool bPlay { get; private set; }

    private Label la => field ??= Get<Label>()!;

    public void SetData(string text, Vector3 startScale, Vector3 startPosition, Vector3 endPosition, float first, float second)
    {
        StartScale = startScale;
        StartPosition = startPosition;
        EndPosition = endPosition;
        FirstTime = first;
        secondTime = second;
        Object.SetActive(true);
        la.Text = text;
        la.Alpha = 1;
        Object.LocalScale = startScale;
        Object.LocalPosition = startPosition;
        timer = 0;
        bPlay = true;
    }

    public void PlayAnimation()
    {
        if (!bPlay) return;

        timer += Time.DeltaTime;
        // Stays 0 while the text grows. With 0.3 and 3.5 seconds, a timer of 2.05 gives 0.5:
        // halfway there and half faded. Both durations are divisors and must be above zero.
        float drifted = Math.Max(0, timer - FirstTime) / secondTime;
        Object.LocalScale = Vector3.Lerp(StartScale, Vector3.One, Math.Min(1, timer / FirstTime));
        Object.LocalPosition = Vector3.Lerp(StartPosition, EndPosition, drifted);
        la.Alpha = 1 - drifted;
        if (drifted >= 1) Stop();
    }

    public void Stop()
    {
        bPlay = false;
        Object.SetActive(false);
    }
}
