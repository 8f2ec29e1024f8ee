/*
 * Holds the times of double dungeon rewards and finds them by q_type, as a list or as a single
 * row. Neither lookup considers level or time.
 */
namespace Kel;

/// <summary>A time in which a dungeon gives double rewards.</summary>
[ConfigStructAttr]
public sealed class DoubleactiveTemplate : ITemplate<int>
{
    public int q_id;
    public int q_type;
    public string q_icon = "";
    public int q_timeType;
    public string q_time1 = "";
    public string q_time2 = "";
    public bool q_appear;
    public string q_name = "";
    public int q_level;
    public int q_type1;
    public int q_num;
    public string q_instanceid = "";
    [TextId] public int q_txt;
    [TextId] public int q_txt1;

    public int GetKey() => q_id;
}

public sealed class DoubleactiveTemplateData : TemplateDict<int, DoubleactiveTemplate>
{
    /// <summary>
    /// A new list on each call, so callers may reorder it without disturbing the table.
    /// </summary>
    public static List<DoubleactiveTemplate> GetDoubleactiveList(int type) => [.. QueryAll(row => row.q_type == type)];

    public static DoubleactiveTemplate? GetDoubleTemplateInfo(int type) => Query(row => row.q_type == type);
}
