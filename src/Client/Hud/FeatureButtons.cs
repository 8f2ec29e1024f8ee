namespace Kel;

/// <summary>What the buttons of a panel do, by their names, and the window that each leads to in the end.</summary>
internal sealed class FeatureButtons
{
    private readonly Dictionary<string, (UI_ID_ENUM Window, Action Click)> _buttons = [];

    public FeatureButtons Opens(string name, UI_ID_ENUM window, params object?[] args) =>
        Runs(name, window, () => UIManager.Instance.OpenWindow(window, args));

    public FeatureButtons Runs(string name, UI_ID_ENUM window, Action click)
    {
        _buttons.Add(name, (window, click));
        return this;
    }

    public void Click(string name)
    {
        if (_buttons.TryGetValue(name, out var button)) button.Click();
    }

    /// <summary>Hides those of a group's buttons whose window can't be opened.</summary>
    public void HideThoseWithoutWindow(SceneObject group)
    {
        foreach (SceneObject child in group.Children)
        {
            if (_buttons.TryGetValue(child.Name, out var button) && !UIManager.HasWindow(button.Window)) child.SetActiveScale(false);
        }
    }
}
