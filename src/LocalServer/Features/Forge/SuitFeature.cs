using com.proto;

namespace Kel.LocalServer;

public sealed partial class Item
{
    /// <summary>The suit that it belongs to; 0 for none.</summary>
    public int Suit { get; set; }
}

/// <summary>
/// Worn pieces join the suits that their row lists, tier after tier. Each suit counts its own pieces.
/// </summary>
public sealed class SuitFeature : Feature
{
    public override void DescribeItem(Item item, ItemAttribute record) => record.suitType = item.Suit;

    public override void AddAttributes(Character character, Sheet sheet)
    {
        foreach (TableRow stage in Tables["SuitTemplate"])
        {
            int suit = stage.Int("q_suittype");
            if (character.Worn.Values.Count(item => item.Suit == suit) < stage.Int("q_suitnumber")) continue;

            sheet.Add(stage.Text("q_suitproperty"));
            sheet.AddRates(stage.Text("q_percent_ability"));
        }
    }

    /// <summary>The item's suits in order, each with its cost.</summary>
    private List<(int Suit, string Cost)> TiersOf(Item item) => Bag.RowOf(item.ModelId) is not { } row ? [] :
    [
        .. from tier in row.Text("q_suittype").Split(';').Zip(row.Text("q_suitcost").Split('_'))
           where tier.First.Contains(':') && tier.Second.Contains(':')
           select (tier.First.Split(':')[1].Numbers()[0], tier.Second.Split(':')[1]),
    ];

    [Handles(SessionState.Playing)]
    private void OnActivate(Player player, ReqSuitActMessage request)
    {
        if (!player.Character.Worn.TryGetValue(request.equipPos, out Item? item) || item.Id != request.equipId)
        {
            player.Tell(ItemText.Gone);
            return;
        }

        List<(int Suit, string Cost)> tiers = TiersOf(item);
        int next = tiers.FindIndex(tier => tier.Suit == item.Suit) + 1;
        if (next >= tiers.Count) player.Tell(ForgeText.NoFurtherSuit);
        else if (Bag.TryPay(player, Amount.ParseGoods(tiers[next].Cost, player)))
        {
            item.Suit = tiers[next].Suit;
            player.Send(new ResSuitActMessage { equip = Bag.Describe(item) });
            Server.Raise(new ItemsDescribed(player, [item]));
            Attributes.Recalculate(player, SheetReason.Suit);
        }
    }

    /// <summary>
    /// A piece that is replaced loses its suit: to the new one if that is of its step and can take it,
    /// and else for a refund.
    /// </summary>
    [On]
    private void OnReplaced(EquipmentReplaced replaced)
    {
        (Character character, Item old, Item item) = replaced;
        if (old.Suit == 0) return;

        if (item.Suit == 0 && StepOf(item) == StepOf(old) && TiersOf(item).Exists(tier => tier.Suit == old.Suit))
        {
            item.Suit = old.Suit;
            old.Suit = 0;
        }
        else Refund(character, old);

        int? StepOf(Item piece) => Bag.RowOf(piece.ModelId)?.Int("s_steps");
    }

    /// <summary>A piece that was only taken off has kept its suit until now.</summary>
    [On]
    private void OnGivenAway(GivenAway given)
    {
        foreach (Item item in given.Items.Where(item => item.Suit != 0)) Refund(given.Character, item);
    }

    private void Refund(Character character, Item item)
    {
        List<(int Suit, string Cost)> tiers = TiersOf(item);
        IEnumerable<Amount> paid = tiers
            .Take(tiers.FindIndex(tier => tier.Suit == item.Suit) + 1)
            .SelectMany(tier => Amount.ParseGoods(tier.Cost, character));
        item.Suit = 0;

        // Bound, since what was paid may have been; and only moved, so that it counts as no gain.
        Bag.Give(character, [.. paid.Select(amount => amount with { Bound = true })], Reason.Moved);
        character.Tell(ForgeText.SuitRefunded);
    }
}
