/*
 * Ties the quality of the picture, its shadows, the limits on players and effects and the switches
 * for hiding to Setting. Init binds the controls, Draw dims the shadow switch where the current
 * quality has no shadows, and Keep carries the settings over into the world. The hiding switches
 * are bound as they are, while the shadow switch is negated because its setting says off.
 */
namespace Kel;

/// <summary>The picture's quality, and who and what is left out of it.</summary>
public sealed class DisplaySettingsPage : SettingsPage
{
    private const int MostPlayers = 50;
    private const int MostEffects = 10;

    public override bool Init()
    {
        // Each level has a toggle that is found by the name of the enum value, so renaming a value
        // means renaming its object too. The loop variable is new in each pass, so every function
        // keeps its own level.
        foreach (QualityLevel level in Enum.GetValues<QualityLevel>())
        {
            BindToggle($"Quality/{level}", () => Setting.QualityLevel == (byte)level, chosen =>
            {
                // A toggle that is being switched off reports false and is ignored; only the one
                // now chosen sets the level.
                if (chosen) LocalSetting.SetQualitySettings(level);
            });
        }

        BindToggle("Shadows/Switch", () => !Setting.OffLight, on => Setting.OffLight = !on);
        // The range is 1 to 50, so the slider does not offer 0.
        BindSlider("Players/Count", (1, MostPlayers), () => Setting.MaxShowNum, count => Setting.MaxShowNum = count);
        BindSlider(
            "Effects/Count", (1, MostEffects), () => Setting.EffectMaxCount, count => Setting.EffectMaxCount = count);

        BindToggle("Heads/Self", () => Setting.HideHeadSelf, hide => Setting.HideHeadSelf = hide);
        BindToggle("Heads/Others", () => Setting.HideHeadOthers, hide => Setting.HideHeadOthers = hide);
        BindToggle("Heads/Npc", () => Setting.HideHeadNPC, hide => Setting.HideHeadNPC = hide);
        BindToggle("Heads/Hurt", () => Setting.HideHeadHurt, hide => Setting.HideHeadHurt = hide);
        BindToggle("Models/Strangers", () => Setting.HideModelNoFriend, hide => Setting.HideModelNoFriend = hide);
        BindToggle("Models/Guild", () => Setting.HideModelGuild, hide => Setting.HideModelGuild = hide);
        BindToggle("Models/Team", () => Setting.HideModelTeamer, hide => Setting.HideModelTeamer = hide);
        BindToggle("Models/OwnPet", () => Setting.HideModelSelfPet, hide => Setting.HideModelSelfPet = hide);
        BindToggle("Models/OtherPets", () => Setting.HideModelOtherPet, hide => Setting.HideModelOtherPet = hide);
        return base.Init();
    }

    public override void Draw()
    {
        base.Draw();

        // The fastest picture has no shadows to switch.
        Find<Widget>("Shadows").Alpha = RenderQuality.Current.ShadowMapSize > 0 ? 1 : Dimmed;
    }

    protected override void Keep()
    {
        base.Keep();
        // Comes after the base has done its part. Without a role there is no world to bring up to
        // date, so this step is left out.
        if (UISystemSetting.HasRole) LocalSetting.ApplyToWorld();
    }
}
