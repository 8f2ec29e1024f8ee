/*
 * Answers questions about heroes from three sources: the records in HeroTemplateData, the template
 * rows, and what the server last sent into HeroManager's own dictionaries and lists. Attributes
 * come from the growth row of a model and star, which Grown raises to a level, and the fighting
 * value is summed from them. State, sorting and the activation text rest on heroActiveDic. Nothing
 * here changes stored data, so results are worked out anew on each call.
 */
using com.proto;

namespace Kel;

public sealed partial class HeroManager
{
    /// <summary>
    /// CanGainStar refuses at this count, and the centre panel has one star object for each, Star0
    /// to Star4.
    /// </summary>
    public const int MostStars = 5;

    /// <summary>
    /// The configured maximum plus what the player's realm adds; a realm without a row adds 0.
    /// </summary>
    public long MaxTransformPower =>
        Helper.Instance.GlobalConfigIntValue("shenjiangbianshenmax")
        + (RealmUpTemplateData.FindTemplate(Player.MainPlayer.Realm)?.q_shenjiangenergy ?? 0);

    /// <summary>Null for an empty text. One without a level means the first.</summary>
    public static SkillTemplate? GetSkillModelBySkillID(string? skillId) => string.IsNullOrEmpty(skillId) ? null
        : SkillTemplateData.GetTemplate(
            PackedText.IntOrZero(skillId.Split('_')[0]), skillId.Split('_') is [_, var level, ..] ? PackedText.IntOrZero(level) : 1);

    public static string GetWuXingSprByWuXing(int wuxing) => (WuXing)wuxing switch
    {
        WuXing.jin => "zjm_icon_wuxing_01",
        WuXing.mu => "zjm_icon_wuxing_02",
        WuXing.tu => "zjm_icon_wuxing_05",
        WuXing.shui => "zjm_icon_wuxing_03",
        WuXing.huo => "zjm_icon_wuxing_04",
        _ => "",
    };

    /// <summary>
    /// The border numbers run against the ids: 1 gives 5 and 5 gives 1. An id outside 1 to 5 gets
    /// 5, the same as id 1.
    /// </summary>
    public static string GetHeroBorder(int id) => $"shenjiangpinzhi ({(id is >= 1 and <= 5 ? 6 - id : 5)})";

    public static int GetQHeroQuality(int Id) => HeroTemplateData.FindTemplate(Id)?.q_quality ?? 0;

    /// <summary>The hero whose stars that item pays for; 0 for none.</summary>
    public static int HeroOfFragment(int goodsId) =>
        HeroValueTemplateData.Query(row => row.AddStarList.Exists(cost => cost.id == goodsId))?.q_id ?? 0;

    /// <summary>
    /// The heroes that can be activated, those in battle, the others that are owned, the rest; in each
    /// group the best first.
    /// </summary>
    /// <param name="OnlyActive">Only the heroes that are owned.</param>
    public List<Hero> GetHeroListRuleOne(bool OnlyActive) =>
    [
        .. HeroTemplateData.heroDic.Values.Where(hero => HeroTemplateData.IsShown(hero) && (hero.id != 0 || !OnlyActive))
            .OrderBy(hero => hero.id != 0 ? GetHeroState(hero)
                : GetMayHeroCompoud(hero.modelId).compoud ? HeroState.Activatable
                : HeroState.Locked)
            .ThenByDescending(hero => (GetQHeroQuality(hero.modelId), hero.star, hero.level, hero.fighter)),
    ];

    /// <summary>
    /// An id of 0 marks a hero that is not owned. The order of the HeroState members is also the
    /// sort order in GetHeroListRuleOne, so reordering the enum reorders the list.
    /// </summary>
    public HeroState GetHeroState(Hero hero)
    {
        if (hero.id != 0) return hero.battleGrid != 0 ? HeroState.InBattle : HeroState.Resting;

        // Needs the server's flag and a level strictly above the limit: with a limit of 30, level
        // 30 is still locked and 31 is due. Without a template row the comparison with null is
        // false, so the hero stays locked.
        bool isDue = heroActiveDic.GetValueOrDefault(hero.modelId) is { compoud: true }
            && Player.MainPlayer.Level > HeroTemplateData.FindTemplate(hero.modelId)?.q_level_astrict;
        return isDue ? HeroState.Activatable : HeroState.Locked;
    }

    /// <summary>Whether the bag holds the hero's next star.</summary>
    internal static bool CanGainStar(Hero hero) => hero is { star: < MostStars, level: > 0 }
        && HeroValueTemplateData.GetTemplate(hero.modelId, hero.star)?.AddStarList.TrueForAll(
                static cost => Readiness.Holding(cost.id, cost.num).IsReady) == true;

