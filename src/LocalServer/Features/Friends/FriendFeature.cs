/*
 * Keeps each character's friends, enemies, applicants and black list, and finds people to put on
 * them. The lists hold ids, which are looked up in the roster when they are sent. Client requests
 * go through TryList to add enemies or shun, and through Unlist to remove; both end friendships by
 * Part, which works on both sides, while enmity and shunning are one-sided. After a change the
 * client is sent the whole list again, or a small update for friends lost or going on and offline.
 */
using com.proto;

namespace Kel.LocalServer;

/// <summary>Raised for each of the two who have become friends.</summary>
public sealed record Befriended(Character Character, Character Friend) : IDeed
{
    /// <summary>
    /// The level is the number of friends at this moment, not an increment; OnMeasuring reports the
    /// same number. It is right only if the new friend has been added before this is read.
    /// </summary>
    public Deed Deed => new(Character, Goal.Friends, Level: Character.Friends.Count) { IsMeasure = true };
}

/// <summary>
/// The values are the ids of texts, which Tell and Server.Text look up.
/// </summary>
public enum FriendText
{
    NoSuchPlayer = 1220100,
    Shunned = 1220101,
    FriendsAlready = 1220102,
    ListFull = 1220103,
    TheirListFull = 1220104,
    Applied = 1220105,
    Befriended = 1220106,
    Declined = 1220107,
    NotAFriend = 1220108,
    NoFlower = 1220109,
    FlowersGiven = 1220110,
    FlowersReceived = 1220111,
    NowEnemy = 1220112,
    NowShunned = 1220113,
    Thanks = 1220114,
    FirstFriendSubject = 1220115,
    FirstFriendLetter = 1220116,
}

public sealed partial class Character
{
    /// <summary>The intimacy with each friend. Both sides hold the same.</summary>
    public Dictionary<long, int> Friends { get; init; } = [];

    /// <summary>Who wants to be its friend, the earliest first.</summary>
    public List<long> Applicants { get; init; } = [];

    /// <summary>
    /// The latest is last, so that OnKilled can drop the earliest from the front.
    /// </summary>
    public List<long> Enemies { get; init; } = [];

    /// <summary>Whose words, letters and applications don't reach it.</summary>
    public List<long> BlackList { get; init; } = [];

    /// <summary>
    /// Stays true when friends part, or the first gift could be had again.
    /// </summary>
    public bool HasHadFriend { get; set; }
}

/// <summary>Friends, enemies and the black list, and finding people.</summary>
public sealed partial class FriendFeature : Feature
{
    /// <summary>
    /// Limits each of the four lists, though a bot's friends may exceed it, and also how many ids
    /// one request to answer or delete may carry.
    /// </summary>
    public const int LongestList = 50;

    /// <summary>
    /// The red point that is lit while applications wait.
    /// </summary>
    private const int ApplicationFlag = 260;
    private const int Recommended = 12;
    /// <summary>
    /// Limits both the results of a search and the applications sent in one request.
    /// </summary>
    private const int MostFound = 30;

    /// <summary>A client adds to its lists only from whole ones.</summary>
    public void SendList(Character character, RelationType type) => SendList(character, type, (type switch
    {
        RelationType.Friend => character.Friends.Keys,
        RelationType.Enemy => character.Enemies,
        RelationType.Apply => character.Applicants,
        RelationType.BlankList => character.BlackList,
        RelationType.RecentContacts => character.RecentContacts.Keys,
        _ => Enumerable.Empty<long>(),
    }).Select(Roster.Find).OfType<Character>());

    /// <summary>Sends their friends the list anew, which holds them as they were when it last went out.</summary>
    public void RefreshFriendsOf(params Character[] changed)
    {
        // Somebody who is a friend of several of the changed is sent the list once.
        foreach (Character friend in changed
            .SelectMany(character => character.Friends.Keys).Distinct()
            .Select(Roster.Find).OfType<Character>())
        {
            SendList(friend, RelationType.Friend);
        }
    }

    private void SendList(Character character, RelationType type, IEnumerable<Character> listed)
    {
        // Bots and absent characters have no client to tell, so callers needn't ask who they are
        // dealing with.
        if (character.Player is null) return;

        var list = new ResRelationListMessage { type = type };
        foreach (Character other in listed)
        {
            PlayerSnap snap = Roster.Snap(other, character);
            // These two belong to the pair, not to the one shown, so they come from the receiver's
            // side; a stranger gets 0 for both.
            snap.intimacy = character.Friends.GetValueOrDefault(other.Id);
            snap.chatTime = character.RecentContacts.GetValueOrDefault(other.Id);
            list.playerSnaps.Add(snap);
        }

        // Sent even when empty, since that is how a client learns that the last entry has gone.
        character.Send(list);
    }

