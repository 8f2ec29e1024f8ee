/*
 * Caches the red dot flags that arrive in two messages, one for general flags and one for chat.
 * Both handlers store their flags and then call ShowRedPoints, which merges chat into the general
 * cache and tells the listeners. Readers such as UIRedPoint look only at redPointDataCache.
 */
using com.proto;

namespace Kel;

// The server's flags behind the red dots. One that it has never sent is dark.
public sealed partial class GameObjectManager
{
    private const int FirstChatFlag = 150;

    public readonly Dictionary<int, bool> redPointDataCache = [];
    public readonly Dictionary<int, bool> redPointChatDataCache = [];

    [MessageHandler]
    public void ResClickUpdatesMessage(ResClickUpdatesMessage msg)
    {
        foreach (updates flag in msg.updates) redPointDataCache[flag.index] = flag.update;
        ShowRedPoints();
        UIIntensify.FollowRedPoints();
        Log.Error($"收到服务其小红点消息count{msg.updates.Count}");
        WindowMain.Instance?.uiBottom?.UpdateChatTips(null);
    }

    [MessageHandler]
    public void ResChatUpdatesMessage(ResChatUpdatesMessage msg)
    {
        // Chat flags come without an index, so their order in the message gives it: the first is
        // 150, the third 152.
        foreach ((int position, bool isLit) in msg.updates.Index())
            redPointChatDataCache[FirstChatFlag + position] = isLit;
        ShowRedPoints();
        DelegateManager.OnPrivateUnReadChange?.Invoke(ChatManagerNew.Instance.unReadDic);
        Log.Error($"收到服务器聊天小红点消息count{msg.updates.Count}");
    }

    private void ShowRedPoints()
    {
        // The merge must come before the callback, whose listeners read the merged cache. A chat
        // flag overwrites a general one of the same index.
        foreach ((int flag, bool isLit) in redPointChatDataCache) redPointDataCache[flag] = isLit;
        DelegateManager.UpdateRedPointUI?.Invoke();
    }

    [Clears]
    private void ForgetRedPoints()
    {
        redPointDataCache.Clear();
        redPointChatDataCache.Clear();
    }
}
