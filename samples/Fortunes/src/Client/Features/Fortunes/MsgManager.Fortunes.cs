/*
 * Keeps the stick from the server's latest answer in the shared manager, derives from it whether a
 * draw is open, and tells subscribers through a static delegate.
 */
using com.proto;

namespace Kel;

internal enum FortuneText
{
    DrawnToday = 1300002,
    NotDrawn = 1300010,
}

public sealed partial class DelegateManager
{
    public static Action? OnFortuneDrawn;
}

public sealed partial class MsgManager
{
    /// <summary>The stick that the player has drawn today; 0 before that.</summary>
    public int Fortune { get; private set; }

    public Readiness FortuneDraw => Fortune == 0 ? Readiness.Ready : Readiness.Not(FortuneText.DrawnToday);

    [MessageHandler]
    public void ResFortuneMessage(ResFortuneMessage message)
    {
        // Set first, so that a subscriber reading Fortune finds the new stick.
        Fortune = message.fortune;
        DelegateManager.OnFortuneDrawn?.Invoke();
    }

    [Clears]
    private void ForgetFortune() => Fortune = 0;
}
