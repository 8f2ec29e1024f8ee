using System.Reflection;

namespace Kel.Data;

/// <summary>The methods marked with <see cref="OnAttribute"/> of objects that may come and go.</summary>
public sealed class Listeners
{
    // Each change makes a new array, so whoever comes or goes while one is being told disturbs nobody.
    private readonly Dictionary<Type, Listener[]> _byHappening = [];
    private readonly Action<IHappening, Exception> _report;

    /// <param name="report">Hears of a listener that has thrown.</param>
    public Listeners(IEnumerable<object> owners, Action<IHappening, Exception> report)
    {
        _report = report;
        foreach (object owner in owners) Add(owner);
    }

    /// <summary>Adds an object's methods, each behind its equals. Doing so twice changes nothing.</summary>
    public void Add(object owner)
    {
        foreach (var (method, mark) in owner.Marked<OnAttribute>())
        {
            Type happening = HappeningOf(method);
            Delegate call = owner.Bind(method, typeof(Action<>).MakeGenericType(happening));
            Listener[] present = _byHappening.GetValueOrDefault(happening, []);
            if (Array.Exists(present, other => other.Owner == owner && other.Call.Equals(call))) continue;

            int place = present.Count(other => !mark.ComesBefore(other.Mark));
            _byHappening[happening] = [.. present[..place], new Listener(owner, mark, call), .. present[place..]];
        }
    }

    /// <summary>Its methods hear nothing from now on, not even the happening that is being told.</summary>
    public void Remove(object owner)
    {
        foreach (var (method, _) in owner.Marked<OnAttribute>())
        {
            Type happening = HappeningOf(method);
            Listener[] present = _byHappening.GetValueOrDefault(happening, []);
            foreach (Listener listener in present) listener.HasLeft |= listener.Owner == owner;
            _byHappening[happening] = [.. present.Where(listener => !listener.HasLeft)];
        }
    }

    /// <summary>Tells all, in their order, before it returns.</summary>
    public void Tell<T>(T happening) where T : IHappening
    {
        if (!_byHappening.TryGetValue(typeof(T), out Listener[]? listeners)) return;

        foreach (Listener listener in listeners) Tell(happening, listener);
    }

    /// <summary>
    /// Tells those of one <see cref="Order"/> at each step, for a caller who spreads them over frames.
    /// </summary>
    public IEnumerable<Order> TellInSteps<T>(T happening) where T : IHappening
    {
        if (!_byHappening.TryGetValue(typeof(T), out Listener[]? listeners)) yield break;

        foreach (var step in listeners.GroupBy(listener => listener.Mark.Order))
        {
            foreach (Listener listener in step) Tell(happening, listener);
            yield return step.Key;
        }
    }

    private static Type HappeningOf(MethodInfo method) =>
        method.GetParameters() is [{ ParameterType: { IsSealed: true } type }] && type.IsAssignableTo(typeof(IHappening))
            ? type
            : throw new InvalidOperationException($"{method.DeclaringType?.Name}.{method.Name} must take one happening of a sealed type.");

    private void Tell<T>(T happening, Listener listener) where T : IHappening
    {
        if (listener.HasLeft) return;

        try
        {
            ((Action<T>)listener.Call)(happening);
        }
        catch (Exception error)
        {
            _report(happening, error);
        }
    }

    private sealed class Listener(object owner, OnAttribute mark, Delegate call)
    {
        public object Owner => owner;
        public OnAttribute Mark => mark;
        public Delegate Call => call;
        public bool HasLeft { get; set; }
    }
}