    /// <summary>
    /// A type without a kept list, such as Search, is answered with an empty one.
    /// </summary>
    [Handles(SessionState.Playing)]
    private void OnList(Player player, ReqRelationListMessage request) => SendList(player, request.type);

    [Handles(SessionState.Playing)]
    private void OnSearch(Player player, ReqSearchPlayerMessage request)
    {
        string name = request.searchName.Trim();
        // An empty name would be contained in every other, so it finds nobody. Shorter names come
        // first, being closer to what was typed: "ann" lists Ann before Joanna, and an exact match
        // isn't lost to the limit.
        SendList(player, RelationType.Search, Roster.All
            .Where(other => name != "" && other.Id != player.Id && other.Name.Contains(name, StringComparison.OrdinalIgnoreCase))
            .OrderBy(other => other.Name.Length)
            .Take(MostFound));
    }

    // People before bots, and by chance among each.
    [Handles(SessionState.Playing, Type = InteractType.RecoFirend)]
    private void OnRecommend(Player player, ReqClickInteractMessage request) =>
        SendList(
            player, RelationType.Recommend, Strangers(player).OrderBy(other => other.IsBot).ThenBy(_ => Dice.Next()).Take(Recommended));

    [Handles(SessionState.Playing, Type = InteractType.AddEnemy)]
    private void OnAddEnemy(Player player, ReqClickInteractMessage request)
    {
        if (!TryList(player, request.targetID, player.Character.Enemies, RelationType.Enemy, FriendText.NowEnemy))
            return;

        // TryList has just found this id in the roster, so it isn't null here.
        Character enemy = Roster.Find(request.targetID)!;
        // The other may return the enmity, which comes back to OnRespond; one who has shunned the
        // player isn't bothered.
        if (!enemy.BlackList.Contains(player.Id))
        {
            enemy.Send(new ResClickInteractMessage { type = InteractType.AddEnemy, playerSnap = player.Snap() });
        }
    }

    [Handles(SessionState.Playing, Type = InteractType.AddBlankList)]
    private void OnShun(Player player, ReqClickInteractMessage request) =>
        TryList(player, request.targetID, player.Character.BlackList, RelationType.BlankList, FriendText.NowShunned);

    /// <summary>
    /// Unlist refuses to part spouses, and tells the player so.
    /// </summary>
    [Handles(SessionState.Playing, Type = InteractType.DelFriend)]
    private void OnPart(Player player, ReqClickInteractMessage request) =>
        Unlist(player, RelationType.Friend, request.targetID);

    [Handles(SessionState.Playing, Type = InteractType.DelEnemy)]
    private void OnForgive(Player player, ReqClickInteractMessage request) =>
        Unlist(player, RelationType.Enemy, request.targetID);

    [Handles(SessionState.Playing, Type = InteractType.DelBlankList)]
    private void OnUnshun(Player player, ReqClickInteractMessage request) =>
        Unlist(player, RelationType.BlankList, request.targetID);

    [Handles(SessionState.Playing)]
    private void OnDelete(Player player, ReqDelRelationMessage request)
    {
        foreach (long id in request.ids.Take(LongestList)) Unlist(player, request.type, id);
    }

    /// <summary>
    /// Puts somebody among the enemies or on the black list, which ends a friendship. False when nothing has changed.
    /// </summary>
    private bool TryList(Character character, long otherId, List<long> list, RelationType type, FriendText done)
    {
        if (Roster.Find(otherId) is not { } other || other == character)
        {
            character.Tell(FriendText.NoSuchPlayer);
            return false;
        }

        // IsBoundTo has already told the character why.
        if (IsBoundTo(character, other)) return false;

        // Somebody already listed is confirmed as if just added, even if the list is full, but
        // nothing changes and the result is false. With 50 others listed, a new one is met with
        // ListFull.
        bool isListed = list.Contains(otherId);
        bool adds = !isListed && list.Count < LongestList;
        character.Tell(adds || isListed ? done : FriendText.ListFull, other.Name);
        if (!adds) return false;

        list.Add(otherId);
        // Applications go in both directions along with the friendship, or one still waiting could
        // be accepted afterwards.
        Part(character, other);
        Withdraw(character, other);
        Withdraw(other, character);
        SendList(character, type);
        return true;
    }

