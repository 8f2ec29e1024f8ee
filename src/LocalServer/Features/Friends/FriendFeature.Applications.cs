/*
 * Turns applications into friendships and ends them again. Apply checks Obstacle and then either
 * befriends at once, lets a bot ponder, or puts the applicant's id among the asked one's
 * Applicants, where it waits for OnRespond. Acceptance leads through Answer or AcceptAsBot to
 * Befriend, which writes both sides' Friends, as Part removes from both; neither asks whether it
 * is allowed, so callers check first. A timer that renews itself from Started on has bots apply to
 * lonely players by the same way.
 */
using com.proto;

namespace Kel.LocalServer;

public sealed partial class Player
{
    /// <summary>It has refused a bot in this visit, and is asked by no other.</summary>
    internal bool WantsNoCompany { get; set; }
}

// How two become friends, and part.
public sealed partial class FriendFeature
{
    /// <summary>
    /// The level that opens this function is also the lowest at which bots approach a player.
    /// </summary>
    private const int PrivateChatFunction = 125;
    /// <summary>
    /// With two friends a player is still approached, with three no longer.
    /// </summary>
    private const int FriendsThatAreCompany = 3;
    /// <summary>
    /// The wait before each round of approaches is drawn anew from between these two.
    /// </summary>
    private const int SoonestApproach = 180_000;
    private const int LatestApproach = 420_000;

    /// <summary>
    /// Mailed by Befriend once per character, which HasHadFriend guards.
    /// </summary>
    private static readonly Amount[] FirstFriendGift =
    [
        new(1420001, 20, Bound: true),
        new(1420002, 3, Bound: true),
        new(1410001, 2, Bound: true),
    ];

    /// <summary>Null when the application has been handed over, or has met one from the other side.</summary>
    public FriendText? Apply(Character applicant, Character? asked)
    {
        // Callers may pass the result of Roster.Find unchecked.
        if (asked is null || asked == applicant) return FriendText.NoSuchPlayer;
        if (Obstacle(applicant, asked) is { } obstacle) return obstacle;

        // Applying to somebody takes them off the applicant's own black list, but only once
        // nothing stands in the way; a refused application leaves that list alone.
        Unlist(applicant, RelationType.BlankList, asked.Id);
        // If the asked one has already applied from its side, both have agreed and nobody needs to
        // answer. An application that is already waiting falls through all branches and still
        // returns null.
        if (applicant.Applicants.Contains(asked.Id)) Befriend(applicant, asked);
        else if (asked.IsBot) Server.Get<BotFeature>().Ponder(() => AcceptAsBot(asked, applicant));
        else if (!asked.Applicants.Contains(applicant.Id))
        {
            // The earliest applicant makes way, so a 51st application is never refused for want of
            // room.
            if (asked.Applicants.Count >= LongestList) asked.Applicants.RemoveAt(0);
            asked.Applicants.Add(applicant.Id);
            asked.SetRedPoint(ApplicationFlag, true);
            asked.Send(new ResClickInteractMessage { type = InteractType.AddFriend, playerSnap = Roster.Snap(applicant, asked) });
        }

        return null;
    }

    /// <summary>
    /// The first obstacle that fits is the one reported. Only the other's black list is looked at,
    /// so the order of the arguments matters: the one who acts now comes first.
    /// </summary>
    private static FriendText? Obstacle(Character one, Character other) =>
        one.Friends.ContainsKey(other.Id) ? FriendText.FriendsAlready
        : other.BlackList.Contains(one.Id) ? FriendText.Shunned
        : IsFull(one) ? FriendText.ListFull
        : IsFull(other) ? FriendText.TheirListFull
        : null;

    /// <summary>
    /// A bot is exempt because Befriend makes room for it.
    /// </summary>
    private static bool IsFull(Character character) => character.Friends.Count >= LongestList && !character.IsBot;

    [Handles(SessionState.Playing, Type = InteractType.AddFriend)]
    private void OnApply(Player player, ReqClickInteractMessage request)
    {
        // A target of 0 means that the ids come in pIds, as when several are asked at once.
        IEnumerable<long> asked = request.targetID != 0 ? [request.targetID] : request.pIds.Distinct().Take(MostFound);
        int friends = player.Character.Friends.Count;
        // Made a list at once, because Apply has effects and a lazy query would repeat them with
        // each reading below.
        List<FriendText?> refusals = [.. asked.Select(id => Apply(player, Roster.Find(id)))];

        // One who had asked first is a friend already, and the player has been told so.
        if (refusals.Count == 1 && player.Character.Friends.Count > friends) return;

        // One success outweighs all refusals: a full list and a null give Applied. Otherwise the
        // first refusal is told, and NoSuchPlayer if no id came at all.
        player.Tell(refusals.Contains(null) ? FriendText.Applied : refusals.FirstOrDefault() ?? FriendText.NoSuchPlayer);
    }

