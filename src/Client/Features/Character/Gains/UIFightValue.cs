namespace Kel;

/// <summary>Counts the fight value up when it has risen, and goes.</summary>
public sealed class UIFightValue : Window
{
    private const float FightTimeStand = 2;
    private const float delayHideTime = 1;

    private Label CurFightValue = null!; // bound in Init
    private Label upChangeValueLabel = null!;
    private long _from, _to, _shown;
    private float _elapsed;

    public override bool Init()
    {
        CurFightValue = Find<Label>("value");
        upChangeValueLabel = Find<Label>("add/upValue");
        return base.Init();
    }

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
        if (nowFight <= OldFight)
        {
            HideUI();
            return;
        }

        (_from, _to, _elapsed) = (OldFight, nowFight, 0);
        upChangeValueLabel.Text = $"{nowFight - OldFight}";
        UpdateLabelFight(OldFight);
    }

    public override void Update()
    {
        if (Attention.IsTakenFrom(Urgency.Banner)) return;

        _elapsed += Time.DeltaTime;
        long value = _from + (long)((_to - _from) * (double)Ease.OutQuad.At(Math.Min(1, _elapsed / FightTimeStand)));
        if (value != _shown) UpdateLabelFight(value);
        if (_elapsed >= FightTimeStand + delayHideTime) HideUI();
    }

    private void UpdateLabelFight(long value) => CurFightValue.Text = $"{_shown = value}";

    private void HideUI() => Close(showLastWindow: false);
}
