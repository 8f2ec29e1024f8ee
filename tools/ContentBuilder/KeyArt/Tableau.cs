/*
 * Reads descriptions of pictures and builds the scene that each describes. Read splits a file into
 * blocks, one for each 'picture' heading, and the constructor takes view, hour, sun and ground
 * from a block's lines. Build later makes the solids and flames from the model, prop and lamp
 * lines, while lanterns, sparks and mist are left for the painter, which fetches them with All.
 * Options are checked after they have been read, so an option that is read later than its check
 * would be refused.
 */
using System.Collections.Concurrent;
using Kel.ContentBuilder.Maps;
using Kel.ContentBuilder.Modelling;
using Kel.ContentBuilder.Models;
using Kel.Engine;
using SkiaSharp;

namespace Kel.ContentBuilder.KeyArt;

/// <summary>What lies before one's feet.</summary>
internal enum Ground { None, Water, Grass, Stone, Snow, Ash }

/// <summary>
/// A picture with a subject, as a file of <c>content/Interface/Pictures</c> describes it: what stands where, from where
/// one looks, and in what light. Metres and degrees; x is to the right, y up, and z towards the viewer.
/// </summary>
internal sealed class Tableau
{
    private static readonly string[] Commands = ["sky", "eye", "sun", "ground", "model", "prop", "lamp", "lanterns", "sparks", "mist"];

    /// <summary>
    /// Shared by all tableaux. GetOrAdd may run its factory twice when threads race, but they all
    /// get the one stored Lazy, so a sheet is painted once.
    /// </summary>
    private static readonly ConcurrentDictionary<PropSheet, Lazy<Sheet>> Sheets = [];

    private readonly List<RecipeLine> _lines;

    private Tableau(RecipeLine header, List<RecipeLine> lines)
    {
        (Header, _lines) = (header, lines);
        // "1280x720" becomes "1280,720" and then two numbers; any other count, or a side outside
        // 16 to 4096, is refused.
        float[] size = header.ToNumbers(header.Word(1).Replace('x', ','));
        if (size is not [>= 16 and <= 4096, >= 16 and <= 4096])
            throw header.Error("a heading reads: picture NAME WIDTHxHEIGHT");

        Size = new((int)size[0], (int)size[1]);
        RecipeLine eye = Find("eye") ?? throw header.Error("an 'eye' line says from where one looks");
        Eye = eye.ToVector(eye.Word(0));
        Target = eye.Vector("at", new(0, 1.2f, 0));
        Opening = float.DegreesToRadians(eye.Number("angle", 30));
        RecipeLine sky = Find("sky") ?? throw header.Error("a 'sky' line names the hour");
        Hour = Hour.Of(sky.ToChoice<TimeOfDay>(sky.Word(0)));
        // Unless told otherwise, the view looks 20 degrees beside the hour's glow.
        SkyYaw = sky.Number("yaw", Hour.GlowYaw - 20);
        Haze = sky.Number("haze", Hour.Lighting.FogDensity);
        SunStrength = Find("sun")?.Number("strength", 1) ?? 1;
        // By default the sun stands to the left, above and on the viewer's side. The length
        // doesn't matter, as Sunlight normalizes it.
        ToSun = Find("sun") is { } sun ? sun.ToVector(sun.Word(0)) : new(-0.45f, 0.55f, 0.7f);
        // Without this line Ground stays None, and the painter shows sky below the horizon too.
        if (Find("ground") is { } ground)
        {
            Ground = ground.ToChoice<Ground>(ground.Word(0));
            GroundColor = ground.Color("color");
        }
    }

    public RecipeLine Header { get; }

    public string Name => Header.Word(0);

    public SKSizeI Size { get; }

    public Vector3 Eye { get; }

    public Vector3 Target { get; }

    /// <summary>The height of the view, in radians.</summary>
    public float Opening { get; }

    public Hour Hour { get; }

    /// <summary>Which part of the panorama is behind it all.</summary>
    public float SkyYaw { get; }

    public float Haze { get; }

    public Vector3 ToSun { get; }

    public float SunStrength { get; }

    public Ground Ground { get; }

    /// <summary>
    /// Null leaves the choice of colour to the painter, by the kind of ground.
    /// </summary>
    public uint? GroundColor { get; }

    /// <summary>
    /// Part of the job's key in TableauStep. Read has already dropped comments and blank lines.
    /// </summary>
    public string Text => $"{Header}\n{string.Join('\n', _lines)}";

