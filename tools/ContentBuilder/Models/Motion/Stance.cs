using System.Runtime.CompilerServices;

namespace Kel.ContentBuilder.Models;

/// <summary>
/// What a key pose says, three numbers each. Directions are those of the figure as a whole, before it whirls.
/// </summary>
internal enum Channel
{
    /// <summary>The pelvis from its rest place: left, up, forwards.</summary>
    Hip,

    /// <summary>Degrees: lean forwards, turn left, tilt right. Back and head add to what is below them.</summary>
    Pelvis,
    Back,
    Head,

    /// <summary>A foot from its rest place.</summary>
    LeftFoot,
    RightFoot,

    /// <summary>A foot's angles.</summary>
    LeftAnkle,
    RightAnkle,

    /// <summary>A hand from its shoulder, in arm lengths: outwards, up, forwards.</summary>
    Left,
    Right,

    /// <summary>Where the weapon points: right, up, forwards.</summary>
    Weapon,

    /// <summary>
    /// Where a weapon that is put away hangs, seen from the chest: right, up, forwards. It then points as told from
    /// there too. At zero the hand holds it.
    /// </summary>
    Sling,

    /// <summary>
    /// By what share the weapon grows in breadth, length and depth: a drawn bow is shorter and far deeper.
    /// </summary>
    Flex,

    /// <summary>
    /// How far the left and the right elbow are raised, and how firmly the free hand holds the haft too.
    /// </summary>
    Elbows,

    /// <summary>The whole figure: degrees of somersault and of pirouette, and its height above the ground.</summary>
    Whirl,
}

/// <summary>One key pose of a person.</summary>
[InlineArray((int)Channel.Whirl + 1)]
internal struct Stance
{
    private Vector3 _first;

    public readonly Vector3 Get(Channel channel) => this[(int)channel];

    public void Add(Channel channel, float x, float y, float z) => this[(int)channel] += new Vector3(x, y, z);

    public static Stance Mix(in Stance from, in Stance to, float share)
    {
        var mixed = default(Stance);
        for (int i = 0; i <= (int)Channel.Whirl; i++)
        {
            bool swings = (Channel)i is Channel.Left or Channel.Right or Channel.Weapon;
            mixed[i] = swings ? Arc(from[i], to[i], share) : Vector3.Lerp(from[i], to[i], share);
        }
        return mixed;
    }

    private static Vector3 Arc(Vector3 from, Vector3 to, float share)
    {
        var turn = Quaternion.Slerp(Quaternion.Identity, Modelling.Turn.Between(from, to), share);
        return Vector3.Normalize(from).Turned(turn) * float.Lerp(from.Length(), to.Length(), share);
    }
}
