/*
 * Describes the bosses of the boss window and offers three ways to reach them: a static index by
 * type, layer and id, and scans by scene or by monster. The index is filled in OnFinished, so it
 * has nothing to offer before that. Each row unpacks its daily entries on first use and keeps the
 * result, so a later change to q_daily_entry goes unnoticed.
 */
namespace Kel;

/// <summary>A boss as the boss window lists it.</summary>
[ConfigStructAttr]
public sealed class BossTemplate : ITemplate<int>
{
    public int q_id;
    [Holds("Monster")] public int q_monsterId;
    public int q_type;
    [TextId] public int q_typeName;
    public int q_layer;
    [TextId] public int q_layerName;
    public int q_level;
    public long q_recommend_force;
    public int q_players;
    [Holds("int:int,...")] public string q_daily_entry = "";
    public int q_maxdroplevel;
    public int q_max_fatigue;
    public int q_vip;
    [Holds(CellShapes.Costs)] public string q_viplack_consume = "";
    [Holds("Map")] public int q_sceneid;
    public string q_goods = "";
    public int q_max_anger;
    [Holds(CellShapes.Costs)] public string q_must_drops = "";
    [Holds(CellShapes.Costs)] public string q_rare_drops = "";
    public int q_tips;
    public int q_tip_type;
    public int q_activity_rule;

    public int GetKey() => q_id;

    /// <summary>
    /// Looked up again at each access instead of being stored, and possibly null.
    /// </summary>
    public MonsterTemplate? MonsterData => MonsterTemplateData.GetTemplate(q_monsterId);

    /// <summary>By VIP level, of which the first entry counts. PERF: a button asks for it many times a second.</summary>
    private Dictionary<int, int> MaxTimes => field ??= PackedText.Entries(q_daily_entry, ',', ':')
        .Select(static entry => (Vip: int.Parse(entry[0]), Times: int.Parse(entry[1])))
        .DistinctBy(static entry => entry.Vip)
        .ToDictionary(static entry => entry.Vip, static entry => entry.Times);

    /// <summary>The daily entries at exactly this VIP level.</summary>
    public int GetMaxTimes(int vipLevel) => MaxTimes.GetValueOrDefault(vipLevel);
}

public sealed class BossTemplateData : TemplateDict<int, BossTemplate>
{
    /// <summary>Type → layer → id → row.</summary>
    public static readonly Dictionary<int, Dictionary<int, Dictionary<int, BossTemplate>>> BossDatas = [];

    /// <summary>
    /// The first row of the scene decides, even if later rows there have another type. 0 stands for
    /// a scene without a row.
    /// </summary>
    public static int GetBossTypeByScene(int sceneID) => Array.Find(Rows, row => row.q_sceneid == sceneID)?.q_type ?? 0;

    /// <summary>
    /// Compares q_monsterId, not the key q_id, so a monster listed twice gives its earlier row.
    /// </summary>
    public static BossTemplate? GetBossTemplate(int monsterID) => Array.Find(Rows, row => row.q_monsterId == monsterID);

    public override void OnFinished() =>
        PrepareRows(row => BossDatas.GetOrCreate(row.q_type).GetOrCreate(row.q_layer)[row.q_id] = row);

    /// <summary>
    /// Only the outer map is emptied; an inner map that a caller still holds keeps its old rows.
    /// </summary>
    public override void Clear() => BossDatas.Clear();
}
