/*
 * Keeps the heroes that a character owns and turns them into attributes. Start indexes the growth
 * rows by hero and star, and the rest relies on that index. OnActivate checks and charges, then
 * Grant adds the hero. AfterGrowth follows a change in a hero: it recalculates the character,
 * sends the totals and calls Review, which reports how near the missing heroes are. Review also
 * runs when the bag, level, realm or quests change, since the conditions are built from those.
 */
using com.proto;

namespace Kel.LocalServer;

/// <summary>A character's heroes: winning them, what they and their bonds add to it, and the red point.</summary>
public sealed partial class HeroFeature : Feature
{
    private const int RedPoint = 60;
    private const int Groove = 1;

    // The kinds of condition for which the client has words.
    private const int ByLevel = 2, ByStory = 21, ByRealm = 22, ByItem = 41;

    /// <summary>
    /// Also the measure of what exists: a missing pair marks a hero as unknown to the tables, or a
    /// star as beyond the top.
    /// </summary>
    private readonly Dictionary<(int Hero, int Star), TableRow> _growth = [];

    /// <summary>
    /// The one that the newcomer's film lends. Who has left the ferry without it activates it by hand.
    /// </summary>
    internal int FilmHero { get; private set; }

    public override void Start()
    {
        foreach (TableRow row in Tables["HeroValueTemplate"]) _growth[(row.Int("q_id"), row.Int("q_star"))] = row;
        // The first number of the setting, or 0 if it has none.
        FilmHero = Server.Setting("FilmPlayerHero").Numbers('_').FirstOrDefault();
    }

    public override void Describe(Player player, PlayerAttribute record) =>
        record.heros.AddRange(KnownHeroes(player).Select(hero => Describe(player, hero)));

    /// <summary>
    /// Sums the levels of all heroes in the save, including those that KnownHeroes leaves out.
    /// </summary>
    [Ranks(Measure.Heroes)]
    private static Rank RankOf(Character character) => character.Heroes.Sum(hero => hero.Level);

    public override void AddAttributes(Character character, Sheet sheet)
    {
        if (character.IsBot) return;

        // Goes through KnownHeroes because GrowthOf throws for a pair that has no row.
        foreach (OwnedHero hero in KnownHeroes(character)) AddAttributes(hero, sheet);
        foreach (TableRow bond in Bonds(character)) sheet.Add(bond.Text("q_Att"));
    }

    /// <summary>Gives a hero for nothing, with the showcase; one that is owned already stays as it is.</summary>
    public OwnedHero Grant(Character character, int modelId)
    {
        // Makes a repeated grant harmless: no second hero, no message and no event.
        if (character.HeroOf(modelId) is { } owned) return owned;

        var hero = new OwnedHero { Id = Server.NextId(), ModelId = modelId };
        // The table names kinds, and each starts at level 1, so kind 12 is stored as 1201.
        hero.Passives.AddRange(RowOf(hero).Numbers("q_passiveskill").Select(type => PassiveKey(type, level: 1)));
        // Must come before AfterGrowth, which reads this list for the attributes, the bonds and
        // the missing heroes.
        character.Heroes.Add(hero);
        character.Send(new ResHeroCompoundMessage { hero = Describe(character, hero) });
        AfterGrowth(character);
        Server.Raise(new HeroActivated(character, modelId));
        return hero;
    }

    /// <summary>
    /// The power shown is worked out from a sheet with this hero alone, so neither bonds nor other
    /// heroes count in it.
    /// </summary>
    internal Hero Describe(Character character, OwnedHero hero)
    {
        var sheet = new Sheet();
        AddAttributes(hero, sheet);
        var record = new Hero
        {
            id = hero.Id,
            modelId = hero.ModelId,
            level = hero.Level,
            star = hero.Star,
            exp = hero.Exp,
            fighter = (int)Attributes.PowerOf(sheet, character.Job),
            battleGrid = character.BattleHero == hero.ModelId ? Groove : 0,
            changeTime = hero.FormEndsAt,
            changeCD = hero.ReadyAt,
        };
        record.skillId.AddRange(SkillsOf(hero).Select(TextOf));
        record.passiveSkillId.AddRange(hero.Passives.Select(PassiveText));
        record.unSavePassiveSkill.AddRange(hero.Washed.Select(PassiveText));
        record.lockPos.AddRange(hero.LockedSlots);
        return record;
    }

