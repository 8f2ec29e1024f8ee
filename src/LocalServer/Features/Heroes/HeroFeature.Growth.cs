/*
 * Lets an owned hero grow by feeding, stars, skill levels and washed passives. The handlers look
 * the hero up with Owned, check what stands in the way, and take payment last before the change,
 * so a refusal costs nothing. Feeding that gains a level, a new star and a saved wash go on to
 * AfterGrowth, which renews attributes, totals and the red point. A wash is only a proposal in
 * Washed: it has no effect until OnSave moves it into Passives, and a new lock discards it.
 */
using com.proto;

namespace Kel.LocalServer;

// Levels, stars, skills and passive skills.
public sealed partial class HeroFeature
{
    private const int LuckyPercent = 10;
    private const int LuckyTimes = 2;
    private const int LevelsPerPassive = 100;

    /// <summary>The plain attack comes first.</summary>
    internal IEnumerable<Skill> SkillsOf(OwnedHero hero) => RowOf(hero).Numbers("q_activeskill")
        .Select(id => Server.Get<SkillFeature>().Find(id, hero.SkillLevels.GetValueOrDefault(id, 1))).OfType<Skill>();

    private static string TextOf(Skill skill) => $"{skill.Id}_{skill.Level}";

    /// <summary>
    /// Packs kind and level into one number: kind 12 at level 3 is 1203, which PassiveText takes
    /// apart again as 12 and 3. This holds while levels stay below 100.
    /// </summary>
    private static int PassiveKey(int type, int level) => type * LevelsPerPassive + level;

    private static string PassiveText(int key, int slot) => $"{key / LevelsPerPassive}_{key % LevelsPerPassive}_{slot}";

    /// <summary>
    /// The price of the next star stands in the row of the star that the hero has now.
    /// </summary>
    private Amount[] StarCost(OwnedHero hero) => Amount.Parse(GrowthOf(hero).Text("q_addstar"));

    private TableRow? LevelRow(int level) => Tables["HeroLevelTemplate"].Find("q_level", level);

    /// <summary>
    /// Judges the step to the next level by that level's row. A missing row means that the hero is
    /// at the top.
    /// </summary>
    private HeroText? ObstacleToLevel(Character character, OwnedHero hero) => LevelRow(hero.Level + 1) switch
    {
        null => HeroText.HighestLevel,
        { } next when character.Realm < next.Int("q_jingjielimit") => HeroText.RealmTooLow,
        _ => null,
    };

    // The client sends no other until it has the answer, so a refusal is answered too: without a gain.
    [Handles(SessionState.Playing)]
    private void OnFeed(Player player, ReqHeroLevelUpMessage request)
    {
        var reply = new ResHeroLevelUpMessage();
        OwnedHero? hero = Owned(player, request.heroModelId);
        int before = hero?.Level ?? 0;
        if (hero is not null)
        {
            // The result isn't needed, because the reply goes out either way. The hero is
            // described after the feeding, so that the reply shows its new level and experience.
            Feed(player, hero, request.heroLevelGoodsId, reply);
            reply.hero = Describe(player, hero);
        }

        player.Send(reply);
        // Experience alone changes no attribute, so the costlier follow-up waits for a gained
        // level.
        if (hero is null || hero.Level == before) return;

        AfterGrowth(player);
        Server.Raise(new HeroRaised(player, hero.ModelId, hero.Level));
    }

    private bool Feed(Player player, OwnedHero hero, int itemId, ResHeroLevelUpMessage reply)
    {
        if (ObstacleToLevel(player, hero) is { } obstacle) return player.Refuse(obstacle);

        // Entries are parted by semicolons and their fields by commas, with the item first and its
        // worth third: "7,1,50" gives 50 for item 7. A missing entry, or one without exactly three
        // fields, is refused below before anything is paid.
        string[]? food = LevelRow(hero.Level)!.Value.Text("q_gold").Split(';').Select(entry => entry.Split(','))
            .FirstOrDefault(fields => fields[0] == $"{itemId}");
        if (food is not [_, _, var worth]) return player.Refuse(HeroText.WrongItem);
        if (!Bag.TryPay(player, new Amount(itemId, 1))) return false;

        // Next(100) gives 0 to 99, so 10 of 100 draws are lucky. A worth of 50 then counts as 100.
        int times = Dice.Next(100) < LuckyPercent ? LuckyTimes : 1;
        reply.CritCultureXExp.Add(times);
        reply.exps.Add(int.Parse(worth) * times);
        hero.Exp += reply.exps[0];

        // What lies beyond a realm's gate is kept, and counts with the first feeding after it.
        while (ObstacleToLevel(player, hero) is null && LevelRow(hero.Level)!.Value.Int("q_Experience") is var needed
            && hero.Exp >= needed)
        {
            // The price is that of the level being left, read before the step. A hero at level 5
            // with 250, where levels 5 and 6 need 100 and 120, reaches level 7 with 30 over.
            hero.Level++;
            hero.Exp -= needed;
        }

        // At the last level experience is set to that level's own requirement, so no surplus
        // remains.
        if (LevelRow(hero.Level + 1) is null) hero.Exp = LevelRow(hero.Level)!.Value.Int("q_Experience");
        return true;
    }

