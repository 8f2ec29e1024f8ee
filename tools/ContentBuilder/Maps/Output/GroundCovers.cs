/*
 * Takes the centre of each square metre of the map and gives it one byte, row by row from the
 * south, trying decks first, then water, then the painted ground.
 */
using Kel.Engine;

namespace Kel.ContentBuilder.Maps;

/// <summary>Finds out what one treads on, for each square metre of a map.</summary>
internal static class GroundCovers
{
    public static byte[] Of(MapSource map, Landscape land, IReadOnlyList<Placement> props, GroundPainting painting)
    {
        Deck[] decks = [.. props.SelectMany(prop => prop.Decks)];
        int side = (int)map.Size;
        var kinds = new byte[side * side];
        for (int i = 0; i < kinds.Length; i++)
        {
            // With a side of 100, cell 203 is column 3 of row 2, so its centre is (3.5, 2.5).
            var place = new Vector2(i % side + 0.5f, i / side + 0.5f);
            kinds[i] = (byte)KindAt(place, Array.Find(decks, deck => deck.Outline.Distance(place) < 0));
        }

        return kinds;

        GroundKind KindAt(Vector2 place, Deck? deck)
        {
            // Decks are asked first, so that a bridge over water counts as planks or stone and not
            // as water.
            if (deck is not null) return deck.IsWooden ? GroundKind.Planks : GroundKind.Stone;
            if (land.IsNearWater(place) && land.Heights[place] < land.SurfaceLevel(place)) return GroundKind.Water;

            return painting.GrassShareAt(place) switch
            {
                < 0.4f => GroundKind.Stone,
                < 0.88f => GroundKind.Soil,
                _ => GroundKind.Grass,
            };
        }
    }
}
