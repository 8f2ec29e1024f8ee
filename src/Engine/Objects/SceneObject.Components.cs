namespace Kel.Engine;

public sealed partial class SceneObject
{
    // Replaced, never changed, so that hooks may add and remove while it is walked.
    private Component[] _components = [];

    // What it was cloned from.
    private SceneObject? _template;

    public ReadOnlySpan<Component> Components => _components;

    /// <summary>Adds a component. Its creation and enable hooks have run when the call returns.</summary>
    /// <param name="prepare">Sets what the creation hook needs.</param>
    public T Add<T>(Action<T>? prepare = null) where T : Component, new()
    {
        var component = new T();
        Hold(component);
        prepare?.Invoke(component);
        component.Create();
        return component;
    }

    /// <inheritdoc cref="Add{T}"/>
    public Component Add(Type type)
    {
        Component component = AddSilently(type);
        component.Create();
        return component;
    }

    /// <summary>The first component of that class or interface on this object.</summary>
    public T? Get<T>() where T : class
    {
        foreach (Component component in _components)
        {
            if (component is T match) return match;
        }

        return null;
    }

    public Component? Get(Type type) => Array.Find(_components, type.IsInstanceOfType);

    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add<T>();

    /// <summary>
    /// Calls the method of that name, with the value or without arguments, on each component that has one.
    /// </summary>
    /// <returns>Whether anybody received it.</returns>
    public bool Send(string method, object? value = null)
    {
        bool received = false;
        foreach (Component component in _components) received |= NamedMessages.Deliver(component, method, value);
        return received;
    }

    /// <summary>
    /// A live copy of this tree, keeping its local placement. See <see cref="ClonedAttribute"/> for what is copied.
    /// </summary>
    /// <param name="active">False to have the copy arrive inactive.</param>
    public SceneObject Clone(SceneObject? parent = null, bool active = true)
    {
        var map = new CloneMap();
        SceneObject copy = CopyTree(parent, map, ActiveSelf && active);
        map.Finish();
        return copy;
    }

    /// <summary>
    /// Another of its kind: a copy of the template that it came from, whatever has been done to it since. So the rows of a list
    /// begin alike. What code has made has no template, and is copied as it stands.
    /// </summary>
    public SceneObject CloneAfresh(SceneObject? parent = null)
    {
        if (!_template.Exists()) return Clone(parent);

        var map = new CloneMap { Place = Parent };
        SceneObject copy = _template.CopyTree(parent, map, _template.ActiveSelf);
        map.Finish();
        return copy;
    }

    /// <summary>What stands for a part of a template in the tree that was cloned from it, here or above.</summary>
    internal SceneObject? CounterpartOf(SceneObject part) =>
        _template is null || !part.IsWithin(_template) ? Parent?.CounterpartOf(part)
        : _template == part ? this
        : FindBelow(part, static (candidate, part) => candidate._template == part);

    internal void Remove(Component component)
    {
        _components = Array.FindAll(_components, other => other != component);
        KeptIn?.Forget();
    }

    private Component AddSilently(Type type)
    {
        var component = (Component)Activator.CreateInstance(type, nonPublic: true)!;
        Hold(component);
        return component;
    }

    private void Hold(Component component)
    {
        if (IsDestroyed)
            throw new InvalidOperationException($"{Name} is destroyed and takes no {component.GetType().Name}");

        component.Object = this;
        _components = [.. _components, component];
        KeptIn?.Forget();
    }

    private SceneObject CopyTree(SceneObject? parent, CloneMap map, bool active)
    {
        // Counted first: the copy may be hung into the very tree that is being copied.
        int childCount = _children.Count;
        var copy = new SceneObject(Name, parent)
        {
            _template = IsTemplate ? this : _template,
            Layer = Layer,
            Tag = Tag,
            ActiveSelf = active,
            _localPosition = _localPosition,
            _localRotation = _localRotation,
            _localScale = _localScale,
        };
        copy.ActiveInHierarchy = copy.ShouldBeActive;
        map.Add(this, copy);
        foreach (Component component in _components) map.Add(component, copy.AddSilently(component.GetType()));
        for (int i = 0; i < childCount; i++)
        {
            if (!map.IsCopy(_children[i])) _children[i].CopyTree(copy, map, _children[i].ActiveSelf);
        }

        return copy;
    }
}
