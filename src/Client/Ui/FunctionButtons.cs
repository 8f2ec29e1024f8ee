namespace Kel;

/// <summary>
/// Finds the buttons of all functions in one walk. The table gives a button's name, or the end of its path.
/// </summary>
internal sealed class FunctionButtons
{
    private readonly Dictionary<string, List<FunctionLimitTemplate>> _byObjectName = [];
    private readonly List<(FunctionLimitTemplate, SceneObject)> _found = [];
    private FunctionLimitTemplate[]? _indexed;

    /// <summary>The list is valid until the next call.</summary>
    public List<(FunctionLimitTemplate Function, SceneObject Button)> FindAll(ReadOnlySpan<SceneObject> roots)
    {
        Index();
        _found.Clear();
        foreach (SceneObject root in _byObjectName.Count > 0 ? roots : []) Visit(root);
        return _found;
    }

    /// <summary>Only those whose button this object is. The list is valid until the next call.</summary>
    public List<(FunctionLimitTemplate Function, SceneObject Button)> FindOf(SceneObject target)
    {
        Index();
        _found.Clear();
        Note(target);
        return _found;
    }

    private static bool EndsIn(SceneObject? target, ReadOnlySpan<char> path)
    {
        int slash = path.LastIndexOf('/');
        return target is not null && path[(slash + 1)..].SequenceEqual(target.Name)
            && (slash < 0 || EndsIn(target.Parent, path[..slash]));
    }

    private void Index()
    {
        FunctionLimitTemplate[] rows = FunctionLimitTemplateData.Rows;
        if (_indexed == rows) return;

        _indexed = rows;
        _byObjectName.Clear();
        foreach (FunctionLimitTemplate row in rows.Where(row => !PackedText.IsNone(row.BtnName)))
        {
            _byObjectName.GetOrCreate(row.BtnName.Split('/')[^1]).Add(row);
        }
    }

    private void Visit(SceneObject target)
    {
        Note(target);
        foreach (SceneObject child in target.Children) Visit(child);
    }

    private void Note(SceneObject target)
    {
        if (!_byObjectName.TryGetValue(target.Name, out List<FunctionLimitTemplate>? functions)) return;

        foreach (FunctionLimitTemplate function in functions)
        {
            if (EndsIn(target, function.BtnName)) _found.Add((function, target));
        }
    }
}
