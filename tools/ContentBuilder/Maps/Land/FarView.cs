namespace Kel.ContentBuilder.Maps;

/// <summary>Rock needles that close the view all round a map, and islands that float before them.</summary>
internal static class FarView
{
    private const float PeakFoot = -12;

    public static IEnumerable<Placement> Arrange(MapSource map)
    {
        var dice = new Dice(map.Name);
        var centre = new Vector2(map.Size / 2f);
        for (int i = 0; i < map.Peaks; i++)
        {
            var place = OnSquare(360f * (i + 0.5f + dice.Spread(0.3f)) / map.Peaks, i % 2 == 0 ? 26 : 58);
            float height = i % 2 == 0 ? dice.Between(48, 70) : dice.Between(70, 104);
            yield return new(dice.Pick(PropCatalog.Get("peak").Models), place.At(PeakFoot), dice.Next() * 360, height);
        }

        // Most are in the north, where the camera looks.
        for (int i = 0; i < map.Islands; i++)
        {
            var place = OnSquare((i + 0.5f + dice.Spread(0.2f)) * 170 / map.Islands - 85, dice.Between(-22, 2));
            yield return new(dice.Pick(PropCatalog.Get("island").Models), place.At(dice.Between(32, 46)), 180, dice.Between(7, 13));
        }

        Vector2 OnSquare(float yaw, float beyond)
        {
            var heading = Plan.Heading(yaw);
            return centre + heading * (centre.X / MathF.Max(MathF.Abs(heading.X), MathF.Abs(heading.Y)) + beyond);
        }
    }
}
