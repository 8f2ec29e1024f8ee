using System.Reflection;

namespace Kel.Engine;

/// <summary>
/// Calls the frame hooks, in the order in which components were enabled, and only on classes that have them.
/// </summary>
internal static class ComponentSteps
{
    public static readonly StepList Fixed = new(nameof(Component.FixedUpdate), static component => component.FixedUpdate());
    public static readonly StepList Frame = new(nameof(Component.Update), static component => component.Update());
    public static readonly StepList Late = new(nameof(Component.LateUpdate), static component => component.LateUpdate());

    private static readonly Dictionary<Type, StepList[]?> ListsByClass = [];
    private static readonly Queue<(Entry Entry, StepList[] Lists)> Waiting = [];

    public static void Enlist(Component component)
    {
        Type type = component.GetType();
        if (!ListsByClass.TryGetValue(type, out StepList[]? lists)) ListsByClass[type] = lists = ListsOf(type);
        if (lists is not null) Waiting.Enqueue((new Entry(component, component.RunNumber), lists));
    }

    /// <summary>
    /// Starts the components that were enabled since the last step, and lets them take steps from now on.
    /// </summary>
    public static void StartWaiting()
    {
        while (Waiting.TryDequeue(out var next))
        {
            if (!next.Entry.IsCurrent) continue;

            next.Entry.Component.StartOnce();
            foreach (StepList list in next.Lists) list.Add(next.Entry);
        }
    }

    // Null for a class that needs neither start nor steps, as most widgets do.
    private static StepList[]? ListsOf(Type type)
    {
        StepList[] lists = Array.FindAll([Fixed, Frame, Late], list => Overrides(type, list.Hook));
        return lists.Length > 0 || Overrides(type, nameof(Component.Start)) ? lists : null;
    }

    private static bool Overrides(Type type, string hook) =>
        type.GetMethod(hook, BindingFlags.Instance | BindingFlags.Public, Type.EmptyTypes)!.DeclaringType != typeof(Component);

    internal readonly record struct Entry(Component Component, int RunNumber)
    {
        public bool IsCurrent => Component.RunNumber == RunNumber;
    }

    internal sealed class StepList(string hook, Action<Component> step)
    {
        private readonly List<Entry> _entries = [];

        public string Hook => hook;

        public void Add(Entry entry) => _entries.Add(entry);

        public void Run()
        {
            StartWaiting();
            int kept = 0;
            for (int i = 0; i < _entries.Count; i++)
            {
                Entry entry = _entries[i];
                if (!entry.IsCurrent) continue;

                if (kept != i) _entries[kept] = entry;
                kept++;
                entry.Component.Call(step);
            }

            _entries.RemoveRange(kept, _entries.Count - kept);
        }
    }
}
