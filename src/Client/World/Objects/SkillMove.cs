/*
 * Tells how a skill's moveType affects casting and where the caster ends up. End works on
 * flattened positions, takes the direction from the target or else the aim, and measures the gap
 * between the two bodies.
 */
namespace Kel;

/// <summary>How a skill moves its caster, by the skill's <c>moveType</c>.</summary>
internal static class SkillMove
{
    private const int None = 0;
    private const int Charge = 1;
    private const int DashToAim = 2;
    private const int DashForward = 3;
    private const int Blink = 4;

    // An aim nearer than this gives no direction.
    private const float SamePlace = 0.05f;

    public static bool HasOwnAction(SkillTemplate skill) => skill.moveType is not (None or Blink);

    public static bool IsCastOnTheMove(SkillTemplate skill) => skill.moveType == Blink;

    /// <summary>The end of the move; its height means nothing.</summary>
    public static Vector3 End(SkillTemplate skill, MapObject caster, Vector3 aim, MapObject? target)
    {
        Vector3 from = caster.Position.Flat();
        Vector3 to = (target.Exists() ? target.Position : aim).Flat();
        float distance = from.DistanceXZ(to);
        Vector3 way = distance < SamePlace ? caster.Object.Forward : (to - from).Normalized();
        float targetRadius = target.Exists() ? target.Radius : 0;
        float gap = distance - caster.Radius - targetRadius;
        // At distance 10 with radii 1 and 2 the gap is 7. A charge with moveDistance 5 goes 5, and
        // one with 9 stops after 7, where the bodies touch. A blink ends at 8, on the target's
        // edge, or stays put if the bodies already overlap.
        return skill.moveType switch
        {
            Charge when target.Exists() => from + way * Math.Min(Math.Max(gap, 0), skill.moveDistance),
            Charge or DashToAim => from + way * skill.moveDistance,
            DashForward => from + caster.Object.Forward * skill.moveDistance,
            _ => gap < 0 ? from : to - way * targetRadius,
        };
    }
}
