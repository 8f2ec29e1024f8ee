/*
 * Fills a map with placements in a fixed order, in which earlier things take room from later ones.
 * Arrange reserves the map's points, places the ordered props, sows the scatters one after another
 * and ends with the far landmarks. Two private fields of distances carry the state between these
 * steps: Add marks a prop's blocks, decks and spacing in them, and Place and Sow read them before
 * putting down the next prop.
 */
using Kel.ContentBuilder.Modelling;

namespace Kel.ContentBuilder.Maps;

/// <summary>
/// Puts a map's props on its land: first those placed by hand, then each scatter in the room that is left.
/// </summary>
internal sealed class Layout
{
    /// <summary>
    /// Grass and flowers grow this far beyond the bounds; nobody gets near enough to miss them further out.
    /// </summary>
    private const float UndergrowthBeyondBounds = 22;

    private readonly MapSource _map;
    private readonly Landscape _land;
    private readonly List<Placement> _props = [];

    // Distances to what nothing grows through, and to the room that large things keep round themselves.
    private readonly Field _solid;
    private readonly Field _taken;

    private Layout(MapSource map, Landscape land)
    {
        _map = map;
        _land = land;
        _solid = land.NewField(0.5f);
        _taken = land.NewField(0.5f);
        Obstacles = land.NewField(0.25f);
    }

    public IReadOnlyList<Placement> Props => _props;

    /// <summary>The distance to the nearest thing that nobody walks through.</summary>
    public Field Obstacles { get; }

    public static Layout Arrange(MapSource map, Landscape land)
    {
        var layout = new Layout(map, land);
        foreach (var point in map.Points) layout.Reserve(point.Place, point.Radius);
        // False sorts before true and the sort is stable, so required props claim their room
        // first, in the map's own order, and optional ones have to fit round them.
        foreach (var order in map.Props.OrderBy(order => order.IsOptional)) layout.Place(order);
        map.Scatters.ForEach(layout.Sow);
        // Landmarks bypass Add, so they reserve no room and leave Obstacles as it is.
        foreach (var landmark in FarView.Arrange(map)) layout.AddWithCompanions(landmark);
        return layout;
    }

    private void Place(PropOrder order)
    {
        var place = order.Place;
        bool isBadSpot = _taken[place] < 1.5f || _land.Water[place] < 3 || _land.Pools[place] < 0.5f
            || _land.ToRoad(place) < 0.3f;
        // A bad spot drops only an optional order; a required one is placed even on a road or in
        // water.
        if (order.IsOptional && (isBadSpot || _land.Outside[place] > 0)) return;

        var dice = new Dice($"{order.Kind.Name}{place}");
        float yaw = order.Yaw ?? (order.Kind.IsWild ? dice.Next() * 360 : 0);
        Add(new(dice.Pick(order.Kind.Models), place.At(order.Height ?? HeightFor(order.Kind, place)), yaw, order.Scale));
    }

    private void Sow(Scatter scatter)
    {
        var dice = new Dice(scatter.Seed);
        // Density counts tries per 100 square metres, one to a cell: 25 gives cells of 2 m. A
        // failed try is not repeated, so fewer props may come out.
        float step = MathF.Sqrt(100 / scatter.Density);
        float pattern = dice.Next() * 100;

        // Groves are wider than beds of flowers.
        float grain = scatter.Kinds[0].Spacing > 1 ? 0.045f : 0.15f;
        for (float z = -Landscape.Margin; z < _map.Size + Landscape.Margin - step; z += step)
        {
            for (float x = -Landscape.Margin; x < _map.Size + Landscape.Margin - step; x += step)
            {
                var place = new Vector2(x + dice.Next() * step, z + dice.Next() * step);
                // Without an area the comparison with null is false, and the scatter covers the
                // whole land.
                if (scatter.Area?.Distance(place) > 0) continue;

                var kind = dice.Pick(scatter.Kinds);
                // The product of two draws leans towards 0, so sizes lean towards Scale.X.
                float scale = float.Lerp(scatter.Scale.X, scatter.Scale.Y, dice.Next() * MathF.Sqrt(dice.Next()));
                // This has to precede the test for room, which goes by the final scale.
                if (kind.TakesGroundColor) scale *= Growth(place);
                if (!Suits(scatter.Habitat, place, kind) || !HasRoom(place, kind.Spacing * scale, scatter.Habitat))
                    continue;
                if (scatter.Patches > 0 && Noise.Fbm(place.X * grain, place.Y * grain, pattern, 2) < scatter.Patches)
                    continue;

                var tint = kind.IsWild ? Vector3.One + dice.Spread3(0.07f) : Vector3.One;
                Add(new(dice.Pick(kind.Models), place.At(HeightFor(kind, place)), dice.Next() * 360, scale) { Tint = tint });
            }
        }
    }

