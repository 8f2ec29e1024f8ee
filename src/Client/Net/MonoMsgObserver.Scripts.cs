namespace Kel;

/// <summary>Calls a method by name on every component that has registered for that name.</summary>
public sealed class MonoMsgObserver
{
    private readonly Dictionary<string, List<Component>> listeners = [];

    public void Regist(Component mono, string method)
    {
        if (!listeners.TryGetValue(method, out List<Component>? list)) listeners[method] = list = [];
        list.Add(mono);
    }

    /// <summary>The component that registered last is called first.</summary>
    public void Emit(string method, object? param)
    {
        if (!listeners.TryGetValue(method, out List<Component>? list)) return;

        list.RemoveAll(listener => !listener.Exists());
        foreach (Component listener in Enumerable.Reverse(list).ToList())
        {
            if (listener.Exists()) listener.Object.Send(method, param);
        }
    }

    public void Clear() => listeners.Clear();
}
