namespace Kel;

// The lists of items that tables pack into one text.
public sealed partial class Helper
{
    /// <summary>Reads entries of "id,count,bind,occupation,sex". One without count or bind takes those of the entry before.</summary>
    /// <param name="filter">Leaves out what is meant for another occupation or sex.</param>
    public static List<ConfigGoodsInfo> GetConfigGoods(string? str, bool filter = true, char typeSpe = ';', char infoSpe = ',')
    {
        List<ConfigGoodsInfo> goods = [];
        if (string.IsNullOrEmpty(str)) return goods;

        MalformedText.ReportUnlessNumbers("item list", str, typeSpe, infoSpe);
        var running = new int[5];
        foreach (string[] fields in PackedText.Entries(str, typeSpe, infoSpe, minFields: 0))
        {
            var entry =
                new ConfigGoodsInfo(Field(0), Field(1), Field(2), fields.Length > 3 ? Field(3) : 0, fields.Length > 4 ? Field(4) : 0);
            if (running[0] != 0 && (!filter || IsForPlayer(entry))) goods.Add(entry);

            // A field that is no number still gives the running value, but doesn't hand it on.
            int Field(int index)
            {
                int before = running[index];
                return index < fields.Length && int.TryParse(fields[index], out running[index]) ? running[index] : before;
            }
        }

        return goods;
    }

    /// <summary>The first entry that is meant for this player.</summary>
    public static ConfigGoodsInfo? FirstConfigGoods(string? str, char typeSpe = ';', char infoSpe = ',') =>
        GetConfigGoods(str, filter: true, typeSpe, infoSpe) is [var first, ..] ? first : null;

    /// <summary>
    /// The rewards of the groups "key|name,id=count=time=bind,…" that have this key. Of one item the last mention counts.
    /// </summary>
    /// <param name="isZore">The groups of key 0 count too.</param>
    /// <returns>None at all when a number or a bind flag is unreadable.</returns>
    public List<RewardData> getGoodsByConfigs(int key, string configString, bool isZore = true) =>
        MalformedText.ReadOr([], "reward list", configString, text => ReadRewards(key, text, isZore));

    private static List<RewardData> ReadRewards(int key, string configString, bool isZore)
    {
        IEnumerable<string[]> elements =
            from parts in configString.Split(';', '；').Select(text => text.Split('|'))
            where parts.Length > 1 && int.Parse(parts[0]) is var own && (own == key || (own == 0 && isZore))
            from piece in parts.Skip(1).SelectMany(part => part.Split(':', '：'))
            from element in piece.Split(',', '，').Skip(1)
            select element.Split('=');

        var rewards = new Dictionary<int, RewardData>();
        foreach (string[] fields in elements)
        {
            int id = int.Parse(fields[0]);
            rewards[id] = new RewardData
            {
                rewardModelId = id,
                rewardNum = fields.Length > 1 ? int.Parse(fields[1]) : 1,
                rewardTime = fields.Length > 2 ? int.Parse(fields[2]) : 0,
                rewardBind = fields.Length > 3 && bool.Parse(fields[3]),
            };
        }

        return [.. rewards.Values];
    }

    public static string GetGoodsIconOrName(int goodsId, bool isGoodsName = false) =>
        GoodsTemplateData.GetTemplate(goodsId) is { } row ? (isGoodsName ? row.DisplayName : row.c_icon) : "";

    /// <summary>Comma-separated ids; none when there are none or one is unreadable.</summary>
    public List<int>? GetAutoGoodsID(string? str) => string.IsNullOrEmpty(str) ? null
        : MalformedText.ReadOr<List<int>?>(null, "id list", str, static text => [.. text.Split(',').Select(int.Parse)]);

    /// <summary>Empty when a number is unreadable or a key repeated.</summary>
    public Dictionary<int, int> GetAutobuyDrug() => MalformedText.ReadOr(
        [],
        "potion list",
        GlobalConfigTemplateData.GetStr("RecoverGoodID"),
        static text => PackedText.Entries(text, ',', ':').ToDictionary(fields => int.Parse(fields[0]), fields => int.Parse(fields[1])));

    public string[] GetGoodsJumpInfo() => GlobalConfigTemplateData.GetStr("UseGoodsJump").Split(';');

    private static bool IsForPlayer(ConfigGoodsInfo goods) =>
        (goods.job == 0 || goods.job == Player.MainPlayer.Job) && (goods.sex == 0 || goods.sex == Player.MainPlayer.Gender);
}
