using Kel.ContentBuilder.Sounds;
using Kel.Engine;

namespace Kel.ContentBuilder.Maps;

/// <summary>
/// A sound of the land: its clips are "amb_NAME_1" and so on in <c>content/Sounds/Ambience.sound</c>.
/// </summary>
/// <param name="Near">Up to how many metres it is at its full level.</param>
/// <param name="Far">Where it has fallen silent; 0 for everywhere alike.</param>
/// <param name="Gap">Seconds from one call to the next; 0 for a bed, which goes on and on.</param>
internal sealed record AmbientSound(string Name, int Clips, float Near, float Far, float Gap = 0)
{
    /// <summary>The sound comes from the waters of a map that names it.</summary>
    public bool IsOfWater { get; init; }
}

/// <summary>Finds what is heard on a map, and where.</summary>
internal static class AmbientSounds
{
    private const float ShoreStep = 5;

    private static readonly AmbientSound[] Kinds =
    [
        new("breeze", 3, Near: 0, Far: 0),
        new("gale", 3, Near: 0, Far: 0),
        new("crickets", 3, Near: 0, Far: 0),
        new("shore", 3, Near: 4, Far: 26),
        new("brook", 3, Near: 4, Far: 20),
        new("fountain", 2, Near: 4, Far: 22),
        new("fall", 2, Near: 6, Far: 40),
        new("fire", 3, Near: 2, Far: 13),
        new("furnace", 2, Near: 5, Far: 26),
        new("crowd", 3, Near: 7, Far: 36),
        new("bird", 6, Near: 7, Far: 34, Gap: 6),
        new("crow", 2, Near: 15, Far: 60, Gap: 24),
        new("owl", 2, Near: 14, Far: 55, Gap: 26),
        new("heron", 1, Near: 15, Far: 60, Gap: 32),
        new("frog", 3, Near: 3, Far: 22, Gap: 3.5f) { IsOfWater = true },
        new("dove", 3, Near: 3, Far: 18, Gap: 6),
        new("anvil", 2, Near: 5, Far: 34, Gap: 11),
        new("creak", 3, Near: 2, Far: 14, Gap: 6),
        new("bamboo", 2, Near: 3, Far: 18, Gap: 7),
        new("windbell", 3, Near: 4, Far: 26, Gap: 9),
        new("thunder", 2, Near: 20, Far: 90, Gap: 26),
        new("ice", 3, Near: 10, Far: 45, Gap: 12),
        new("drip", 2, Near: 4, Far: 22, Gap: 4),
        new("rattle", 2, Near: 6, Far: 32, Gap: 14),
    ];

    private static readonly Dictionary<string, PropKind[]> Sources = new()
    {
        ["fire"] = Props("brazier", "hanging_candle"),
        ["furnace"] = Props("kiln", "beacon_dawn", "beacon_dusk"),
        ["fountain"] = Props("water_clock"),
        ["fall"] = Props("dam_breach"),
        ["crowd"] = Props("stall_fruit", "stall_herbs", "stall_silk", "stall_scrolls", "stall_hay"),
        ["anvil"] = Props("stall_smith"),
        ["dove"] = Props("doves"),
        ["creak"] = Props("boat", "ferry_boat", "pier_head"),
        ["bamboo"] = Props("bamboo"),
        ["windbell"] = Props("pagoda", "pavilion"),
    };

    public static AmbientSound? Find(string name) => Kinds.FirstOrDefault(kind => kind.Name == name);

    public static IEnumerable<SceneSound> Of(MapSource map, Landscape land, IReadOnlyList<Placement> props)
    {
        Vector3[] lakes = Shores(map.Lakes);
        Vector3[] rivers = Shores(map.Rivers.Select(river => river.Line));
        foreach (AmbientSound sound in map.Sounds)
        {
            foreach (SceneSound voice in Voices(sound, sound.IsOfWater ? [.. lakes, .. rivers] : []))
                yield return voice;
        }

        foreach (SceneSound voice in Within("shore", lakes).Concat(Within("brook", rivers))) yield return voice;
        foreach ((string name, PropKind[] kinds) in Sources)
        {
            Vector3[] places = [.. props.Where(prop => !prop.IsCompanion && kinds.Contains(prop.Kind)).Select(prop => prop.Position)];
            foreach (SceneSound voice in Within(name, places)) yield return voice;
        }

        IEnumerable<SceneSound> Within(string name, Vector3[] places)
        {
            AmbientSound sound = Find(name)!;
            Vector3[] heard = [.. places.Where(place => land.Outside[place.OnPlan()] < Math.Min(sound.Far, Landscape.Far))];
            return heard.Length > 0 ? Voices(sound, heard) : [];
        }
    }

    private static PropKind[] Props(params string[] names) => [.. names.Select(PropCatalog.Get)];

    private static Vector3[] Shores(IEnumerable<Vector2[]> lines) =>
        [.. lines.SelectMany(line => Plan.Walk(line, ShoreStep)).Select(stop => stop.Place.At(Landscape.WaterLevel))];

    /// <summary>Of a bed there are two voices, half a clip apart, because each clip swells and dies away.</summary>
    private static IEnumerable<SceneSound> Voices(AmbientSound sound, Vector3[] places)
    {
        string[] clips = [.. Enumerable.Range(1, sound.Clips).Select(number => $"amb_{sound.Name}_{number}")];
        yield return new SceneSound(clips, sound.Gap, Delay: 0, sound.Near, sound.Far, places);
        if (sound.Gap == 0)
            yield return new SceneSound(clips, 0, SoundRecipe.BedSeconds / 2, sound.Near, sound.Far, places);
    }
}
