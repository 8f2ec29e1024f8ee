using System.Runtime.CompilerServices;

namespace Kel.ContentBuilder.Modelling;

/// <summary>The bones that move a vertex, heaviest first. A bone's index converts to "this bone alone".</summary>
[InlineArray(Most)]
public struct BoneWeights
{
    public const int Most = 4;

    private (int Bone, float Weight) _first;

    public static implicit operator BoneWeights(int bone)
    {
        var weights = default(BoneWeights);
        weights[0] = (bone, 1);
        return weights;
    }

    public static BoneWeights Mix(BoneWeights from, BoneWeights to, float share)
    {
        if (share <= 0) return from;
        if (share >= 1) return to;

        Span<(int Bone, float Weight)> all = stackalloc (int, float)[Most * 2];
        int count = Gather(all, 0, from, 1 - share);
        count = Gather(all, count, to, share);
        all[..count].Sort(static (a, b) => b.Weight.CompareTo(a.Weight));

        float sum = 0;
        for (int i = 0; i < Most; i++) sum += all[i].Weight;

        var mixed = default(BoneWeights);
        for (int i = 0; i < Most; i++) mixed[i] = (all[i].Bone, all[i].Weight / sum);
        return mixed;
    }

    /// <summary>
    /// A place on a chain of bones: 0 is the first bone, 1.5 half way between the second and the third.
    /// </summary>
    public static BoneWeights Chain(ReadOnlySpan<int> bones, float place)
    {
        place = Math.Max(place, 0);
        int link = (int)place;
        return link >= bones.Length - 1 ? bones[^1] : Mix(bones[link], bones[link + 1], place - link);
    }

    private static int Gather(Span<(int Bone, float Weight)> all, int count, BoneWeights source, float share)
    {
        foreach (var (bone, weight) in source)
        {
            if (weight <= 0) continue;

            int slot = 0;
            while (slot < count && all[slot].Bone != bone) slot++;
            all[slot] = (bone, all[slot].Weight + weight * share);
            count = Math.Max(count, slot + 1);
        }
        return count;
    }
}
