/*
 * Keeps the player's heroes in one static dictionary, which starts with a fresh record for each
 * row. OnFinished builds it through InitHeroDic, UpdateHerodata then replaces single records, and
 * the queries read the result. A rebuild discards those updates, so they have to come after the
 * table is loaded.
 */
using com.proto;

namespace Kel;

// The player's record of every hero of the table. One that is not owned has the id 0.
public sealed partial class HeroTemplateData
{
    public static readonly OrderedDictionary<int, Hero> heroDic = [];

    /// <summary>An empty record for an unknown id.</summary>
    public static Hero GetHero(int id) => heroDic.GetValueOrDefault(id) ?? new Hero();

    /// <summary>
    /// Replaces the whole record, so a Hero fetched earlier no longer follows the dictionary.
    /// </summary>
    public static void UpdateHerodata(Hero hero) => heroDic[hero.modelId] = hero;

    public static void InitHeroDic()
    {
        heroDic.Clear();
        foreach (HeroTemplate row in Rows)
        {
            Hero hero = heroDic[row.q_id] = new Hero { modelId = row.q_id };
            hero.skillId.AddRange(row.q_activeskill.Split(',', StringSplitOptions.RemoveEmptyEntries));
            hero.passiveSkillId.AddRange(row.q_passiveskill.Split(',', StringSplitOptions.RemoveEmptyEntries));
        }
    }

    /// <summary>
    /// A battleGrid of 0 means not placed. Without a condition the call yields null, and null !=
    /// false is true, so the hero stays in.
    /// </summary>
    public static List<Hero> GetBattleHeroList(Predicate<Hero>? condtion = null) =>
        [.. heroDic.Values
            .Where(hero => hero.battleGrid != 0 && IsShown(hero) && condtion?.Invoke(hero) != false)
            .OrderBy(hero => hero.battleGrid)];

    public static Hero? GetHeroByGroove(int groove) => heroDic.Values.FirstOrDefault(hero => hero.battleGrid == groove);

    public static int GetCanBattleHeroList() => heroDic.Values.Count(hero => hero.level > 0 && IsShown(hero));

    public override void OnFinished() => InitHeroDic();

    public override void Clear() => heroDic.Clear();

    /// <summary>
    /// An id without a row fails the pattern as well, so an empty record is not shown unless the
    /// table has its id.
    /// </summary>
    public static bool IsShown(Hero hero) => FindTemplate(hero.modelId) is { q_show: 1 };
}
