namespace Kel.Engine;

/// <summary>
/// A node of the one graph that holds world, head displays and windows: a name, a place, children, components.
/// </summary>
public sealed partial class SceneObject : EngineObject
{
    private readonly List<SceneObject> _children = [];
    private bool _destroying;

    /// <summary>
    /// An active object at its parent's origin and on its parent's layer, or at the top of the stage.
    /// </summary>
    public SceneObject(string name, SceneObject? parent = null) : this(name, parent, parent?.IsTemplate ?? false)
    {
    }

    private SceneObject(string name, SceneObject? parent, bool isTemplate)
    {
        Name = name;
        IsTemplate = isTemplate;
        Layer = parent?.Layer ?? Layers.Default;
        Attach(parent);
        ActiveInHierarchy = ShouldBeActive;
    }

    public override string Name
    {
        get;
        set
        {
            if (field == value) return;

            field = value;
            if (IsTemplate) return;

            foreach (Component component in _components) component.Call(static renamed => renamed.OnRenamed());
        }
    } = "";

    /// <summary>
    /// Part of a tree that exists only to be cloned: it is not on the stage, and no hook of it ever runs.
    /// </summary>
    public bool IsTemplate { get; }

    public int Layer { get; set; }

    public string Tag { get; set; } = "";

    /// <summary>On an object at the top of the stage: it stays when another scene replaces this one.</summary>
    public bool SurvivesSceneChange { get; set; }

    public SceneObject? Parent { get; private set; }

    public SceneObject Root => Parent?.Root ?? this;

    /// <summary>In sibling order. It is the live list: walk it backwards to remove.</summary>
    public ListView<SceneObject> Children => new(_children);

    public int ChildCount => _children.Count;

    public bool ActiveSelf { get; private set; } = true;

    /// <summary>The object and all above it are active.</summary>
    public bool ActiveInHierarchy { get; private set; }

    /// <summary>The names from the top down to this object, joined by '/'.</summary>
    public string Path => Parent is null ? Name : $"{Parent.Path}/{Name}";

    /// <summary>The object's place among its parent's children; a value out of range means first or last.</summary>
    public int SiblingIndex
    {
        get => Siblings?.IndexOf(this) ?? 0;
        set
        {
            if (Siblings is not { } siblings || !siblings.Remove(this)) return;

            siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
            Parent?.KeptIn?.Forget();
            Stage.StructureVersion++;
        }
    }

    /// <summary>Who must hear of every change to this object, its components and its list of children.</summary>
    internal KeptWidgets? KeptIn { get; set; }

    private List<SceneObject>? Siblings => Parent?._children ?? (IsTemplate ? null : Stage.RootList);

    private bool ShouldBeActive => ActiveSelf && !IsTemplate && !_destroying && (Parent?.ActiveInHierarchy ?? true);

    /// <summary>
    /// The top of a new template tree; objects made below it are templates too. Usable on any thread.
    /// </summary>
    public static SceneObject CreateTemplate(string name) => new(name, null, isTemplate: true);

    /// <summary>Really switches it and all below it on or off: hooks run, and switching off ends routines.</summary>
    public void SetActive(bool active)
    {
        if (ActiveSelf == active || IsDestroyed) return;

        ActiveSelf = active;
        KeptIn?.Forget();
        UpdateActivity();
    }

    /// <summary>Hangs it last under another object, or with null at the top of the stage.</summary>
    /// <param name="keepWorld">Whether it stays where it is in the world; otherwise its local values stay.</param>
    public void SetParent(SceneObject? parent, bool keepWorld = true)
    {
        if (parent == Parent || _destroying) return;
        bool isImpossible = parent is not null
            && (parent.IsWithin(this) || parent.IsTemplate != IsTemplate || parent.IsDestroyed);
        if (isImpossible)
        {
            Log.Fault($"{Path} can't hang under {parent?.Path}");
            return;
        }

        if (keepWorld) KeepWorldUnder(parent);
        Detach();
        Attach(parent);
        MarkMoved();
        UpdateActivity();
        if (!IsTemplate) NotifyReparented();
    }

    /// <summary>Whether it is that object or lies below it.</summary>
    public bool IsWithin(SceneObject ancestor) => this == ancestor || (Parent?.IsWithin(ancestor) ?? false);

    /// <summary>Sets the layer of the whole tree, passing over every branch on <see cref="Layers.Exempt"/>.</summary>
    public void SetLayerBelow(int layer)
    {
        Layer = layer;
        foreach (SceneObject child in _children)
        {
            if (child.Layer != Layers.Exempt) child.SetLayerBelow(layer);
        }
    }

    /// <summary>
    /// The object leaves its parent and stops at once; it counts as destroyed, and is told so, at the end of the frame.
    /// </summary>
    public override void Destroy()
    {
        if (_destroying) return;

        Withdraw();
        base.Destroy();
    }

    public override void DestroyNow()
    {
        if (IsDestroyed) return;

        Withdraw();
        Dismantle();
    }

    private void Withdraw()
    {
        if (_destroying) return;

        // Disable hooks still see the parent.
        _destroying = true;
        UpdateActivity();
        Detach();
    }

    private void Dismantle()
    {
        if (IsDestroyed) return;

        _destroying = true;
        foreach (Component component in _components) component.Dismantle();
        IsDestroyed = true;
        foreach (SceneObject child in _children.ToArray())
        {
            // A destroy hook may have taken a child to safety.
            if (child.Parent == this) child.Dismantle();
        }

        _components = [];
        _children.Clear();
    }

    private void Attach(SceneObject? parent)
    {
        Parent = parent;
        Parent?.KeptIn?.Forget();
        Siblings?.Add(this);
        if (!IsTemplate) Stage.StructureVersion++;
    }

    private void Detach()
    {
        Siblings?.Remove(this);
        Parent?.KeptIn?.Forget();
        Parent = null;
        if (!IsTemplate) Stage.StructureVersion++;
    }

    private void UpdateActivity()
    {
        if (ActiveInHierarchy == ShouldBeActive) return;

        // The whole tree changes before any hook runs, so that a hook finds its children already switched.
        Stage.StructureVersion++;
        using var changed = Scratch<Component>.Rent();
        SwitchActivity(changed.Items);
        foreach (Component component in changed.Items) component.OnActivityChanged();
    }

    private void SwitchActivity(List<Component> changed)
    {
        if (ActiveInHierarchy == ShouldBeActive) return;

        ActiveInHierarchy = !ActiveInHierarchy;
        changed.AddRange(_components);
        foreach (SceneObject child in _children) child.SwitchActivity(changed);
    }

    private void NotifyReparented()
    {
        using var moved = Scratch<Component>.Rent();
        GetAllBelow(moved.Items, includeInactive: true);
        foreach (Component component in moved.Items) component.Call(static target => target.OnReparented());
    }
}
