/*
 * Turns a finished model into the bytes of a .glb file. ToGlb feeds one GlbWriter step by step:
 * skeleton and clips, the state table, further extras, the skin, then the aura. AddSkin adds the
 * mesh at up to three levels of detail and records the coarser ones in the extras of the skin
 * node. StatePlan supplies the JSON for one animation state.
 */
using System.Text.Json.Nodes;
using Kel.ContentBuilder.Modelling;

namespace Kel.ContentBuilder.Models;

/// <summary>A finished model, ready to be written.</summary>
internal sealed class Model
{
    private const int FarTriangles = 1000;
    private const float FarDistance = 22;

    public MeshBuilder Mesh { get; init; } = new();
    public byte[]? Texture { get; init; }
    public Skeleton? Skeleton { get; init; }
    public Aura? Aura { get; init; }
    public IReadOnlyList<Clip> Clips { get; init; } = [];

    /// <summary>States that play a clip of another name, or go on to another state.</summary>
    public IReadOnlyDictionary<string, StatePlan> States { get; init; } = new Dictionary<string, StatePlan>();

    /// <summary>What else the importer is told.</summary>
    public JsonObject Extras { get; init; } = [];

    public byte[] ToGlb(string name)
    {
        var writer = new GlbWriter();
        if (Skeleton is not null)
        {
            writer.AddSkeleton(Skeleton, Clips);
            writer.Extras["default"] = ActionStates.Default;
        }

        if (States.Count > 0)
            writer.Extras["states"] = new JsonObject(States.Select(state => state.Value.ToJson(state.Key)));
        // These come after "default" and "states", so an extra of the same key replaces them. The
        // clone is needed because a JsonNode can have only one parent.
        foreach (var (key, value) in Extras) writer.Extras[key] = value?.DeepClone();

        // A model without triangles still gets its skin node, only with no mesh on it.
        if (Mesh.Triangles > 0) AddSkin(writer, name);
        else writer.AddNode(NodeNames.Skin);
        Aura?.AddTo(writer);
        return writer.ToBytes();
    }

    private void AddSkin(GlbWriter writer, string name)
    {
        int material = writer.AddMaterial(name, Texture, new() { ["shader"] = "Character" });
        int near = writer.AddMesh(name, (Mesh, material));
        var (min, max) = Mesh.Bounds();

        // The big keep their detail for longer, and the small need fewer triangles.
        float size = Vector3.Distance(min, max) * (Skeleton?.Scale ?? 1);
        // The far mesh aims at a fifth of the triangles, but at least 60 and at most 1000: 200
        // give 60, 3000 give 600 and 10000 give 1000.
        var far = Simplifier.Reduce(Mesh, Math.Min(FarTriangles, Math.Max(Mesh.Triangles / 5, 60)));
        // The distance grows with the scaled diagonal beyond 2.6: a diagonal of 5.2 doubles 22 to
        // 44, while smaller models stay at 22.
        var extras = new JsonObject
        {
            ["far"] = writer.AddMesh($"{name} far", (far, material)),
            ["farDistance"] = MathF.Round(FarDistance * MathF.Max(1, size / 2.6f)),
        };
        if (Skeleton is not null && Mesh.Triangles > FarTriangles)
        {
            int[] middle = Thinner.Reduce(Mesh, Skeleton.Scale);
            extras["middle"] = writer.AddMeshOver(near, $"{name} middle", middle);
        }
        writer.AddNode(NodeNames.Skin, near, extras: extras);
    }
}

internal sealed record StatePlan(string Clip, bool Loop, string? Next = null)
{
    public KeyValuePair<string, JsonNode?> ToJson(string state)
    {
        var json = new JsonObject { ["clip"] = Clip, ["loop"] = Loop };
        if (Next is not null) json["next"] = Next;
        return new(state, json);
    }
}
