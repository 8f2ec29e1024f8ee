using com.proto;

namespace Kel.LocalServer;

public sealed partial class Item
{
    /// <summary>What failures at a bloodstone's next hole have earned.</summary>
    public int Luck { get; set; }
}

/// <summary>
/// Setting gems into a bloodstone, hole after hole. A failure costs the price but not the gem, and brings luck.
/// </summary>
public sealed class BloodstoneFeature : Feature
{
    private const int Certain = 100;
    private const int Failed = 2;

    private static int LuckOdds(Item stone, TableRow step) => (Certain - step.Int("odds")) * stone.Luck / Certain;

    /// <summary>The player's bloodstone, if that hole is its next empty one.</summary>
    private (Item Stone, TableRow Step, int HoleKind)? FindHole(Player player, long id, int hole)
    {
        if (player.Character.Bag.Find(id) is not { } stone || Bag.RowOf(stone.ModelId) is not { } row) return null;

        bool isNextHole = row.Int("s_type") == InlayFeature.BloodstoneType && hole == stone.Stones.Count;
        if (!isNextHole || Tables["srv_Bloodstone"].Find("hole", hole) is not { } step) return null;

        int kind = Server.Get<InlayFeature>().HolesOf(row).ElementAtOrDefault(hole);
        return kind == 0 ? null : (stone, step, kind);
    }

    // The client also asks about a full stone, and ignores an answer without a cost.
    [Handles(SessionState.Playing)]
    private void OnAsk(Player player, ReqBloodStoneInfoMessage request) =>
        player.Send(FindHole(player, request.goodsId, request.hole) is var (stone, step, _)
            ? new ResBloodStoneInfoMessage
            {
                cost = step.Text("cost"),
                basicOdd = step.Int("odds"),
                luckAddOdd = LuckOdds(stone, step),
                luckVal = stone.Luck,
                luckTotalVal = Certain,
            }
            : new ResBloodStoneInfoMessage());

    [Handles(SessionState.Playing)]
    private void OnFill(Player player, ReqBloodStoneOperMessage request)
    {
        if (FindHole(player, request.goodsId, request.hole) is not var (stone, step, kind))
            player.Tell(ForgeText.Outdated);
        else if (player.Character.Bag.Find(request.jewesId) is not { } gem) player.Tell(ItemText.Gone);
        else if (Bag.RowOf(gem.ModelId)?.Int("s_type") != InlayFeature.GemType
            || !Server.Get<InlayFeature>().Fits(gem, kind))
        {
            player.Tell(ForgeText.WrongMaterials);
        }
        else if (Bag.TryPay(player, Amount.Parse(step.Text("cost")))) Try(player, stone, step, gem);
    }

    private void Try(Player player, Item stone, TableRow step, Item gem)
    {
        if (Dice.Next(Certain) >= step.Int("odds") + LuckOdds(stone, step))
        {
            stone.Luck = Math.Min(Certain, stone.Luck + step.Int("luck"));
            player.Send(new ResBloodStoneOperMessge { state = Failed });
            return;
        }

        stone.Stones.Add(stone.Stones.Count, Bag.Take(player, gem.Id, 1)!);
        stone.Luck = 0;
        player.Send(new ResUpdateGoodsMessage { equip = { Bag.Describe(stone) } });
        Server.Raise(new BagChanged(player));
    }
}
