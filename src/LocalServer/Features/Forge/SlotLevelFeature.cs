/*
 * Keeps a strengthening level and a number of stars for each equipment slot and turns them into
 * attributes for what is worn there. Start indexes the level table, on which the level lookups
 * depend. OnStrengthen and OnRaiseStar check the slot, take the payment, store the new number and
 * answer the client, then recalculate the attributes and raise a deed. The forge's red points use
 * the same rows and costs through the TimesTo methods.
 */
using com.proto;

namespace Kel.LocalServer;

public sealed partial class Character
{
    /// <summary>How far each slot is strengthened, whatever is worn in it.</summary>
    public Dictionary<int, int> SlotLevels { get; init; } = [];

    public Dictionary<int, int> SlotStars { get; init; } = [];
}

/// <summary>Strengthening and stars. Both belong to the slot, and work on what is worn in it.</summary>
public sealed class SlotLevelFeature : Feature
{
    private const int OneSlot = 0;

    /// <summary>
    /// Filled by Start. A missing key for the level after the present one is how the top of a slot
    /// is recognised.
    /// </summary>
    private Dictionary<(int Slot, int Level), TableRow> _levels = [];

    [Ranks(Measure.Strengthening)]
    private static Rank RankOf(Character character) => character.SlotLevels.Values.Sum();

    public override void Start() =>
        _levels = Tables["GoodsUpTemplate"].ToDictionary(row => (row.Int("q_postionid"), row.Int("q_uplevel")));

    public override void AddLooks(Role role, PlayerAttribute record)
    {
        record.strengThen.AddRange(role.Character.SlotLevels.Select(slot => new Strengthen { posid = slot.Key, level = slot.Value }));
        record.equiStars = role.Character.SlotStars.Values.Sum();
    }

    public override void AddAttributes(Character character, Sheet sheet)
    {
        if (character.IsBot) return;

        foreach ((int slot, Item item) in character.Worn)
        {
            // Without a row for the slot's present level, its share from stars is left out too.
            if (LevelRow(character, slot) is not { } level) continue;

            sheet.Add(level.Text("q_property"));
            // The stars add a percentage of each random attribute. At 25 percent, a value of 50
            // gives 12.5, which is rounded away from zero to 13.
            float share = (StarRow(character, slot)?.Float("q_percent") ?? 0) / 100;
            foreach ((Stat stat, long value) in Sheet.Read(item.RandomAttributes))
            {
                sheet.Add(stat, (long)MathF.Round(share * value, MidpointRounding.AwayFromZero));
            }
        }

        // As the character window lists them: every tier of strengthening that is reached, and the
        // highest of the stars.
        int levels = character.SlotLevels.Values.Sum();
        int stars = character.SlotStars.Values.Sum();
        foreach (TableRow tier in Tables["UpTargetTemplate"].Where(row => row.Int("q_uptarget") <= levels))
        {
            sheet.Add(tier.Text("q_property"));
        }

        // The last row that is reached is the highest only while the table ascends by q_star. With
        // rows at 10, 20 and 30, a sum of 25 stars earns the one at 20 alone.
        sheet.Add(
            Tables["TotalstarTemplate"].Where(row => row.Int("q_star") <= stars).Select(row => row.Text("q_attribute")).LastOrDefault(""));
    }

    internal bool CanStrengthen(Player player, int slot) =>
        Obstacle(player, slot) is null && Bag.CanPay(player, LevelCost(player, slot));

    internal long TimesToStrengthen(Player player, int slot) =>
        Obstacle(player, slot) is null ? Bag.TimesPayable(player, LevelCost(player, slot)) : 0;

    /// <summary>
    /// Does not ask whether anything is worn. ForgeRedPointFeature passes only slots that are.
    /// </summary>
    internal long TimesToRaiseStar(Character character, int slot) =>
        StarRow(character, slot, ahead: 1) is { } next ? Bag.TimesPayable(character, StarCost(next)) : 0;