    /// <summary>Grass is short where people walk, and stands high in patches elsewhere.</summary>
    private float Growth(Vector2 place)
    {
        // Beside a road the factor is 0.62; from 4.5 m away it runs from 0.82 to 1.42 with the
        // noise.
        float lush = Curves.Smooth(0.4f, 0.7f, Noise.Fbm(place.X * 0.11f, place.Y * 0.11f, 8, 2));
        return float.Lerp(0.62f, 0.82f + 0.6f * lush, Curves.Smooth(0.3f, 4.5f, _land.ToRoad(place)));
    }

    private bool Suits(Habitat habitat, Vector2 place, PropKind kind)
    {
        float outside = _land.Outside[place];
        float water = _land.Water[place];
        float pool = _land.Pools[place];
        // Banks are kept clear by the unscaled spacing: a kind with spacing 2 needs more than 3.1
        // m to water and 2.5 m to a pool.
        bool isDry = water > 1.1f + kind.Spacing && pool > 0.5f + kind.Spacing;
        bool isNear = outside < UndergrowthBeyondBounds;
        return habitat switch
        {
            Habitat.Land => isDry && outside < (kind.Spacing > 1 ? 0 : UndergrowthBeyondBounds) && _land.Normal(place).Y > 0.82f,
            Habitat.Path => isDry && isNear && _land.ToRoad(place) < 3.5f,
            Habitat.Dirt => isDry && isNear && _land.Dirt[place] < 0.3f && _land.Paved[place] > 0.6f,
            Habitat.Rim => isDry && outside > 0.5f,
            Habitat.Water => kind.Spacing > 1 ? isDry && water < 8 : isNear && (water is > -1.2f and < 1.4f || pool is > 0 and < 0.8f),
            Habitat.Shore => isNear && (water is > -1.2f and < 1.2f || pool is > -0.5f and < 0.7f),
            Habitat.Shallows => isNear && water is > -6 and < -1.2f,
            Habitat.OpenWater => water < -1.8f,
            _ => pool < -0.6f,
        };
    }

    private bool HasRoom(Vector2 place, float spacing, Habitat habitat)
    {
        // Where a road crosses water, a metre or more from the bank, it does not count, so water
        // plants can grow there.
        bool isOnRoad = habitat != Habitat.Dirt && _land.ToRoad(place) < 0.35f + spacing && _land.Water[place] > -1;
        // The spacing is already scaled. With 1.5, a prop needs over 1.8 m to anything solid and
        // over 1.5 m to reserved room. Spacing 0 ignores reservations, so grass may grow between
        // large things.
        return !isOnRoad && _solid[place] > 0.3f + spacing && (spacing == 0 || _taken[place] > spacing);
    }

    private float HeightFor(PropKind kind, Vector2 place) => kind.Footing switch
    {
        Footing.Afloat => _land.SurfaceLevel(place),
        Footing.Level => 0,
        _ => _land.Heights[place],
    };

    private void Add(Placement prop)
    {
        AddWithCompanions(prop);
        // Decks are left out here, but below they keep plants away just as blocks do.
        foreach (var block in prop.Blocks)
            Obstacles.Include(block.Centre.OnPlan(), block.Reach + 1.5f, block.Distance);
        if (prop.Kind.Spacing > 0) Reserve(prop.Position.OnPlan(), prop.Kind.Spacing * prop.Scale);
        foreach (var block in prop.Blocks.Concat(prop.Decks.Select(deck => deck.Outline)))
        {
            _solid.Include(block.Centre.OnPlan(), block.Reach + 5, block.Distance);
            _taken.Include(block.Centre.OnPlan(), block.Reach + 5, block.Distance);
        }
    }

    /// <summary>
    /// Companions go straight into the list without a test for room, since they belong inside their
    /// host's. Their own companions are not followed.
    /// </summary>
    private void AddWithCompanions(Placement prop)
    {
        _props.Add(prop);
        if (prop.Model.Companions.Count == 0) return;

        // Separate dice keep companions from using up draws of the scatter that placed the host.
        var dice = new Dice($"{prop.Position}");
        foreach (var (name, offset, scale) in prop.Model.Companions)
        {
            var kind = PropCatalog.Get(name);
            float yaw = kind.IsWild ? dice.Next() * 360 : prop.Yaw;
            _props.Add(new(dice.Pick(kind.Models), prop.ToWorld(offset), yaw, scale * prop.Scale) { IsCompanion = true });
        }
    }

    /// <summary>
    /// Stores the distance to the circle's edge, so two spacings add up between centres. Distances
    /// are entered at least 5 m past the edge; beyond that the field may still read Far.
    /// </summary>
    private void Reserve(Vector2 centre, float radius) =>
        _taken.Include(centre, radius + 5, place => Vector2.Distance(place, centre) - radius);
}
