/*
 * Turns the text of a map into a MapSource, one statement per line. Parse splits the text, reads
 * the 'scene' header first because it creates the map, then offers every further statement to
 * ReadLand, ReadPlaces and PropStatements until one knows the keyword. These readers fill in the
 * same MapSource. What a map can't do without is checked at the end, when statements have been
 * read in whatever order they came. The first problem throws, so a caller never gets half a map.
 */
using Kel.Engine;

namespace Kel.ContentBuilder.Maps;

/// <summary>Reads a <c>.map</c> file.</summary>
internal static class MapParser
{
    private const int LargestMap = 1024;

    public static MapSource Parse(string file, string text)
    {
        // A '#' starts a comment wherever it stands, so no value can contain one. Lines are
        // numbered before the blank ones are dropped, which keeps the numbers in errors true to
        // the file.
        var statements = text.Split('\n')
            .Select((line, index) => (Text: line.Split('#')[0], Number: index + 1))
            .Where(line => !string.IsNullOrWhiteSpace(line.Text))
            .Select(line => new Statement(file, line.Number, line.Text))
            .ToList();
        if (statements is not [{ Keyword: "scene" } header, ..])
            throw new ContentException(new ContentProblem(file, 1, "a map starts with 'scene'"));

        var map = ReadHeader(header);
        foreach (var statement in statements.Skip(1))
        {
            // The order matters: the first reader that knows a keyword takes it, and the rest
            // never see it.
            bool known = ReadLand(map, statement) || ReadPlaces(map, statement) || PropStatements.Read(map, statement);
            if (!known) throw statement.Error($"unknown statement '{statement.Keyword}'");

            // Must follow the reader, which has by then taken the words and options that it wants.
            statement.Finish();
        }
        if (map.Bounds.Length == 0) throw header.Error("the map has no 'bounds'");
        if (map.Points.Count == 0) throw header.Error("the map has no 'point'");
        // Only names such as "map600" have an Id. Other scenes may do without a spawn point.
        if (map.Id != null && !map.Points.Exists(point => point.Name == MapPlan.SpawnPoint))
            throw header.Error($"the map has no point '{MapPlan.SpawnPoint}'");

        return map;
    }

    private static MapSource ReadHeader(Statement line)
    {
        var map = new MapSource(line, line.Word("a name"), (int)line.Positive("size"))
        {
            Light = line.Option("light", TimeOfDay.Day),
            Mirror = line.Option<TimeOfDay>("mirror"),
            Music = line.Option("music") ?? "",
        };
        line.Finish();
        // The size was cut to a whole number above, so 0.5 becomes 0 and is refused here.
        return map.Size is > 0 and <= LargestMap && map.Size % SceneTerrain.ChunkSize == 0
            ? map
            : throw line.Error($"size must be a multiple of {SceneTerrain.ChunkSize}, at most {LargestMap}");
    }

