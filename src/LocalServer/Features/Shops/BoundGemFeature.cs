using com.proto;

namespace Kel.LocalServer;

public sealed partial class Player
{
    internal const int RechargeQuestion = 28;

    /// <summary>
    /// Whether gems may make up for bound gems, if it has asked not to be asked again. That lasts until it logs out.
    /// </summary>
    internal bool? AlwaysUsesGems { get; set; }

    /// <summary>The purchase that waits for its answer.</summary>
    internal (long Shortfall, long LapsesAt, Action Again, Action? Otherwise)? GemQuestion { get; set; }

    /// <summary>Above 0 only while a purchase to which it has agreed is tried again.</summary>
    internal long GemsAgreed { get; set; }

    /// <summary>Asks whether the gems that it lacks are to be bought.</summary>
    internal void AskToRecharge() => Send(new ResMenuChoicesMessage { type = RechargeQuestion });
}

/// <summary>Lets gems make up for bound gems, with the player's leave: whatever costs bound gems is paid here.</summary>
public sealed class BoundGemFeature : Feature
{
    private const long Patience = 5 * Calendar.Minute;

    /// <summary>
    /// As <see cref="BagFeature.TryPay"/>, but when bound gems fall short and gems would do, it asks and answers false.
    /// On a yes it runs <paramref name="again"/>, which must repeat the whole request with its checks, and then it
    /// pays. Where gems fall short as well, it asks whether to buy some.
    /// </summary>
    /// <param name="otherwise">Run on a no, for others who wait for the answer.</param>
    public bool TryPay(Player player, IReadOnlyList<Amount> cost, Action again, Action? otherwise = null)
    {
        long held = Bag.Count(player, ItemIds.BoundGems);
        long shortfall = cost.Where(amount => amount.ItemId == ItemIds.BoundGems).Sum(amount => amount.Count) - held;
        if (shortfall <= 0 || player.AlwaysUsesGems == false) return Bag.TryPay(player, cost);

        Amount[] paid = WithGems(cost, held);
        if (player.AlwaysUsesGems == true || shortfall <= player.GemsAgreed || !Bag.CanPay(player, paid))
            return Bag.TryPay(player, paid);

        player.GemQuestion = (shortfall, Server.Uptime + Patience, again, otherwise);
        player.Send(Ask(shortfall));
        return false;
    }

    /// <inheritdoc cref="TryPay(Player, IReadOnlyList{Amount}, Action, Action?)"/>
    public bool TryPay(Player player, Amount cost, Action again) => TryPay(player, [cost], again);

    /// <summary>Whether it could be paid, if the character agreed to use its gems. It may have said that it never will.</summary>
    public bool CanPay(Character character, IReadOnlyList<Amount> cost) =>
        Bag.CanPay(character, character.Player?.AlwaysUsesGems == false ? cost : WithGems(cost, Bag.Count(character, ItemIds.BoundGems)));

    /// <summary>
    /// Only what others wait for is asked again. Away from where the player wanted to pay, the rest would say only a number.
    /// </summary>
    public override IEnumerable<IMessage> Unanswered(Player player) =>
        player.GemQuestion is { Otherwise: not null } question && Server.Uptime < question.LapsesAt ? [Ask(question.Shortfall)] : [];

    private static ResBindGoldDifiMessage Ask(long shortfall) =>
        new() { bindGokdModelId = ItemIds.BoundGems, goldModelId = ItemIds.Gems, num = shortfall };

    /// <summary>The same cost, with gems in place of the bound gems that aren't held.</summary>
    private static Amount[] WithGems(IReadOnlyList<Amount> cost, long held)
    {
        List<Amount> paid = [];
        foreach (Amount amount in cost)
        {
            long bound = amount.ItemId == ItemIds.BoundGems ? Math.Min(held, amount.Count) : amount.Count;
            held -= amount.ItemId == ItemIds.BoundGems ? bound : 0;
            if (bound > 0) paid.Add(amount with { Count = bound });
            if (bound < amount.Count) paid.Add(Amount.Gems(amount.Count - bound));
        }

        return Amount.Sum(paid);
    }

    // Who comes back soon after the game was closed is still there, but his client has forgotten the answer.
    [On]
    private static void OnEntered(Entered entered)
    {
        if (!entered.Reconnected) entered.Player.AlwaysUsesGems = null;
    }

    [Handles(SessionState.Playing)]
    private void OnAnswer(Player player, ReqBindGoldDifiMessage answer)
    {
        if (player.GemQuestion is not var (shortfall, lapsesAt, again, otherwise)) return;

        player.GemQuestion = null;
        if (answer.isRecord) player.AlwaysUsesGems = answer.useGold;
        if (!answer.useGold)
        {
            otherwise?.Invoke();
            return;
        }

        if (Server.Uptime >= lapsesAt)
        {
            player.Tell(ShopText.Lapsed);
            return;
        }

        player.GemsAgreed = shortfall;
        try
        {
            again();
        }
        finally
        {
            player.GemsAgreed = 0;
        }
    }
}
