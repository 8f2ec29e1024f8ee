/*
 * Turns one line of a recipe into posed solids for a picture. Pose looks up the models named in
 * the line, shapes them through a cache shared by all actors, and places the mount first, then the
 * body, then what the body holds or wears. Each step builds on the place left by the one before,
 * so their order matters. Matrices act on row vectors: in a product, the leftmost is applied
 * first.
 */
using System.Collections.Concurrent;
using Kel.ContentBuilder.Modelling;
using Kel.ContentBuilder.Models;

namespace Kel.ContentBuilder.KeyArt;

/// <summary>
/// Models with what they hold, wear and ride: <c>m_110+m_2101+m_3100+m_12001</c>, as the showcase of models writes it.
/// </summary>
internal sealed class Actor(RecipeLine line, IReadOnlyDictionary<string, Recipe> recipes)
{
    /// <summary>
    /// Keyed by the recipe's fingerprint. GetOrAdd may run its factory twice when threads race, but
    /// only one Lazy is stored, so a model is shaped once.
    /// </summary>
    private static readonly ConcurrentDictionary<string, Lazy<Model>> Shaped = [];

    /// <summary>
    /// Filled and returned by Pose, which does not clear it: pose an actor once.
    /// </summary>
    private readonly List<Solid> _solids = [];

    /// <summary>
    /// The lookup is deferred, so an unknown name raises its error when the result is enumerated,
    /// not when this is called.
    /// </summary>
    public static IEnumerable<Recipe> ModelsOf(RecipeLine line, IReadOnlyDictionary<string, Recipe> recipes) =>
        line.Word(0).Split('+').Select(name => recipes.GetValueOrDefault(name) ?? throw line.Error($"there is no model '{name}'"));

    /// <summary>The library in which people find their poses.</summary>
    public static Recipe MovesOf(Recipe person, IReadOnlyDictionary<string, Recipe> recipes) =>
        recipes[person.Text("moves")!];

    public IReadOnlyList<Solid> Pose(Matrix4x4 place)
    {
        List<Recipe> models = [.. ModelsOf(line, recipes)];
        Recipe first = models[0];
        Model body = Shape(first);
        // The first model is the body and is not considered; among the others, the first with a
        // seat is ridden.
        if (models.Skip(1).Select(Shape).FirstOrDefault(model => SeatOf(model) is not null) is { } mount)
        {
            // People sit as they do in the game: with their origin on the saddle.
            Matrix4x4[] bones = Bones(mount, ClipPose(mount.Clips, line.Option("gait") ?? ActionStates.Default, 0.2f));
            Add(mount, bones, place);
            Marker seat = SeatOf(mount)!.Value;
            // Takes the rider's origin to the seat at rest, then along with the seat's bone, then
            // to the mount's scale and its place.
            place = Matrix4x4.CreateTranslation(seat.Position) * bones[seat.Bone] * Matrix4x4.CreateScale(mount.Skeleton!.Scale) * place;
            // Without this the rider would also be scaled by the mount's scale.
            place = Unscaled(place);
        }

        if (body.Skeleton is null)
        {
            _solids.Add(Solid.Of(body.Mesh, place, new Sheet(body.Texture!), isInked: true));
            return _solids;
        }

        Matrix4x4[] pose = Bones(body, first.Kind == RecipeKind.Person ? PersonPose(first) : CreaturePose(body));
        // Add applies the body's scale itself, so place takes on that scale only afterwards, for
        // the things attached to the body.
        Add(body, pose, place);
        place = Matrix4x4.CreateScale(body.Skeleton.Scale) * place;
        // Other kinds, such as the mount already added, are passed over.
        foreach (Recipe extra in models.Skip(1))
        {
            Model worn = Shape(extra);
            if (extra.Kind == RecipeKind.Rigid)
            {
                int hand = body.Skeleton[NodeNames.Biped("Prop1")];
                // The pose matrices start from the model at rest, so the held thing is first moved
                // to where the joint lies at rest.
                Matrix4x4 grip = Matrix4x4.CreateTranslation(body.Skeleton.Joint(hand)) * pose[hand] * place;
                _solids.Add(Solid.Of(worn.Mesh, grip, new Sheet(worn.Texture!), isInked: true));
            }
            else if (extra.Kind == RecipeKind.Wings)
            {
                Marker back = body.Skeleton.Markers.First(marker => marker.Path == NodeNames.Wings);
                Add(worn, Bones(worn, ClipPose(worn.Clips, ActionStates.Default, line.Number("beat", 0.4f))),
                    Matrix4x4.CreateTranslation(back.Position) * pose[back.Bone] * place);
            }
        }
        return _solids;
    }

    /// <summary>Most models sit for several pictures.</summary>
    private static Model Shape(Recipe recipe) =>
        Shaped.GetOrAdd(recipe.Fingerprint, _ => new Lazy<Model>(() => ModelStep.Shape(recipe))).Value;

    /// <summary>
    /// Marker is a value type; the cast to a nullable makes a missing seat null instead of a blank
    /// marker.
    /// </summary>
    private static Marker? SeatOf(Model model) =>
        model.Skeleton?.Markers.Where(marker => marker.Path.EndsWith("Seat", StringComparison.Ordinal)).Cast<Marker?>().FirstOrDefault();

    /// <summary>For each bone, from the model at rest to the model in that pose.</summary>
    private static Matrix4x4[] Bones(Model model, Pose pose)
    {
        Skeleton skeleton = model.Skeleton!;
        // Measures vertices from the joint before the bone's matrix places them: with a joint at
        // height 1, a vertex at 1.2 enters the matrix at 0.2.
        return [.. skeleton.Resolve(pose).Select((matrix, bone) => Matrix4x4.CreateTranslation(-skeleton.Joint(bone)) * matrix)];
    }

    private static Matrix4x4 Unscaled(Matrix4x4 place)
    {
        Matrix4x4.Decompose(place, out _, out Quaternion turn, out Vector3 at);
        return Matrix4x4.CreateFromQuaternion(turn) * Matrix4x4.CreateTranslation(at);
    }

    private Pose ClipPose(IEnumerable<Clip> clips, string state, float seconds)
    {
        Clip clip = clips.FirstOrDefault(clip => clip.Name == state) ?? throw line.Error($"there is no clip '{state}'");
        // The time is cut down to a whole frame. Times past the end hold the last frame and
        // negative ones the first; a clip needs at least one frame.
        return clip.Frames[Math.Clamp((int)(seconds * Clip.FramesPerSecond), 0, clip.Frames.Count - 1)];
    }

    private Pose CreaturePose(Model body) =>
        ClipPose(body.Clips, line.Option("state") ?? ActionStates.Default, line.Number("time", 0));

    private Pose PersonPose(Recipe person)
    {
        var moves = new MoveSet(MovesOf(person, recipes));
        // A named state is baked into a clip and read at one moment, so the clip must carry that
        // name. Without a state the line itself describes the pose.
        return line.Option("state") is { } state
            ? ClipPose([moves.Bake(state, line)], state, line.Number("time", 0))
            : moves.Hold(line);
    }

    private void Add(Model model, Matrix4x4[] bones, Matrix4x4 place) => _solids.Add(
        Solid.Of(model.Mesh, bones, Matrix4x4.CreateScale(model.Skeleton!.Scale) * place, new Sheet(model.Texture!)));
}
