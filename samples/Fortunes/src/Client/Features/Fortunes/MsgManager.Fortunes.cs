using com.proto;

namespace Kel;

public sealed partial class DelegateManager
{
    public static Action? OnFortuneDrawn;
}

public sealed partial class MsgManager
{
    /// <summary>The stick that the player has drawn today; 0 before that.</summary>
    public int Fortune { get; private set; }

    [MessageHandler]
    public void ResFortuneMessage(ResFortuneMessage message)
    {
        Fortune = message.fortune;
        DelegateManager.OnFortuneDrawn?.Invoke();
    }

    [Clears]
    private void ForgetFortune() => Fortune = 0;
}
