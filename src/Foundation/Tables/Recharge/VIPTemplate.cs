/*
 * Holds one row per VIP level, keyed by q_id, so that a level's limits, bonuses and icon are found
 * by looking up its id.
 */
namespace Kel;

/// <summary>A VIP level.</summary>
[ConfigStructAttr]
public sealed class VIPTemplate : ITemplate<int>
{
    public int q_id;
    public int q_explimit;
    public float q_extraexp;
    public int q_ability_bead_limit;
    public int q_cultiProm;
    public bool q_panle;
    public int q_exp;
    [TextId] public int q_txt;
    [Holds("Sprite")] public string q_vipIcon = "";
    public int q_gemstone1;
    public int q_shoes;

    public int GetKey() => q_id;
}

public sealed class VIPTemplateData : TemplateDict<int, VIPTemplate>;
