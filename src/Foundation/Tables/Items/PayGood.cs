namespace Kel;

/// <summary>One item of a cost or a reward.</summary>
public sealed class PayGood
{
    public string? strGoodsName;
    public int nNumber = 1;

    /// <summary>The occupation that may use the item; -1 when it was not looked up.</summary>
    public int nOccupation = -1;
    public int nfix;

    /// <summary>The item's id.</summary>
    public int index;
    public int quality;

    public GoodsTemplate? goodsData => GoodsTemplateData.GetTemplate(index);

    /// <summary>Reads entries of item id, optional count and optional quality, up to the first that is wrong.</summary>
    public static List<PayGood> GetPayGoodNew(string text, char mainSeparator, char subSeparator) => UpToFirstMistake(
        text.Split(mainSeparator).Where(entry => entry != "0").Select(entry => LookUp(entry.Split(subSeparator))), text);

    /// <summary>
    /// Reads "id:count,id:count", which may be empty. Entry by entry, so that an unknown item hides none
    /// of those after it.
    /// </summary>
    public static List<PayGood> ListOf(string? text) =>
        [.. (text ?? "").Split(',', StringSplitOptions.RemoveEmptyEntries).SelectMany(static entry => GetPayGoodNew(entry, ',', ':'))];

    /// <summary>Reads "id:count" texts without looking the items up.</summary>
    public static List<PayGood> GetPayGoodNew(IReadOnlyList<string> texts)
    {
        string input = string.Join(',', texts);
        return UpToFirstMistake(Read(), input);

        IEnumerable<PayGood> Read()
        {
            foreach (string text in texts)
            {
                if (text.Split(':') is [var id, var count, ..])
                {
                    yield return new PayGood { index = int.Parse(id), nNumber = int.Parse(count) };
                }
                else Log.Warning($"数据异常***:{input}");
            }
        }
    }

    private static PayGood LookUp(string[] fields)
    {
        var good = new PayGood { index = int.Parse(fields[0]) };
        if (fields.Length > 1) good.nNumber = int.Parse(fields[1]);
        if (fields.Length > 2) good.quality = int.Parse(fields[2]);
        good.nOccupation = good.goodsData?.s_job ?? throw new FormatException($"There is no item {good.index}.");
        return good;
    }

    private static List<PayGood> UpToFirstMistake(IEnumerable<PayGood> entries, string input)
    {
        var goods = new List<PayGood>();
        try
        {
            foreach (PayGood entry in entries)
                goods.Add(entry);
        }
        catch (Exception error) when (error is FormatException or OverflowException)
        {
            Log.Warning($"发现异常:{error}");
            Log.Warning($"原始数据:{input}");
        }

        return goods;
    }
}
