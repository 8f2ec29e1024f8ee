namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class SkillHurt
{
    private const float BoxHalfHeight = 5;

    private static int Bodies => Layers.Mask(Layers.Player, Layers.Monster);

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
