namespace Kel;

/// <summary>Marks the point of a frame's header at which the currency bar ends.</summary>
public sealed class CurrencySlot : Component
{
    /// <summary>
    /// In the units of a window above it, which may still be at scale 0 while it waits for the server.
    /// </summary>
    public Vector3 PlaceIn(SceneObject host)
    {
        Vector3 place = default;
        for (SceneObject? link = Object; link is not null && link != host; link = link.Parent)
            place += link.LocalPosition;
        return place;
    }
}
