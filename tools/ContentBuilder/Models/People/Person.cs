/*
 * Assembles a whole person from a recipe: body parts go into one mesh, the recipe's shapes are
 * carved on, shade is baked, and the result leaves with its texture and skeleton. The steps in
 * Build depend on their order, since the head must hold the first vertices and the eyelids must
 * miss the bake. The parts share the mesh, the look and the rig, and pick their material through
 * Plain, Painted and Gilded.
 */
using System.Text.Json.Nodes;
using Kel.ContentBuilder.Modelling;

namespace Kel.ContentBuilder.Models;

/// <summary>
/// Builds the parametric body in its dress. The recipe's own shapes (hats, armour, tools) are sculpted onto it.
/// </summary>
internal sealed partial class Person
{
    private readonly MeshBuilder _mesh = new();
    private readonly Look _look;
    private readonly HumanRig _rig;

    private Person(Look look)
    {
        _look = look;
        _rig = new(look.Female);
    }

    private bool Female => _look.Female;

    public static Model Make(Recipe recipe) => new Person(new(recipe)).Build(recipe);

    private Model Build(Recipe recipe)
    {
        AddHead();
        // Taken before the hair, so that indices below it are exactly the head and neck, which get
        // their own shade after the bake.
        int faceEnd = _mesh.Vertices.Count;
        AddHair();
        AddTrunk();
        AddSkirts();
        AddSash();
        foreach (var side in _rig.Sides)
        {
            AddSleeve(side);
            AddHand(side);
            AddLeg(side);
        }
        // Carved before the bake, so that these shapes are shaded along with the body.
        new Sculptor(_mesh, _rig.Skeleton, Sheet.Patterns).Carve(recipe);

        Occlusion.Bake(_mesh, reach: .16f, rays: 20, ground: 0, strength: .8f);
        for (int i = 0; i < faceEnd; i++)
            _mesh.Vertices[i] = _mesh.Vertices[i] with { Openness = FaceShade(_mesh.Vertices[i]) };
        AddEyelids();

        // Size is handed to the skeleton; the vertices keep the proportions they were built with.
        _rig.Skeleton.Scale = recipe.Number("size", Female ? 1 : 1.05f);
        return new()
        {
            Mesh = _mesh,
            Texture = Sheet.Paint(_look),
            Skeleton = _rig.Skeleton,
            Extras = new() { ["clips"] = new JsonArray(recipe.Text("moves")) },
        };
    }

    /// <summary>Faces stay clean; only the neck below the chin takes some shade.</summary>
    private static float FaceShade(Vertex vertex) =>
        float.Lerp(.5f + .5f * vertex.Openness, FaceOpenness, Curves.Smooth(1.42f, 1.47f, vertex.Position.Y));

    private MeshBuilder Plain(uint color, float gloss = .05f, float skin = 0)
    {
        _mesh.Region = Patterns.RegionOf(Pattern.Plain, Sheet.Patterns);
        return _mesh.Use(color, gloss, skin: skin);
    }

    /// <summary>
    /// White leaves the painted cloth its own colours, as vertex colour and texture are multiplied.
    /// </summary>
    private MeshBuilder Painted(Vector4 region)
    {
        _mesh.Region = region;
        return _mesh.Use(Rgb.White, gloss: .1f);
    }

    private MeshBuilder Gilded() => Plain(_look.Trim, gloss: .85f);

    private Vector3 Joint(int bone) => _rig.Skeleton.Joint(bone);
}
