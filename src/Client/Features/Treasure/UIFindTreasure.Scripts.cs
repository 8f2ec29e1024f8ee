using System.Collections;

namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class UIFindTreasure
{
    private const int countTime = 60;

    /// <summary>Ends a running countdown at its next second.</summary>
    public bool stopCorout;

    /// <summary>
    /// A routine that counts a minute down and then uses the find. The window never starts it by itself.
    /// </summary>
    public IEnumerator StartCount()
    {
        for (int tempTime = countTime; tempTime > 0 && !stopCorout; tempTime--)
        {
            Find<Label>("name").Text = GoodsText.Countdown.Format(tempTime);
            yield return Yielders.WaitForSeconds(1);
        }

        if (!stopCorout) Use();
        stopCorout = false;
    }
}
