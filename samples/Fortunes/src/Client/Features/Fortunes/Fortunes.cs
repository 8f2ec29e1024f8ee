/*
 * Mirrors the server's answer on today's draw: each message overwrites the stick, then raises
 * FortuneDrawn so that listeners can redraw.
 */
using com.proto;

namespace Kel;

internal enum FortuneText
{
    DrawnToday = 1300002,
    NotDrawn = 1300010,
}

public sealed record FortuneDrawn : IHappening;

public sealed class Fortunes : ClientFeature
{
    /// <summary>The stick that the player has drawn today; 0 before that.</summary>
    public int Stick { get; private set; }

    public Readiness Draw => Readiness.When(Stick == 0, FortuneText.DrawnToday);

    [MessageHandler]
    private void OnFortune(ResFortuneMessage message)
    {
        // Stored before the event, because the window reads Stick back on hearing it.
        Stick = message.fortune;
        Raise(new FortuneDrawn());
    }

    [Clears]
    private void Forget() => Stick = 0;
}
