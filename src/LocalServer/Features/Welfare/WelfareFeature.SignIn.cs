using com.proto;

namespace Kel.LocalServer;

// The days of the month: signing today, and making up for one that was missed.
public sealed partial class WelfareFeature
{
    /// <summary>In bound gems. Each day made up for in a month raises the price by as much.</summary>
    private const int MakeUpPrice = 5;

    private int PlaceOfToday => Calendar.DateOf(Calendar.Today).Day - 1;

    private RewardState StateOfDay(Character character, int place) =>
        character.Welfare.Signed.TryGetValue(place, out bool isLate) ? isLate ? RewardState.TakenLate : RewardState.Taken
        : place == PlaceOfToday ? RewardState.Due
        : place >= 0 && place < PlaceOfToday ? RewardState.Missed
        : RewardState.Ahead;

    // The page opens on the second list, and reads both.
    private void SendSignInPage(Player player)
    {
        SendList(player, WelfareKind.SignIn);
        SendList(player, WelfareKind.SignedDays);
    }

    private void Sign(Player player, int place)
    {
        RewardState state = StateOfDay(player, place);
        if (state != RewardState.Due)
        {
            player.Tell(state is RewardState.Taken or RewardState.TakenLate ? WelfareReplyText.Taken : WelfareReplyText.NotToday);
        }
        else if (Admits(player))
        {
            PayDay(player, place, isLate: false);
            return;
        }

        // The client has taken its button away, and may show another day as today.
        SendSignInPage(player);
    }

    private void MakeUp(Player player, int place, bool isAgreed)
    {
        if (!Admits(player)) return;

        var price = new Amount(ItemIds.BoundGems, MakeUpPrice * (1 + player.Character.Welfare.Signed.Count(day => day.Value)));
        if (StateOfDay(player, place) != RewardState.Missed)
        {
            player.Tell(WelfareReplyText.NotMissed);
        }
        else if (!isAgreed)
        {
            player.Send(new ResIndexRewardConfirmMessage
            {
                type = (int)WelfareKind.SignIn,
                act = (int)WelfareAct.MakeUp,
                index = place,
                cost = $"{price}",
            });
        }
        else if (Server.Get<BoundGemFeature>().TryPay(player, price, () => MakeUp(player, place, isAgreed: true)))
        {
            PayDay(player, place, isLate: true);
        }
    }

    private void PayDay(Player player, int place, bool isLate)
    {
        TableRow row = _rows[WelfareKind.SignIn][place];
        int times = row.Int("vip") > 0 && player.Character.VipLevel >= row.Int("vip") ? row.Int("times") : 1;
        player.Character.Welfare.Signed[place] = isLate;
        Bag.Give(
            player, Array.ConvertAll(Amount.ParseBound(row.Text("items")), amount => amount * times), Reason.Welfare);
        Server.Raise(new WelfareClaimed(player, WelfareKind.SignIn));
        SendList(player, WelfareKind.SignIn, isUpdate: true);
        SendList(player, WelfareKind.SignedDays, isUpdate: true);
    }
}
