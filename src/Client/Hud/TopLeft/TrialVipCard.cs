namespace Kel;

/// <summary>Counts down the player's trial VIP card, and switches its object off at the end.</summary>
public sealed class TrialVipCard : Component
{
    private const int TimeLeftText = 831424;

    private static readonly RecentTexts<string> Texts = new(time => string.Format(LanguageTemplateData.GetString(TimeLeftText), time));

    public Label? lbVipCountDown;

    public override void Update()
    {
        long end = Player.MainPlayer.VipExperienceEndTime;
        if (end <= GameApp.ServerTime) Object.SetActive(false);
        else lbVipCountDown?.Text = Texts[Helper.Instance.ShowCoolTime(end)];
    }
}
