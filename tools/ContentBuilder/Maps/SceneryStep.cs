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

    private static string NameOf(PropSheet sheet) => $"scenery_{sheet.ToString().ToLowerInvariant()}";

    private static void BuildSheets(JobOutput output) => output.Package(SheetPackage)
        .Add($"{DetailSheet}.png", GroundSheets.Detail())
        .Add($"{SlabSheet}.png", GroundSheets.Slabs())
        .Add($"{NameOf(PropSheet.Walls)}.png", WallSheet.Paint())
        .Add($"{NameOf(PropSheet.Leaves)}.png", LeafSheet.Paint())
        .Add($"{NameOf(PropSheet.Rock)}.png", GroundSheets.Rock())
        .Add($"{NameOf(PropSheet.HoursFloor)}.webp", FloorSheets.Hours())
        .Add($"{NameOf(PropSheet.LotusFloor)}.webp", FloorSheets.Lotus())
        .Add($"{NameOf(PropSheet.WindsFloor)}.webp", FloorSheets.Winds())
        .Add($"{NameOf(PropSheet.StarsFloor)}.webp", FloorSheets.Stars());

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
        var properties = new JsonObject { ["_MainTex"] = NameOf(kind.Sheet), ["_GivesWay"] = isWalkedOn ? 0 : 1 };
        int material = glb.AddMaterial(kind.Name, extras: properties, cutOut: kind.Sheet == PropSheet.Leaves);
        for (int variant = 0; variant < kind.Variants; variant++)
        {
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
            var mesh = kind.Make(variant, isFar).Mesh;
            float? ground = kind.Footing == Footing.Ground ? -0.05f : null;
            if (kind.OcclusionReach > 0) Occlusion.Bake(mesh, kind.OcclusionReach, rays: 16, ground, strength: 0.68f);
            return glb.AddMesh($"{kind.Name} {variant}{(isFar ? " far" : "")}", (mesh, material));
        }
    }
}
