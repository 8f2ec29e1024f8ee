/*
 * Offers scripts further queries over the hero records, the skill rows and the hero items of the
 * bag, and sends the request for the active bonds.
 */
using com.proto;

namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class HeroManager
{
    public int MaxBattleGroove => Helper.Instance.GlobalConfigIntValue("shenjiangchuzhanshuliang");

    /// <summary>
    /// False for an empty id, an unknown skill, one without a cost, or one at its highest level;
    /// only then is the bag checked.
    /// </summary>
    public bool CanUpgardActive(string curChooseSkill) =>
        GetSkillModelBySkillID(curChooseSkill) is { q_stuff: not "" } skill
            && skill.q_skill_level < skill.q_max_level && Helper.Instance.ConsumeIsEnough(skill.q_stuff);

    public bool CountHeroFragment(int heroModelId) => CanGainStar(HeroTemplateData.GetHero(heroModelId));

    public Hero? GetFightHero(int battlePos) => HeroTemplateData.heroDic.Values
        .FirstOrDefault(
            hero => hero.id != 0 && hero.battleGrid == battlePos && HeroTemplateData.FindTemplate(hero.modelId) is { q_Btype: 1 });

    /// <summary>
    /// Adds up all stacks of the model's fragments; 0 when there are none.
    /// </summary>
    public long GetFragmentByModelId(int modelId) =>
        heroFragmentDic.Values.Where(item => item.modelId == modelId).Sum(item => item.count);

    public void ReqActivateFormations() => new ReqActivateFormationsMessage().Send();
}
