using Kel;
using Kel.Data;

namespace HotFix_Project;

/// <summary>Backs the login window: the client finds it by its name.</summary>
public sealed class WindowLoginController
{
    private ScriptView? _view;

    public void OnInit(ScriptView view) => _view = view;

    public void OnOpen(object?[] arguments)
    {
        Visits.Count++;
        Log.Info($"Script: {_view?.Name} opened with {string.Join(", ", arguments)}");
    }

    public void OnDestroy() => _view = null;
}
