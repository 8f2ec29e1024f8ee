namespace Kel.LocalServer;

/// <summary>Marks the one method that serves a key, or a range of keys, of a request that many features share.</summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public abstract class KeyedAttribute(Type call, int first, int last) : Attribute
{
    internal Type Call { get; } = call;
    internal IEnumerable<int> Keys => Enumerable.Range(first, Math.Max(first, last) - first + 1);
}

/// <summary>A player uses so many of a stack, which it is known to hold.</summary>
public sealed record ItemUse(Player Player, Item Item, long Count, IReadOnlyList<long> Targets);

/// <summary>
/// Marks <c>bool (ItemUse)</c> as what items of these sub-types do. True: it has worked, and the caller takes the items.
/// False: nothing has changed, and the player has been told why.
/// </summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class UsesItemAttribute(int subType, int upTo = 0) : KeyedAttribute(typeof(ItemUse), subType, upTo);

/// <summary>A player who stands by an NPC has chosen a row of its menu.</summary>
/// <param name="Value">What the row says beside its function, such as which shop.</param>
public sealed record NpcCall(Player Player, Monster Npc, int Value);

/// <summary>Marks <c>bool (NpcCall)</c> as what a function of NPC menus does. False: refused, and the player has been told why.</summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class NpcFunctionAttribute(int id) : KeyedAttribute(typeof(NpcCall), id, id);

internal sealed class KeyedHandlers
{
    private readonly Dictionary<(Type Call, int Key), Delegate> _handlers = [];

    public KeyedHandlers(IEnumerable<Feature> features)
    {
        foreach (Feature feature in features)
        {
            foreach (var (method, mark) in feature.Marked<KeyedAttribute>())
            {
                Delegate handler = feature.Bind(method, typeof(Func<,>).MakeGenericType(mark.Call, typeof(bool)));
                foreach (int key in mark.Keys)
                {
                    if (_handlers.TryGetValue((mark.Call, key), out Delegate? rival))
                        throw new InvalidOperationException($"{method.Name} and {rival.Method.Name} both serve {mark.Call.Name} {key}.");
                    _handlers.Add((mark.Call, key), handler);
                }
            }
        }
    }

    public Func<TCall, bool>? Find<TCall>(int key) => (Func<TCall, bool>?)_handlers.GetValueOrDefault((typeof(TCall), key));
}