    // The save may have one from a version with other tables.
    private IEnumerable<OwnedHero> KnownHeroes(Character character) =>
        character.Heroes.Where(hero => _growth.ContainsKey((hero.ModelId, hero.Star)));

    /// <summary>
    /// Throws for a model without a row, so the model must be known to the tables.
    /// </summary>
    internal TableRow RowOf(OwnedHero hero) => Tables["HeroTemplate"].Find("q_id", hero.ModelId)!.Value;

    internal TableRow GrowthOf(OwnedHero hero) => _growth[(hero.ModelId, hero.Star)];

    /// <summary>What the hero has by its stars and its level.</summary>
    internal void AddGrowth(OwnedHero hero, Sheet sheet)
    {
        sheet.Add(GrowthOf(hero).Text("q_basecoefficient"));
        // The growth counts once for each level above the first: not at all at level 1, nine times
        // at level 10.
        sheet.Add(GrowthOf(hero).Text("q_upcoefficient"), hero.Level - 1);
    }

    private void AddAttributes(OwnedHero hero, Sheet sheet)
    {
        AddGrowth(hero, sheet);
        // The special attributes and the passives are added here and not in AddGrowth, so a hero's
        // form, which uses AddGrowth, doesn't count them.
        sheet.Add(GrowthOf(hero).Text("q_specialatt"));
        foreach (int key in hero.Passives)
            sheet.Add(Tables["srv_HeroPassive"].Find("id", key)?.Text("attributes") ?? "");
    }

    /// <summary>
    /// A bond holds when every hero it names is owned and has at least the bond's star and level.
    /// One hero short of either breaks it.
    /// </summary>
    private IEnumerable<TableRow> Bonds(Character character) => Tables["FormationTemplate"].Where(bond => bond.Numbers("q_Obtain")
        .All(id => character.HeroOf(id) is { } hero && hero.Star >= bond.Int("q_Star") && hero.Level >= bond.Int("q_Level")));

    private static OwnedHero? Owned(Player player, int modelId)
    {
        OwnedHero? hero = player.Character.HeroOf(modelId);
        if (hero is null) player.Tell(HeroText.NotOwned);
        return hero;
    }

    [Handles(SessionState.Playing)]
    private void OnActivate(Player player, ReqHeroCompoundMessage request)
    {
        // The second click of a double click finds it done.
        if (player.Character.HeroOf(request.heroModelId) is not null) return;

        // An unknown model and an unmet condition get the same answer. Payment comes after both,
        // as Grant itself charges nothing.
        if (Tables["HeroTemplate"].Find("q_id", request.heroModelId) is not { } row || !MayActivate(player, row))
        {
            player.Tell(HeroText.NotYetWon);
        }
        else if (Bag.TryPay(player, Amount.Parse(row.Text("q_composed")))) Grant(player, request.heroModelId);
    }

    [Handles(SessionState.Playing)]
    private void OnBondsWanted(Player player, ReqActivateFormationsMessage request) => SendTotals(player);

    /// <summary>
    /// The level must exceed the table's number: with 29 there, the hero opens at level 30. This
    /// applies beside the condition, whichever kind that is.
    /// </summary>
    private bool MayActivate(Character character, TableRow row) =>
        character.Level > row.Int("q_level_astrict")
        && ConditionOf(character, row) is var condition
        && condition.curValue >= condition.value;

    /// <summary>
    /// The first kind that fits is the one shown: an item cost, then a realm, then a level, with
    /// the story left for the film's hero. If several items are needed, only the first is
    /// described; TryPay still asks for the whole cost.
    /// </summary>
    private AchCondition ConditionOf(Character character, TableRow row)
    {
        if (Amount.Parse(row.Text("q_composed")) is [var cost, ..])
            return new() { type = ByItem, key = cost.ItemId, value = cost.Count, curValue = Bag.Count(character, cost.ItemId) };
        if (row.Int("q_jingjie_need") is not 0 and int realm)
            return new() { type = ByRealm, value = realm, curValue = character.Realm, info = Server.RealmName(realm) };
        // One is added because MayActivate wants a level above the table's number, while the
        // client compares with "at least".
        if (row.Int("q_id") != FilmHero)
            return new() { type = ByLevel, value = row.Int("q_level_astrict") + 1, curValue = character.Level };

        string quest = Tables["TaskTemplate"].Find("q_id", NewcomerFeature.LastFerryQuest)?.Text("q_name") ?? "";
        return new()
        {
            type = ByStory,
            value = 1,
            curValue = character.FinishedQuests.Contains(NewcomerFeature.LastFerryQuest) ? 1 : 0,
            info = quest,
        };
    }

