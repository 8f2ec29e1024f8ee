namespace Kel;

/// <summary>Lets a key press a button of the skill panel, for as long as that is shown and nobody types.</summary>
public sealed class ActionKey : Component
{
    /// <summary>A skill's key that comes during a swing waits this long for its end.</summary>
    private const float Patience = 0.7f;

    public Key key;

    /// <summary>The key has pressed its button.</summary>
    public event Action? Struck;

    private bool _isHeld;
    private double _waitsUntil;

    private bool IsUsable =>
        Get<HitArea>() is { IsRunning: true } && Object.IsShown && UIManager.Instance.KeysReachWorld
            && !SceneManager.Instance.IsLoadingScene;

    public override void Update()
    {
        if (Input.WasPressed(key) && !IsShortcut() && IsUsable) Press();
        if (_isHeld && !(Input.IsHeld(key) && IsUsable)) Hold(false);
        if (Time.Now < _waitsUntil && !Player.MainPlayer.IsCasting) Cast();
    }

    public override void OnDisable()
    {
        if (_isHeld) Hold(false);
    }

    // Alt and Tab change the window, not the target.
    private static bool IsShortcut() =>
        Input.IsHeld(Key.LeftAlt) || Input.IsHeld(Key.LeftControl) || Input.IsHeld(Key.LeftCommand);

    private void Press()
    {
        Hold(true);
        if (Get<Item_Skill>() is null) Get<UIEventSend>()?.OnClick();
        else if (Player.MainPlayer.IsCasting) _waitsUntil = Time.Now + Patience;
        else Cast();
        Struck?.Invoke();
    }

    private void Cast()
    {
        _waitsUntil = 0;
        if (IsUsable) Get<Item_Skill>()!.OnClick();
    }

    private void Hold(bool down)
    {
        _isHeld = down;
        Get<Item_Skill>()?.OnPress(down);
        Get<UIEventSend>()?.OnPress(down);
    }
}
