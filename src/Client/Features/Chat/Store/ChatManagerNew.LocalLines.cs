/*
 * Builds the chat lines that the client words itself: notices, items gained or lost, and the
 * results of a dice roll for loot. SetNewsForRoll walks through the rolls once and passes each to
 * SetRollNews, then calls it again for the winner. Item lines go through QueueItemLine, which
 * attaches the item as a link, and all lines end in the queue of GameObjectManager.
 */
using com.proto;

namespace Kel;

// The lines that the client writes itself. They queue up with those of the server.
public sealed partial class ChatManagerNew
{
    private const int HighestRoll = 100;
    /// <summary>
    /// Lies outside 1 to HighestRoll, so SetRollNews can tell the winner's line from a roll by the
    /// same parameter.
    /// </summary>
    private const int WinningLine = 1000;

    public void SetBroadcast(string content) =>
        GameObjectManager.Instance.AddNewChatMsg(new Chat_ResChatMessage { chatType = Protos_ChatType.SYSTEM, content = content });

    /// <param name="gain">1 for a gain, anything else for a loss.</param>
    /// <param name="layNum">The item's sockets.</param>
    public void SetNewsForGoods(GoodsTemplate? data, long num, int gain, int layNum = 0)
    {
        if (data is null) return;

        string item = $"{{{data.DisplayName}}}" + (layNum > 0 ? $"({layNum}孔)" : "");
        QueueItemLine(Protos_ChatType.DROP, data, (gain == 1 ? ChatText.Gained : ChatText.Lost).Format(item, num));
    }

    public void SetNewsForRoll(ResRollvalueMessage res)
    {
        Log.Error("roll点数据开始！");
        foreach (RollValue roll in res.roll) Log.Error($"服务器通知显示Roll点结果,玩家ID{roll.playerID}点数{roll.rollvalue}");
        Log.Error("roll点数据结束！");
        if (res.good is not { } prize || GoodsTemplateData.GetTemplate(prize.modelId) is not { } row) return;

        int best = 0;
        string winner = "";
        foreach (RollValue roll in res.roll)
        {
            string name = roll.playerID == Player.MainPlayer.ID ? "你" : roll.playerName;
            // The comparison is strict, so of two equal rolls the earlier in the list wins: 70,
            // 95, 95 gives the second player. A roll of 0 never wins, and if nobody rolls higher,
            // no winner is announced.
            if (roll.rollvalue > best)
            {
                best = roll.rollvalue;
                winner = name;
            }

            SetRollNews(row, roll.rollvalue, name, 1);
        }

        if (best != 0) SetRollNews(row, WinningLine, winner, prize.count);
    }

    public void SetRollNews(GoodsTemplate data, int rollNum, string playerName, long num)
    {
        string name = Markup.Escape(playerName);
        string item = $"{{{data.DisplayName}}}";
        // A roll of 57 gives the rolled text and 0 the passed text. Only the winner's text uses
        // num.
        QueueItemLine(Protos_ChatType.GROUP, data, rollNum switch
        {
            >= 1 and <= HighestRoll => ChatText.Rolled.Format(name, item, rollNum),
            WinningLine => ChatText.WonRoll.Format(name, item, num),
            _ => ChatText.PassedRoll.Format(name, item),
        });
    }

    private static void QueueItemLine(Protos_ChatType channel, GoodsTemplate item, string content) =>
        GameObjectManager.Instance.AddNewChatMsg(
            new Chat_ResChatMessage { chatType = channel, content = content, goods = { LinkTo(item) } });
}
