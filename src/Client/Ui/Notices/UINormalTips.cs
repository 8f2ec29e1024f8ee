namespace Kel;

/// <summary>Toasts: each comes in below the earlier ones, pushes them up, and fades.</summary>
public sealed class UINormalTips : WindowSingleton<UINormalTips>
{
    private const int MostWaiting = 20;
    private const float SecondsBetween = 0.3f;

    // The tips' usual place is where dialogs have their titles.
    private static readonly Vector3 BelowFrames = new(0, -356, 0);

    private readonly Queue<string> _waiting = [];

    // The newest first.
    private List<ToastLine> _lines = [];
    private double _nextAt;
    private SceneObject Stack => field ??= Find("Lines");
    private Vector3 _usualPlace;

    /// <summary>The texts on the screen, the newest first.</summary>
    public IEnumerable<string> Shown => _lines.Where(line => line.IsAlive).Select(line => line.Text);

    public static void ShowNormalTip(int stringID) => ShowNormalTip(LanguageTemplateData.GetString(stringID));

    public static void ShowNormalTip(bool io, string? str) => ShowNormalTip(str);

    public static void ShowNormalTip(int io, string? str) => ShowNormalTip(str);

    public static void ShowNormalTip(string? str)
    {
        if (!string.IsNullOrEmpty(str)) Instance?.Add(str);
    }

    public override bool Init()
    {
        _lines = Object.GetAllBelow<ToastLine>(includeInactive: true);
        _usualPlace = Stack.LocalPosition;
        return base.Init();
    }

    public override void OnDisable()
    {
        _waiting.Clear();
        foreach (ToastLine line in _lines) line.End();
    }

    public override void Update()
    {
        ShowNext();
        if (_lines[0].IsAlive) Stack.LocalPosition = PaperFrame.IsAnyShown ? BelowFrames : _usualPlace;
        float y = 0;
        foreach (ToastLine line in _lines) y += line.Step(y);
    }

    private void Add(string text)
    {
        if (!Object.ActiveSelf) Open();

        // A key that is hit again and again says its refusal once.
        if (_waiting.Count == 0 && _lines[0].IsAlive && _lines[0].Text == text)
        {
            _lines[0].Renew();
            return;
        }

        if (_waiting.Count > 0 && _waiting.Last() == text) return;
        if (_waiting.Count == MostWaiting) _waiting.Dequeue();

        _waiting.Enqueue(text);
        ShowNext();
    }

    private void ShowNext()
    {
        if (Time.RealtimeSinceStart < _nextAt || !_waiting.TryDequeue(out string? text)) return;

        _nextAt = Time.RealtimeSinceStart + SecondsBetween;
        ToastLine line = _lines[^1];
        _lines.RemoveAt(_lines.Count - 1);
        _lines[0].Name = "Older";
        _lines.Insert(0, line);
        line.Name = "Newest";
        line.Begin(text);
    }
}
