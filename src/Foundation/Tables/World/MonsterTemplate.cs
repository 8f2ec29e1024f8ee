/*
 * Describes what stands on a map besides players, and finds such a row by its internal name as
 * well as by q_id. OnFinished builds the name index from the loaded rows, and the lookups by name
 * read only that index, so they find nothing before it has run or after Clear.
 */
namespace Kel;

/// <summary>Anything but a player that stands on a map: monster, NPC, gathering spot or door.</summary>
[ConfigStructAttr]
public sealed class MonsterTemplate : ITemplate<int>
{
    /// <summary>
    /// A q_dialogue_model of 1.5 gives a scale of 300 in the dialogue window.
    /// </summary>
    private const float DialogueScale = 200;

    public int q_type;
    public int q_id;
    public string q_name = "";
    [Holds("Asset")] public string q_trigger_sound = "";
    public float q_radius;
    public float chacterradius;
    public float chacterrhight;
    [TextId] public int q_showname;
    public int q_active;
    public int q_selected_effect;
    [Holds("Language,...")] public string q_idle_talk = "";
    [Holds("Sprite")] public string q_HeadIcon = "";
    public int clienttype;
    [Holds("Model")] public int q_featureid;
    public float q_fCubage;
    public string hudhead = "";
    public string hudtext = "";
    public float birthactiontime;
    [TextId] public int q_CampName;
    public string q_FunctionTag = "";
    public int q_ShowSceneName;
    public int q_faction;
    [Holds("Asset")] public string q_fire_soundid = "";
    [Holds("Asset")] public string q_underfire_soundid = "";
    [Holds("Asset")] public string q_die_soundid = "";
    public float q_dialogue_model;
    public int q_catch;
    [Holds("Asset")] public string q_born_sound = "";
    public string q_born_effect = "";
    public int q_bloodbar;
    public int q_wuxingdis;
    public int q_level;
    public int q_anger_value;
    public int q_fatigue_value;
    [TextId] public int q_dialogue;
    public int q_uiType;

    public int GetKey() => q_id;

    /// <summary>The scale of the model in the dialogue window.</summary>
    public float Dialogue_model => q_dialogue_model * DialogueScale;
}

public sealed class MonsterTemplateData : TemplateDict<int, MonsterTemplate>
{
    /// <summary>
    /// Internal name to row, from q_name and not from the displayed q_showname.
    /// </summary>
    public static readonly Dictionary<string, MonsterTemplate> monsterListName = [];

    /// <summary>By the monster's internal name.</summary>
    public static MonsterTemplate? GetTemplate(string name) => monsterListName.GetValueOrDefault(name);

    /// <summary>
    /// The id of a Model row, or 0 when no monster has this name.
    /// </summary>
    public static int GetModelID(string monsterName) => GetTemplate(monsterName)?.q_featureid ?? 0;

    public override void OnFinished()
    {
        foreach (MonsterTemplate row in Rows)
        {
            // Names need not be unique in the table: the first row keeps the name, and a later one
            // is logged and can't be found by it.
            if (!monsterListName.TryAdd(row.q_name, row))
                Log.Warning($"Monsterlist, this name has been exists.  Name: {row.q_name}");
        }
    }

    /// <summary>
    /// Rows left here would win over newly loaded ones of the same name, since OnFinished doesn't
    /// overwrite.
    /// </summary>
    public override void Clear() => monsterListName.Clear();
}
