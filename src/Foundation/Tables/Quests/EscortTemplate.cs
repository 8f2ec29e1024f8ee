/*
 * Holds the escort tasks and answers questions about the daily limit and double reward from the
 * first row alone, so the order of the rows matters.
 */
namespace Kel;

/// <summary>An escort task. The first row carries the daily limit and the times of double reward for all.</summary>
[ConfigStructAttr]
public sealed class EscortTemplate : ITemplate<int>
{
    public int q_id;
    public string q_icon = "";
    [Holds(CellShapes.GoodsList)] public string q_reword = "";
    [Holds(CellShapes.GoodsList)] public string q_cost = "";
    public int q_num;
    [Holds(CellShapes.TimeSlots)] public string q_doubletime = "";
    public int q_Model;
    public int q_questnpc;
    public int q_delivernpc;
    public int q_deliverquest;
    [TextId] public int q_name;

    public int GetKey() => q_id;
}

public sealed class EscortTemplateData : TemplateDict<int, EscortTemplate>
{
    public static readonly Dictionary<DateTime, DateTime> DataTimeCache = [];

    /// <summary>
    /// An empty table gives 0 here and "" from GetDoubleTime, which makes GetActiveTime skip the
    /// filling.
    /// </summary>
    public static int GetMaxNum() => Rows.FirstOrDefault()?.q_num ?? 0;

    public static string GetDoubleTime() => Rows.FirstOrDefault()?.q_doubletime ?? "";

    public static EscortTemplate? GetTemplateByFinishQuestID(int id) =>
        Array.Find(Rows, row => row.q_deliverquest == id);

    /// <summary>Today's times of double reward, start → end.</summary>
    public static Dictionary<DateTime, DateTime> GetActiveTime()
    {
        // The slots are dated at each call, so the result follows the current day. Callers receive
        // the shared DataTimeCache itself, and a later call or Clear changes what they hold.
        if (GetDoubleTime() is { Length: > 0 } slots) TimeSlots.Fill(DataTimeCache, slots, TimeSlots.Today);
        return DataTimeCache;
    }

    public override void Clear() => DataTimeCache.Clear();
}
