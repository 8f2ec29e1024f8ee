namespace Kel.Data;

/// <summary>The methods of some objects that are marked with <see cref="OnAttribute"/>.</summary>
public sealed class Listeners
{
    private readonly Dictionary<Type, List<(Order Order, Delegate Call)>> _byHappening = [];
    private readonly Action<IHappening, Exception> _report;

    /// <param name="report">Hears of a listener that has thrown.</param>
    public Listeners(IEnumerable<object> owners, Action<IHappening, Exception> report)
    {
        _report = report;
        var all = owners.SelectMany(owner => owner.Marked<OnAttribute>().Select(marked => (owner, marked.Method, marked.Mark)));
        foreach (var (owner, method, mark) in all.OrderBy(listener => listener.Mark.Order).ThenBy(listener => listener.Mark.Turn))
        {
            if (method.GetParameters() is not [{ ParameterType: { IsSealed: true } type }] || !type.IsAssignableTo(typeof(IHappening)))
                throw new InvalidOperationException($"{owner.GetType().Name}.{method.Name} must take one happening of a sealed type.");

            _byHappening.TryAdd(type, []);
            _byHappening[type].Add((mark.Order, owner.Bind(method, typeof(Action<>).MakeGenericType(type))));
        }
    }

    /// <summary>Tells all, in their order, before it returns.</summary>
    public void Tell<T>(T happening) where T : IHappening
    {
        if (!_byHappening.TryGetValue(typeof(T), out var listeners)) return;

        foreach (var (_, listener) in listeners) Tell(happening, (Action<T>)listener);
    }

    /// <summary>Tells those of one <see cref="Order"/> at each step, for a caller who spreads them over frames.</summary>
    public IEnumerable<Order> TellInSteps<T>(T happening) where T : IHappening
    {
        if (!_byHappening.TryGetValue(typeof(T), out var listeners)) yield break;

        foreach (var step in listeners.GroupBy(listener => listener.Order))
        {
            foreach (var (_, listener) in step) Tell(happening, (Action<T>)listener);
            yield return step.Key;
        }
    }

    private void Tell<T>(T happening, Action<T> listener) where T : IHappening
    {
        try
        {
            listener(happening);
        }
        catch (Exception error)
        {
            _report(happening, error);
        }
    }
}
