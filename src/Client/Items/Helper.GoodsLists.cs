namespace Kel;

// The lists of items that tables pack into one text.
public sealed partial class Helper
{
    /// <summary>
    /// Reads entries of "id,count,bind,occupation,sex". One without count or bind takes those of the entry before.
    /// </summary>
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
                return index < fields.Length && int.TryParse(fields[index], out running[index])
                    ? running[index]
                    : before;
            }
        }

        return goods;
    }

    /// <summary>The first entry that is meant for this player.</summary>
    public static ConfigGoodsInfo? FirstConfigGoods(string? str, char typeSpe = ';', char infoSpe = ',') =>
        GetConfigGoods(str, filter: true, typeSpe, infoSpe) is [var first, ..] ? first : null;

    public static string GetGoodsIconOrName(int goodsId, bool isGoodsName = false) =>
        GoodsTemplateData.GetTemplate(goodsId) is { } row ? (isGoodsName ? row.DisplayName : row.c_icon) : "";

    /// <summary>Comma-separated ids; none when there are none or one is unreadable.</summary>
    public List<int>? GetAutoGoodsID(string? str) => string.IsNullOrEmpty(str) ? null
        : MalformedText.ReadOr<List<int>?>(null, "id list", str, static text => [.. text.Split(',').Select(int.Parse)]);

    public string[] GetGoodsJumpInfo() => GlobalConfigTemplateData.GetStr("UseGoodsJump").Split(';');

    private static bool IsForPlayer(ConfigGoodsInfo goods) =>
        (goods.job == 0 || goods.job == Player.MainPlayer.Job)
            && (goods.sex == 0 || goods.sex == Player.MainPlayer.Gender);
}
