namespace Kel.LocalServer;

public enum SkillShape { Sector = 1, Lane = 2, Circle = 3 }

public enum SkillDash { None = 0, ToTarget = 1, Ahead = 3 }

/// <summary>One level of a skill, as the fight reads it. Lengths are metres, times milliseconds.</summary>
public sealed class Skill(TableRow row, int chain, TableRow? buff, TableRow? healing)
{
    private const int TargetNeeded = 1;
    private const int AroundTheAim = 2;
    private const int FliesToAim = 2;
    private const int Homes = 4;

    public TableRow Row { get; } = row;
    public int Id { get; } = row.Int("q_skillID");
    public int Level { get; } = row.Int("q_skill_level");

    /// <summary>The first step of its chain, under which all steps cool down together.</summary>
    public int Chain { get; } = chain;

    public int Button { get; } = row.Int("q_hotkey");
    public int UnlockLevel { get; } = row.Int("q_deblocke");

    public int Cooldown { get; } = row.Int("q_cd");

    /// <summary>For so long the caster can do nothing else.</summary>
    public int Stiffness { get; } = row.Int("q_stiff");

    public int Chant { get; } = (int)row.Float("Sing_time");
    public float Range { get; } = row.Float("q_range_limit");
    public bool NeedsTarget { get; } = row.Int("bSelect") == TargetNeeded;
    public SkillDash Dash { get; } = (SkillDash)row.Int("moveType");
    public float DashLength { get; } = row.Float("moveDistance");
    public float KnockBack { get; } = row.Float("q_beatback");
    public bool IsMissile { get; } = row.Int("q_skiitype") is FliesToAim or Homes;
    public int MostVictims { get; } = row.Int("q_target_max");

    /// <summary>Times the caster's attack, in all; shared out among the <see cref="Moments"/>.</summary>
    public float Force { get; } = row.Float("LevelDescVar1") / 100;

    /// <summary>When its blows land, counted from the swing.</summary>
    public IReadOnlyList<int> Moments { get; } = row.Numbers("q_damage_point") is [_, ..] moments ? moments : [0];

    /// <summary>The buff that it leaves, or 0.</summary>
    public int Buff { get; } = buff?.Int("buff") ?? 0;

    public bool BuffsFriends { get; } = buff?.Bool("friendly") ?? false;

    /// <summary>The share of its maximum that the most hurt friend gets back.</summary>
    public float Healing { get; } = (healing?.Int("percent") ?? 0) / 100f;

    /// <summary>What it takes to reach this level.</summary>
    public Amount[] Cost => field ??= Amount.Parse(Row.Text("q_goodxiaohao"));

    public bool IsDodge => Dash == SkillDash.Ahead && Force == 0;

    private SkillShape Shape { get; } = (SkillShape)row.Int("q_rangeType");
    private bool LiesOnAim { get; } = row.Int("q_area_target") == AroundTheAim;
    private float Length { get; } = row.Float("q_rangedis");

    /// <summary>A sector's whole angle, or a lane's width.</summary>
    private float Width { get; } = row.Float("q_rangewidth");

    /// <summary>Whether any part of the fighter's body is in the area.</summary>
    public bool Covers(Vector3 from, float yaw, Vector3 aim, Fighter fighter)
    {
        Vector3 offset = (fighter.Position - (LiesOnAim ? aim : from)) with { Y = 0 };
        float distance = offset.Length();
        float radius = fighter.Radius;
        float ahead = Vector3.Dot(offset, Flat.Heading(yaw));
        float aside = MathF.Sqrt(Math.Max(0, distance * distance - ahead * ahead));
        return Shape switch
        {
            SkillShape.Lane => ahead >= -radius && ahead <= Length + radius && aside <= Width / 2 + radius,
            SkillShape.Sector when distance > radius =>
                distance <= Length + radius
                    && MathF.Atan2(aside, ahead) <= float.DegreesToRadians(Width / 2) + MathF.Asin(radius / distance),
            _ => distance <= Length + radius,
        };
    }
}
