using System.Runtime.Intrinsics;
using Kel.ContentBuilder.Modelling;

namespace Kel.ContentBuilder.Models;

/// <summary>
/// All that a player sees of a vertex, as a place in a space of many dimensions: where it is, its colour, its light and
/// how it moves. What lies close together there looks alike.
/// </summary>
internal readonly record struct Appearance
{
    // By how many metres a surface might as well be off, for a change from one end of the scale to the other.
    private const float Texture = .3f, Color = .1f, Light = .01f, Movement = .05f;

    private readonly Vector512<float> _place;

    public Appearance(Vertex vertex)
    {
        var place = vertex.Position;
        var uv = vertex.Uv * Texture;
        var color = Rgb.Unpack(vertex.Finish.Color) * Color;
        var light = vertex.Normal * Light;
        var pull = Vector3.Zero;
        foreach (var (bone, weight) in vertex.Bones) pull += PullOf(bone) * weight * Movement;
        _place = Vector512.Create(
            place.X, place.Y, place.Z, uv.X, uv.Y, color.X, color.Y, color.Z, light.X, light.Y, light.Z, pull.X, pull.Y, pull.Z,
            vertex.Finish.Glow * Color, vertex.Finish.Skin * Color);
    }

    /// <summary>How different it is from the most similar place on a triangle.</summary>
    public float DistanceTo(Appearance a, Appearance b, Appearance c)
    {
        var (edge, other, point) = (b._place - a._place, c._place - a._place, _place - a._place);
        float edgeSquared = Vector512.Dot(edge, edge);
        float otherSquared = Vector512.Dot(other, other);
        float mixed = Vector512.Dot(edge, other);
        float onEdge = Vector512.Dot(edge, point);
        float onOther = Vector512.Dot(other, point);
        float area = edgeSquared * otherSquared - mixed * mixed;
        float s = (otherSquared * onEdge - mixed * onOther) / area;
        float t = (edgeSquared * onOther - mixed * onEdge) / area;
        bool isInside = area > 1e-16f && s >= 0 && t >= 0 && s + t <= 1;
        return isInside
            ? Length(point - edge * s - other * t)
            : Math.Min(DistanceTo(a, b), Math.Min(DistanceTo(b, c), DistanceTo(c, a)));
    }

    private float DistanceTo(Appearance from, Appearance to)
    {
        var edge = to._place - from._place;
        var point = _place - from._place;
        float share = Vector512.Dot(point, edge) / Math.Max(Vector512.Dot(edge, edge), 1e-16f);
        return Length(point - edge * Math.Clamp(share, 0, 1));
    }

    private static float Length(Vector512<float> vector) => MathF.Sqrt(Vector512.Dot(vector, vector));

    // Each bone pulls another way, so that a joint keeps the vertices in which it bends.
    private static Vector3 PullOf(int bone) =>
        new(MathF.Sin(bone * 1.7f), MathF.Sin(bone * 2.9f), MathF.Cos(bone * 4.3f));
}
