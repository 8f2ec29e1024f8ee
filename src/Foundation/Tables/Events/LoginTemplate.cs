/*
 * Holds the gifts for logging in and finds them by q_type, as a list or as a single row. The key
 * q_id plays no part in either lookup.
 */
namespace Kel;

/// <summary>The gift for one day of logging in.</summary>
[ConfigStructAttr]
public sealed class LoginTemplate : ITemplate<int>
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
    [TextId] public int q_txt;
    [Holds(CellShapes.GoodsList)] public string q_award = "";

    public int GetKey() => q_id;
}

public sealed class LoginTemplateData : TemplateDict<int, LoginTemplate>
{
    /// <summary>
    /// A new list on each call, so callers may sort or trim it freely.
    /// </summary>
    public static List<LoginTemplate> GetLoginGiftList(int type) => [.. QueryAll(row => row.q_type == type)];

    public static LoginTemplate? GetLoginGiftTemplateInfo(int type) => Query(row => row.q_type == type);
}
