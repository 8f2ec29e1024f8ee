namespace Kel.ContentBuilder.Maps;

/// <summary>Rock needles that close the view all round a map, and islands that float before them.</summary>
internal static class FarView
{
    private const float PeakFoot = -12;

    /// <summary>
    /// Half the side of the maps for which the heights are meant; elsewhere they grow with the distance,
    /// so that sky stays above them.
    /// </summary>
    private const float UsualReach = 128;

    public static IEnumerable<Placement> Arrange(MapSource map)
    {
        var dice = new Dice(map.Name);
        var centre = new Vector2(map.Size / 2f);
        float scale = (centre.X + 40) / (UsualReach + 40);
        float massifs = dice.Radians();
        for (int i = 0; i < map.Peaks; i++)
        {
            float yaw = 360f * (i + 0.5f + dice.Spread(0.3f)) / map.Peaks;
            float height = i % 2 == 0 ? dice.Between(42, 66) : dice.Between(70, 104);

            // The peaks stand in groups, with gaps through which the painted ranges show.
            height *= scale * (0.8f + 0.24f * MathF.Sin(float.DegreesToRadians(yaw * 4) + massifs));
            var place = OnSquare(yaw, i % 2 == 0 ? 26 : 58);
            yield return new(dice.Pick(PropCatalog.Get("peak").Models), place.At(PeakFoot), dice.Next() * 360, height);
        }

        // Most are in the north, where the camera looks.
        for (int i = 0; i < map.Islands; i++)
        {
            // Low enough to be seen whole from the ground.
            var place = OnSquare((i + 0.5f + dice.Spread(0.2f)) * 170 / map.Islands - 85, dice.Between(8, 34));
            float height = Vector2.Distance(centre, place) * dice.Between(0.17f, 0.25f);
            yield return new(dice.Pick(PropCatalog.Get("island").Models), place.At(height), 180, dice.Between(7, 13) * scale);
        }

        Vector2 OnSquare(float yaw, float beyond)
        {
            var heading = Plan.Heading(yaw);
            return centre + heading * (centre.X / MathF.Max(MathF.Abs(heading.X), MathF.Abs(heading.Y)) + beyond);
        }
    }
}
