using System.Text.Json.Nodes;
using Kel.ContentBuilder.Modelling;

namespace Kel.ContentBuilder.Models;

/// <summary>
/// The light round a strengthened weapon: a haze along y, and sparks that wind round it. Neither is
/// drawn until the game tints them.
/// </summary>
internal sealed record Aura(Vector3 Centre, float Length, float Width)
{
    // The game finds them by these names.
    private const string HazeMaterial = "E_wuqiliuguang", SparkMaterial = "E_wuqifaguang";
    private const int Sparks = 9;
    private const float SparkRadius = .045f, SparkTurn = 2.4f, DrawDistance = 30;

    /// <summary>Null for a recipe that asks for none.</summary>
    public static Aura? Of(Recipe recipe) => recipe.Number("aura", 0) is > 0 and var length
        ? new(new(0, recipe.Number("auraheight", 0), 0), length, recipe.Number("aurawidth", length))
        : null;

    public void AddTo(GlbWriter writer)
    {
        MeshBuilder haze = new MeshBuilder().Use(Rgb.White, gloss: .55f, glow: .15f);
        MeshBuilder sparks = new MeshBuilder().Use(Rgb.White, gloss: .3f, glow: .9f);
        AddPuff(haze, Centre, new Vector3(Width, Length, Width) / 2);
        for (int i = 0; i < Sparks; i++)
        {
            var offset = new Vector3(
                MathF.Cos(i * SparkTurn) * Width / 4, (i / (Sparks - 1f) - .5f) * Length * .7f, MathF.Sin(i * SparkTurn) * Width / 4);
            AddPuff(sparks, Centre + offset, new Vector3(SparkRadius));
        }

        foreach ((string name, MeshBuilder mesh) in new[] { (HazeMaterial, haze), (SparkMaterial, sparks) })
        {
            int material = writer.AddMaterial(
                name, extras: new() { ["shader"] = "Halo", ["_TintColor"] = new JsonArray(0, 0, 0, 0) });
            writer.AddNode(name, writer.AddMesh(name, (mesh, material)), extras: new()
            {
                ["drawn"] = false,
                ["shadow"] = false,
                ["drawDistance"] = DrawDistance,
            });
        }
    }

    /// <summary>Three crossed sheets, so that it looks round from every side.</summary>
    private static void AddPuff(MeshBuilder mesh, Vector3 centre, Vector3 radii)
    {
        foreach ((Vector3 across, Vector3 along) in new[]
        {
            (Vector3.UnitX, Vector3.UnitY),
            (Vector3.UnitZ, Vector3.UnitY),
            (Vector3.UnitX, Vector3.UnitZ),
        })
        {
            int first = mesh.Vertices.Count;
            foreach (Vector2 uv in (Vector2[])[new(0, 0), new(1, 0), new(1, 1), new(0, 1)])
                mesh.Add(centre + (across * (2 * uv.X - 1) + along * (2 * uv.Y - 1)) * radii, Vector3.Cross(across, along), uv);
            mesh.Indices.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
        }
    }
}
