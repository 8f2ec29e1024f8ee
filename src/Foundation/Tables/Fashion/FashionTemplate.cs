/*
 * Holds fashion items as plain rows keyed by q_id, so each colour of an item is a row with its own
 * key. Channels, zones, times and conditions stay as unparsed text.
 */
namespace Kel;

/// <summary>A fashion item in one colour.</summary>
[ConfigStructAttr]
public sealed class FashionTemplate : ITemplate<int>
{
    public int q_id;
    public string q_channels = "";
    public string q_zones = "";
    public string q_end_time = "";
    public string q_lasttime = "";
    public int q_type;
    public int q_avatar;
    public string q_color = "";
    public int q_quality;
    public int q_auto_unlock;
    public string q_conditions = "";
    public string q_icon = "";
    [TextId] public int q_name;
    [TextId] public int q_desc;
    public int q_treasure;
    public string q_colrIcon = "";

    public int GetKey() => q_id;
}

public sealed class FashionTemplateData : TemplateDict<int, FashionTemplate>;
