namespace Kel.Engine;

/// <summary>Small sums that <see cref="MathF"/> and <see cref="Vector3"/> lack. Angles are in degrees.</summary>
public static class Maths
{
    public const float ToRadians = MathF.PI / 180;
    public const float ToDegrees = 180 / MathF.PI;

    public static float Clamp01(float value) => Math.Clamp(value, 0, 1);

    /// <summary>Blends, holding the share between 0 and 1.</summary>
    public static float Lerp(float from, float to, float share) => from + (to - from) * Clamp01(share);

    /// <summary>Where the value lies between the two, from 0 to 1.</summary>
    public static float InverseLerp(float from, float to, float value) =>
        from == to ? 0 : Clamp01((value - from) / (to - from));

    public static float SmoothStep(float from, float to, float value)
    {
        float share = InverseLerp(from, to, value);
        return share * share * (3 - 2 * share);
    }

    /// <summary>Wraps into [0, length).</summary>
    public static float Repeat(float value, float length)
    {
        float wrapped = value - MathF.Floor(value / length) * length;
        return wrapped < length ? wrapped : 0;
    }

    /// <summary>The shortest turn from one angle to another, from -180 to 180.</summary>
    public static float DeltaAngle(float from, float to) => Repeat(to - from + 180, 360) - 180;

    public static float MoveTowards(float from, float to, float step) => from + Math.Clamp(to - from, -step, step);

    public static Vector3 MoveTowards(Vector3 from, Vector3 to, float step)
    {
        float distance = Vector3.Distance(from, to);
        return distance <= step || distance == 0 ? to : from + (to - from) * (step / distance);
    }

    /// <summary>
    /// The share of a gap to close in this frame so that 1 % is left after the given time, at any frame rate.
    /// </summary>
    public static float Damp(float seconds, float deltaTime) =>
        seconds <= 0 ? 1 : 1 - MathF.Pow(0.01f, deltaTime / seconds);

    /// <summary>One step of a critically damped spring that gets there in about the given time.</summary>
    public static float SmoothDamp(float from, float to, ref float velocity, float seconds, float deltaTime)
    {
        float omega = 2 / seconds;
        float gap = from - to;
        float decay = MathF.Exp(-omega * deltaTime);
        float drift = (velocity + omega * gap) * deltaTime;
        velocity = (velocity - omega * drift) * decay;
        return to + (gap + drift) * decay;
    }

    /// <summary>Of length 1, or zero for a vector too short to have a direction.</summary>
    public static Vector3 Normalized(this Vector3 vector) =>
        vector.LengthSquared() > 1e-10f ? Vector3.Normalize(vector) : default;

    /// <summary>The vector without its height.</summary>
    public static Vector3 Flat(this Vector3 vector) => vector with { Y = 0 };

    /// <summary>Equal but for rounding.</summary>
    public static bool IsNear(this Vector3 vector, Vector3 other) => Vector3.DistanceSquared(vector, other) < 1e-10f;

    /// <summary>The angle between two directions, from 0 to 180.</summary>
    public static float Angle(Vector3 from, Vector3 to) =>
        MathF.Atan2(Vector3.Cross(from, to).Length(), Vector3.Dot(from, to)) * ToDegrees;
}
