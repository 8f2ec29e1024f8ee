using System.Reflection;

namespace Kel.Engine;

/// <summary>
/// Carries the changes of saved templates into the running game. Only what differs between the old and the new file is
/// written to the open windows, so they keep their state and their code keeps its references.
/// </summary>
public static class TemplateReload
{
    // Documents are kept packed: unpacked, a large window's takes a megabyte.
    private static readonly Dictionary<string, (SceneObject Template, byte[] Document)> Loaded = [];

    static TemplateReload() => FrameLoop.Resetting += Loaded.Clear;

    /// <summary>Brings all loaded templates, and their instances, to the state of these files.</summary>
    public static void Apply(TemplateLibrary library)
    {
        foreach ((string name, (SceneObject template, byte[] old)) in Loaded.Where(loaded => library.Contains(loaded.Key)).ToArray())
        {
            TemplateDocument saved = library.Expand(name);
            byte[] packed = saved.ToBytes();
            if (packed.AsSpan().SequenceEqual(old)) continue;

            (SceneObject after, IReadOnlyList<TemplateProblem> problems) = TemplateBuilder.Build(
                saved, TemplateContext.Live);
            foreach (TemplateProblem problem in problems) Log.Fault(problem.ToString());

            // A file that is no XML, or an include that isn't found, expands to a bare node: patching
            // would tear the window down.
            if (saved.Root.Walk().Any(node => node is { Tag: "Node", Problems.Count: > 0, Children.Count: 0 }))
                continue;

            SceneObject before = TemplateBuilder.Build(TemplateDocument.Read(old), TemplateContext.Live).Template;
            foreach (TemplateRoot instance in Stage.FindAll<TemplateRoot>(includeInactive: true).Where(root => root.Template == name))
            {
                Patch(instance.Object, before, after);
            }

            Patch(template, before, after);
            Loaded[name] = (template, packed);
        }
    }

    internal static void Watch(SceneObject template, byte[] document)
    {
        if (Loaded.Count == 0) TemplateWatcher.Start(Apply);
        Loaded[template.Name] = (template, document);
    }

    private static void Patch(SceneObject live, SceneObject before, SceneObject after)
    {
        if (before.LocalPosition != after.LocalPosition) live.LocalPosition = after.LocalPosition;
        if (before.LocalRotation != after.LocalRotation) live.LocalRotation = after.LocalRotation;
        if (before.LocalScale != after.LocalScale) live.LocalScale = after.LocalScale;
        if (before.ActiveSelf != after.ActiveSelf) live.SetActive(after.ActiveSelf);
        foreach (Component wanted in after.Components)
        {
            Type type = wanted.GetType();
            if (before.Get(type) is { } old && live.Get(type) is { } shown) PatchValues(shown, old, wanted);
        }

        foreach (SceneObject gone in before.Children.Where(child => Counterpart(child, after) is null).Reverse())
        {
            Counterpart(gone, live)?.DestroyNow();
        }

        foreach ((int index, SceneObject child) in after.Children.Index())
        {
            if (Counterpart(child, before) is not { } old) child.Clone(live).SiblingIndex = index;
            else if (Counterpart(child, live) is { } shown) Patch(shown, old, child);
        }

        if (live.Get<ChildLayout>() is { } layout) layout.ArrangeNextFrame = true;
    }

    // Siblings may share a name: the second "Label" of one tree stands for the second of the other.
    private static SceneObject? Counterpart(SceneObject child, SceneObject otherParent)
    {
        int rank = child.Parent!.Children.TakeWhile(sibling => sibling != child).Count(sibling => sibling.Name == child.Name);
        return otherParent.Children.Where(other => other.Name == child.Name).ElementAtOrDefault(rank);
    }

    private static void PatchValues(Component shown, Component before, Component after)
    {
        foreach (PropertyInfo property in after.GetType().GetProperties(BindingFlags.Instance | BindingFlags.Public))
        {
            bool isValue = property.PropertyType.IsValueType || property.PropertyType == typeof(string);
            bool isOpen = property is { CanRead: true, SetMethod.IsPublic: true };
            if (!isValue || !isOpen || property.GetIndexParameters().Length > 0) continue;

            object? wanted = property.GetValue(after);
            if (!Equals(property.GetValue(before), wanted)) property.SetValue(shown, wanted);
        }
    }
}
