namespace Kel.Engine;

/// <summary>
/// Behaviour on a scene object. Hooks come in this order: create, enable, start, then in every frame fixed steps,
/// update and late update, at last disable and destroy. A hook that throws is logged and harms nobody else.
/// </summary>
public abstract partial class Component : EngineObject
{
    [Cloned]
    private bool _enabled = true;
    private bool _created;
    private bool _started;
    private bool _dismantling;

    /// <summary>The scene object that carries it.</summary>
    public SceneObject Object { get; internal set; } = null!; // Set before any hook runs.

    /// <summary>The name of its object.</summary>
    public override string Name
    {
        get => Object.Name;
        set => Object.Name = value;
    }

    /// <summary>A disabled component takes no frame steps; its routines and timers go on.</summary>
    public bool Enabled
    {
        get => _enabled;
        set
        {
            _enabled = value;
            UpdateRunning();
        }
    }

    /// <summary>Enabled on an active object: true from its enable hook to its disable hook.</summary>
    public bool IsRunning { get; private set; }

    /// <summary>Counts its switches, so that a list can tell an entry of an earlier run.</summary>
    internal int RunNumber { get; private set; }

    /// <summary>
    /// As what it stands in a <see cref="WidgetOrder"/>. PERF: one such call is much quicker than several type tests.
    /// </summary>
    internal virtual OrderRole OrderRole => OrderRole.None;

    /// <summary>Once, inside the call that adds or clones it, also on an inactive object.</summary>
    public virtual void OnCreate()
    {
    }

    public virtual void OnEnable()
    {
    }

    /// <summary>
    /// Right before <see cref="OnEnable"/> and <see cref="OnDisable"/>. It is for classes that others build on: those
    /// override the two without calling the base.
    /// </summary>
    protected virtual void OnSwitch()
    {
    }

    /// <summary>Once, before its first frame step.</summary>
    public virtual void Start()
    {
    }

    /// <summary>Every <see cref="Time.FixedDeltaTime"/> of game time.</summary>
    public virtual void FixedUpdate()
    {
    }

    public virtual void Update()
    {
    }

    /// <summary>Every frame, after movement and animation.</summary>
    public virtual void LateUpdate()
    {
    }

    public virtual void OnDisable()
    {
    }

    public virtual void OnDestroy()
    {
    }

    /// <summary>Its object has another name: whatever hangs on that follows here.</summary>
    public virtual void OnRenamed()
    {
    }

    /// <summary>The component's object, or one above it, has another parent.</summary>
    public virtual void OnReparented()
    {
    }

    /// <summary>The window was minimised, or is back.</summary>
    public virtual void OnPause(bool paused)
    {
    }

    public virtual void OnQuit()
    {
    }

    public virtual void OnLowMemory()
    {
    }

    /// <summary>
    /// On a fresh copy, after its fields were copied and before any other hook: takes over what they can't carry.
    /// </summary>
    public virtual void OnCloned(Component original, CloneMap map)
    {
    }

    /// <summary>The first component of that class or interface on the same object.</summary>
    public T? Get<T>() where T : class => Object.Get<T>();

    /// <summary>The component at a child path, which must be there.</summary>
    /// <exception cref="KeyNotFoundException">The tree lacks the path, or the component at it.</exception>
    public T Find<T>(string path) where T : class =>
        Find(path).Get<T>() ?? throw new KeyNotFoundException($"{Object.Path} has no {typeof(T).Name} at '{path}'");

    /// <summary>The object at a child path, which must be there.</summary>
    /// <exception cref="KeyNotFoundException">The tree lacks the path.</exception>
    public SceneObject Find(string path) =>
        Object.Find(path) ?? throw new KeyNotFoundException($"{Object.Path} has no '{path}'");

    public sealed override void DestroyNow()
    {
        if (_dismantling) return;

        Dismantle();
        Object.Remove(this);
    }

    /// <summary>Changes what its object and all below it inherit in a <see cref="WidgetOrder"/>.</summary>
    internal virtual void HandDown(ref OrderedItem inherited)
    {
    }

    internal void Create(bool enable = true)
    {
        if (Object.IsTemplate || _dismantling) return;

        _created = true;
        Call(static component => component.OnCreate());
        if (enable) UpdateRunning();
    }

    internal void OnActivityChanged()
    {
        if (!Object.ActiveInHierarchy) StopAllRoutines();
        UpdateRunning();
    }

    internal void Dismantle()
    {
        if (_dismantling) return;

        _dismantling = true;
        UpdateRunning();
        if (_created) Call(static component => component.OnDestroy());
        StopAllRoutines();
        CancelAllTimers();
        IsDestroyed = true;
    }

    internal void StartOnce()
    {
        if (_started) return;

        _started = true;
        Call(static component => component.Start());
    }

    internal void Call(Action<Component> hook)
    {
        if (IsDestroyed) return;

        try
        {
            hook(this);
        }
        catch (Exception error)
        {
            Report(error);
        }
    }

    internal void Report(Exception error) => Faults.Report($"{GetType().Name} on {Object.Path}", error);

    private void UpdateRunning()
    {
        bool running = _created && _enabled && !_dismantling && Object.ActiveInHierarchy;
        if (running == IsRunning) return;

        IsRunning = running;
        RunNumber++;
        Object.KeptIn?.Forget();
        if (running) ComponentSteps.Enlist(this);
        Call(static component => component.OnSwitch());
        Call(running ? static component => component.OnEnable() : static component => component.OnDisable());
    }
}
