/*
 * Keeps the escort count from the server's message and derives how many are left; a message
 * without infos leaves the count unchanged.
 */
using com.proto;

namespace Kel;

public sealed partial class GameObjectManager
{
    public int EscortNums;

    public int EscortsLeft => EscortTemplateData.GetMaxNum() - EscortNums;

    [MessageHandler]
    public void ResHuSongInfoMessage(ResHuSongInfoMessage message)
    {
        if (message.infos is [var first, ..]) EscortNums = first.husongCount;
    }
}
