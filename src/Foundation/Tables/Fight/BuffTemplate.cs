/*
 * Describes buffs level by level and answers whether a buff lets its bearer move, be selected or
 * act unstunned. Init unpacks q_fight_state into a set of state numbers, and the three properties
 * only test that set. The table indexes rows by buff and level, and its two-argument lookup
 * returns a row in every case, so callers need no null check.
 */
namespace Kel;

/// <summary>One level of a buff.</summary>
[ConfigStructAttr]
public sealed class BuffTemplate : ITemplate<int>
{
    private const int Stunned = 1;
    private const int UnselectableState = 2;
    /// <summary>
    /// Contains the stunned state, so whatever stuns also roots.
    /// </summary>
    private static readonly int[] RootingStates = [1, 7, 8, 10];

    public int q_id;
    public string q_buffID_grade = "";
    public int q_buff_id;
    public string q_buff_name = "";
    public int q_buff_level;
    public int q_target;
    public int q_effect_type;
    public string q_bufftxt = "";
    public int q_targetnumber;
    public int q_color1;
    public int q_color2;
    public string q_effect_value = "";
    public int q_trigger_prob;
    public int q_effect_time;
    [Holds("Sprite")] public string q_bufficon = "";
    [NameId] public int q_buffname;
    [TextId] public int q_bufflanguage;
    [Holds("EffectPlay")] public int q_buffeffect;
    [Holds("Effect")] public int q_overeffect;
    public int q_overlay_type;
    public int q_layer;
    public int q_effect_dieordown_clear;
    public int q_del_changeregion;
    [Holds("int,...")] public string q_fight_state = "";
    public int q_Line_time;
    [Holds(CellShapes.Addons)] public string q_ability = "";

    /// <summary>
    /// Empty until Init has run, which reads as a buff that forbids nothing.
    /// </summary>
    public HashSet<int> fightStates = [];

    public int GetKey() => q_id;

    public bool CanBeSelect => !fightStates.Contains(UnselectableState);

    /// <summary>
    /// One rooting state is enough: "2,7" forbids moving because of 7 and selecting because of 2,
    /// but does not stun.
    /// </summary>
    public bool CanMove
    {
        get
        {
            foreach (int state in RootingStates)
            {
                if (fightStates.Contains(state)) return false;
            }

            return true;
        }
    }

    public bool Stuns => fightStates.Contains(Stunned);

    public void Init()
    {
        try
        {
            // An empty cell is a valid "no states", but Split would turn it into one empty part
            // that int.Parse rejects.
            fightStates = q_fight_state == "" ? [] : [.. q_fight_state.Split(',').Select(int.Parse)];
        }
        catch (Exception error) when (error is FormatException or OverflowException)
        {
            // Names the row in the message and keeps the parse error as the inner exception.
            throw new FormatException($"buff属性 q_fight_state 配置错误 q_buffID_grade:{q_buffID_grade}", error);
        }
    }
}

public sealed class BuffTemplateData : TemplateDict<int, BuffTemplate>
{
    private static readonly Dictionary<long, Dictionary<int, BuffTemplate>> BuffDatas = [];

    /// <summary>An unknown buff gets a blank row, which forbids nothing.</summary>
    public static BuffTemplate GetTemplate(long id, int level)
    {
        if (!BuffDatas.TryGetValue(id, out Dictionary<int, BuffTemplate>? levels))
            Log.Warning($"Not found this buff:{id}");
        else if (levels.TryGetValue(level, out BuffTemplate? row)) return row;
        else Log.Warning($"Not found this buff :{id}  Level :{level}");
        // A new row on each miss, not kept in the index, so changing it affects no other caller.
        return new BuffTemplate();
    }

    public override void OnFinished() =>
        PrepareRows(row => BuffDatas.GetOrCreate(row.q_buff_id)[row.q_buff_level] = row);

    public override void Clear() => BuffDatas.Clear();
}
