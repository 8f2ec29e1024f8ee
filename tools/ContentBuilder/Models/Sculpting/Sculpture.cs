/*
 * Builds a whole model from a recipe: two base bones, the sculptor's shapes, baked shade, a
 * painted texture, then markers and movements. The order matters, since bounds, shade and clips
 * rest on what the sculptor has put into the mesh, the skeleton and its list of legs. The recipe's
 * kind decides what comes along: rigid models leave early without a skeleton, and wings get a
 * switch between clips instead of markers.
 */
using System.Text.Json.Nodes;
using Kel.ContentBuilder.Modelling;

namespace Kel.ContentBuilder.Models;

/// <summary>
/// Makes the models that consist of their recipe's shapes alone: creatures, things, wings and weapons.
/// </summary>
internal static class Sculpture
{
    private const int StandAction = 1007, RunAction = 1008;
    /// <summary>
    /// The sculptor and PaintSheet must get the same area, or shapes would look for their patterns
    /// in the wrong place.
    /// </summary>
    private static readonly Vector4 WholeSheet = new(0, 0, 1, 1);

    public static Model Make(Recipe recipe)
    {
        var mesh = new MeshBuilder();
        var skeleton = new Skeleton { Scale = recipe.Number("size", 1) };
        // The root must come first: the sculptor's pen, the body's parent and the markers count on
        // it being bone 0.
        skeleton.Add(NodeNames.Root, Skeleton.NoBone, default, isObject: true);
        int body = skeleton.Add("Body", 0, new(0, recipe.Number("centre", 0), 0), isObject: true);
        var sculptor = new Sculptor(mesh, skeleton, WholeSheet);
        sculptor.Carve(recipe);
        if (mesh.Triangles == 0) return new();

        var (min, max) = mesh.Bounds();
        // The height limit holds for both kinds: a creature that reaches down to -.5 does not
        // count as grounded and gets a shadow of 0.
        bool grounded = recipe.Kind is RecipeKind.Creature or RecipeKind.Thing && min.Y > -.2f;
        Occlusion.Bake(
            mesh, Vector3.Distance(min, max) * .1f, rays: 20, grounded ? 0 : null, recipe.Number("shade", .8f));
        byte[] texture = PaintSheet(recipe.Kind == RecipeKind.Creature ? 1024 : 512);
        if (recipe.Kind == RecipeKind.Rigid) return new() { Mesh = mesh, Texture = texture, Aura = Aura.Of(recipe) };

        // The nearer side sets the width, so one outstretched arm does not widen the shadow: from
        // x -.8 to .5, and 2 deep, it is .6.
        float shadow = grounded ? MathF.Min(MathF.Min(max.X, -min.X) * 1.2f, max.Z - min.Z) : 0;
        if (recipe.Kind != RecipeKind.Wings) AddMarkers(skeleton, body, max.Y, shadow);
        var (clips, states) = new CreatureMoves(recipe, skeleton, sculptor.Legs).Make();
        return new()
        {
            Mesh = mesh,
            Texture = texture,
            Skeleton = skeleton,
            Clips = clips,
            States = states,
            Extras = recipe.Kind == RecipeKind.Wings ? WingSwitch() : [],
        };
    }

    private static byte[] PaintSheet(int width)
    {
        using var painter = new Painter(width, width / 2);
        painter.Canvas.Clear(Painter.Color(Rgb.White));
        Patterns.Paint(painter, WholeSheet);
        return painter.ToPng();
    }

    private static void AddMarkers(Skeleton skeleton, int body, float height, float shadow)
    {
        int head = skeleton.TryFind("Head", out int found) ? found : body;
        // The middle lies no lower than half the height: with the body at .3 and a height of 1 it
        // is at .5.
        skeleton.Markers.AddRange(
        [
            new(NodeNames.Top, 0, new(0, height + .15f, 0)),
            new(NodeNames.Middle, 0, new(0, MathF.Max(skeleton.Joint(body).Y, height / 2), 0)),
            new(NodeNames.Feet, 0, default, shadow),
            new(NodeNames.Biped("Spine"), body, skeleton.Joint(body)),
            new(NodeNames.Biped("Head"), head, skeleton.Joint(head)),
        ]);
    }

    private static JsonObject WingSwitch() => new()
    {
        ["parameters"] = new JsonObject { ["winAction"] = new JsonObject { [$"{StandAction}"] = "fstand", [$"{RunAction}"] = "frun" } },
    };
}
