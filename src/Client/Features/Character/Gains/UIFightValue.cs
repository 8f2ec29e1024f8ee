namespace Kel;

/// <summary>Counts the fight value up when it has risen, and goes.</summary>
public sealed class UIFightValue : Window
{
    private const float FightTimeStand = 2;
    private const float delayHideTime = 1;
    private const float TitleBarScale = 0.66f;
    private static readonly Vector3 TitleBarPlace = new(-170, 296, 0);

    private Label CurFightValue => field ??= Find<Label>("value");
    private Label upChangeValueLabel => field ??= Find<Label>("add/upValue");
    private long _from, _to, _shown;
    private float _elapsed;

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

        _from = OldFight;
        _to = nowFight;
        _elapsed = 0;
        upChangeValueLabel.Text = $"{nowFight - OldFight}";
        UpdateLabelFight(OldFight);
        KeepOutOfTheWay();
    }

    public override void Update()
    {
        if (Attention.IsTakenFrom(Urgency.Banner)) return;

        KeepOutOfTheWay();
        _elapsed += Time.DeltaTime;
        long value = _from + (long)((_to - _from) * (double)Ease.OutQuad.At(Math.Min(1, _elapsed / FightTimeStand)));
        if (value != _shown) UpdateLabelFight(value);
        if (_elapsed >= FightTimeStand + delayHideTime) HideUI();
    }

    // Most rises come from a window in which the player goes on working.
    private void KeepOutOfTheWay()
    {
        if (Object.HiddenByScale) return;

        (Object.LocalPosition, Object.LocalScale) =
            UIManager.Instance.ShowsFeatureWindow ? (TitleBarPlace, new Vector3(TitleBarScale)) : (uiData!.Position, Vector3.One);
    }

    private void UpdateLabelFight(long value) => CurFightValue.Text = $"{_shown = value}";

    private void HideUI() => Close(showLastWindow: false);
}
