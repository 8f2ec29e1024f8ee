namespace Kel;

/// <summary>A guild's flag, which everybody outside that guild may attack.</summary>
public sealed class Flag : Monster
{
    public override bool CanBeSelect(MapObject? selectObjcet) => IsAlive && Player.MainPlayer.GuildID != GuildID;

    public override bool CanBeHurt() => true;
}