    [Handles(SessionState.Playing)]
    private void OnRespond(Player player, ReqRespondApplyMessage request)
    {
        Character me = player;
        foreach (Character other in request.appList.Distinct().Take(LongestList).Select(Roster.Find).OfType<Character>())
        {
            // An answer counts only while that application is waiting, so a client can't befriend
            // somebody who never asked.
            if (request.type == RelationType.Friend && me.Applicants.Contains(other.Id))
                Answer(me, other, request.respond);

            // To agree with an enemy is to return the enmity.
            if (request is { type: RelationType.Enemy, respond: true } && other.Enemies.Contains(me.Id))
                TryList(me, other.Id, me.Enemies, RelationType.Enemy, FriendText.NowEnemy);
        }
    }

    private void Answer(Character asked, Character applicant, bool accepts)
    {
        // The application is used up whatever the answer, even if an obstacle then prevents the
        // friendship.
        Withdraw(asked, applicant);
        // Once set, a later acceptance doesn't clear it, and ApproachIfLonely then passes the
        // player over.
        asked.Player?.WantsNoCompany |= !accepts && applicant.IsBot;
        if (!accepts) applicant.Tell(FriendText.Declined, asked.Name);
        else if (Obstacle(asked, applicant) is { } obstacle) asked.Tell(obstacle);
        else Befriend(asked, applicant);
    }

    private void AcceptAsBot(Character bot, Character applicant)
    {
        // Checked again because this runs as a callback: the applicant may be gone by then, or
        // have filled its list. Nobody is told in that case.
        if (Roster.Find(applicant.Id) is not null && Obstacle(bot, applicant) is null) Befriend(bot, applicant);
    }

    private void Befriend(Character one, Character other)
    {
        // Room is made before the new friend is added, or the newcomer itself could be the one let
        // go.
        if (one.IsBot) MakeRoom(one);
        if (other.IsBot) MakeRoom(other);
        (Character Self, Character Friend)[] sides = [(one, other), (other, one)];
        foreach ((Character self, Character friend) in sides)
        {
            self.Friends[friend.Id] = 0;
            Withdraw(self, friend);
            Unlist(self, RelationType.Enemy, friend.Id);
            SendList(self, RelationType.Friend);
            self.Tell(FriendText.Befriended, friend.Name);
            if (self.HasHadFriend) continue;

            self.HasHadFriend = true;
            Server.Get<MailFeature>().Send(self, FriendText.FirstFriendSubject, FriendText.FirstFriendLetter, FirstFriendGift, friend.Name);
        }

        // Raised only after both sides are complete, so that a handler finds each in the other's
        // list and the counts are right.
        foreach ((Character self, Character friend) in sides) Server.Raise(new Befriended(self, friend));
    }

    /// <summary>
    /// A newcomer may find nobody else, so a bot's list is never full: it lets go of whoever has stayed away longest.
    /// It keeps all who have given it flowers.
    /// </summary>
    private void MakeRoom(Character bot)
    {
        if (bot.Friends.Count < LongestList) return;

        Character? forgotten = bot.Friends.Where(friend => friend.Value == 0)
            .Select(friend => Roster.Find(friend.Key)).OfType<Character>()
            .Where(friend => friend.Role is null)
            .MinBy(friend => friend.LastSeenAt);
        // If nobody qualifies, the bot's list grows beyond LongestList.
        if (forgotten is not null) Part(bot, forgotten);
    }

    private void Part(Character one, Character other)
    {
        foreach ((Character self, Character friend) in (ReadOnlySpan<(Character, Character)>)[(one, other), (other, one)])
        {
            // Those who aren't friends are passed over, so callers needn't check.
            if (!self.Friends.Remove(friend.Id, out int intimacy)) continue;

            self.Send(new ResRelationListUpdateMessage { type = RelationType.Friend, delIDs = { friend.Id } });
            // AddAttributes draws on the highest intimacy, which may just have left.
            if (intimacy > 0) Attributes.Recalculate(self);
        }
    }

    private void Withdraw(Character asked, Character applicant)
    {
        if (!asked.Applicants.Remove(applicant.Id)) return;

        // The red point stays while other applications wait.
        asked.SetRedPoint(ApplicationFlag, asked.Applicants.Count > 0);
        SendList(asked, RelationType.Apply);
    }

    [On]
    private void OnStarted(Started _) => ApproachLater();

    private void ApproachLater() => Server.After(Dice.Next(SoonestApproach, LatestApproach), () =>
    {
        // The next round is set before this one runs, so a failure in it doesn't end the chain.
        ApproachLater();
        foreach (Player player in Server.Players) ApproachIfLonely(player);
    });

    private void ApproachIfLonely(Player player)
    {
        if (player.WantsNoCompany) return;

        Character character = player;
        int fromLevel = Server.OpeningLevel(PrivateChatFunction);
        // A waiting application also holds bots back, so they don't pile up unanswered.
        if (character.Level < fromLevel || character.Friends.Count >= FriendsThatAreCompany
            || character.Applicants.Count > 0) return;

        List<Character> bots = [.. Strangers(character).Where(other => other.IsBot)];
        if (bots.Count > 0) Apply(Dice.Pick(bots), character);
    }

    [ConsoleCommand("apply", "has a character or bot ask a player for friendship")]
    private void ApplyByHand(Player player, string name)
    {
        Character applicant = Roster.Named(name) ?? throw new ConsoleException($"There is no {name}.");
        if (Apply(applicant, player) is { } refusal) throw new ConsoleException(Server.Text(refusal));
    }
}
