namespace Kel;

/// <summary>The scores of a battle's two sides, and the time that it has left.</summary>
public sealed class BattleScore : Component
{
    private const long UrgentMilliseconds = 20_000;
    private const float LeapSeconds = 0.5f;

    private Label Blue => field ??= Find<Label>("BlueScore");
    private Label Red => field ??= Find<Label>("RedScore");
    private Label Clock => field ??= Find<Label>("Time");

    private Func<bool> _isSameBattle = static () => false;

    /// <summary>In server time.</summary>
    public long EndTime { get; set; }

    public void Begin(bool hasSides)
    {
        Blue.SetActiveScale(hasSides);
        Red.SetActiveScale(hasSides);

        // The server tells of the battle again whenever the player has risen.
        if (!hasSides || _isSameBattle()) return;

        _isSameBattle = SceneManager.Instance.WhileHere();

        Blue.Text = Red.Text = NumberTexts.Plain(0);
        BattleGroundManager.Instance.CurrentBlueScore = BattleGroundManager.Instance.CurrentRedScore = 0;
    }

    public void Show(int blue, int red)
    {
        BattleGroundManager battle = BattleGroundManager.Instance;
        if (blue != battle.CurrentBlueScore) Leap(Blue, blue);
        if (red != battle.CurrentRedScore) Leap(Red, red);
        battle.CurrentBlueScore = blue;
        battle.CurrentRedScore = red;
    }

    public override void Update()
    {
        if (Object.HiddenByScale) return;

        long left = EndTime - GameApp.ServerTime;
        Clock.Text = left > 0 ? Helper.Instance.ShowCoolTime(EndTime, notshowhour: true) : "00:00";
        if (left > 0) Clock.Color = left <= UrgentMilliseconds ? Color.Red : Color.White;
    }

    private static void Leap(Label label, int score)
    {
        label.Text = NumberTexts.Plain(score);

        // The leap would bring back a side that is hidden by its scale.
        if (label.Object.HiddenByScale) return;

        TweenScale leap = label.Object.GetOrAdd<TweenScale>();
        leap.From = new Vector3(2);
        leap.To = Vector3.One;
        leap.Duration = LeapSeconds;
        leap.Style = TweenStyle.Once;
        leap.Restart();
    }
}
