using System.Collections;

namespace Kel;

/// <summary>
/// With a connection answers are lost, so a window may still offer what has been done and paid. After an outage each that was open
/// is opened anew, by which it asks the server again, and turns to the pages and entries that were chosen. Until then nothing can
/// be clicked.
/// </summary>
public sealed class WindowRenewal : ClientFeature
{
    private const float LongestWait = 8;
    private const float Patience = 2;
    private const float SettlingSeconds = 0.3f;
    private const int MostClicks = 2;

    private readonly List<Opened> _noted = [];
    private (int Map, long Line) _place;

    private static (int, long) Place => (SceneManager.Instance.CurMapModelID, SceneManager.Instance.msgScene.MapID);

    private static UIManager Windows => UIManager.Instance;

    [On]
    private void Note(GameResuming _)
    {
        _place = Place;
        _noted.Clear();
        _noted.AddRange(Windows.FeatureWindows().Select(static open => Opened.From(open.Window, open.Arguments)));
        if (_noted.Count > 0) WindowWaitServer.ShowWaitUI(LongestWait);
    }

    // By now the lists have come, and whatever closes windows on a new map has done so.
    [On]
    private void OpenAnew(MapReady _)
    {
        if (_noted.Count == 0) return;

        WindowWaitServer.HideWaitUI();
        List<Opened> due = _noted.FindAll(window => _place == Place || Windows.GetActiveWindow(window.Id) is not null);
        _noted.Clear();
        foreach (Opened window in due.AsEnumerable().Reverse()) Windows.CloseWindow(window.Id, showLastWindow: false);
        foreach (Opened window in due)
        {
            Windows.OpenWindow(window.Id, window.Arguments);
            Windows.StartRoutine(ChooseAgain(window));
        }
    }

    [Clears]
    private void Forget() => _noted.Clear();

    private static IEnumerator ChooseAgain(Opened window)
    {
        foreach (string path in window.Choices)
        {
            // It may come with the server's answer, and a late answer for the first page may bring that to the front once more.
            double givesUpAt = Time.RealtimeSinceStart + Patience;
            double settledAt = givesUpAt;
            for (int clicks = 0; Time.RealtimeSinceStart < Math.Min(settledAt, givesUpAt);)
            {
                // From the player's first click on, the choice is the player's.
                if (Touch.IsDown) yield break;

                HitArea? control = Find(path) is { IsShown: true } found ? found.Get<HitArea>() : null;
                bool isLacking = control is not null && !Opened.IsChosen(control) && clicks < MostClicks;
                if (isLacking)
                {
                    clicks++;
                    control!.Click();
                }

                if (isLacking || (control is not null && settledAt == givesUpAt)) settledAt = Time.RealtimeSinceStart + SettlingSeconds;
                yield return null;
            }
        }

        foreach ((string path, string text) in window.Texts) Find(path)?.Get<TextInput>()?.Value = text;
        if (window.Focus is not null) Find(window.Focus)?.Get<TextInput>()?.Focus();

        SceneObject? Find(string path) => Windows.GetActiveWindow(window.Id)?.Object.Find(path);
    }

    /// <param name="Choices">The paths of what was chosen among several: the tabs, the outer ones first, and then the entries.</param>
    /// <param name="Texts">What has been typed, by the paths of the fields. A count may have been meant for something that is gone.</param>
    /// <param name="Focus">The field in which the player was typing.</param>
    private sealed record Opened(UI_ID_ENUM Id, object?[] Arguments, string[] Choices, (string Path, string Text)[] Texts, string? Focus)
    {
        public static Opened From(Window window, object?[] arguments) => new(
            window.uiData!.ID,
            window.RenewedWith(arguments),
            [.. PathsOf<HitArea>(window, static area => area.Object.IsShown && IsChosen(area))
                .OrderBy(static found => (!found.Component.IsTab(), Depth(found.Path)))
                .Select(static found => found.Path)],
            [.. PathsOf<TextInput>(window, static field => field is { Kind: TextKind.Text, Value: not "" })
                .Select(static found => (found.Path, found.Component.Value))],
            PathsOf<TextInput>(window, static field => field == TextInput.Focused).Select(static found => found.Path).FirstOrDefault());

        public static bool IsChosen(HitArea area) => area.IsChosenTab() || area.Get<Toggle>() is { Group: not 0, Value: true };

        private static int Depth(string path) => path.Count(static letter => letter == '/');

        // Of several with one name only the first can be found again.
        private static IEnumerable<(string Path, T Component)> PathsOf<T>(Window window, Predicate<T> which) where T : Component =>
            from component in window.Object.GetAllBelow<T>()
            where which(component)
            let path = component.Object.Path[(window.Object.Path.Length + 1)..]
            where window.Object.Find(path) == component.Object
            select (path, component);
    }
}