    /// <summary>The hero's attributes; a level or a star of 0 stands for the one that it has.</summary>
    public List<AddonInfo> GetHeroAddListByModelId(int modelId, int level = 0, int star = 0)
    {
        Hero hero = HeroTemplateData.GetHero(modelId);
        // The star chooses the growth row and the level only scales it. The special attributes are
        // appended unscaled, as entries of their own, so a type may occur twice. Without a row the
        // list is empty.
        return HeroValueTemplateData.GetTemplate(modelId, star == 0 ? hero.star : star) is { } row
            ? [.. Grown(row, level == 0 ? hero.level : level), .. DataManager.Instance.GetAddonInfoDic(row.q_specialatt).Values]
            : [];
    }

    /// <summary>
    /// Each attribute is weighed for the player's job and cast to int by itself, before the sum.
    /// </summary>
    public int GetHeroFightByModelId(int modelId, int level = 0, int star = 0) =>
        GetHeroAddListByModelId(modelId, level, star).Sum(addon => (int)AddonInfo.GetAddonAtckValue(addon, Player.MainPlayer.Job));

    public string GetHeroActiveString(int id)
    {
        // Only the first condition is described. The pattern fails for a null list as well as an
        // empty one, which also covers a hero of which the server has said nothing.
        if (GetMayHeroCompoud(id).conditions is not [var condition, ..])
        {
            Log.Error("没有找到激活数据");
            return "";
        }

        // The goal stands on both sides of the current value: a goal of 10 with 3 reached fills
        // the text with 10, 3, 10. Some kinds pass the condition's info instead, and collecting
        // puts the item's name in front, so a text's placeholders must match its arm below.
        object[] progress = [condition.value, condition.curValue, condition.value];
        (HeroConditionText text, object[] values) = (condition.type, condition.key) switch
        {
            (2 or 56, _) => (HeroConditionText.ReachLevel, progress),
            (3, 1) => (HeroConditionText.FightBattles, progress),
            (13, GoodsId.GuildContribution) => (HeroConditionText.GainContribution, progress),
            (13, GoodsId.Exploit) => (HeroConditionText.GainExploit, progress),
            (18, 1) => (HeroConditionText.RiseToLevel, progress),
            (21, _) => (HeroConditionText.FinishStory, [condition.info]),
            (22, 10) => (HeroConditionText.FinishDailies, progress),
            (22, 0) => (HeroConditionText.ReachNamedRealm, [condition.info]),
            (30, 0 or 1) => (HeroConditionText.ReachRealm, progress),
            (30, 6) => (HeroConditionText.PassTribulations, progress),
            (41, var item) => (HeroConditionText.CollectItems, [GoodsTemplateData.GetTemplate(item)?.DisplayName ?? "", .. progress]),
            (46, _) => (HeroConditionText.HaveVip, progress),
            (48, 6) => (HeroConditionText.PassTrials, progress),
            (57, 0) => (HeroConditionText.LogIn, progress),
            _ => (HeroConditionText.None, progress),
        };
        // None marks a pair of type and key that no arm knows; it is logged and shown as an empty
        // text.
        if (text != HeroConditionText.None) return HeroTexts.ConditionPrefix.Format() + text.Format(values);

        Log.Error($"无法解析激活条件：{condition.type}--{condition.key}");
        return "";
    }

    /// <summary>
    /// Never null. For an unknown id the caller gets a fresh entry that is not kept in
    /// heroActiveDic, so changes to it are lost.
    /// </summary>
    public MayHeroCompoud GetMayHeroCompoud(int id) => heroActiveDic.GetValueOrDefault(id) ?? new MayHeroCompoud();

    public bool FormationIsActive(int id) => ActiveFormationList.Contains(id);

    public List<Hero> GetFormationHeroByType(FormationTemplate row) =>
        row.HeroList.ConvertAll(HeroTemplateData.GetHero);

    /// <summary>Negative when the power is above its maximum.</summary>
    public long GetHeroSoulLacked() => MaxTransformPower - TransformPower;

    /// <summary>The base attributes of a growth row at that level.</summary>
    internal static List<AddonInfo> Grown(HeroValueTemplate row, int level)
    {
        // Keyed by attribute type, so that each base attribute finds its own growth per level.
        Dictionary<int, AddonInfo> growth = DataManager.Instance.GetAddonInfoDic(row.q_upcoefficient);
        return DataManager.Instance.GetAddonInfoList(row.q_basecoefficient).ConvertAll(addon =>
        {
            // Level 1 is the base itself: base 100 with growth 10 gives 140 at level 5, by 100 +
            // 10 * 4. Level 0 counts as level 1, and a type without growth keeps its base.
            int value = addon.max + (growth.GetValueOrDefault(addon.type)?.max ?? 0) * Math.Max(level - 1, 0);
            return new AddonInfo(addon.type, value, value);
        });
    }
}
