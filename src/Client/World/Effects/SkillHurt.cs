namespace Kel;

/// <summary>
/// The moments at which the local player's skill hits, so that its effect outlasts them, and the tools to find who stands in its area.
/// </summary>
public sealed partial class SkillHurt
{
    private const int UsualMoment = 100;
    private const float Earliest = 0.1f;
    private const float Latest = 99;
    private const int AtEndPoint = 2;
    private const float BoxHalfHeight = 5;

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

    private static int Bodies => Layers.Mask(Layers.Player, Layers.Monster);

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

    public bool IsOver() => point >= hurttimelist.Count;

    public bool IsSkillFirstHurt() => point == 0;

    /// <summary>Moves on to the next moment.</summary>
    public void SetHurtTime()
    {
        if (point + 1 < hurttimelist.Count) HurtTime = (hurttimelist[point + 1] - hurttimelist[point]) / 1000f;
        point++;
    }

    /// <summary>One frame of the countdown, for skills that don't fly.</summary>
    public void CheckHurt()
    {
        bool stays = SkillModelInfo?.SkillEffectType is SkillEffectType.Normal or SkillEffectType.AOE;
        if (stays && effect.Exists() && effect.Owner is Player && !IsOver()) HurtTime -= Time.DeltaTime;
    }

    public HashSet<MapObject> GetOverlapSphereTargets(Vector3 centre, float range)
    {
        List<Collider> found = [];
        Physics.OverlapSphere(centre, range, found, Bodies);
        return OwnersOf(found);
    }

    /// <summary>Width and height count from the centre, across and along the effect.</summary>
    public HashSet<MapObject> GetOverlapBoxTargets(Vector3 centre, float width, float height)
    {
        List<Collider> found = [];
        Physics.OverlapBox(
            centre, new Vector3(width, BoxHalfHeight, height), effect?.Object.Rotation ?? Quaternion.Identity, found, Bodies);
        return OwnersOf(found);
    }

    private HashSet<MapObject> OwnersOf(List<Collider> bodies)
    {
        HashSet<MapObject> targets = [.. bodies
            .Select(static body => body.Get<MapObject>()).OfType<MapObject>()
            .Where(one => one.ID != effect?.Owner?.ID)];
        if (UIManager.Instance.SelectObject is { } selected) targets.Add(selected);
        return targets;
    }
}
