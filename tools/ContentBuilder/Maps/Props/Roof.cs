/*
 * Adds a tiled hip roof to a prop's mesh. AddTo lays four slopes, then the hips, then a ridge or a
 * finial. Point alone decides the curve of the roof, and slopes, tiles, rafters and hips all ask
 * it, so they stay fitted when the shape changes. Width must be greater than Ridge, since their
 * difference is a divisor. Nothing here rolls the prop's Dice, so near and far models stay in step
 * although they differ in rows.
 */
using Kel.ContentBuilder.Modelling;
using static System.MathF;
using static Kel.ContentBuilder.Maps.Palette;
using static Kel.ContentBuilder.Maps.PropModel;

namespace Kel.ContentBuilder.Maps;

/// <summary>A hip roof with a sagging slope and lifted corners.</summary>
/// <param name="Width">Half the width at the eaves.</param>
/// <param name="Depth">Half the depth at the eaves.</param>
/// <param name="Ridge">Half the length of the ridge; 0 for a point.</param>
internal sealed record Roof(Vector3 Eaves, float Width, float Depth, float Height, float Ridge)
{
    public uint Tiles { get; init; } = Jade;

    public uint Trim { get; init; } = Gold;

    /// <summary>
    /// How far the corners rise above the eaves; it also scales the curl at the end of each hip.
    /// </summary>
    public float Lift { get; init; } = 0.55f;

    /// <summary>From one row of round tiles to the next.</summary>
    public float Step { get; init; } = 0.38f;

    public void AddTo(PropModel prop)
    {
        foreach (float side in BothSides)
        {
            // The long slopes narrow from Width to Ridge at the top; the end slopes below narrow
            // to a point, hence their 0.
            AddSlope(prop, Width, Ridge, (along, down) => Point(along, side * Depth * down), new(0, 0, side));
            AddSlope(
                prop, Depth, 0, (along, down) => Point(side * float.Lerp(Ridge, Width, down), along), new(side, 0, 0));
        }

        // With the default Step this is 0.106; for a Depth under 1.33 the second term takes over,
        // so small roofs get slimmer hips.
        float thickness = Min(Step * 0.28f, Depth * 0.08f);
        foreach ((float x, float z) in Corners(1, 1))
        {
            Vector3 Hip(float down) =>
                Point(x * float.Lerp(Ridge, Width, down), z * Depth * down) + Vector3.UnitY * thickness;

            Vector3[] path = [Hip(0), Hip(0.3f), Hip(0.6f), Hip(0.85f), Hip(1), Hip(1) + new Vector3(x * 0.25f, 0.55f, z * 0.25f) * Lift];
            prop.Use(Rgb.Scale(Tiles, 0.62f), gloss: 0.3f)
                .Tube(path, along => new(thickness * 1.15f * (1 - 0.6f * Pow(along, 4))), 5, 10, caps: false);
        }

        if (Ridge > 0) AddRidge(prop, thickness);
        else AddFinial(prop);
    }

    private Vector3 Point(float x, float z)
    {
        // The distance down is 0 on the ridge and 1 at the eaves, taken from whichever slope is
        // further down. With Width 4.2 and Ridge 2.4, x = 3.3 on the middle line gives 0.5. Tile
        // rows overshoot to 1.01, and the cap at 1 keeps Pow from a negative base.
        float down = Min(1, Max(Abs(z) / Depth, Max(0, Abs(x) - Ridge) / (Width - Ridge)));
        // The fourth power keeps the lift near the corners: halfway along the eaves it is only
        // 0.06 of the full lift.
        float corner = Pow(Min(1, Abs(x) / Width) * Min(1, Abs(z) / Depth), 4);
        return Eaves + new Vector3(x * (1 + 0.035f * corner), Height * Pow(1 - down, 1.45f) + Lift * corner, z * (1 + 0.05f * corner));
    }