    /// <summary>
    /// Returns false for a keyword that isn't its own, leaving the map untouched. Repeated
    /// statements add to the lists, such as hills and roads, but 'bounds', 'peaks' and 'motes'
    /// replace what an earlier one set.
    /// </summary>
    private static bool ReadLand(MapSource map, Statement line)
    {
        switch (line.Keyword)
        {
            case "ground":
                map.GrassColors = [.. line.Required("colours").Split(',').Select(line.ToColor)];
                map.Relief = line.Number("relief") ?? 0;
                // Without the option the colour keeps the default of MapSource. Relief differs:
                // left out, it is set to 0.
                if (line.Option("paving") is { } stone) map.PavingColor = line.ToColor(stone);
                if (line.Option("joints") is { } joints) map.JointColor = line.ToColor(joints);
                if (line.Option("earth") is { } earth) map.EarthColor = line.ToColor(earth);
                if (line.Option("verge") is { } verge) map.VergeColor = line.ToColor(verge);
                if (map.GrassColors.Length != 3) throw line.Error("colours are three: dark, middle, light");
                break;
            case "bounds":
                map.Bounds = line.Places(3);
                map.RimHeight = line.Number("rim") ?? 0;
                break;
            case "peaks":
                map.Peaks = (int)line.Positive("count");
                map.Islands = (int)(line.Number("islands") ?? 0);
                break;
            case "flat":
                map.Flats.Add(ReadArea(line));
                break;
            case "hill":
                map.Hills.Add((ReadArea(line), line.Positive("height")));
                break;
            case "tint":
                float radius = line.Positive("radius");
                uint color = line.ToColor(line.Required("colour"));
                // Each place becomes a disc of its own, with the same radius, colour and cover.
                map.Tints.AddRange(line.Places(1).Select(place => (new Area(place, radius), color, line.Number("cover") ?? 0)));
                break;
            case "path":
                var surface = line.Word<RoadSurface>();
                map.Roads.Add(new(line.Option("name"), surface, Plan.Smooth(line.Places(2), closed: false), line.Positive("width")));
                break;
            case "square":
                var paving = line.Word<RoadSurface>();
                map.Squares.Add((ReadArea(line), paving));
                break;
            case "river":
                map.Rivers.Add((Plan.Smooth(line.Places(2), closed: false), line.Positive("width")));
                break;
            // At least three places, smoothed into a closed shore; paths and rivers take two or
            // more and stay open.
            case "lake" or "pool":
                (line.Keyword == "lake" ? map.Lakes : map.Pools).Add(Plan.Smooth(line.Places(3), closed: true));
                break;
            case "sounds":
                string names = line.Word("what is heard everywhere");
                // A single unknown name fails the whole statement.
                map.Sounds.AddRange(names.Split(',').Select(name =>
                    AmbientSounds.Find(name) ?? throw line.Error($"there is no sound '{name}' of the land")));
                break;
            case "motes":
                map.Motes = (line.Word<MoteKind>(), line.ToColor(line.Required("colour")));
                break;
            default:
                return false;
        }
        return true;
    }

    private static bool ReadPlaces(MapSource map, Statement line)
    {
        switch (line.Keyword)
        {
            case "point":
                AddPoints(map, line, line.Word("a name"));
                break;
            case "door":
                int id = line.ToWhole(line.Word("an id"));
                // Door 3 also becomes the point "door_3". This has to come first, since the door
                // then takes the last point in the list.
                AddPoints(map, line, $"door_{id}");
                map.Doors.Add(new(map.Points[^1], id, line.ToWhole(line.Option("to") ?? throw line.Error("the door has no target (to=)"))));
                break;
            case "camera":
                map.Cameras.Add(new(line.Word("a name"), line.Position(), line.ToPosition(line.Required("look"))));
                break;
            case "safe":
                map.SafeZones.Add((line.Word("a name"), new(line.Place(), line.Positive("radius"))));
                break;
            default:
                return false;
        }
        return true;
    }

    /// <summary>Several places under one name are numbered from the second on: "herb", "herb_2".</summary>
    private static void AddPoints(MapSource map, Statement line, string name)
    {
        // A second statement can't reuse a name; further places belong in the first one, where
        // they share its yaw and radius.
        if (map.Points.Find(point => point.Name == name) is { } earlier)
            throw line.Error($"'{name}' is already named in line {earlier.Source.Line}");

        float yaw = line.Number("yaw") ?? 0;
        float radius = line.Positive("radius", 1.5f);
        map.Points.AddRange(
            line.Places(1).Select((place, i) => new NamedPoint(line, i == 0 ? name : $"{name}_{i + 1}", place, yaw, radius)));
    }

    /// <summary>
    /// One place is the centre of a disc and needs a radius. Two are opposite corners, in either
    /// order: (10, 20) and (30, 60) give the centre (20, 40) and half sizes of 10 and 20, with a
    /// radius of 0.
    /// </summary>
    private static Area ReadArea(Statement line) => line.Places(1) switch
    {
        [var centre] => new(centre, line.Positive("radius")),
        [var corner, var opposite] => new((corner + opposite) / 2, 0, Vector2.Abs(opposite - corner) / 2),
        _ => throw line.Error($"'{line.Keyword}' takes a centre and radius=, or two corners"),
    };
}