    /// <summary>
    /// The slot may come straight from a request, so it must also be one of the forge's own.
    /// </summary>
    private static bool Wears(Character character, int slot) =>
        ForgeRules.Slots.Contains(slot) && character.Worn.ContainsKey(slot);

    private static Amount[] StarCost(TableRow star) =>
        [.. Amount.Parse(star.Text("q_costgold")), .. Amount.Parse(star.Text("q_costgoodsid"))];

    private TableRow? LevelRow(Character character, int slot, int ahead = 0) =>
        _levels.TryGetValue((slot, character.SlotLevels.GetValueOrDefault(slot) + ahead), out TableRow row) ? row : null;

    private TableRow? StarRow(Character character, int slot, int ahead = 0) =>
        Tables["GoodsItemUpStar"].Find("q_upstar", character.SlotStars.GetValueOrDefault(slot) + ahead);

    /// <summary>
    /// Money is read from the present level's row and materials from the next one's: going from 4
    /// to 5 costs q_upgold of 4 and q_upstuff of 5. Both rows must exist, so callers ask Obstacle
    /// first, which stops a slot that has no next row.
    /// </summary>
    private Amount[] LevelCost(Character character, int slot) =>
        [
            .. Amount.Parse(LevelRow(character, slot)!.Value.Text("q_upgold")),
            .. Amount.Parse(LevelRow(character, slot, ahead: 1)!.Value.Text("q_upstuff")),
        ];

    /// <summary>
    /// Null means that only the price can still stand in the way. The realm needed is that of the
    /// level to be reached, not of the present one.
    /// </summary>
    private ForgeText? Obstacle(Player player, int slot)
    {
        if (!Wears(player, slot)) return ForgeText.NothingWorn;
        if (LevelRow(player, slot, ahead: 1) is not { } next) return ForgeText.AtTheTop;

        return player.Character.Realm < next.Int("q_uplimit") ? ForgeText.RealmTooLow : null;
    }

    // A client never asks, and without these its forge stays blank and its tips show no fight value.
    [On]
    private void OnBagListed(BagListed listed)
    {
        Character character = listed.Player.Character;
        foreach (int slot in ForgeRules.Slots) SendSlot(character, slot);
    }

    [Handles(SessionState.Playing)]
    private void OnAsk(Player player, ReqStrengthenUpInfoMessage request) => SendSlot(player, request.ID);

    private void SendSlot(Character character, int slot)
    {
        if (LevelRow(character, slot) is not { } row) return;

        character.Send(new ResStrengthenUpInfoMessage
        {
            goodid = row.Int("q_id"),
            pos = slot,
            upStarLevel = character.SlotStars.GetValueOrDefault(slot),
        });
    }

    /// <summary>"All" is one try for each worn slot, the lowest first, as far as the bag reaches.</summary>
    [Handles(SessionState.Playing)]
    private void OnStrengthen(Player player, ReqStrengthenUpMessage request)
    {
        Dictionary<int, int> levels = player.Character.SlotLevels;
        // False sorts before true, so worn slots come first, and equal levels keep the order of
        // the slots. With 301 at 5, 302 at 3 and 303 empty, the order is 302, 301, 303. The array
        // fixes it before any level changes.
        int[] slots = request.strengType == OneSlot
            ? [request.ID]
            : [.. ForgeRules.Slots.OrderBy(slot => !Wears(player, slot)).ThenBy(levels.GetValueOrDefault)];
        var answer = new ResStrengthenUpMessage { playerid = player.Id, strengType = request.strengType };
        int tries = 0;
        foreach (int slot in slots)
        {
            // Checked afresh for each slot, as earlier tries have already spent from the bag. The
            // price is paid before the throw, so a failed try costs as much as a success.
            if (!CanStrengthen(player, slot) || !Bag.TryPay(player, LevelCost(player, slot))) continue;

            tries++;
            // The odds are parts of Sheet.Whole, and a throw below them succeeds: a quarter of
            // Whole is one chance in four.
            if (Dice.Next(Sheet.Whole) >= LevelRow(player, slot, ahead: 1)!.Value.Int("q_upodds")) continue;

            answer.streng.Add(new Strengthen { posid = slot, level = levels[slot] = levels.GetValueOrDefault(slot) + 1 });
        }

        int failures = tries - answer.streng.Count;
        // The first slot speaks for all when none got a try. For "all" that is the lowest worn
        // one, if anything is worn.
        if (tries == 0) TellWhyNot(player, slots[0]);
        else if (failures > 0 && slots.Length == 1) player.Tell(ForgeText.StrengtheningFailed);
        else if (failures > 0) player.Tell(ForgeText.SlotsFailed, failures);

        // The answer always plays the effects of a success.
        if (answer.streng.Count == 0) return;

        player.SendToViewers(answer);
        Attributes.Recalculate(player, SheetReason.Strengthen);
        // Raised once the levels are stored, because ForgeRedPointFeature then works out the price
        // of the next step from them.
        foreach (Strengthen raised in answer.streng) Server.Raise(new Strengthened(player, raised.posid, raised.level));
    }

