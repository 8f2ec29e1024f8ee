/*
 * Holds the tasks of the opening carnival and answers questions about their groups. A group has no
 * record of its own: its name, picture and description come from its first row, so reordering the
 * rows can change what a group shows. Each lookup scans the rows again.
 */
namespace Kel;

/// <summary>A task of the carnival that follows a server's opening.</summary>
[ConfigStructAttr]
public sealed class KaifukuanghuanTemplate : ITemplate<int>
{
    public int q_id;
    public int q_type;
    [TextId] public int q_name;
    public int q_group;
    public int q_index_min;
    public int q_index_max;
    [TextId] public int q_tip;
    public string q_icon = "";
    [Holds(CellShapes.GoodsList)] public string q_dropitem_id = "";
    [TextId] public int q_txt;
    [TextId] public int q_txt1;

    public int GetKey() => q_id;
}

public sealed class KaifukuanghuanTemplateData : TemplateDict<int, KaifukuanghuanTemplate>
{
    public static bool IsExistsGroup(int group) => GetGroupInfo(group) != null;

    /// <summary>The group's first row, which carries its name, picture and description.</summary>
    public static KaifukuanghuanTemplate? GetGroupInfo(int group) => Array.Find(Rows, row => row.q_group == group);

    /// <summary>
    /// An unknown group asks the language table for text 0.
    /// </summary>
    public static string GetGroupName(int group) => LanguageTemplateData.GetString(GetGroupInfo(group)?.q_name ?? 0);

    public static string GetGroupPicName(int group) => GetGroupInfo(group)?.q_icon ?? "";

    public static string GetGroupDescribe(int group) => LanguageTemplateData.GetString(GetGroupInfo(group)?.q_txt ?? 0);

    /// <summary>
    /// Includes the first row, which is a task as well as the group's description.
    /// </summary>
    public static List<KaifukuanghuanTemplate> GetItemsByGroup(int group) =>
        [.. Rows.Where(row => row.q_group == group)];
}
