using System.Runtime.CompilerServices;

namespace Kel;

/// <summary>How a page words one part of a price.</summary>
internal delegate string PriceForm(int goods, long needed);

/// <summary>What things cost, as tables and messages write it.</summary>
internal static class Prices
{
    private static readonly ConditionalWeakTable<string, Amount[]> Known = [];

    /// <summary>For whom they have been read.</summary>
    private static (int Job, int Gender) _payer;

    /// <summary>
    /// "held/needed", or what is needed alone where it is a currency, which the window's head shows. The number that falls short is red.
    /// </summary>
    public static string Worded(int goods, long needed)
    {
        bool saysHeld = goods == GoodsId.GuildFunds || !IsCurrency(goods);
        string number = saysHeld ? Helper.Instance.GetStringByModelAndNum(0, Held(goods)) : $"{needed}";
        if (!Readiness.Holding(goods, needed).IsReady) number = $"[FF6A5AFF]{number}[-]";
        return saysHeld ? $"{number}/{needed}" : number;
    }

    /// <summary>"held/needed", also of a currency, with the held amount in red or green.</summary>
    public static string InFull(int goods, long needed) => Helper.SetCostNumInfo(goods, needed);

    /// <summary>"held/needed", or what is needed alone where it is a currency, both cut to 万 and 亿. All of it is red while it falls short.</summary>
    public static string Shortened(int goods, long needed) =>
        IsCurrency(goods) ? ShortenedAlone(goods, needed)
        : Signed(goods, needed, Helper.Instance.GetStringByModelAndNum(goods, Held(goods), needed));

    /// <summary>The same without what is held.</summary>
    public static string ShortenedAlone(int goods, long needed) =>
        Signed(goods, needed, Helper.Instance.GetStringByModelAndNum(goods, needed));

    /// <summary>By the player, or by his guild, which pays for what it does.</summary>
    public static long Held(int goods) =>
        goods == GoodsId.GuildFunds ? ClansmanManager.Instance.Funds : Player.MainPlayer.GetGoodsNum(goods);

    private static bool IsCurrency(int goods) => GoodsTemplateData.FindTemplate(goods) is not { Type: not GoodsKind.Currency };

    /// <summary>All of the text is red while the player can't pay that.</summary>
    /// <param name="enough">Its colour else.</param>
    public static string Signed(int goods, long needed, string text, string enough = "FFFFFF") =>
        $"[{(Readiness.Holding(goods, needed).IsReady ? enough : "FF0000")}]{text}[-]";

    extension(Amount)
    {
        /// <summary>PERF: each text is read once, since buttons ask for their price many times a second.</summary>
        /// <param name="text">"id:count,id:count", or "id,count,bind,occupation,sex;…" without what others pay.</param>
        public static Amount[] Of(string? text)
        {
            if (string.IsNullOrEmpty(text)) return [];

            (int, int) payer = (Player.MainPlayer.Job, Player.MainPlayer.Gender);
            if (payer != _payer) Known.Clear();
            _payer = payer;
            return Known.GetValue(text, static text => text.Contains(':')
                ? MalformedText.ReadOr<Amount[]>([], "price", text, Amount.Parse)
                : [.. Helper.GetConfigGoods(text).Where(static part => part.goodsNum != 0).Select(static part => new Amount(part.goodsId, part.goodsNum))]);
        }
    }
}
