/*
 * Indexes skills by id and level, then joins them to each other and to other tables. OnFinished
 * works on this table alone: it parses damage points, fills SkillModelDic and links the chains.
 * OnAllDataInit turns lists of ids into rows of the action and effect tables, so those must be
 * loaded by then.
 */
namespace Kel;

public sealed class SkillTemplateData : TemplateDict<string, SkillTemplate>
{
    /// <summary>
    /// A q_skillclassify of 1 exempts the chain that starts at that row from sharing its longest
    /// cooldown.
    /// </summary>
    private const int KeepsOwnCooldown = 1;

    /// <summary>Skill id → level → row.</summary>
    public static readonly Dictionary<int, Dictionary<int, SkillTemplate>> SkillModelDic = [];

    /// <summary>A level below 1 counts as 1.</summary>
    public static SkillTemplate? GetTemplate(int skillId, int level) =>
        SkillModelDic.TryGetValue(skillId, out Dictionary<int, SkillTemplate>? levels)
        && levels.TryGetValue(Math.Max(level, 1), out SkillTemplate? row) ? row : null;

    /// <summary>Forgets the cooldowns and combos of the character that was played.</summary>
    public static void ResetPlayState()
    {
        foreach (SkillTemplate row in Rows)
        {
            row.CDEndTime = 0;
            row.ComboSkill = null;
        }
    }

    public override void OnFinished()
    {
        // Without this, a second load would find the old rows in the index and report the new ones
        // as duplicates.
        Clear();
        var indexed = new List<SkillTemplate>(Size());
        foreach (SkillTemplate row in Rows)
        {
            row.HurtPointTime = PackedText.IsNone(row.q_damage_point) ? [] : PackedText.LenientInts(row.q_damage_point);
            if (SkillModelDic.GetOrCreate(row.q_skillID).TryAdd(row.q_skill_level, row)) indexed.Add(row);
            else Log.Fault($"Skill {row.q_skillID} has level {row.q_skill_level} twice; the first row counts.");
        }

        // Linking waits for the full index, because a chain can point to a skill whose row comes
        // later. Rows dropped as duplicates start no chain.
        indexed.ForEach(LinkChain);
    }

    public override void OnAllDataInit() => Visit(row =>
    {
        // The limit of int.MinValue means that no action id is skipped, whereas effect ids below 1
        // are.
        row.skillActions =
            Resolve(row, nameof(row.SkillActionInfo), row.SkillActionInfo, SkillActionTemplateData.GetTemplate, int.MinValue);
        row.skillEffects = Resolve(
            row, nameof(row.SkillEffects), row.SkillEffects, SkilleffectTemplateData.GetTemplate, lowestId: 1);
    });

    public override void Clear() => SkillModelDic.Clear();

    private static void LinkChain(SkillTemplate first)
    {
        List<SkillTemplate> chain = [first];

        // The link that would close a loop is left out, so that a walk along upSkillID ends.
        while (GetTemplate(chain[^1].q_nextskillID, 1) is { } next
            && !chain.Exists(link => link.q_skillID == next.q_skillID))
        {
            // If A leads to B and B back to A, the pass from A gives B its predecessor; the pass
            // from B then finds A already before B and sets nothing.
            if (!Precedes(next, chain[^1])) next.upSkillID = chain[^1].q_skillID;
            chain.Add(next);
        }

        // Only the sharing of cooldowns is skipped; the back links above are set in either case.
        if (first.q_skillclassify == KeepsOwnCooldown) return;

        // Cooldowns of 500, 800 and 300 all become 800. Heads are handled in table order, so a
        // later chain starts from values already raised.
        int longest = Math.Max(0, chain.Max(link => link.q_cd));
        chain.ForEach(link => link.q_cd = longest);
    }

    /// <summary>
    /// Walks back along upSkillID from the level 1 row of the later skill. That row is compared
    /// too, so it counts as preceding itself.
    /// </summary>
    private static bool Precedes(SkillTemplate earlier, SkillTemplate later)
    {
        for (SkillTemplate? link = GetTemplate(later.q_skillID, 1); link != null; link = link.upSkillID == 0
            ? null
            : GetTemplate(link.upSkillID, 1))
        {
            if (link == earlier) return true;
        }

        return false;
    }

    private static List<T> Resolve<T>(SkillTemplate skill, string column, string ids, Func<int, T?> lookUp, int lowestId)
    {
        var found = new List<T>();

        // Nobody casts a guild's skill, or one of the peak.
        if (ids == "" && skill.q_skill_user is SkillTemplate.UsedByGuilds or SkillTemplate.UsedAtThePeak) return found;

        foreach (string piece in ids.Split(','))
        {
            // An empty cell splits into one empty piece, which is no number and is logged here,
            // unless the early return above applied. A bad id adds nothing to the list.
            if (!int.TryParse(piece, out int id)) Log.Error($"技能 {skill.GetKey()} 的{column} {ids} 解析错误");
            else if (id < lowestId) continue;
            else if (lookUp(id) is { } row) found.Add(row);
            else Log.Error($"技能 {skill.GetKey()} 的{column} {ids} 找不到配置");
        }

        return found;
    }
}
