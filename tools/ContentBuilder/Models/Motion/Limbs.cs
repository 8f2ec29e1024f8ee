using Kel.ContentBuilder.Modelling;

namespace Kel.ContentBuilder.Models;

/// <summary>The geometry of arms and legs that reach for something.</summary>
internal static class Limbs
{
    /// <summary>
    /// The directions of two bones whose end is to lie at <paramref name="target"/>, bending towards
    /// <paramref name="pole"/>.
    /// </summary>
    public static (Vector3 Upper, Vector3 Lower) Reach(Vector3 target, float upper, float lower, Vector3 pole)
    {
        float distance = Math.Clamp(target.Length(), MathF.Abs(upper - lower) + .01f, (upper + lower) * .999f);
        var line = Vector3.Normalize(target);
        float cosine = (upper * upper + distance * distance - lower * lower) / (2 * upper * distance);
        var first = line * cosine + Vector3.Normalize(Turn.Across(pole, line)) * MathF.Sqrt(MathF.Max(0, 1 - cosine * cosine));
        return (first, Vector3.Normalize(line * distance - first * upper));
    }

    /// <summary>Points a bone in a direction, with its side as near to the given one as that allows.</summary>
    public static Quaternion Aim(Vector3 restDirection, Vector3 restSide, Vector3 direction, Vector3 side) =>
        Turn.Frame(side, direction) * Quaternion.Inverse(Turn.Frame(restSide, restDirection));

    public static Vector3 Turned(this Vector3 vector, Quaternion rotation) => Vector3.Transform(vector, rotation);
}
