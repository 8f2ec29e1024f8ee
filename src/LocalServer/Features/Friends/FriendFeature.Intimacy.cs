/*
 * Lets friends give each other flowers and turns the intimacy gained into attributes. OnFlowers
 * takes payment and calls AddIntimacy, which keeps the value equal on both sides, sends both lists
 * and recalculates attributes if the bonus changes. AddAttributes then reads the bonus through
 * BonusesAt.
 */
using com.proto;

namespace Kel.LocalServer;

/// <summary>
/// Gain is what was really added, which is less than what was given once the intimacy reaches its
/// ceiling.
/// </summary>
public sealed record IntimacyGained(Character One, Character Other, long Gain) : IHappening;

// Flowers raise intimacy, and intimacy makes stronger.
public sealed partial class FriendFeature
{
    /// <summary>Only the closest friendship counts, or the list would be worth filling with anybody.</summary>
    public override void AddAttributes(Character character, Sheet sheet)
    {
        // Max throws on an empty list, hence the check.
        if (character.Friends.Count > 0) sheet.Add(BonusesAt(character.Friends.Values.Max()));
    }

    /// <summary>Nothing happens unless the two are friends.</summary>
    public void AddIntimacy(Character one, Character other, long gain)
    {
        if (!one.Friends.TryGetValue(other.Id, out int before)) return;

        // The sum is a long and is cut to the range of int: 2,147,483,600 and a gain of 100 give
        // 2,147,483,647, and 47 is raised as the gain.
        int after = one.Friends[other.Id] = other.Friends[one.Id] = int.CreateSaturating(before + gain);
        foreach (Character character in (Character[])[one, other])
        {
            SendList(character, RelationType.Friend);
            // Most gifts stay within one row's reach, so attributes are recalculated only when the
            // text of the bonus differs.
            if (BonusesAt(before) != BonusesAt(after)) Attributes.Recalculate(character);
        }

        Server.Raise(new IntimacyGained(one, other, after - before));
    }

    /// <summary>
    /// Of the rows whose threshold is reached, the one with the highest q_level counts alone; rows
    /// don't add up. Below the first threshold the result is empty.
    /// </summary>
    private string BonusesAt(int intimacy) =>
        Tables["FriendTemplate"].Where(row => row.Int("q_intimacy") <= intimacy).OrderBy(row => row.Int("q_level"))
            .Select(row => row.Text("q_attribute")).LastOrDefault("");

    [Handles(SessionState.Playing)]
    private void OnFlowers(Player player, ReqSendFlowerToFriendMessage request)
    {
        // Goods without a row are worth 0 and are refused below before anything is paid.
        long worth = Bag.RowOf(request.goodsId)?.Int("q_intimacy") ?? 0;
        if (!player.Character.Friends.ContainsKey(request.targetID) || Roster.Find(request.targetID) is not { } friend)
        {
            player.Tell(FriendText.NotAFriend);
        }
        else if (worth <= 0) player.Tell(FriendText.NoFlower);
        else if (Bag.TryPay(player, new Amount(request.goodsId, request.num)))
        {
            string flower = Bag.NameOf(request.goodsId);
            player.Tell(FriendText.FlowersGiven, friend.Name, request.num, flower);
            friend.Tell(FriendText.FlowersReceived, player.Character.Name, request.num, flower);
            AddIntimacy(player, friend, worth * request.num);
            if (friend.IsBot) Server.Get<BotFeature>().Ponder(() => Thank(friend, player, flower));
        }
        else if (request.num > 0)
        {
            player.Send(new ResAlertMessage { key = request.goodsId }); // the ways to get more
        }
    }

    private void Thank(Character bot, Character giver, string flower)
    {
        // Thanks come from a callback, and the friendship may have ended meanwhile.
        if (bot.Friends.ContainsKey(giver.Id))
            Server.Get<WhisperFeature>().Whisper(bot, giver, Server.Text(FriendText.Thanks, flower));
    }
}
