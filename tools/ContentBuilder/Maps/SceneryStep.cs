/*
 * Plans the jobs that write the shared sheets, the sky pictures and a package of models for each
 * key of PropCatalog.Packages. Plan only describes the work; the callbacks do it once they are
 * given a JobOutput. Models refer to their sheet by name alone, so NameOf serves both sides, and
 * the model packages depend on SheetPackage.
 */
using System.Text.Json.Nodes;
using Kel.ContentBuilder.Modelling;

namespace Kel.ContentBuilder.Maps;

/// <summary>Builds what all maps share: the props, their textures and the skies.</summary>
internal sealed class SceneryStep : IContentStep
{
    public const string SheetPackage = "scenery";
    public const string DetailSheet = "scenery_detail";
    public const string SlabSheet = "scenery_slabs";

    private const string Folder = "tools/ContentBuilder/Maps/";
    private const string Kit = "tools/ContentBuilder/Modelling";

    /// <summary>
    /// Of Props only two files are listed, so the sheet and sky jobs don't claim the code of single
    /// props; the package jobs add the whole folder.
    /// </summary>
    private static readonly string[] SheetCode =
    [
        Folder + "SceneryStep.cs", Folder + "Sheets", Folder + "Common", Folder + "Props/Palette.cs", Folder + "Props/PropModel.cs",
        Kit + "/Painter.cs", Kit + "/Noise.cs", Kit + "/Curves.cs", Kit + "/Rgb.cs",
    ];

    public IEnumerable<ContentJob> Plan(ContentSources sources)
    {
        yield return new("scenery sheets", BuildSheets) { Code = SheetCode, Cost = 3 };

        foreach (var time in Enum.GetValues<TimeOfDay>())
        {
            string name = Hour.SkyName(time);
            yield return new(name, output => output.Asset($"{name}.jpg", SkyPainting.Paint(Hour.Of(time)))) { Code = SheetCode, Cost = 2 };
        }

        foreach (string package in PropCatalog.Packages.Keys)
            yield return new(package, output => BuildProps(output, package)) { Code = [.. SheetCode, Folder + "Props", Kit], Cost = 4 };
    }

    public static void BakeShade(PropKind kind, MeshBuilder mesh)
    {
        // Only props with a Ground footing get a ground plane for the shading, at -0.05; the
        // others pass null. A reach of 0 skips the bake.
        float? ground = kind.Footing == Footing.Ground ? -0.05f : null;
        if (kind.OcclusionReach > 0) Occlusion.Bake(mesh, kind.OcclusionReach, rays: 16, ground, strength: 0.68f);
    }

    /// <summary>
    /// The last arm takes any other value, so a new PropSheet member without an arm of its own gets
    /// the stars.
    /// </summary>
    public static byte[] Paint(PropSheet sheet) => sheet switch
    {
        PropSheet.Walls => WallSheet.Paint(),
        PropSheet.Leaves => LeafSheet.Paint(),
        PropSheet.Rock => GroundSheets.Rock(),
        PropSheet.HoursFloor => FloorSheets.Hours(),
        PropSheet.LotusFloor => FloorSheets.Lotus(),
        PropSheet.WindsFloor => FloorSheets.Winds(),
        _ => FloorSheets.Stars(),
    };

    private static string NameOf(PropSheet sheet) => $"scenery_{sheet.ToString().ToLowerInvariant()}";

    private static void BuildSheets(JobOutput output)
    {
        var package = output.Package(SheetPackage).Add($"{DetailSheet}.png", GroundSheets.Detail()).Add($"{SlabSheet}.png", GroundSheets.Slabs());
        // The file ending follows the enum's order: members before HoursFloor must yield PNG data,
        // and the rest WebP, as FloorSheets does.
        foreach (var sheet in Enum.GetValues<PropSheet>())
            package.Add($"{NameOf(sheet)}{(sheet < PropSheet.HoursFloor ? ".png" : ".webp")}", Paint(sheet));
    }

    private static void BuildProps(JobOutput output, string name)
    {
        var package = output.Package(name).DependsOn(SheetPackage);
        foreach (var kind in PropCatalog.Packages[name]) package.Add($"{kind.AssetName}.glb", ToGlb(kind));
    }

    /// <summary>One node for each variant, named by its number.</summary>
    private static byte[] ToGlb(PropKind kind)
    {
        var glb = new GlbWriter();
        // Seen through a bridge, its walkers would stand on the water.
        bool isWalkedOn = kind.Models[0].Decks.Count > 0;
        // The variants share one material, so the first model's decks decide for all of them.
        var properties = new JsonObject { ["_MainTex"] = NameOf(kind.Sheet), ["_GivesWay"] = isWalkedOn ? 0 : 1 };
        int material = glb.AddMaterial(kind.Name, extras: properties, cutOut: kind.Sheet == PropSheet.Leaves);
        for (int variant = 0; variant < kind.Variants; variant++)
        {
            // The far mesh gets no node of its own. Its index goes into the near node's extras
            // together with the distance; without a FarDistance there are no extras.
            JsonObject? far = kind.FarDistance is { } distance ? new()
            {
                ["far"] = AddMesh(variant, isFar: true),
                ["farDistance"] = distance
            } : null;
            glb.AddNode($"{variant}", AddMesh(variant, isFar: false), extras: far);
        }
        return glb.ToBytes();

        int AddMesh(int variant, bool isFar)
        {
            // The bake changes the mesh in place, so it must come before the mesh is handed to the
            // writer.
            var mesh = kind.Make(variant, isFar).Mesh;
            BakeShade(kind, mesh);
            return glb.AddMesh($"{kind.Name} {variant}{(isFar ? " far" : "")}", (mesh, material));
        }
    }
}
