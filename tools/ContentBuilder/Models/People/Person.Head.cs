using Kel.ContentBuilder.Modelling;
using static System.MathF;
using static Kel.ContentBuilder.Modelling.Curves;

namespace Kel.ContentBuilder.Models;

internal sealed partial class Person
{
    private const float FaceWidth = .30f, FaceHeight = .40f, FaceOpenness = .95f;
    private static readonly Vector3 SkullCentre = new(0, 1.565f, 0);
    private static readonly Vector3 SkullRadii = new(.138f, .178f, .146f);

    // How far down from the crown the hair reaches, from the parting round to the nape.
    private static readonly float[] Hairline = [.29f, .31f, .36f, .46f, .58f, .68f, .73f, .76f, .76f];

    private void AddHead()
    {
        _mesh.Region = Sheet.Face;
        _mesh.Use(Rgb.White, skin: 1).On(_rig.Head);

        // Columns crowd towards the face and rows towards the chin; the rest lies under the hair.
        int first = _mesh.Surface(26, 19, (u, v) => OnHead(u - .5f + .085f * Sin(u * Tau), Pow(v, .72f), 1));
        ProjectFace(first, default);

        Plain(_look.Skin, 0, skin: 1);
        foreach (var side in _rig.Sides)
        {
            var ear = SkullCentre + new Vector3(.134f * side.X, -.04f, -.005f);
            _mesh.Ball(ear, new(.014f, .032f, .021f), 6, 5, Turn.Degrees(0, -25 * side.X, -9 * side.X));
        }

        _mesh.Bind = (point, _, _) => BoneWeights.Chain([_rig.Chest, _rig.Neck, _rig.Head], (point.Y - 1.32f) / .055f);
        _mesh.Tube([new(0, 1.3f, -.012f), new(0, 1.46f, -.004f)], _ => new(Female ? .037f : .05f), 10, 3, caps: false);
    }

    /// <summary>Add them once the shade is baked, for inside the head there is no light.</summary>
    private void AddEyelids()
    {
        _mesh.Region = Sheet.Face;
        _mesh.Use(Rgb.White, skin: 1).On(_rig.Eyelids);
        foreach (var side in _rig.Sides)
        {
            int first = _mesh.Surface(
                5,
                4,
                (u, v) => OnHead(side.X * float.Lerp(.026f, .16f, u), float.Lerp(.485f, .655f, v), 1.005f),
                closed: false,
                flip: side.X > 0);
            ProjectFace(first, new(0, -FacePainter.ShutEyesAbove));
            _mesh.Edit(
                first, vertex => vertex with { Position = vertex.Position - HumanRig.Blink, Openness = FaceOpenness });
        }
    }

    /// <summary>The face is painted flat and cast from the front; round normals keep the light on it clean.</summary>
    private void ProjectFace(int first, Vector2 shift)
    {
        _mesh.RoundNormals(first, SkullCentre + new Vector3(0, -.03f, -.05f), .72f, new(1, .55f, 1));
        _mesh.Edit(first, vertex =>
        {
            var at = vertex.Position - SkullCentre;
            var uv = new Vector2(at.Z < -.02f ? (at.X < 0 ? 0 : 1) : at.X / FaceWidth + .5f, .5f - at.Y / FaceHeight);
            return vertex with { Uv = _mesh.InRegion(Vector2.Clamp(uv + shift, new(.005f), new(.995f))) };
        });
    }

    /// <summary>
    /// A point of the skull, or of a shell <paramref name="swell"/> times as big: round from the front,
    /// down from the crown.
    /// </summary>
    private Vector3 OnHead(float around, float down, float swell)
    {
        var (sine, cosine) = SinCos(down * PI);
        return SkullCentre + Skull(new(Sin(around * Tau) * sine, cosine, Cos(around * Tau) * sine)) * SkullRadii * swell;
    }

    /// <summary>A ball with a low crown, cheeks, a small chin and a hint of nose.</summary>
    private Vector3 Skull(Vector3 direction)
    {
        var (x, y, z) = (direction.X, direction.Y, direction.Z);
        float jaw = Smooth(-.25f, -1.1f, y);
        x *= Female ? 1 - jaw * .3f + .09f * Bell(y, -.6f, .25f) : .96f - jaw * .32f + .09f * Bell(y, -.7f, .22f);
        z *= z < 0 ? 1.06f - Smooth(-.1f, -.9f, y) * .5f : .94f + .03f * y;
        z += jaw * .3f;
        if (direction.Z > 0) z += .075f * Bell(direction.X, 0, .1f) * Bell(y, -.43f, .12f);
        return new(x, y * (y > 0 ? .88f : Female ? .93f : .99f), z);
    }

    private static float HairlineAt(float around) => Spline(Hairline, Abs(around - Round(around)) * 2);
}