    private void TellWhyNot(Player player, int slot)
    {
        // Without an obstacle it is the cost, and the refused payment names what is lacking.
        if (Obstacle(player, slot) is { } obstacle) player.Tell(obstacle);
        else Bag.TryPay(player, LevelCost(player, slot));
    }

    [Handles(SessionState.Playing)]
    private void OnRaiseStar(Player player, ReqRefinelevelUpMessage request)
    {
        Character character = player.Character;
        int slot = request.ID;
        int stars = request.UpLevel;
        // Any refusal, a failed payment included, also ends in the failure message and leaves the
        // stars as they were.
        if (!PayForStar(player, slot, stars))
        {
            player.Send(new ResStarUpFailedMessage());
            return;
        }

        character.SlotStars[slot] = stars;
        player.Send(new ResRefinelevelUpMessage { ID = slot, UpLevel = stars });
        AnnounceStars(player);
        Attributes.Recalculate(player, SheetReason.Star);
        Server.Raise(new StarRaised(character, slot, stars));
    }

    private static void AnnounceStars(Player player) =>
        player.Announce((AttributeCode.EquipmentStars, player.Character.SlotStars.Values.Sum()));

    private bool PayForStar(Player player, int slot, int stars)
    {
        if (!Wears(player, slot)) return player.Refuse(ForgeText.NothingWorn);
        if (StarRow(player, slot, ahead: 1) is not { } next) return player.Refuse(ForgeText.AtTheTop);

        // The client names the number it means to reach, which must be one above the present. At 3
        // stars a request for 4 passes. The same request sent again meets a next row of 5 and is
        // refused before it can pay.
        return next.Int("q_upstar") == stars ? Bag.TryPay(player, StarCost(next)) : player.Refuse(ForgeText.Outdated);
    }

    /// <summary>
    /// Sets empty slots as well, takes no payment and raises no deeds.
    /// </summary>
    [ConsoleCommand("slots", "strengthens all of a player's slots to a level, and gives them so many stars")]
    private void SetByHand(Player player, int level, int stars)
    {
        foreach (int slot in ForgeRules.Slots)
        {
            player.Character.SlotLevels[slot] = level;
            player.Character.SlotStars[slot] = stars;
            SendSlot(player, slot);
        }

        AnnounceStars(player);
        Attributes.Recalculate(player, SheetReason.Strengthen);
    }

    [On]
    private static void OnMeasuring(Measuring measuring)
    {
        (Character character, Objective objective) = measuring;
        if (objective is { Goal: Goal.Function, Key: StarRaised.Function })
            objective.Reached = character.SlotStars.Values.Sum();
        if (objective.Goal != Goal.Strengthen) return;

        // The best single slot counts, not the sum: with 301 at 7 and 302 at 4, a key that allows
        // both gives 7. It is 0 when no allowed slot has a level.
        objective.Reached = character.SlotLevels
            .Where(slot => objective.Key.Allows(slot.Key))
            .Select(slot => slot.Value).DefaultIfEmpty().Max();
    }
}
