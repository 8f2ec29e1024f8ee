/*
 * Holds the VIP level that recharges earn and sells the gifts of the levels. BillingFeature passes
 * an order's gems to AddExp, which raises the earned level as far as the total allows, and
 * Announce then tells the client and raises VipRaised. The console command sets level and
 * experience directly and ends in the same Announce. Privileges and gifts go by VipLevel, which a
 * running trial may lift above the earned level.
 */
using System.Text.Json.Serialization;
using com.proto;

namespace Kel.LocalServer;

public sealed record VipRaised(Character Character, int From) : IDeed
{
    /// <summary>
    /// Reports the earned level, so a trial doesn't count towards the goal.
    /// </summary>
    public Deed Deed => new(Character, Goal.Vip, Level: Character.EarnedVipLevel);
}

public enum VipText
{
    Raised = 1290601,
    TooLow = 1290602,
    GiftTaken = 1290603,
}

public sealed partial class Character
{
    /// <summary>What its recharges have brought.</summary>
    [JsonPropertyName("VipLevel")]
    public int EarnedVipLevel { get; internal set; }

    /// <summary>The one that counts: the earned level, or that of a trial while it lasts.</summary>
    [JsonIgnore]
    public int VipLevel => Math.Max(EarnedVipLevel, VipTrial.Level);

    /// <summary>All that it has ever gathered.</summary>
    public int VipExp { get; internal set; }

    /// <summary>The levels whose gifts it has bought.</summary>
    public List<int> VipGifts { get; init; } = [];
}

/// <summary>
/// VIP levels and their gifts. What a level grants stands in its row, which each feature reads for itself.
/// </summary>
public sealed class VipFeature : Feature
{
    /// <summary>
    /// Levels start at 0, so the ids of VIPTemplate must run from 0 without gaps; RowOf throws on a
    /// missing one.
    /// </summary>
    private int TopLevel => Tables["VIPTemplate"].Count - 1;

    /// <summary>The character's row of <c>VIPTemplate</c>.</summary>
    public TableRow Privileges(Character character) => RowOf(Math.Min(character.VipLevel, TopLevel));

    public override void AddLooks(Role role, PlayerAttribute record) => record.vipLevel = role.Character.EarnedVipLevel;

    public override void Describe(Player player, PlayerAttribute record) => record.vipExp = player.Character.VipExp;

    public override void AddToSnap(Character character, PlayerSnap snap) => snap.vip = character.VipLevel;

    public void AddExp(Character character, int exp)
    {
        int from = character.EarnedVipLevel;
        // Added as long and capped, so a huge total stays at int.MaxValue and can't turn negative.
        character.VipExp = (int)Math.Min(int.MaxValue, (long)character.VipExp + exp);
        // The q_exp of a level's row is the total needed to leave that level, and it isn't used
        // up. With 100 and 300 in the first two rows, a total of 350 goes from 0 to 2 in one call.
        // The top level is checked first, as there is nothing above it.
        while (character.EarnedVipLevel < TopLevel && character.VipExp >= RowOf(character.EarnedVipLevel).Int("q_exp"))
        {
            character.EarnedVipLevel++;
        }

        Announce(character, from);
    }

    private TableRow RowOf(int level) => Tables["VIPTemplate"].Find("q_id", level)!.Value;

    /// <summary>
    /// The experience is sent on each call, the level only when it differs from the earlier one.
    /// </summary>
    private void Announce(Character character, int from)
    {
        var exp = new AttributeChanged { type = (int)AttributeCode.VipExp, changevalue = character.VipExp, value1 = character.VipExp };
        character.Send(new ResPersonAttributeChangeMessage { personId = character.Id, isPlayer = true, ability = { exp } });
        if (character.EarnedVipLevel != from)
            character.Role?.Announce((AttributeCode.VipLevel, character.EarnedVipLevel));
        // The command can lower a level, which is announced as a change but brings no message and
        // no VipRaised. A rise over several levels raises one event, with the level it started
        // from.
        if (character.EarnedVipLevel <= from) return;

        character.Tell(VipText.Raised, character.EarnedVipLevel);
        Server.Raise(new VipRaised(character, from));
    }

    [Handles(SessionState.Playing)]
    private void OnGifts(Player player, ReqVipInterfaceMessage request) => SendGifts(player);

    [Handles(SessionState.Playing)]
    private void OnBuyGift(Player player, ReqBuyVipRewardMessage request)
    {
        Character character = player;
        // The gift's id is the level it asks for, and a trial level is enough. Payment comes last,
        // after the check for room, so gems are taken only when nothing else stands in the way.
        if (Tables["srv_VipGift"].Find("id", request.vipLevel) is not { } gift) player.Tell(ItemText.NotSold);
        else if (character.VipLevel < request.vipLevel) player.Tell(VipText.TooLow, request.vipLevel);
        else if (character.VipGifts.Contains(request.vipLevel)) player.Tell(VipText.GiftTaken);
        else if (!Bag.Fits(character, Amount.ParseBound(gift.Text("items")))) player.Tell(BagText.Full);
        else if (Bag.TryPay(character, Amount.Gems(gift.Int("price"))))
        {
            character.VipGifts.Add(request.vipLevel);
            Bag.Give(character, Amount.ParseBound(gift.Text("items")), Reason.Recharge);
            SendGifts(player);
        }
    }

    private void SendGifts(Player player)
    {
        var offers = new ResVipRewardInfoMessage();
        foreach (TableRow gift in Tables["srv_VipGift"])
        {
            var offer = new VipRewardList
            {
                vipLevel = gift.Int("id"),
                isBuy = player.Character.VipGifts.Contains(gift.Int("id")),
                payInfo = new PayInfo { moneyId = ItemIds.Gems, price = gift.Int("was") },
                salepayInfo = new PayInfo { moneyId = ItemIds.Gems, price = gift.Int("price") },
            };
            offer.vipRewardInfo.AddRange(
                Amount.Parse(gift.Text("items")).Select(item => new VipRewardInfo { rewardId = item.ItemId, num = (int)item.Count }));
            offers.vipRewardList.Add(offer);
        }

        player.Send(offers);
    }

    [ConsoleCommand("vip", "sets a player's VIP level")]
    private void ChooseLevel(Player player, int level)
    {
        if (level < 0 || level > TopLevel) throw new ConsoleException($"There is no VIP level {level}.");

        Character character = player;
        int from = character.EarnedVipLevel;
        character.EarnedVipLevel = level;
        // The least total that reaches the chosen level, taken from the row below it, so that the
        // next AddExp carries on from there.
        character.VipExp = level == 0 ? 0 : RowOf(level - 1).Int("q_exp");
        Announce(character, from);
    }
}
