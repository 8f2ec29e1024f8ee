/*
 * Holds the fixed data of the heroes, from which HeroTemplateData makes the player's records. Of
 * the text columns, Init parses only q_formationID; the two skill columns are split later, when
 * InitHeroDic makes the records.
 */
namespace Kel;

/// <summary>A hero companion.</summary>
[ConfigStructAttr]
public sealed class HeroTemplate : ITemplate<int>
{
    public int q_id;
    [NameId] public int q_name__;
    public int q_level;
    public int q_jingjie;
    public int q_wuxing;
    [Holds("Sprite")] public string icon = "";
    [Holds("Model")] public int q_featureid;
    public float q_fCubage;
    /// <summary>
    /// Only the value 1 counts as shown. HeroTemplateData.IsShown tests it, and heroes with another
    /// value are left out of the battle list and of the count of heroes that can fight.
    /// </summary>
    public int q_show;
    public string q_action = "";
    public int q_effects;
    public int q_Btype;
    public int q_type;
    public int q_grade;
    public int q_quality;
    public int q_border;
    public int q_position;
    /// <summary>
    /// Skill ids separated by commas. They go into the record as text and empty entries are
    /// dropped, so "101,,102" gives two skills.
    /// </summary>
    public string q_activeskill = "";
    public string q_passiveskill = "";
    public int q_star;
    public int chacterradius;
    public int chacterrhight;
    public int q_chatbubbles;
    public string q_voice = "";
    public int q_broadcast;
    public int q_soulpieces;
    [Holds(CellShapes.Costs)] public string q_composed = "";
    public int q_level_astrict;
    public int q_fighting_capacity;
    public int q_jingjie_need;
    public string q_addstar = "";
    [Holds(CellShapes.Costs)] public string q_resetexpend = "";
    public string q_lockexpend = "";
    public int q_cost;
    public int q_soultime;
    public int q_soulcd;
    public float q_qualityactivate;
    public float q_qualitychange;
    public float q_name_high;
    [Holds("int,...")] public string q_formationID = "";
    [TextId] public int q_desc;
    public int q_getway;

    public List<int> _formaton = [];

    public int GetKey() => q_id;

    public void Init()
    {
        // A filled list is kept, so calling this again does not parse the text twice. An empty one
        // is simply parsed again.
        if (_formaton.Count == 0) _formaton = PackedText.LenientInts(q_formationID, "数据错误！！！");
    }
}

public sealed partial class HeroTemplateData : TemplateDict<int, HeroTemplate>;
