/*
 * Shows an effect to clients as an object of monster kind, until its own tick takes it off the
 * line.
 */
using com.proto;

namespace Kel.LocalServer;

/// <summary>An effect that plays on the map for a while.</summary>
/// <param name="goneAt">Unix milliseconds.</param>
public sealed class PlacedEffect(int effectId, long goneAt) : Entity
{
    public override ObjectKind Kind => ObjectKind.Monster;

    public override PlayerAttribute Describe() =>
        new() { id = Id, modelId = effectId, disappearTime = goneAt, scale = 1 };

    public override MapObject Snapshot(Visibility visibility = Visibility.Shown)
    {
        MapObject snapshot = base.Snapshot(visibility);
        // The base snapshot leaves this unset, and the kind alone reads as a monster.
        snapshot.monsterType = (int)MonsterType.EFFECT;
        return snapshot;
    }

    public override void Tick(GameServer server)
    {
        // A goneAt of 0 ends it on its first tick, whereas for a Monster 0 means never.
        if (server.Now >= goneAt) Line!.Remove(this);
    }
}
