/*
 * Rolls the random attributes of a forgeable item anew for a price and keeps the result on the
 * item as an offer. OnRecast checks the locked places, takes the payment and stores the roll in
 * RecastOffer, where it replaces an offer that was not taken. OnTake moves the offer over
 * RandomAttributes, and only then are the character's attributes recalculated. SendState shows the
 * client the base cost with the present attributes and any offer.
 */
using System.Globalization;
using com.proto;

namespace Kel.LocalServer;

public sealed partial class Item
{
    /// <summary>The random attributes that the last recast has brought, until they are taken.</summary>
    public string RecastOffer { get; set; } = "";
}

public sealed partial class Character
{
    /// <summary>
    /// Counts paid rolls, whether or not their offer is taken. OnMeasuring reports it for recast
    /// goals.
    /// </summary>
    public int Recasts { get; set; }
}

/// <summary>
/// Rolling an item's random attributes again. The result waits beside the old ones until the player takes it.
/// </summary>
public sealed class RecastFeature : Feature
{
    private static string[] Entries(string attributes) => attributes.Split(',', StringSplitOptions.RemoveEmptyEntries);

    private static UpAddonData Graded(string attributes, TableRow row)
    {
        var data = new UpAddonData();
        data.randomvalue.AddRange(Entries(attributes).Select(entry => ItemRollingFeature.Graded(entry, row)));
        return data;
    }

    /// <summary>
    /// Takes the last row whose step is not above the item's, so the table must ascend by step.
    /// With rows for steps 1, 4 and 7, an item of step 5 pays by the row for 4.
    /// </summary>
    private TableRow BaseCost(TableRow row) =>
        Tables["srv_Recast"].Last(cost => cost.Int("step") <= row.Int("s_steps"));

    /// <summary>Null for a number of locks that has no price.</summary>
    private Amount[]? Cost(TableRow row, int locks)
    {
        if (Tables["RecastqualityTemplate"].Find("q_quality", row.Int("s_quality")) is not { } rates) return null;

        TableRow cost = BaseCost(row);
        Amount[] parts =
        [
            Amount.Money(Scaled("money", "q_qualitygold")),
            new(cost.Int("material"), Scaled("count", "q_qualitynumber")),
            new(ItemIds.BoundGems, Scaled("gems", "q_qualitygem")),
        ];
        // A count of -1 marks a number of locks that the rate list lacks, and one such part voids
        // the whole price. Parts that come to 0 are only left out. For 2 locks, a list
        // "0:1,2:2.25" and a base of 10 give 22.5, cut to 22, while 1 lock gives -1.
        return parts.Any(part => part.Count < 0) ? null : Array.FindAll(parts, part => part.Count > 0);

        // In single precision and cut, as the client shows it.
        int Scaled(string amount, string column) => rates.Text(column).Split(',').Select(pair => pair.Split(':'))
            .FirstOrDefault(pair => pair[0] == $"{locks}") is [_, var rate]
                ? (int)(cost.Int(amount) * float.Parse(rate, CultureInfo.InvariantCulture))
                : -1;
    }

    // An item's record has no room for the cost, nor for the qualities that give its random attributes their colours.
    [On]
    private void OnItemsDescribed(ItemsDescribed described)
    {
        foreach (Item item in described.Items)
        {
            if (Bag.RowOf(item.ModelId) is { } row && row.IsForgeable()) SendState(described.Character, item, row);
        }
    }

    [Handles(SessionState.Playing)]
    private void OnAsk(Player player, ReqObjInRefineMessage request)
    {
        if (Bag.FindEquipment(player, request.ID) is var (item, row)) SendState(player, item, row);
    }

    /// <summary>
    /// The cost sent is the base one, before the rates for quality and locks. A waiting offer
    /// decides which of the two messages goes out.
    /// </summary>
    private void SendState(Character character, Item item, TableRow row)
    {
        TableRow cost = BaseCost(row);
        int money = cost.Int("money");
        int material = cost.Int("material");
        int count = cost.Int("count");
        int gems = cost.Int("gems");
        UpAddonData current = Graded(item.RandomAttributes, row);
        character.Send(item.RecastOffer == ""
            ? new ResObjInRefineMessage
            {
                ID = item.Id,
                basegold = money,
                goodsid = material,
                goodsnumber = count,
                gemnum = gems,
                newAddonData = current,
            }
            : new ResObjRefineMessage
            {
                ID = item.Id,
                basegold = money,
                goodsid = material,
                goodsnumber = count,
                gemnum = gems,
                addon = current,
                update = Graded(item.RecastOffer, row),
            });
    }

    // Of a lock only its place counts: the value that stays is our own.
    [Handles(SessionState.Playing)]
    private void OnRecast(Player player, ReqObjRefineMessage request)
    {
        if (Bag.FindEquipment(player, request.ID) is not var (item, row))
        {
            player.Tell(ItemText.Gone);
            return;
        }

        string[] current = Entries(item.RandomAttributes);
        int[] locks = [.. request.curAddonItem?.randomvalue.Select(locked => locked.lockIndex) ?? []];
        // At least one entry must stay free, and no place may be repeated or lie outside the list.
        // Of 3 entries, locks 0 and 2 pass, 0, 1 and 2 are too many, and 1 and 1 repeat.
        bool areSound = locks.Length < current.Length
            && locks.Distinct().Count() == locks.Length
            && locks.All(index => index >= 0 && index < current.Length);
        // Asked first, because an item without entries fails the lock check as well and would be
        // answered with the wrong text.
        if (current.Length == 0) player.Tell(ForgeText.NothingToRecast);
        else if (!areSound || Cost(row, locks.Length) is not { } cost) player.Tell(ForgeText.BadLocks);
        else if (Server.Get<BoundGemFeature>().TryPay(player, cost, () => OnRecast(player, request)))
        {
            // Null asks for a fresh roll at that place. A locked place hands over its present
            // entry from RandomAttributes, not the one from an earlier offer.
            item.RecastOffer =
                ItemRollingFeature.RollRandom(
                    Dice, row, [.. current.Select((entry, index) => locks.Contains(index) ? entry : null)]);
            // Counted before ItemRecast is raised, so that a measurement made on that event
            // includes this roll.
            player.Character.Recasts++;
            SendState(player, item, row);
            Server.Raise(new ItemRecast(player));
        }
    }

    [Handles(SessionState.Playing)]
    private void OnTake(Player player, ReqRefineMakeSureMessage request)
    {
        if (Bag.FindEquipment(player, request.ID) is not var (item, _)) player.Tell(ItemText.Gone);
        else if (item.RecastOffer == "") player.Tell(ForgeText.NothingToTake);
        else
        {
            item.RandomAttributes = item.RecastOffer;
            // Clearing the offer makes a second take end in NothingToTake, and lets SendState go
            // back to the message without an offer.
            item.RecastOffer = "";
            player.Send(new ResRefineMakeSureMessage { ID = item.Id });
            Attributes.Recalculate(player, SheetReason.Recast);
        }
    }

    [On]
    private static void OnMeasuring(Measuring measuring)
    {
        if (measuring.Objective.Goal == Goal.Recast) measuring.Objective.Reached = measuring.Character.Recasts;
    }
}