    public static IEnumerable<Tableau> Read(SourceFile file)
    {
        List<(RecipeLine Header, List<RecipeLine> Lines)> blocks = [];
        foreach (var (index, raw) in file.ReadLines().Index())
        {
            // A '#' starts a comment anywhere in a line, so no value can contain one.
            string text = raw.Split('#')[0].TrimEnd();
            if (text == "") continue;

            var line = new RecipeLine(file, index + 1, text.TrimStart());
            // A heading may not be indented by spaces; an indented 'picture', or a command before
            // the first heading, ends in the error below.
            if (text[0] != ' ' && line.Command == "picture") blocks.Add((line, []));
            else if (blocks.Count > 0 && Commands.Contains(line.Command)) blocks[^1].Lines.Add(line);
            else throw line.Error($"'{line.Command}' is none of {string.Join(", ", Commands)}");
        }
        // The blocks are split at once, but the constructor runs, and may throw, as the caller
        // enumerates.
        return blocks.Select(block => new Tableau(block.Header, block.Lines));
    }

    public IEnumerable<RecipeLine> All(string command) => _lines.Where(line => line.Command == command);

    /// <summary>All models and libraries of poses that it needs.</summary>
    public IEnumerable<Recipe> Needs(IReadOnlyDictionary<string, Recipe> recipes) => All("model")
        .SelectMany(line => Actor.ModelsOf(line, recipes))
        .SelectMany(recipe => recipe.Kind == RecipeKind.Person ? [recipe, Actor.MovesOf(recipe, recipes)] : new[] { recipe })
        .DistinctBy(recipe => recipe.Name);

    public (List<Solid> Solids, List<Flame> Flames) Build(IReadOnlyDictionary<string, Recipe> recipes)
    {
        List<Solid> solids = [];
        List<Flame> flames = [];
        foreach (RecipeLine line in All("model"))
        {
            foreach (Matrix4x4 place in PlacesOf(line)) solids.AddRange(new Actor(line, recipes).Pose(place));
        }

        foreach (RecipeLine line in All("prop"))
        {
            PropKind kind = PropCatalog.Find(line.Word(0)) ?? throw line.Error($"there is no prop '{line.Word(0)}'");
            PropModel prop = kind.Make((int)line.Number("variant", 0), isFar: false);
            SceneryStep.BakeShade(kind, prop.Mesh);
            // Must precede Solid.Of, which copies the vertices. The factor 1.6 makes up for some
            // of the darkening when two colours are multiplied.
            if (line.Color("tint") is { } tint)
                prop.Mesh.Tint(0, vertex => Rgb.Pack(Rgb.Unpack(vertex.Finish.Color) * Rgb.Unpack(tint) * 1.6f));
            foreach (Matrix4x4 place in PlacesOf(line))
            {
                solids.Add(Solid.Of(prop.Mesh, place, SheetOf(kind.Sheet), isCutOut: kind.Sheet == PropSheet.Leaves));
                // Lamps move with their prop, but their reach isn't scaled by its size.
                flames.AddRange(prop.Lamps.Select(lamp => new Flame(
                    Vector3.Transform(lamp.Position, place), Lighting.Linear(lamp.Color, Hour.Lighting.LampGlow), lamp.Reach)));
            }
        }

        flames.AddRange(All("lamp").Select(line => new Flame(
            line.ToVector(line.Word(0)), Lighting.Linear(line.Color("color") ?? 0xffb060, line.Number("strength", 1.5f)), line.Number("reach", 5))));
        // Comes last, when the constructor and the loops above have asked for their options. The
        // painter checks lanterns, sparks and mist itself.
        foreach (RecipeLine line in _lines.Where(line => line.Command is "model" or "prop" or "eye" or "sky" or "sun" or "ground" or "lamp"))
        {
            line.RejectUnaskedOptions();
        }
        return (solids, flames);
    }

    private static IEnumerable<Matrix4x4> PlacesOf(RecipeLine line)
    {
        // Scale, then rotation, then translation: in another order, size and turn would shift the
        // place as well. "1,0,2|3,0,2" gives two copies with the same size and turn.
        var turn = Matrix4x4.CreateScale(line.Number("size", 1))
            * Matrix4x4.CreateFromQuaternion(Turn.Degrees(line.Number("tilt", 0), line.Number("turn", 0), line.Number("roll", 0)));
        return (line.Option("at") ?? "0,0,0").Split('|').Select(place => turn * Matrix4x4.CreateTranslation(line.ToVector(place)));
    }

    private static Sheet SheetOf(PropSheet sheet) =>
        Sheets.GetOrAdd(sheet, static sheet => new(() => new Sheet(SceneryStep.Paint(sheet)))).Value;

    /// <summary>
    /// If a command is repeated, its last line counts.
    /// </summary>
    private RecipeLine? Find(string command) => _lines.LastOrDefault(line => line.Command == command);
}
