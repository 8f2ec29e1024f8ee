namespace Kel.Engine;

/// <summary>A solid without dents, in world space.</summary>
internal interface IConvex
{
    Vector3 Center { get; }

    /// <summary>The point of the solid that is nearest; the point itself when it is inside.</summary>
    Vector3 Closest(Vector3 point);
}

internal static class Convex
{
    private const int MostRounds = 32;
    private const float Touching = 1e-3f;

    /// <summary>The two points at which two solids are nearest, found by going to and fro between them.</summary>
    public static (Vector3 OnFirst, Vector3 OnSecond) Gap<TFirst, TSecond>(in TFirst first, in TSecond second)
        where TFirst : struct, IConvex
        where TSecond : struct, IConvex
    {
        Vector3 onFirst = first.Closest(second.Center);
        Vector3 onSecond = second.Closest(onFirst);
        for (int i = 0; i < MostRounds; i++)
        {
            Vector3 before = onFirst;
            onFirst = first.Closest(onSecond);
            onSecond = second.Closest(onFirst);
            if (onFirst.IsNear(before)) break;
        }

        return (onFirst, onSecond);
    }

    public static bool Touch<TFirst, TSecond>(in TFirst first, in TSecond second)
        where TFirst : struct, IConvex
        where TSecond : struct, IConvex
    {
        (Vector3 onFirst, Vector3 onSecond) = Gap(first, second);
        return Vector3.Distance(onFirst, onSecond) <= Touching;
    }
}
