namespace Kel.LocalServer;

/// <summary>A player uses so many of a stack, which it is known to hold.</summary>
public sealed record ItemUse(Player Player, Item Item, long Count, IReadOnlyList<long> Targets);

/// <summary>
/// Marks <c>bool (ItemUse)</c> as what items of these sub-types do. True: it has worked, and the caller takes the
/// items. False: nothing has changed, and the player has been told why.
/// </summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class UsesItemAttribute(int subType, int upTo = 0) : KeyedAttribute(typeof(ItemUse), subType, upTo);

/// <summary>A player who stands by an NPC has chosen a row of its menu.</summary>
/// <param name="Value">What the row says beside its function, such as which shop.</param>
public sealed record NpcCall(Player Player, Monster Npc, int Value);

/// <summary>
/// Marks <c>bool (NpcCall)</c> as what a function of NPC menus does. False: refused, and the player has been told why.
/// </summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class NpcFunctionAttribute(int id) : KeyedAttribute(typeof(NpcCall), id, id);
