/*
 * Ties the controls for music, sound and the camera to Setting, and draws the account with its
 * ways out. Init gives each control a function that reads the setting and one that writes it. Draw
 * fills in what is not bound: the role, its server and the number of blocked senders. Both buttons
 * for leaving share AskToLeave, which acts only after a confirmation.
 */
namespace Kel;

/// <summary>Sound, the camera, the blocked senders and the ways out of the world.</summary>
public sealed class BaseSettingsPage : SettingsPage
{
    private const int Percent = 100;

    public override bool Init()
    {
        // The setting says closed where the switch says on, so it is negated both in reading and
        // in writing.
        BindToggle("Music/Switch", () => !Setting.CloseBgMusic, on => Setting.CloseBgMusic = !on);
        // The volume is kept as a fraction and shown in percent: 0.35 is drawn as 35, and 35 is
        // written back as 0.35. The cast to float keeps the division from being one of whole
        // numbers, which would give 0 for anything under 100.
        BindSlider("Music/Volume", (0, Percent), () => AsPercent(Setting.BgVolume),
            percent => Setting.BgVolume = (float)percent / Percent, () => !Setting.CloseBgMusic);
        BindToggle("Sound/Switch", () => !Setting.CloseMusic, on => Setting.CloseMusic = !on);
        BindSlider("Sound/Volume", (0, Percent), () => AsPercent(Setting.Volume),
            percent => Setting.Volume = (float)percent / Percent, () => !Setting.CloseMusic);
        BindToggle("AutoCamera/Switch", () => Setting.AutoCamera, SetAutoCamera);

        // Music is heard while its slider moves; sounds need a sample.
        Find<HitArea>("Sound/Volume/Slider").Pressed += static down =>
        {
            // The sample is played when the slider is let go, so it is heard at the volume just
            // chosen.
            if (!down) SoundManager.Instance.Play2DSound("ui_click");
        };
        return base.Init();
    }

    public override void Draw()
    {
        base.Draw();
        Find("Account").SetActive(UISystemSetting.HasRole);
        Find("Hills").SetActive(!UISystemSetting.HasRole);
        // What follows reads the main player, so it needs a role in the world.
        if (!UISystemSetting.HasRole) return;

        Player me = Player.MainPlayer;
        Find<Sprite>("Account/Role/Portrait/Icon").SpriteName = Helper.Instance.GetHeadIconByOcc(me.Job, me.Gender);
        // Escaped so that signs of markup in a name are shown as they are instead of being read by
        // the label.
        Find<Label>("Account/Role/Name").Text = Markup.Escape(me.DisName);
        Find<Label>("Account/Role/Server").Text = SettingsText.RoleOnServer.With(
            me.Level, GameApp.Instance.ChoseServerInfo?.Name ?? "");

        int blocked = BlockedSenders.Read().Count;
        Find<Label>("Account/Blocked/Hint").Text = blocked > 0
            ? SettingsText.Blocked.With(blocked)
            : SettingsText.NobodyBlocked.Format();
        Find("Account/Blocked/Btn_Unblock").SetActive(blocked > 0);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            case "Btn_Unblock":
                Change(BlockedSenders.Clear);
                UINormalTips.ShowNormalTip(SettingsText.Unblocked.Format());
                break;
            case "Btn_Roles":
                AskToLeave(SettingsText.AskRoleChoice, selectRole: true);
                break;
            case "Btn_Login":
                AskToLeave(SettingsText.AskLogin, selectRole: false);
                break;
        }
    }

    /// <summary>
    /// Rounded, not cut off: a fraction such as 0.29 has no exact float, and a product just under
    /// the whole number would otherwise come out one too low.
    /// </summary>
    private static int AsPercent(float volume) => (int)MathF.Round(volume * Percent);

    private static void SetAutoCamera(bool on)
    {
        Setting.AutoCamera = on;
        // The camera controller is reached through the player, so without a role only the setting
        // is changed.
        if (UISystemSetting.HasRole) Player.MainPlayer.CMController.SetTargetHeadingEnable(false);
    }

    /// <summary>
    /// On confirmation the settings window is closed first, then ReturnLogin is called; selectRole
    /// tells it which of the two buttons was used.
    /// </summary>
    private static void AskToLeave(SettingsText question, bool selectRole) =>
        WindowMessageTips.Confirm(question.Format(), () =>
        {
            UIManager.Instance.CloseWindow(UI_ID_ENUM.UI_SystemSet);
            GameApp.Instance.ReturnLogin(selectRole, sendLoginOutMsg: true, CallSdkLoginOut: true);
        }, fitsText: true);
}
