namespace Kel;

/// <summary>What a step of the guide waits for on its target.</summary>
public enum GuideOperation
{
    Click = 0,
    Press = 1,
    Drag = 2,
}

/// <summary>Sits on the target of a guide step, and tells when it is operated or gone.</summary>
public sealed class UINoviceGuideListener : Component
{
    public GuideOperation Operation;

    private HitArea? _area;
    private ActionKey? _key;

    public override void OnCreate()
    {
        // Kept while inactive: the click that is awaited may close the target's window before it gets here.
        if ((_area = Get<HitArea>()) is null) return;

        _area.Clicked += OnClicked;
        _area.Pressed += OnPressed;
        if ((_key = Get<ActionKey>()) is not null) _key.Struck += HandleEvent;
    }

    public override void OnDestroy()
    {
        if (_area is null) return;

        _area.Clicked -= OnClicked;
        _area.Pressed -= OnPressed;
        if (_key is not null) _key.Struck -= HandleEvent;
    }

    public override void OnDisable() => TargetObjectUnreachable();

    public override void Update()
    {
        if (!Object.IsShown) TargetObjectUnreachable();
    }

    private static void HandleEvent() => DelegateManager.OnNoviceGuideListenner?.Invoke();

    private static void TargetObjectUnreachable() => DelegateManager.OnNoviceGuideTargetObjectUnreachable?.Invoke();

    private void OnClicked()
    {
        if (Operation == GuideOperation.Click) HandleEvent();
    }

    private void OnPressed(bool down)
    {
        if (down ? Operation == GuideOperation.Press : Operation == GuideOperation.Drag && Touch.IsDragging)
            HandleEvent();
    }
}
