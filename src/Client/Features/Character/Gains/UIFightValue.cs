namespace Kel;

/// <summary>Counts the fight value up when it has risen, and goes.</summary>
public sealed class UIFightValue : Window
{
    private const float FightTimeStand = 2;
    private const float delayHideTime = 1;
    private const float SecondsToNotice = 0.5f;

    private Label CurFightValue => field ??= Find<Label>("value");
    private Label upChangeValueLabel => field ??= Find<Label>("add/upValue");
    private long _from, _to, _shown;
    private float _elapsed;
    private bool _isAwaited;

    /// <param name="args">The new value and the old one.</param>
    public override void Open(params object?[] args)
    {
        base.Open(args);
        if (args is [long now, long old]) ShowFightValueChange(now, old);
        else HideUI();
    }

    public void ShowFightValueChange(long nowFight, long OldFight)
    {
        Log.Warning($"之前的战斗力：：{OldFight} 现在的战斗力：：{nowFight}");

        // A burst, or what has changed while it had to wait, is told as one sum.
        if (!_isAwaited) _from = OldFight;
        if (nowFight <= _from)
        {
            HideUI();
            return;
        }

        _to = nowFight;
        _elapsed = 0;
        _isAwaited = true;
        upChangeValueLabel.Text = $"{_to - _from}";
        UpdateLabelFight(_from);
    }

    public override void Update()
    {
        if (!Object.IsShown)
        {
            // Who has noticed it needn't see the same sum again after a talk.
            if (!_isAwaited) HideUI();
            return;
        }

        _elapsed += Time.DeltaTime;
        _isAwaited &= _elapsed < SecondsToNotice;
        long value = _from + (long)((_to - _from) * (double)Ease.OutQuad.At(Math.Min(1, _elapsed / FightTimeStand)));
        if (value != _shown) UpdateLabelFight(value);
        if (_elapsed >= FightTimeStand + delayHideTime) HideUI();
    }

    private void UpdateLabelFight(long value) => CurFightValue.Text = $"{_shown = value}";

    private void HideUI()
    {
        _isAwaited = false;
        Close(showLastWindow: false);
    }
}