    // The item that the client names is not read: the table knows the cost.
    [Handles(SessionState.Playing)]
    private void OnStar(Player player, ReqHeroStarUpMessage request)
    {
        if (Owned(player, request.heroModelId) is not { } hero) return;

        // A missing row for the next star means the top. Asking here also keeps GrowthOf from
        // failing on the new star later.
        if (!_growth.ContainsKey((hero.ModelId, hero.Star + 1))) player.Tell(HeroText.HighestStar);
        else if (Bag.TryPay(player, StarCost(hero)))
        {
            hero.Star++;
            player.Send(new ResHeroStarUpMessage { hero = Describe(player, hero) });
            AfterGrowth(player);
            Server.Raise(new HeroStarred(player, hero.ModelId, hero.Star));
        }
    }

    [Handles(SessionState.Playing)]
    private void OnSkill(Player player, ReqSkillUpLevelMessage request)
    {
        // A request that names an earlier level is a repeated one.
        if (Owned(player, request.heroModelId) is not { } hero) return;
        if (SkillsOf(hero).FirstOrDefault(known => (known.Id, known.Level) == (request.skillId, request.level)) is not { } skill) return;

        // The next level has to exist, but the hero level and the items it takes are read from the
        // row of the present one.
        if (Server.Get<SkillFeature>().Find(skill.Id, skill.Level + 1) is not { } next)
            player.Tell(HeroText.SkillAtTop);
        else if (hero.Level < skill.Row.Int("q_needgrade")) player.Tell(HeroText.LevelTooLow);
        else if (Bag.TryPay(player, Amount.Parse(skill.Row.Text("q_goodxiaohao"))))
        {
            // Stored before LendSkills, which builds the list of a player in form from these
            // levels.
            hero.SkillLevels[skill.Id] = next.Level;
            Server.Get<HeroFormFeature>().LendSkills(player);
            player.Send(new ResSkillUpLevelMessage { heroModelId = hero.ModelId, skillId = TextOf(next) });
        }
    }

    [Handles(SessionState.Playing, Type = WashOperation.Wash)]
    private void OnWash(Player player, ReqPassiveSkillConciseMessage request)
    {
        if (Owned(player, request.heroModelId) is not { } hero) return;

        // The factor is picked by the number of locks: with "2_4_8", two locks give 4, so a cost
        // of 5 becomes 20. Past the end of the setting the factor is 0, which Math.Max lifts to 1.
        int times = hero.LockedSlots.Count == 0
            ? 1
            : Server.Setting("WashConsumeLock").Numbers('_').ElementAtOrDefault(hero.LockedSlots.Count - 1);
        if (!Bag.TryPay(player, [.. Amount.Parse(RowOf(hero).Text("q_resetexpend")).Select(cost => cost * Math.Max(1, times))])) return;

        // Locked slots carry their passive over. The others get 0, which marks them for the
        // drawing below.
        hero.Washed = [.. hero.Passives.Select((key, slot) => hero.LockedSlots.Contains(slot) ? key : 0)];
        for (int slot = 0; slot < hero.Washed.Count; slot++)
        {
            // Drawn one at a time against the list being filled, so a draw avoids the locked kinds
            // and those drawn just before.
            if (hero.Washed[slot] == 0) hero.Washed[slot] = DrawPassive(besides: hero.Washed);
        }

        player.Send(new ResPassiveSkillConciseMessage { hero = Describe(player, hero) });
    }

    [Handles(SessionState.Playing, Type = WashOperation.Save)]
    private void OnSave(Player player, ReqPassiveSkillConciseMessage request)
    {
        if (Owned(player, request.heroModelId) is not { } hero) return;
        // An empty list means that no wash is waiting: none was made, it was saved already, or a
        // lock discarded it.
        if (hero.Washed.Count == 0)
        {
            player.Tell(HeroText.NothingToSave);
            return;
        }

        // The list itself changes hands, so Washed must get a new one, or the next change to
        // either would touch both.
        hero.Passives = hero.Washed;
        hero.Washed = [];
        player.Send(new ResPassiveSkillConciseMessage { hero = Describe(player, hero) });
        AfterGrowth(player);
    }

    /// <summary>
    /// One passive has to stay unlocked. With three passives, a second lock passes as 1 + 1 &lt; 3
    /// and a third fails as 2 + 1 &lt; 3. The count leaves out the slot asked for, so locking it
    /// again isn't taken for one more.
    /// </summary>
    [Handles(SessionState.Playing)]
    private void OnLock(Player player, ReqLockPassiveSkillMessage request)
    {
        int slot = request.passiveSkillPos;
        if (Owned(player, request.heroModelId) is not { } hero || slot < 0 || slot >= hero.Passives.Count) return;

        if (!request.isLock)
        {
            hero.LockedSlots.Remove(slot);
        }
        else if (hero.LockedSlots.Count(locked => locked != slot) + 1 < hero.Passives.Count)
        {
            // A wash that waits to be saved was made without this lock, and would replace what it protects.
            hero.LockedSlots.Add(slot);
            hero.Washed = [];
        }
        else
        {
            player.Tell(HeroText.OneStaysUnlocked);
        }

        player.Send(new ResLockPassiveSkillMessage { hero = Describe(player, hero) });
    }

    /// <summary>No hero has one kind twice.</summary>
    private int DrawPassive(List<int> besides)
    {
        // Dividing by 100 compares kinds without levels, so holding 1203 rules out 1201 as well.
        TableRow[] rows = [.. Tables["srv_HeroPassive"]
            .Where(row => !besides.Exists(key => key / LevelsPerPassive == row.Int("id") / LevelsPerPassive))];
        return Dice.Weighted(rows).Int("id");
    }
}