    private void AddSlope(PropModel prop, float reach, float topReach, Func<float, float, Vector3> point, Vector3 outwards)
    {
        Vector3 Face(float u, float down) => point((u * 2 - 1) * float.Lerp(topReach, reach, down), down);

        prop.Use(Rgb.Scale(Tiles, 0.6f), gloss: 0.2f).Skin(10, 5, Vector3.UnitY, Face);
        prop.Use(Trim, gloss: 0.3f).Skin(10, 1, outwards, (u, v) => Face(u, 1) - Vector3.UnitY * (0.12f * v));
        // The underside runs from the eaves in to down = 0.5 and sinks below the tiles as it goes.
        // AddRafters repeats this slope, so change both together.
        prop.Use(DarkRed).Skin(10, 1, -Vector3.UnitY, (u, v) => Face(u, 1 - 0.5f * v) - Vector3.UnitY * (0.12f + v * Height * 0.32f));

        var across = new Vector3(outwards.Z, 0, outwards.X);
        if (!prop.IsFar) AddRafters(prop, reach, topReach, point, across);
        float step = prop.IsFar ? Step * 1.5f : Step;
        float radius = step * 0.29f;
        foreach (float along in Across(reach - step * 0.6f, (int)(reach * 2 / step)))
        {
            // Rows beyond the end of the ridge start on the hip line, and the cap leaves even the
            // outermost a short piece.
            float top = Math.Clamp((Abs(along) - topReach) / (reach - topReach), 0, 0.95f);
            Vector3 Row(float u, float v) =>
                point(along, float.Lerp(top, 1.01f, v)) + across * (Cos(u * PI) * radius) + Vector3.UnitY * (Sin(u * PI) * radius * 1.1f);

            uint color = Rgb.Scale(Tiles, 0.93f + 0.14f * Noise.Hash((int)(along * 40), (int)outwards.Z));
            prop.Use(color, Pattern.Tiles, gloss: 0.4f).Skin(2, top > 0.5f ? 2 : 5, Vector3.UnitY, Row);
            // Closes the open end of the half-round tile at the eaves.
            if (!prop.IsFar) prop.Use(Trim, gloss: 0.4f).Triangle(Row(0, 1), Row(0.5f, 1), Row(1, 1), outwards);
        }
    }

    /// <summary>What is seen of a roof from below: its rafters, between the wall and the eaves.</summary>
    private void AddRafters(PropModel prop, float reach, float topReach, Func<float, float, Vector3> point, Vector3 across)
    {
        const float Spacing = 0.62f, HalfWidth = 0.07f;
        foreach (float along in Across(reach - 0.3f, (int)(reach * 2 / Spacing)))
        {
            float top = Math.Clamp((Abs(along) - topReach) / (reach - topReach), 0.5f, 0.95f);
            prop.Use(Rgb.Scale(Red, 0.9f)).Skin(2, 1, -Vector3.UnitY, (u, v) =>
            {
                float down = float.Lerp(top, 0.99f, v);
                // Runs from 0 at the eaves to 1 at down = 0.5, like v in the underside, which
                // keeps each rafter just beneath it.
                float inwards = (1 - down) * 2;
                return point(along, down) + across * ((u * 2 - 1) * HalfWidth)
                    - Vector3.UnitY * (0.1f + inwards * Height * 0.32f + 0.13f * Sin(u * PI));
            });
        }
    }

    private void AddRidge(PropModel prop, float thickness)
    {
        // Heights are counted in thicknesses above the top, so ridge and horns grow together.
        Vector3 Top(float x, float above) => Eaves + new Vector3(x, Height + above * thickness, 0);

        prop.Use(Rgb.Scale(Tiles, 0.62f), gloss: 0.3f)
            .Tube([Top(-Ridge - 0.1f, 1.6f), Top(0, 0.7f), Top(Ridge + 0.1f, 1.6f)], _ =>
                new(thickness, thickness * 1.8f), 6, 6, Vector3.UnitZ);
        foreach (float x in BothSides)
        {
            Vector3[] horn = [Top(x * Ridge, 1), Top(x * (Ridge + thickness * 1.3f), 4), Top(x * (Ridge - thickness), 6.4f),
                Top(x * (Ridge - thickness * 2.4f), 5)];
            prop.Use(Trim, gloss: 0.6f).Tube(horn, along => new(thickness * (1.2f - 0.9f * along)), 5, 7, Vector3.UnitZ);
        }
    }

    private void AddFinial(PropModel prop)
    {
        Vector2[] profile =
            [new(0.24f, 0), new(0.3f, 0.12f), new(0.14f, 0.24f), new(0.2f, 0.38f), new(0.1f, 0.55f), new(0.15f, 0.72f), new(0, 1.15f)];
        // Starts 0.08 below the peak to leave no gap, and shrinks on roofs with a Width under 3.6:
        // at 1.5 it is half size.
        prop.Use(Trim, gloss: 0.8f)
            .Lathe(Eaves + Vector3.UnitY * (Height - 0.08f), [.. profile.Select(point => point * Min(1.2f, Width / 3))], 8);
    }
}
