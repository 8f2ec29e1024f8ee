/*
 * Makes one job per map file, and each job parses its map, checks it and writes its assets. Build
 * works in order of need: the land comes first, the layout is arranged on it, and the walkable
 * ground is baked from both. The painting starts from the land alone and then takes shade from the
 * props.
 */
namespace Kel.ContentBuilder.Maps;

/// <summary>Builds each file of <c>content/Maps</c> into a scene with its walkable mesh and plan, a mini-map and safe zones.</summary>
internal sealed class MapStep : IContentStep
{
    private static readonly string[] Code =
    [
        "tools/ContentBuilder/Maps", "tools/ContentBuilder/Modelling", "tools/ContentBuilder/Sounds/SoundRecipe.cs", "src/Data/Maps", "src/Data/Navigation",
        "src/Engine/Maths/Rotations.cs", "src/Engine/Objects/Layers.cs", "src/Engine/Rendering/Lighting.cs", "src/Engine/Scenes/GroundCover.cs",
        "src/Engine/Scenes/SceneFile.cs", "src/Engine/Scenes/SceneTerrain.cs",
    ];

    public IEnumerable<ContentJob> Plan(ContentSources sources)
    {
        var files = sources.Files("Maps", "*.map");
        string[] scenes = [.. files.Select(file => file.Stem)];
        return files.Select(file => new ContentJob($"map {file.Stem}", output => Build(file, scenes, output))
        {
            Inputs = [file],
            Code = Code,
            Key = string.Join(',', scenes),
            Cost = 6,
        });
    }

    private static void Build(SourceFile file, string[] scenes, JobOutput output)
    {
        var map = MapParser.Parse(file.Path, file.ReadText());
        // Doors are checked against file stems, so a map's name has to agree with its own.
        if (map.Name != file.Stem) throw map.Header.Error($"the scene must be named like its file: {file.Stem}");
        if (map.Doors.Find(door => !scenes.Contains(MapPlan.SceneName(door.Target))) is { } lost)
            throw lost.Point.Source.Error($"door {lost.Id} leads to map {lost.Target}, which does not exist");

        var land = new Landscape(map);
        var layout = Layout.Arrange(map, land);
        var walkable = WalkableGround.Bake(map, land, layout);
        var painting = new GroundPainting(map, land);
        // Shade alters the painting in place, so it must be complete before the scene and mini-map
        // use it.
        foreach (var prop in layout.Props.Where(prop => !prop.IsCompanion)) painting.AddShade(prop);

        new ScenePackage(map, land, layout.Props, painting, walkable).WriteTo(output);
        if (map.Id is { } id) output.Asset($"mini{id}.jpg", MiniMap.Paint(map, land, layout.Props, painting));
        foreach ((string name, var area) in map.SafeZones) output.Asset($"{name}.glb", SafeZoneMark.ToGlb(area, walkable));
    }
}
