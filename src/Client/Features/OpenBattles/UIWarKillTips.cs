namespace Kel;

/// <summary>Names the rival whom the player has just felled, for a moment.</summary>
public sealed class UIWarKillTips : Window
{
    private const float Seconds = 2.5f;

    private Label TipLabel => field ??= Find<Label>("DescLabel");
    private Sprite HeadIcon => field ??= Find<Sprite>("HeadIcon");

    public static void Tell(RoleObject fallen)
    {
        string name = fallen.DisName;
        int job = fallen.Attribute.job;
        int sex = fallen.Attribute.sex;
        AssetLoader.LoadAsset<SceneObject>(nameof(UIWarKillTips), template =>
        {
            if (template is null || WindowMain.Instance is not { } main) return;

            // Of two at once the later one is shown.
            main.Object.Find(nameof(UIWarKillTips))?.DestroyNow();
            var tip = template.Clone(main.Object).Get<UIWarKillTips>()!;
            tip.TryInit();
            tip.TipLabel.Text = OpenBattleUiText.Felled.Format(name);
            tip.HeadIcon.SpriteName = Helper.Instance.GetHeadIconByOcc(job, sex);
            tip.StartTimer(nameof(End), tip.End, Seconds);
        });
    }

    public void End() => Object.Destroy();
}
