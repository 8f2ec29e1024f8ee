namespace Kel;

/// <summary>
/// On a <c>Scroll</c> that holds four steps of a longer list: pulling or wheeling past an end moves on by one step.
/// </summary>
public sealed partial class UIDragControl : Component
{
    private const int StepsHeld = 4;
    private const float Pull = 10;

    /// <summary>Gets the index of the first item to show.</summary>
    public Action<int>? OnUpdatePage;

    /// <summary>Shown while letting go would turn back, or on.</summary>
    public SceneObject? UpTip;

    public SceneObject? DownTip;

    private int _count;
    private int _perStep;
    private int _lastEnd;

    public int First { get; private set; }

    private ScrollArea Area => Get<ScrollArea>()!;

    private int Pulled => Math.Abs(Area.Overshoot) > Pull ? Math.Sign(Area.Overshoot) : 0;

    public void Init(int count, int perStep, int first)
    {
        _count = count;
        _perStep = perStep;
        First = first;
        ShowTips(0);
        Area.ResetToStart();
    }

    public override void OnEnable() => Area.DragEnded += OnDragEnded;

    public override void OnDisable() => Area.DragEnded -= OnDragEnded;

    public override void Update()
    {
        ShowTips(Area.IsDragging ? Pulled : 0);

        // Only a notch that finds the list already at its end turns the page.
        if (Input.Wheel * _lastEnd < 0 && Touch.Hovered?.IsWithin(Object) == true) Turn(_lastEnd);
        _lastEnd = Area.Value switch { < 0.001f => -1, > 0.999f => 1, _ => 0 };
    }

    private bool CanTurn(int way) => way < 0 ? First > 0 : way > 0 && First + StepsHeld * _perStep < _count;

    private void ShowTips(int way)
    {
        UpTip.SetActiveScale(way < 0 && CanTurn(way));
        DownTip.SetActiveScale(way > 0 && CanTurn(way));
    }

    private void OnDragEnded() => Turn(Pulled);

    private void Turn(int way)
    {
        if (!CanTurn(way)) return;

        First = Math.Max(0, First + way * _perStep);
        OnUpdatePage?.Invoke(First);
    }
}
