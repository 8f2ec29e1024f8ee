/*
 * Holds one row of the activity table, found by its q_id, and answers whether an activity is to be
 * shown. The name comes in two forms: q_name is the text itself, while q_namelan is the number of
 * a language text.
 */
namespace Kel;

/// <summary>A daily activity.</summary>
[ConfigStructAttr]
public sealed class ActivityTemplate : ITemplate<int>
{
    public int q_id;
    public string q_name = "";
    [TextId] public int q_namelan;
    public int activename;
    [TextId] public int activedec;
    [Holds("Sprite")] public string q_icon = "";
    public int q_type;
    public int q_sub_type;
    public int q_level;
    public int q_show;
    public int q_give_active;
    public int q_give_max_active;
    public string q_time_limit = "";
    public long startTime;
    public long endTime;
    public int state;
    [TextId] public int numlimit;
    public int q_activenum;
    public string expend = "";
    public string goodsicon = "";
    public string finding = "";
    [Holds(CellShapes.Costs)] public string q_rewardshow = "";
    public int q_mainreward;
    public int q_finding_type;
    [Holds("UI|text?")] public string openui = "";

    /// <summary>The function that must be unlocked to follow it; 0 for none.</summary>
    public int q_funcID;

    public int GetKey() => q_id;
}

public sealed class ActivityTemplateData : TemplateDict<int, ActivityTemplate>
{
    /// <summary>
    /// A missing row counts as hidden, just like a q_show of 0; any other number shows it.
    /// </summary>
    public static bool GetShowState(int id) => GetTemplate(id) is { q_show: not 0 };
}
