using Kel.ContentBuilder.Modelling;

namespace Kel.ContentBuilder.Models;

/// <summary>Reads out of a finished gait how far it carries the body.</summary>
internal static class Footprints
{
    /// <summary>A foot this near to its lowest bears weight.</summary>
    private const float Treads = .015f;

    /// <summary>
    /// Metres over the ground in one run of the clip, for a body of scale 1: feet that bear weight then
    /// stay in their place.
    /// </summary>
    public static float StrideOf(Clip gait, Skeleton skeleton, IReadOnlyCollection<int> feet)
    {
        Matrix4x4[][] frames = [.. gait.Frames.Select(skeleton.Resolve)];

        // The median, since a foot that just lands or leaves is not yet or no longer at one with the ground.
        float[] strides = [.. feet.SelectMany(foot => StridesOf([.. frames.Select(bones => bones[foot].Translation)])).Order()];
        return strides.Length > 0 ? MathF.Max(0, strides[strides.Length / 2]) : 0;
    }

    /// <summary>What each frame in which that foot bears weight would make of a whole run.</summary>
    public static IEnumerable<float> StridesOf(Vector3[] way)
    {
        float ground = way.Min(place => place.Y) + Treads;
        for (int frame = 1; frame < way.Length; frame++)
        {
            if (way[frame - 1].Y <= ground && way[frame].Y <= ground)
                yield return (way[frame - 1].Z - way[frame].Z) * (way.Length - 1);
        }
    }
}
