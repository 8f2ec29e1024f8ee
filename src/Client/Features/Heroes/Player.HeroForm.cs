/*
 * Changes the player's looks when a hero's form begins or ends, and tells the interface and the
 * skill buttons.
 */
namespace Kel;

public sealed partial class Player
{
    private const int HeroFormEffect = 3093;
    private const int HeroFormEffectMilliseconds = 3000;

    public override void SetHeroID(int heroId)
    {
        // An id of 0 ends the form, which gets neither the effect nor the camera move.
        if (heroId > 0)
        {
            PlayManagerEffect(HeroFormEffect, only: false, static effect =>
            {
                effect.SetLastTime(HeroFormEffectMilliseconds);
                effect.Loop = false;
            });
            CMController.TweenFieldOfView();
        }

        // Comes before the broadcast and the redraw, because SkillOn chooses a button's skill by
        // the form that is worn.
        base.SetHeroID(heroId);
        UIManager.Instance.Brocast("OnUserTransforHero", heroId);
        WindowMain.Instance?.SetSkillData();
    }

    public override string? GetAvatarModelName()
    {
        if (FightHeroID == 0 || HeroTemplateData.FindTemplate(AvatarID) is not { } hero) return null;

        // Asking for the model's name also plays the hero's voice, so each further call is heard.
        SoundManager.Instance.Play2DSound(hero.q_voice);
        return ModelTemplateData.GetModelName(hero.q_featureid);
    }
}