    /// <summary>
    /// Call it after the hero has been changed, because all three steps read the hero's present
    /// state.
    /// </summary>
    private void AfterGrowth(Character character)
    {
        Attributes.Recalculate(character);
        SendTotals(character);
        Review(character);
    }

    private void SendTotals(Character character)
    {
        var bonds = new ResActivateFormationsMessage();
        bonds.formationIds.AddRange(Bonds(character).Select(bond => bond.Int("q_id")));
        character.Send(bonds);

        // A fresh sheet, so the totals hold what heroes and bonds give and nothing from the
        // character's other sources.
        var sheet = new Sheet();
        AddAttributes(character, sheet);
        PlayerAbilityAttribute totals = sheet.Describe();
        totals.fight = Attributes.PowerOf(sheet, character.Job);
        character.Send(new ResHeroAllAttributeMessage { heroAttribute = totals });
    }

    /// <summary>
    /// Tells the client how near the missing heroes are, if that has changed, and sets the red point.
    /// </summary>
    private void Review(Character character)
    {
        if (character.Player is not { } player) return;

        List<MayHeroCompoud> missing = [.. Tables["HeroTemplate"].Where(row => character.HeroOf(row.Int("q_id")) is null).Select(row =>
            new MayHeroCompoud
            {
                heroId = row.Int("q_id"),
                compoud = MayActivate(character, row),
                conditions = { ConditionOf(character, row) },
            })];
        // The parts that can change while a hero is missing. Comparing them keeps a bag change
        // that touches no condition from sending the whole list again.
        List<(int, long, bool)> state = [.. missing.Select(entry => (entry.heroId, entry.conditions[0].curValue, entry.compoud))];
        if (!state.SequenceEqual(player.KnownConditions))
        {
            var message = new ResMayHeroCompoudMessage();
            message.compoud.AddRange(missing);
            player.Send(message);
            player.KnownConditions = state;
        }

        // Set on every review, even if the list was not sent, because it also depends on whether a
        // star can be paid. A star without a listed cost doesn't light it.
        character.SetRedPoint(RedPoint, missing.Exists(entry => entry.compoud)
            || KnownHeroes(character).Any(hero => StarCost(hero) is [_, ..] cost && Bag.CanPay(character, cost)));
    }

    [On]
    private void OnEntered(Entered entered)
    {
        // Forgets what was sent before, so the Review below sends the list anew if any hero is
        // missing.
        entered.Player.KnownConditions = [];
        SendTotals(entered.Player);
        Review(entered.Player);
    }

    [On]
    private void OnBagChanged(BagChanged changed) => Review(changed.Character);

    [On]
    private void OnLevelGained(LevelGained gained) => Review(gained.Character);

    [On]
    private void OnDeed(Deed deed)
    {
        // ConditionOf reads the realm and the finished quests, so other deeds can't change its
        // answer.
        if (deed.Goal is Goal.Realm or Goal.Quests) Review(deed.Character);
    }

    [On]
    private static void OnMeasuring(Measuring measuring)
    {
        (Character character, Objective objective) = measuring;
        if (objective.Goal != Goal.HeroLevel) return;

        // Key 0 accepts any hero. Max over int? gives null for an empty list instead of throwing,
        // and that becomes 0.
        objective.Reached =
            character.Heroes.Where(hero => objective.Key == 0 || hero.ModelId == objective.Key).Max(hero => (int?)hero.Level) ?? 0;
    }

    /// <summary>
    /// The model is checked here because Grant would fail in RowOf on an unknown one. No condition
    /// is asked and nothing is paid.
    /// </summary>
    [ConsoleCommand("hero", "gives a player a hero")]
    private void GrantByHand(Player player, int hero) =>
        Grant(player, Tables["HeroTemplate"].Find("q_id", hero) is null ? throw new ConsoleException($"There is no hero {hero}.") : hero);
}
