using com.proto;

namespace Kel.LocalServer;

/// <summary>A row of the buff table, as the fight reads it.</summary>
internal sealed class BuffKind(TableRow row)
{
    private const int Helpful = 1;

    public int Id { get; } = row.Int("q_buff_id");
    public int Duration { get; } = row.Int("q_effect_time");
    public bool IsHelpful { get; } = row.Int("q_effect_type") == Helpful;
    public bool Stuns { get; } = row.Text("q_fight_state").Split(',').Contains("1");
    public bool Roots { get; } = row.Text("q_fight_state").Split(',').Contains("7");
    public string Attributes { get; } = row.Text("q_ability");

    /// <summary>Times its source's attack, healed or lost each second.</summary>
    public float Force { get; } = int.TryParse(row.Text("q_effect_value"), out int percent) ? percent / 100f : 0;

    /// <summary>The buff outlasts death and logging out.</summary>
    public bool Lasts { get; } = row.Int("q_effect_dieordown_clear") == 0;
}

/// <summary>A buff on somebody, who has at most one of each kind.</summary>
internal sealed class Buff(BuffKind kind)
{
    public const long Endless = -1;

    public BuffKind Kind { get; } = kind;
    public Fighter? Source { get; set; }

    /// <summary>Unix milliseconds, or <see cref="Endless"/>.</summary>
    public long EndsAt { get; set; }

    public long NextPulseAt { get; set; }

    public BuffAttribute Describe() =>
        new() { buffId = Kind.Id, modelId = Kind.Id, bufflv = 1, overlay = 1, remain = EndsAt };
}
