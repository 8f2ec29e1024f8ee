/*
 * Turns a prop line of a map into orders on the MapSource. Read takes the prop names first, then
 * lets one helper per keyword consume the rest and return spots, which become PropOrders;
 * "scatter" goes to map.Scatters instead. Words are taken in order, so the names must precede the
 * places.
 */
namespace Kel.ContentBuilder.Maps;

/// <summary>The statements that put props down: one by one, in rows and rings, along roads, or scattered.</summary>
internal static class PropStatements
{
    public static bool Read(MapSource map, Statement line)
    {
        if (line.Keyword is not ("prop" or "row" or "ring" or "along" or "scatter")) return false;

        // Split yields at least one name, so an unknown or empty one fails here and the later
        // modulo never divides by zero.
        PropKind[] kinds =
        [
            .. line.Word("a prop's name").Split(',').Select(
                name => PropCatalog.Find(name) ?? throw line.Error($"there is no prop '{name}'")),
        ];
        if (line.Keyword == "scatter")
        {
            map.Scatters.Add(ReadScatter(line, kinds));
            return true;
        }

        float scale = line.Positive("scale", 1);
        float turn = line.Number("turn") ?? 0;
        float? height = line.Number("y");
        var spots = line.Keyword switch
        {
            "row" => Row(line),
            "ring" => Ring(line),
            "along" => Along(map, line),
            _ => Listed(line),
        };
        // Kinds take turns: with "oak,pine", spots 0, 2, 4 get the first. A spot without a yaw
        // stays null, because null plus turn is null.
        map.Props.AddRange(spots.Select((spot, i) =>
            new PropOrder(kinds[i % kinds.Length], spot.Place, spot.Yaw + turn, scale, height, IsOptional: line.Keyword == "along")));
        return true;
    }

    private static IEnumerable<Spot> Listed(Statement line)
    {
        float? yaw = line.Number("yaw");
        return line.Places(1).Select(place => new Spot(place, yaw));
    }

    /// <summary>Props side by side, their width along the row.</summary>
    private static IEnumerable<Spot> Row(Statement line)
    {
        Vector2 from = line.Place();
        Vector2 to = line.Place();
        // The step is stretched to fill the row: length 10 with step 3 gives 3 props at 1.67, 5
        // and 8.33, half a share in from the ends.
        int count = Math.Max(1, (int)MathF.Round(Vector2.Distance(from, to) / line.Positive("step")));
        return Enumerable.Range(0, count).Select(i => new Spot(Vector2.Lerp(from, to, (i + 0.5f) / count), Plan.Yaw(to - from) - 90));
    }

    /// <summary>Props that face the centre.</summary>
    private static IEnumerable<Spot> Ring(Statement line)
    {
        var centre = line.Place();
        float radius = line.Positive("radius");
        float first = line.Number("from") ?? 0;
        float span = line.Positive("span", 360);
        int count = (int)line.Positive("count");
        // Dividing by count leaves the end of the span empty, so a full circle doesn't put two
        // props on its first spot: 4 props stand at 0, 90, 180 and 270.
        return Enumerable.Range(0, count)
            .Select(i => first + span * i / count)
            .Select(yaw => new Spot(centre + Plan.Heading(yaw) * radius, yaw + 180));
    }

    /// <summary>Props that face a road, on its left and right in turn.</summary>
    private static IEnumerable<Spot> Along(MapSource map, Statement line)
    {
        string name = line.Required("path");
        var road = map.Roads.Find(road => road.Name == name) ?? throw line.Error($"no path above is named '{name}'");
        float offset = line.Positive("offset");
        // Stops alternate between the sides, so walking by half the step leaves a whole step
        // between neighbours on one side.
        return Plan.Walk(road.Line, line.Positive("step") / 2).Select((stop, i) =>
        {
            var aside = new Vector2(stop.Direction.Y, -stop.Direction.X) * (i % 2 == 0 ? 1 : -1);
            return new Spot(stop.Place + aside * offset, Plan.Yaw(-aside));
        });
    }

    /// <summary>
    /// Here "scale" is a pair such as "0.8,1.25", not one number. "radius" is read just when "at"
    /// is given; alone it stays behind for Finish to report.
    /// </summary>
    private static Scatter ReadScatter(Statement line, PropKind[] kinds) => new(
        line.Text,
        kinds,
        line.Option("near", Habitat.Land),
        line.Option("at") is { } centre ? new Area(line.ToPlace(centre), line.Positive("radius")) : null,
        line.Positive("density"),
        line.Number("patches") ?? 0,
        line.Option("scale") is { } range ? line.ToPlace(range) : new(0.8f, 1.25f));

    private readonly record struct Spot(Vector2 Place, float? Yaw);
}
