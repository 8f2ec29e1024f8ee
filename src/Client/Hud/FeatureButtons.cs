/*
 * Maps button names to actions through chained calls; registering a name twice throws, while a
 * click on an unregistered name does nothing.
 */
namespace Kel;

/// <summary>What the buttons of a panel do, by their names.</summary>
internal sealed class FeatureButtons
{
    private readonly Dictionary<string, Action> _clicks = [];

    public FeatureButtons Opens(string name, UI_ID_ENUM window, params object?[] args) =>
        Runs(name, () => UIManager.Instance.OpenWindow(window, args));

    public FeatureButtons Runs(string name, Action click)
    {
        _clicks.Add(name, click);
        return this;
    }

    public void Click(string name) => _clicks.GetValueOrDefault(name)?.Invoke();
}
