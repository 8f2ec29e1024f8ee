namespace Kel.Data;

/// <summary>
/// Marks the one method that serves a key, or a range of keys, of a request that many features share.
/// </summary>
/// <param name="call">What the method takes. It gives a bool.</param>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public abstract class KeyedAttribute(Type call, int first, int last) : Attribute
{
    internal Type Call { get; } = call;
    internal IEnumerable<int> Keys => Enumerable.Range(first, Math.Max(first, last) - first + 1);
}

/// <summary>The methods of some objects that are marked with a <see cref="KeyedAttribute"/>.</summary>
public sealed class KeyedHandlers
{
    private readonly Dictionary<(Type Call, int Key), Delegate> _handlers = [];

    public KeyedHandlers(IEnumerable<object> owners)
    {
        foreach (object owner in owners)
        {
            foreach (var (method, mark) in owner.Marked<KeyedAttribute>())
            {
                Delegate handler = owner.Bind(method, typeof(Func<,>).MakeGenericType(mark.Call, typeof(bool)));
                foreach (int key in mark.Keys)
                {
                    if (_handlers.TryGetValue((mark.Call, key), out Delegate? rival))
                        throw new InvalidOperationException($"{method.Name} and {rival.Method.Name} both serve {mark.Call.Name} {key}.");
                    _handlers.Add((mark.Call, key), handler);
                }
            }
        }
    }

    /// <summary>Null when no method is marked for that key.</summary>
    public Func<TCall, bool>? Find<TCall>(int key) =>
        (Func<TCall, bool>?)_handlers.GetValueOrDefault((typeof(TCall), key));
}
