namespace Kel;

/// <summary>
/// The moments at which the local player's skill hits, so that its effect outlasts them, and the tools
/// to find who stands in its area.
/// </summary>
public sealed partial class SkillHurt
{
    private const int UsualMoment = 100;
    private const float Earliest = 0.1f;
    private const float Latest = 99;
    private const int AtEndPoint = 2;

    private readonly List<int> hurttimelist = [];
    private Effect? effect;
    private int point;

    public SkillTemplate? SkillModelInfo { get; private set; }

    public Vector3 SkillPos { get; private set; }

    public bool IsHurtRepeat { get; private set; }

    /// <summary>The seconds until the next moment.</summary>
    public float HurtTime { get; set; }

    /// <summary>The seconds from the start to the last moment.</summary>
    public float LastHurtTime { get; private set; }

    public void Init(MapObject owner, SkillTemplate skill, Effect effect)
    {
        Clear();
        this.effect = effect;
        SkillModelInfo = skill;
        IsHurtRepeat = skill.IsHurtRepeat;
        point = 0;
        hurttimelist.AddRange(skill.HurtPointTime);
        if (hurttimelist.Count == 0) hurttimelist.Add(UsualMoment);
        HurtTime = Math.Clamp(hurttimelist[0] / 1000f, Earliest, Latest);
        LastHurtTime = Math.Clamp(hurttimelist[^1] / 1000f, Earliest, Latest);
        SkillPos = skill.q_area_target == AtEndPoint ? effect.EndPos : owner.Position;
    }

    public void Clear()
    {
        hurttimelist.Clear();
        SkillModelInfo = null;
        LastHurtTime = 0;
    }
}
