using System.Runtime.CompilerServices;

namespace Kel;

/// <summary>What things cost, as tables and messages write it.</summary>
internal static class Prices
{
    private static readonly ConditionalWeakTable<string, Amount[]> Known = [];

    /// <summary>
    /// "held/needed", or what is needed alone where it is a currency, which the window's head shows. The number that falls short is red.
    /// </summary>
    /// <param name="goods">0 where there is nothing to pay.</param>
    /// <param name="alone">Also of an item.</param>
    public static string Worded(int goods, long needed, bool alone = false)
    {
        if (goods == 0) return "";

        bool saysHeld = !alone
            && (goods == GoodsId.GuildFunds || GoodsTemplateData.FindTemplate(goods) is { Type: not GoodsKind.Currency });
        string number = saysHeld ? Helper.Instance.GetStringByModelAndNum(0, Held(goods)) : $"{needed}";
        if (!Readiness.Holding(goods, needed).IsReady) number = $"[FF6A5AFF]{number}[-]";
        return saysHeld ? $"{number}/{needed}" : number;
    }

    /// <summary>By the player, or by his guild, which pays for what it does.</summary>
    public static long Held(int goods) =>
        goods == GoodsId.GuildFunds ? ClansmanManager.Instance.Funds : Player.MainPlayer.GetGoodsNum(goods);

    extension(Amount)
    {
        /// <summary>PERF: each text is read once, since buttons ask for their price many times a second.</summary>
        /// <param name="text">"id:count,id:count" or "id,count;id,count".</param>
        public static Amount[] Of(string? text) =>
            string.IsNullOrEmpty(text) ? [] : Known.GetValue(text, static text => MalformedText.ReadOr<Amount[]>([], "price", text, Amount.Parse));
    }
}
