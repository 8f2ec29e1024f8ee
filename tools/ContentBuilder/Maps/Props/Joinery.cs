using Kel.ContentBuilder.Modelling;
using static System.MathF;
using static Kel.ContentBuilder.Maps.Palette;
using static Kel.ContentBuilder.Maps.PropModel;

namespace Kel.ContentBuilder.Maps;

/// <summary>The members that many buildings share.</summary>
internal static class Joinery
{
    public static void Column(this PropModel prop, Vector3 foot, float height, float radius, uint color = Red)
    {
        prop.Use(color, gloss: 0.25f).Lathe(foot, [new(radius, 0), new(radius, height * 0.5f), new(radius * 0.92f, height)], 8);
        if (!prop.IsFar)
            prop.Use(DarkStone).Lathe(foot, [new(radius * 1.4f, 0), new(radius * 1.6f, radius * 0.7f), new(radius, radius * 1.4f)], 8);
    }

    /// <summary>A painted beam along X.</summary>
    public static void Beam(this PropModel prop, Vector3 foot, float length, float height, float depth)
    {
        int pieces = Math.Max(1, (int)Round(length / (height * 4.5f)));
        foreach (float x in Across(length / 2 * (1 - 1f / pieces), pieces))
            prop.Use(White, Pattern.Beam, gloss: 0.1f).Slab(foot + new Vector3(x, 0, 0), new(length / pieces, height, depth));
        prop.Use(Red, gloss: 0.2f)
            .Slab(foot - Vector3.UnitY * (height * 0.22f), new(length, height * 0.22f, depth * 1.15f))
            .Slab(foot + Vector3.UnitY * height, new(length, height * 0.22f, depth * 1.15f));
    }

    /// <summary>A row of stepped brackets along X, which carry the eaves.</summary>
    public static void Brackets(this PropModel prop, Vector3 foot, float reach)
    {
        if (prop.IsFar) return;

        foreach (float x in Across(reach, (int)(reach * 2.2f) + 1))
        {
            prop.Use(0x2f7f78).Slab(foot + new Vector3(x, 0, 0), new(0.18f, 0.2f, 0.5f), taper: 1.7f);
            prop.Use(Gold, gloss: 0.3f).Slab(foot + new Vector3(x, 0.2f, 0), new(0.42f, 0.07f, 0.9f));
        }
    }

    /// <summary>A wooden railing along X.</summary>
    public static void Railing(this PropModel prop, Vector3 foot, float reach, uint color = Red)
    {
        var mesh = prop.Use(color, gloss: 0.2f).Slab(foot + new Vector3(0, 0.72f, 0), new(reach * 2, 0.09f, 0.12f));
        mesh.Slab(foot + new Vector3(0, 0.2f, 0), new(reach * 2, 0.06f, 0.06f));
        foreach (float x in Across(reach, (int)(reach * (prop.IsFar ? 1.5f : 4.5f)) + 2))
            mesh.Slab(foot + new Vector3(x, 0, 0), new(0.06f, 0.72f, 0.06f));
    }

    /// <summary>A silk lantern that hangs from <paramref name="hook"/>.</summary>
    public static void SilkLantern(this PropModel prop, Vector3 hook, float size = 1, uint color = 0xf0503a, float reach = 5)
    {
        var centre = hook - Vector3.UnitY * (0.45f * size);
        int first = prop.Use(color, glow: 0.55f).Ball(centre, new Vector3(0.29f, 0.25f, 0.29f) * size, 10, 6);
        prop.Mesh.Tint(first, vertex => Rgb.Mix(Rgb.Mix(color, Flame, 0.3f), color, Abs(vertex.Normal.Y) * 1.6f));
        if (reach > 0) prop.Lamps.Add(new(centre, Rgb.Mix(color, Lamplight, 0.7f), reach));
        if (prop.IsFar) return;

        prop.Use(Gold, gloss: 0.5f, glow: 0.1f).Rod(Below(-0.27f), Below(0.27f), 0.1f * size)
            .Rod(Below(0.6f), Below(0.27f), 0.028f * size, 4);
        prop.Use(DarkWood).Rod(centre, hook, 0.012f, 3);

        Vector3 Below(float drop) => centre - Vector3.UnitY * (drop * size);
    }

    /// <summary>A cloth that hangs from a bar along X and moves in the wind.</summary>
    public static void Hanging(this PropModel prop, Vector3 top, float width, float height)
    {
        int first = prop.Use(White, Pattern.Banner, glow: 0.06f).Skin(2, 5, Vector3.UnitZ, (u, v) =>
            top + new Vector3((u - 0.5f) * width, -v * height * (1 - 0.16f * Abs(u - 0.5f)), 0.05f * Sin(v * 7 + u * 2) * v));
        prop.Mesh.Edit(first, vertex => vertex with { Finish = vertex.Finish with { Sway = 0.02f + 0.16f * (top.Y - vertex.Position.Y) } });
    }

    /// <summary>A stone platform that reaches into the ground, with a pale rim.</summary>
    public static void Plinth(this PropModel prop, float halfWidth, float halfDepth, float height)
    {
        prop.OnSides(halfWidth, halfDepth, (half, _) => prop.Masonry(new(0, -1.2f, 0), half, height + 1.1f, Stone));
        prop.Use(Stone).Slab(new(0, height - 0.14f, 0), new(halfWidth * 2 + 0.16f, 0.13f, halfDepth * 2 + 0.16f));
        prop.Use(Stone, Pattern.Bricks).Skin(5, 4, Vector3.UnitY, (u, v) => new((u * 2 - 1) * halfWidth, height, (v * 2 - 1) * halfDepth));
    }

    /// <summary>A face of dressed stone in the plane of <paramref name="foot"/>, facing +Z.</summary>
    public static void Masonry(this PropModel prop, Vector3 foot, float halfWidth, float height, uint color)
    {
        int columns = Math.Max(1, (int)Round(halfWidth / 2));
        int rows = Math.Max(1, (int)Round(height / 2));
        int first = prop.Mesh.Vertices.Count;
        foreach (float x in Across(halfWidth * (1 - 1f / columns), columns))
        {
            for (int row = 0; row < rows; row++)
                prop.Use(color, Pattern.Bricks).Panel(
                    foot + new Vector3(x, height * row / rows, 0), halfWidth * 2 / columns, height / rows);
        }
        prop.Mesh.Tint(first, vertex => Rgb.Mix(color, Moss, 0.45f * Curves.Smooth(1.3f, -0.3f, vertex.Position.Y)));
    }

    /// <summary>Steps that rise towards -Z to <paramref name="top"/>.</summary>
    public static void Steps(this PropModel prop, Vector3 top, float width)
    {
        int count = (int)Ceiling(top.Y / 0.18f);
        for (int i = 1; i < count; i++)
            prop.Use(i % 2 == 0 ? Stone : Marble)
                .Slab(new(top.X, -0.4f, top.Z + i * 0.3f - 0.15f), new(width, top.Y * (count - i) / count + 0.4f, 0.3f));
    }
}
