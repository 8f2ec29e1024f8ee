/*
 * Spends a player's goods to make magic weapons stronger. Three requests come in here: feeding
 * raises a weapon's level, giving up weapons of the same model raises its skills, and giving up
 * weapons of a set number and quality raises the formation. Each path checks everything first and
 * refuses with a reason, and only then changes the weapon or character, takes the goods and
 * answers the client. Changed comes last, since it recalculates the attributes from the new
 * values.
 */
using com.proto;

namespace Kel.LocalServer;

// Levels from experience items; skills and the formation from spare weapons.
public sealed partial class MagicWeaponFeature
{
    /// <summary>The weapons of these ids, if each is named once, lies in the bag and is not the main one.</summary>
    private static Item[]? Spares(Character character, List<long> ids)
    {
        // Whatever is named twice, missing or unfit makes the result shorter than the request: ids
        // 5, 5, 7 leave two weapons for three ids, hence null. Weapons in slots drop out because
        // they are not in the bag. An empty request gives an empty array, not null, so callers
        // check the number themselves.
        Item[] spares = [.. ids
            .Distinct()
            .Select(character.Bag.Find).OfType<Item>()
            .Where(item => item.Weapon is not null && item.Id != character.MainWeaponId)];
        return spares.Length == ids.Count ? spares : null;
    }

    /// <summary>
    /// Null means that the weapon can rise. A missing row and one that asks for no experience both
    /// count as the top level.
    /// </summary>
    private static Enum? Hindrance(Character character, TableRow? level) =>
        level is not { } row || row.Int("q_exp") == 0 ? MagicWeaponText.TopLevel
        : character.Realm < row.Int("q_jingjie") ? MagicWeaponText.RealmTooLow
        : null;

    private TableRow? LevelOf(Item weapon)
    {
        int? quality = Bag.RowOf(weapon.ModelId)?.Int("s_quality");
        // The cast lets a missing row come out as null, which Hindrance takes for the top level.
        return Tables["MagicWeaponExpTemplate"].Where(row => row.Int("q_level") == weapon.Weapon!.Level && row.Int("q_quality") == quality)
            .Select(row => (TableRow?)row).FirstOrDefault();
    }

    private int[] FoodsOf(Item weapon) => LevelOf(weapon)?.Numbers("q_propConsume") ?? [];

    /// <summary>
    /// Counts the pieces in the bag that the weapon could eat at its present level; 0 if it can't
    /// rise, however much food there is. LightRedPoint shows the result.
    /// </summary>
    private long MealsFor(Character character, Item weapon) =>
        Hindrance(character, LevelOf(weapon)) is null ? FoodsOf(weapon).Sum(food => Bag.Count(character, food)) : 0;

    /// <summary>
    /// 0 for a skill without a row, which therefore never rises.
    /// </summary>
    private int TopLevelOf(int skill) =>
        Tables["PassiveSkillTemplate"].Where(row => row.Int("q_skilltype") == skill).Select(row => row.Int("q_max_level")).FirstOrDefault();

    [Handles(SessionState.Playing)]
    private void OnFeed(Player player, ReqWeaponUpLevelMessage request) =>
        Feed(player, Find(player, request.weanponId), request.item);

    [Handles(SessionState.Playing)]
    private void OnRaiseSkills(Player player, ReqWeaponSkillUpLevelMessage request) =>
        RaiseSkills(player, Find(player, request.weanponId), request.weanpon);

    [Handles(SessionState.Playing)]
    private void OnRaiseFormation(Player player, ReqWeaponLineUpLevelMessage request) =>
        RaiseFormation(player, request.weanponId);

    /// <summary>Takes only as many as the weapon can use.</summary>
    private bool Feed(Player player, Item? item, List<WeaponUpLevelItem> portions)
    {
        if (item?.Weapon is not { } weapon) return player.Refuse(ItemText.Gone);
        if (Hindrance(player, LevelOf(item)) is { } hindrance) return player.Refuse(hindrance);

        int[] foods = FoodsOf(item);
        // TrueForAll also holds for an empty list, so that has to be caught separately.
        if (portions.Count == 0 || !portions.TrueForAll(portion => foods.Contains(portion.goodid)))
            return player.Refuse(MagicWeaponText.WrongFood);

        // Paying refuses with the reason.
        Amount[] offered = [.. portions.Select(portion => new Amount(portion.goodid, portion.num))];
        if (!Bag.CanPay(player, offered)) return Bag.TryPay(player, offered);

        int levelBefore = weapon.Level;
        // Eat has already changed the weapon when the food is paid for. It returns no more than
        // was offered, so the payment stays within what CanPay has approved.
        Amount[] eaten = [.. offered.Select(food => food with { Count = Eat(player, item, food) }).Where(food => food.Count > 0)];
        Bag.TryPay(player, eaten);
        player.Send(new ResWeaponUpLevelMessage { GoodList = { Describe(player, item) } });
        // Experience within a level changes no attribute, so there is nothing to recalculate.
        if (weapon.Level == levelBefore) return true;

        Changed(player);
        Server.Raise(new WeaponRaised(player, item.ModelId, weapon.Level));
        return true;
    }

