namespace Kel.LocalServer;

/// <summary>Something that has happened, which any feature may hear of. A feature declares its own beside its code.</summary>
public interface IHappening;

/// <summary>When a listener has its turn. Among equals nothing may depend on the order.</summary>
public enum Order
{
    /// <summary>Sets up what others read.</summary>
    First,
    Early,
    Normal,
    Late,

    /// <summary>Sums up what the others have done: the attributes are sent here, and then the map.</summary>
    Last,
}

/// <summary>Marks a feature's method <c>void (SomeHappening)</c> as a listener. One that throws keeps nobody else from hearing.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class OnAttribute(Order order = Order.Normal) : Attribute
{
    public Order Order { get; } = order;
}

internal sealed class Listeners
{
    private readonly Dictionary<Type, List<Delegate>> _byHappening = [];

    public Listeners(IEnumerable<Feature> features)
    {
        var all = features.SelectMany(feature => feature.Marked<OnAttribute>().Select(marked => (feature, marked.Method, marked.Mark.Order)));
        foreach (var (feature, method, _) in all.OrderBy(listener => listener.Order))
        {
            if (method.GetParameters() is not [{ ParameterType: { IsSealed: true } type }] || !type.IsAssignableTo(typeof(IHappening)))
                throw new InvalidOperationException($"{feature.GetType().Name}.{method.Name} must take one happening of a sealed type.");

            _byHappening.TryAdd(type, []);
            _byHappening[type].Add(feature.Bind(method, typeof(Action<>).MakeGenericType(type)));
        }
    }

    public void Tell<T>(T happening) where T : IHappening
    {
        if (!_byHappening.TryGetValue(typeof(T), out List<Delegate>? listeners)) return;

        foreach (Delegate listener in listeners) GameServer.Guard(happening, (Action<T>)listener);
    }
}
