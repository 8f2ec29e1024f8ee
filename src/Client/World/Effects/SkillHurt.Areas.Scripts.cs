namespace Kel;

// The shapes of skills, on the ground plane. A monster counts as half its radius nearer than it stands.
// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class SkillHurt
{
    private const int Sector = 1;
    private const int Rectangle = 2;
    private const int Circle = 3;
    private const float SameArea = 0.01f;

    /// <summary>Removes those outside the skill's area.</summary>
    public static void FilterTargets(MapObject caster, SkillTemplate skill, HashSet<MapObject> targets, Vector3 destination)
    {
        if (skill.q_rangeType == Circle) FilterOutCircle(targets, skill, caster, destination);
        else if (skill.q_rangeType == Rectangle) FilterOutRect(targets, skill, caster);
        else if (skill.q_rangeType == Sector) FilterOutSector(targets, skill, caster);
    }

    public static void FilterOutSector(HashSet<MapObject> targets, SkillTemplate skill, MapObject caster) =>
        targets.RemoveWhere(target => !IsINSector(caster.Object, target.Object, skill.q_rangewidth / 2f, skill.q_rangedis + Bulk(target)));

    public static void FilterOutRect(HashSet<MapObject> targets, SkillTemplate skill, MapObject caster) => targets.RemoveWhere(target =>
    {
        Vector3 side = caster.Object.Rotation.Turn(Vector3.UnitX) * (Math.Max(skill.q_rangewidth / 2f, 1) + Bulk(target));
        Vector3 ahead = caster.Object.Forward * (Math.Max(skill.q_rangedis, 1) + Bulk(target));
        Vector3 left = caster.Position - side;
        Vector3 right = caster.Position + side;
        return !IsINRect(target.Position, left + ahead, right + ahead, right, left);
    });

    public static void FilterOutCircle(HashSet<MapObject> targets, SkillTemplate skill, MapObject caster, Vector3 source) =>
        targets.RemoveWhere(target => source.DistanceXZ(target.Position) - Bulk(target) >= skill.q_rangedis);

    /// <param name="angle">In degrees to either side.</param>
    public static bool IsINSector(SceneObject source, SceneObject target, float angle, float distance) =>
        Maths.Angle(target.Position - source.Position, source.Forward) <= angle
            && source.Position.DistanceXZ(target.Position) <= distance;

    /// <summary>The corners go round; the border counts as inside.</summary>
    public static bool IsINRect(Vector3 point, Vector3 v0, Vector3 v1, Vector3 v2, Vector3 v3)
    {
        return Side(v0, v1) * Side(v3, v2) <= 0 && Side(v2, v1) * Side(v3, v0) <= 0;

        float Side(Vector3 from, Vector3 to) => Multiply(point.X, point.Z, from.X, from.Z, to.X, to.Z);
    }

    public static bool IsINTriangle(Vector3 point, Vector3 v0, Vector3 v1, Vector3 v2)
    {
        return Math.Abs(Area(v0, v1, v2) - Area(v0, v1, point) - Area(v0, point, v2) - Area(point, v1, v2)) <= SameArea;

        static float Area(Vector3 a, Vector3 b, Vector3 c) => TriangleArea(a.X, a.Z, b.X, b.Z, c.X, c.Z);
    }

    public static float TriangleArea(float v0x, float v0y, float v1x, float v1y, float v2x, float v2y) =>
        Math.Abs(Multiply(v1x, v1y, v2x, v2y, v0x, v0y)) / 2;

    /// <summary>The cross product of the ways from p0 to p1 and to p2.</summary>
    public static float Multiply(float p1x, float p1y, float p2x, float p2y, float p0x, float p0y) =>
        (p1x - p0x) * (p2y - p0y) - (p2x - p0x) * (p1y - p0y);

    private static float Bulk(MapObject target) => target.Type == ObType.Monster ? target.Radius / 2 : 0;
}
