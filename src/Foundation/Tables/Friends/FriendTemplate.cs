/*
 * Holds the friendship levels, keyed by q_id, and finds them by level or by intimacy. If levels 1,
 * 2 and 3 need 0, 100 and 300, an intimacy of 150 gives 2; the maximum is taken, so the order of
 * the rows does not matter.
 */
namespace Kel;

/// <summary>A level of friendship.</summary>
[ConfigStructAttr]
public sealed class FriendTemplate : ITemplate<int>
{
    public int q_id;
    [TextId] public int q_name;
    public string q_icon = "";
    public byte q_quality;
    public int q_level;
    public int q_intimacy;
    public string q_attribute = "";

    public int GetKey() => q_id;
}

public sealed class FriendTemplateData : TemplateDict<int, FriendTemplate>
{
    public static FriendTemplate? GetFriendTemplateByLevel(int level) => Query(row => row.q_level == level);

    /// <summary>The highest level that this intimacy reaches; 0 for none.</summary>
    public static int GetFriendTemplateLevel(int intimacy) =>
        QueryAll(row => row.q_intimacy <= intimacy).Select(row => row.q_level).DefaultIfEmpty().Max();
}
