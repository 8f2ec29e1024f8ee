namespace Kel;

/// <summary>
/// Holds its place on the main screen while it is shown: a part that the player has unfolded, or something with a
/// deadline. A card that would cover it <see cref="WaitsItsTurn">waits</see>.
/// </summary>
public class HoldsPlace : Component
{
    // In the order of their coming.
    private static readonly List<HoldsPlace> Holders = [];

    /// <summary>Where it is, or would be if it were shown.</summary>
    private Bounds2 Room
    {
        get
        {
            if (Get<Area>() is not { } area) return Bounds2.Empty;
            if (!Object.HiddenByScale) return area.WorldBounds;

            Vector2 place = new(Object.LocalPosition.X, Object.LocalPosition.Y);
            return new Bounds2(area.Bounds.Min + place, area.Bounds.Max + place).Transformed(Object.Parent!.WorldMatrix);
        }
    }

    public override void OnEnable() => Holders.Add(this);

    public override void OnDisable() => Holders.Remove(this);

    /// <summary>A card yields to those that were there before it, and to whatever isn't a card.</summary>
    protected bool FindsPlaceTaken()
    {
        Bounds2 room = Room;
        bool isLater = true;
        foreach (HoldsPlace other in Holders)
        {
            if (other == this)
            {
                isLater = false;
                continue;
            }

            bool goesFirst = isLater || other is not WaitsItsTurn;
            if (goesFirst && other.Object.IsShown && !room.Intersect(other.Room).IsEmpty) return true;
        }

        return false;
    }
}