    /// <returns>How many it has eaten before it could rise no further.</returns>
    private long Eat(Character character, Item item, Amount food)
    {
        WeaponGrowth weapon = item.Weapon!;
        // At least 1, since the loop divides by it.
        long each = Math.Max(1, KindOf(food.ItemId)?.Int("q_weaponExp") ?? 0);
        long eaten = 0;
        while (LevelOf(item) is { } level && Hindrance(character, level) is null)
        {
            long needed = level.Int("q_exp");
            // Rounds up to the pieces that fill the level, within what is left. With 100 needed,
            // 30 there and 20 a piece, (70 + 19) / 20 gives 4; the weapon reaches 110, rises and
            // keeps 10. If the surplus already fills the next level, the count is 0 and it rises
            // without eating.
            long count = Math.Clamp((needed - weapon.Exp + each - 1) / each, 0, food.Count - eaten);
            eaten += count;
            weapon.Exp += count * each;
            if (weapon.Exp < needed) break;

            weapon.Level++;
            weapon.Exp -= needed;
        }

        return eaten;
    }

    /// <summary>Each weapon that is given up raises the lowest skill by one.</summary>
    private bool RaiseSkills(Player player, Item? item, List<long> offeredIds)
    {
        if (item?.Weapon is not { } weapon) return player.Refuse(ItemText.Gone);
        if (Spares(player, offeredIds) is not { } offered || offered.Contains(item))
            return player.Refuse(MagicWeaponText.NotSpare);
        if (offered.Length == 0 || offered.Any(spare => spare.ModelId != item.ModelId))
            return player.Refuse(MagicWeaponText.WrongOffering);
        if (offered.Length > weapon.Skills.Sum(skill => TopLevelOf(skill.Key) - skill.Value))
            return player.Refuse(MagicWeaponText.NoSkillRoom);

        // SkillKeys is evaluated anew at each use, so the old keys must be copied before the
        // skills change.
        string[] before = [.. weapon.SkillKeys];
        foreach (Item spare in offered)
        {
            Bag.Take(player, spare.Id, 1);
            // The check for room guarantees that a skill below its top is found each time. Among
            // equals the lowest type wins, as the dictionary is sorted: levels 1 and 2 become 2
            // and 2, then 3 and 2.
            weapon.Skills[weapon.Skills.Where(skill => skill.Value < TopLevelOf(skill.Key)).MinBy(skill => skill.Value).Key]++;
        }

        var reply = new ResWeaponSkillUpLevelMessage { weanponId = item.Id };
        reply.skillid.AddRange(weapon.SkillKeys.Except(before));
        player.Send(reply);
        Changed(player);
        return true;
    }

    private bool RaiseFormation(Player player, List<long> offeredIds)
    {
        Character character = player.Character;
        if (FormationOf(character) is not { } formation || formation.Int("q_num") == 0)
            return player.Refuse(MagicWeaponText.TopFormation);
        if (Spares(character, offeredIds) is not { } offered) return player.Refuse(MagicWeaponText.NotSpare);
        // Here the model doesn't matter, only the number and the quality.
        if (offered.Length != formation.Int("q_num")
            || offered.Any(spare => Bag.RowOf(spare.ModelId)?.Int("s_quality") != formation.Int("q_quality")))
        {
            return player.Refuse(MagicWeaponText.WrongOffering);
        }

        // The window lets go of its choice on this answer, before the weapons go.
        player.Send(new ResWeaponLineUpLevelMessage { weaponLineLevel = ++character.FormationLevel });
        foreach (Item spare in offered) Bag.Take(character, spare.Id, 1);
        Changed(character);
        return true;
    }
}