    /// <summary>
    /// Other types are ignored. Friends need a roster entry, since both sides change and a spouse
    /// must be kept; enemies and the shunned are removed by id alone, so an entry can go even if
    /// its character no longer exists.
    /// </summary>
    private void Unlist(Character character, RelationType type, long otherId)
    {
        if (type == RelationType.Friend && Roster.Find(otherId) is { } friend && !IsBoundTo(character, friend))
            Part(character, friend);
        if (type == RelationType.Enemy && character.Enemies.Remove(otherId)) SendList(character, type);
        if (type == RelationType.BlankList && character.BlackList.Remove(otherId)) SendList(character, type);
    }

    /// <summary>
    /// Clients know a spouse only from the list of friends, so that friendship can't be ended; whoever tries is told.
    /// </summary>
    private static bool IsBoundTo(Character character, Character other)
    {
        // Asking has an effect: the character is told on each call, so it should be called only
        // when something is really being attempted.
        if (character.Spouse == other) character.Tell(MarriageText.StayFriends);
        return character.Spouse == other;
    }

    /// <summary>
    /// Neither side may have shunned the other, but only the character's own enemies are left out.
    /// Bots are among the results.
    /// </summary>
    private IEnumerable<Character> Strangers(Character character) => Roster.All.Where(other =>
        other != character && other.IsOnline && !character.Friends.ContainsKey(other.Id) && !character.Enemies.Contains(other.Id)
        && !character.BlackList.Contains(other.Id) && !other.BlackList.Contains(character.Id));

    // A fight in a dungeon or a battle makes no enemy.
    [On]
    private void OnKilled(Killed killed)
    {
        if (killed is not { Killer: Role killer, Victim: Player { Line.Rules: null, Character: var victim } }) return;
        // A killer without a roster entry couldn't be shown in the list. Friends stay friends even
        // after a kill.
        if (Roster.Find(killer.Id) is null
            || killer.Id == victim.Id
            || victim.Enemies.Contains(killer.Id)
            || victim.Friends.ContainsKey(killer.Id))
        {
            return;
        }

        // Unlike TryList, which refuses when the list is full, this drops the earliest enemy, so
        // the latest killer is always recorded.
        if (victim.Enemies.Count >= LongestList) victim.Enemies.RemoveAt(0);
        victim.Enemies.Add(killer.Id);
        SendList(victim, RelationType.Enemy);
    }

    [On]
    private void OnEntered(Entered entered)
    {
        TellFriends(entered.Player, isOnline: true);
        // Friends hear of each entry, but only after a reconnection are the lists sent from here
        // unasked.
        if (!entered.Reconnected) return;

        foreach (RelationType type in (RelationType[])[RelationType.Friend, RelationType.RecentContacts, RelationType.Apply])
        {
            SendList(entered.Player, type);
        }
    }

    [On]
    private void OnDisconnected(Disconnected gone)
    {
        // If the player already has another session, the old one's end mustn't show them as
        // offline.
        if (gone.Session.Player is { Session: null } player) TellFriends(player, isOnline: false);
    }

    [On]
    private void OnLeaving(Leaving leaving) => TellFriends(leaving.Player, isOnline: false);

    [On]
    private static void OnMeasuring(Measuring measuring)
    {
        if (measuring.Objective.Goal == Goal.Friends) measuring.Objective.Reached = measuring.Character.Friends.Count;
    }

    /// <summary>
    /// Friends hold the old name in the list they were last sent.
    /// </summary>
    [On]
    private void OnRenamed(Renamed renamed) => RefreshFriendsOf(renamed.Character);

    [On]
    private void OnDeleting(Deleting deleting)
    {
        Character gone = deleting.Character;
        // Enmity and shunning are kept only by the one who feels them, so the deleted character's
        // own lists don't tell who has it listed; the whole roster must be searched.
        foreach (Character other in Roster.All)
        {
            // Part is called directly, not through Unlist, so that even a spouse lets go.
            Part(other, gone);
            Withdraw(other, gone);
            Unlist(other, RelationType.Enemy, gone.Id);
            Unlist(other, RelationType.BlankList, gone.Id);
            other.RecentContacts.Remove(gone.Id);
        }
    }

    private void TellFriends(Player player, bool isOnline)
    {
        // One object serves all the messages, as its contents don't depend on who receives it.
        var update = new RelationObject { id = player.Id, hp = player.Hp, maxHp = player.MaxHp, isOnline = isOnline };
        update.marryPersonId = player.Snap().marryOtherId;
        foreach (long id in player.Character.Friends.Keys)
        {
            Roster.Find(id)?.Send(new ResRelationListUpdateMessage { type = RelationType.Friend, result = true, reObjs = { update } });
        }
    }
}
