using com.proto;

namespace Kel;

/// <summary>Another player as the windows show them. It is data only: that role need not be on this map, or even online.</summary>
public sealed record InspectedRole(PlayerAttribute Attribute, PlayerAbilityAttribute Ability, bool isOnLine);
