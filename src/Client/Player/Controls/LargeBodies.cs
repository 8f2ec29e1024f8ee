namespace Kel;

/// <summary>Whoever runs by hand is stopped by a boss, or led along it. Smaller creatures would only hold up a fight.</summary>
internal static class LargeBodies
{
    private const float LeastRadius = 1.2f;

    /// <summary>Skirts and paws may be stepped on.</summary>
    private const float FirmShare = 0.85f;
    private const float Margin = 0.1f;

    /// <summary>The metres along a body after which the run is aimed anew.</summary>
    private const float Glide = 0.8f;

    /// <summary>Who runs at the middle, by this share of the radius, is stopped.</summary>
    private const float HeadOnShare = 0.3f;

    /// <returns>The goal, or how far one gets if a body is on the straight way there.</returns>
    public static Vector3 Reach(Vector3 from, Vector3 goal)
    {
        foreach (MapObject other in GameObjectManager.Instance.Objects)
        {
            if (other is Monster { IsAlive: true, MonsterType: MonsterType.BOSS, Radius: >= LeastRadius } boss)
            {
                goal = Reach(from, goal, boss.Position, boss.Radius * FirmShare);
            }
        }

        return goal;
    }

    internal static Vector3 Reach(Vector3 from, Vector3 goal, Vector3 middle, float radius)
    {
        Vector3 way = (goal - from).Flat();
        Vector3 toMiddle = (middle - from).Flat();
        float length = way.Length();
        float distance = toMiddle.Length();

        // Whoever it has walked onto may leave in any direction.
        if (length == 0 || distance <= radius) return goal;

        Vector3 ahead = way / length;
        float along = Vector3.Dot(toMiddle, ahead);
        Vector3 aside = ahead * along - toMiddle;
        float missesBy = aside.Length();
        if (along <= 0 || missesBy >= radius) return goal;

        float free = along - MathF.Sqrt(radius * radius - missesBy * missesBy) - Margin;
        if (free >= length) return goal;
        if (free > Margin) return from + ahead * free;
        if (missesBy < radius * HeadOnShare) return from;

        // The next point on its rim, on the side to which the way leads.
        float turn = Glide / radius * (Vector3.Cross(toMiddle, aside).Y > 0 ? -1 : 1);
        Vector3 rim = Rotations.Yaw(turn * Maths.ToDegrees).Turn(-toMiddle / distance) * (radius + 2 * Margin);
        return (middle + rim) with { Y = from.Y };
    }
}
