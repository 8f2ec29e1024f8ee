/*
 * Keeps the relation tables in step with the server and passes changes on. A whole list arrives in
 * OnResRelationList, which refills a table; single changes arrive in OnResRelationListUpdate,
 * which alters records in place; an application arrives in OnResClickInteract, which files it.
 * After that the social window is redrawn directly or through the callbacks of DelegateManager.
 * Interactions go the other way: PIds is filled first, then InvitationUserJoinTeam sends it.
 */
global using RelationTable = System.Collections.Generic.OrderedDictionary<long, Kel.RelationObject>;
using com.proto;

namespace Kel;

// The player's friends, enemies and contacts by player id, as the server lists them.
public sealed partial class GameObjectManager
{
    /// <summary>
    /// UISocial tells the tables apart by reference, so they are emptied and refilled but not
    /// replaced.
    /// </summary>
    public readonly RelationTable FriendCache = [];
    public readonly RelationTable EnemyCache = [];
    public readonly RelationTable BlackListCache = [];
    public readonly RelationTable RecentContactCache = [];
    public readonly RelationTable friendApplyList = [];
    /// <summary>
    /// Filled one application at a time by FileApplication, whereas friendApplyList is also
    /// refilled from the server's list.
    /// </summary>
    public readonly RelationTable enemyApplyList = [];

    /// <summary>The players of an interaction that is under way.</summary>
    public readonly List<long> PIds = [];

    /// <summary>
    /// The player action menu is about <see cref="relatPlayerData"/>, not about <see cref="playerData"/>.
    /// </summary>
    public bool isRalation;

    public RelationObject? relatPlayerData;
    public RoleObject? playerData;

    /// <summary>Where that menu stands, from the middle of the screen.</summary>
    public Vector3 curPosition;

    /// <summary>
    /// Null while the window is missing or hidden, so that a caller's ?. skips the update.
    /// </summary>
    private static UISocialPresentFlowers? ShownFlowers =>
        UISocialPresentFlowers.Instance is { Object.ActiveInHierarchy: true } shown ? shown : null;

    /// <summary>
    /// Does something to another player, and to all of <see cref="PIds"/> where the kind of interaction takes several.
    /// </summary>
    public void InvitationUserJoinTeam(long id, InteractType eType, long userID)
    {
        var request = new ReqClickInteractMessage { type = eType, targetID = id, targetUserId = userID };
        request.pIds.AddRange(PIds);
        request.Send();
    }

    /// <summary>An interaction with this player alone.</summary>
    public void InteractWith(long id, InteractType eType, long userID = 0)
    {
        // PIds outlives a request, so without the clearing the players of an earlier interaction
        // would be sent along.
        PIds.Clear();
        PIds.Add(id);
        InvitationUserJoinTeam(id, eType, userID);
    }

    [MessageHandler]
    public void OnResClickInteract(ResClickInteractMessage message)
    {
        // Without a sender there is nobody to file or to name, and the message is dropped.
        if (message.playerSnap is not { } sender) return;

        if (message.type is InteractType.InviteTeam or InteractType.RequireTeam)
            TeamManagerNew.Instance.InviteJoinTeam(message);
        if (message.type == InteractType.AddFriend) FileApplication(friendApplyList, sender, SocialText.AsksToBeFriend);
        if (message.type == InteractType.AddEnemy) FileApplication(enemyApplyList, sender, SocialText.DeclaresEnmity);
    }

    [MessageHandler]
    public void OnResRelationList(ResRelationListMessage message)
    {
        List<RelationObject> players = message.playerSnaps.ConvertAll(RelationObject.From);
        Log.Error($"收到关系列表消息列表消息,关系类型{message.type}关系列表数量：{players.Count}");
        switch (message.type)
        {
            case RelationType.Team:
                players.ForEach(TeamManagerNew.Instance.AddNewTeamMember);
                break;
            case RelationType.Friend:
                // The old records tell whose friendship has reached a new level.
                foreach (RelationObject friend in players) AddRelation(FriendCache, friend, updateIntimacy: true);
                // Comes after the loop, because it empties the table that the loop compares with.
                // It also drops players who are no longer listed and takes over the server's
                // order.
                Refill(FriendCache, players);
                foreach (RelationObject friend in players) ShownFlowers?.UpdateData(friend);
                AnnounceFriends();
                break;
            case RelationType.Enemy:
                Refill(EnemyCache, players);
                RedrawSocialWindow();
                break;
            case RelationType.Apply:
                Refill(friendApplyList, players);
                AnnounceFriends();
                break;
            case RelationType.RecentContacts:
                Refill(RecentContactCache, players);
                // Needs the new contacts, hence after Refill.
                ChatManagerNew.Instance.ForgetUnreadOfOthers(RecentContactCache);
                RedrawSocialWindow();
                break;
            case RelationType.BlankList:
                Refill(BlackListCache, players);
                // The callback for applications carries the black list too; the window compares
                // the table with the one it shows.
                DelegateManager.UpdateApplyList?.Invoke(BlackListCache);
                break;
        }
    }

    [MessageHandler]
    public void OnResRelationListUpdate(ResRelationListUpdateMessage message)
    {
        if (message.type == RelationType.Team) UpdateTeamMembers(message);
        if (message.type != RelationType.Friend) return;

        // The result flag picks one half of the message: true applies the updates, false removes
        // the ids in delIDs.
        foreach (com.proto.RelationObject update in message.result ? message.reObjs : [])
        {
            // A friend is often a recent contact, too, and has a record in each list.
            RecentContactCache.GetValueOrDefault(update.id)?.Take(update);
            // Take brings neither name nor level, so a player who is not in the table is skipped
            // rather than added.
            if (!FriendCache.TryGetValue(update.id, out RelationObject? friend)) continue;

            friend.Take(update);
        }

        foreach (long id in message.result ? [] : message.delIDs) FriendCache.Remove(id);
        AnnounceFriends();
    }

    /// <param name="updateIntimacy">Tells the player when the new record has a higher level of friendship
    /// than the one it replaces.</param>
    public static void AddRelation(RelationTable cacheTarget, RelationObject reObj, bool updateIntimacy)
    {
        if (updateIntimacy && cacheTarget.TryGetValue(reObj.id, out RelationObject? known))
        {
            // Levels are compared, not points: if the points rise but both records give level 3,
            // nothing is shown; from 3 to 4 the notice names 4. A friend without an old record
            // gets no notice.
            int level = FriendTemplateData.GetFriendTemplateLevel(reObj.intimacy);
            if (level > FriendTemplateData.GetFriendTemplateLevel(known.intimacy))
            {
                SocialText.FriendshipGrew.Toast(Markup.Escape(reObj.name), level);
            }
        }

        // An id that is listed twice keeps its first place but takes the later record.
        cacheTarget[reObj.id] = reObj;
    }

    private static void Refill(RelationTable table, List<RelationObject> players)
    {
        table.Clear();
        foreach (RelationObject player in players) AddRelation(table, player, updateIntimacy: false);
    }

    private static void FileApplication(RelationTable applications, PlayerSnap sender, SocialText notice)
    {
        // A repeated application keeps the first record, yet the notice and the callback come
        // again.
        applications.TryAdd(sender.id, RelationObject.From(sender));
        notice.Toast(Markup.Escape(sender.name));
        DelegateManager.UpdateApplyList?.Invoke(applications);
    }

    private static void AnnounceFriends()
    {
        RedrawSocialWindow();
        DelegateManager.UpdateRelationList?.Invoke(true);
    }

    private static void RedrawSocialWindow()
    {
        // A hidden window is skipped, as its Show draws it anew.
        if (UISocial.Instance is { Object.ActiveInHierarchy: true } social) social.UpdateFriendEnemyUI();
    }

    [Clears]
    private void ForgetRelations()
    {
        foreach (RelationTable table in (RelationTable[])[
            FriendCache, EnemyCache, BlackListCache, RecentContactCache, friendApplyList, enemyApplyList,
        ])
        {
            table.Clear();
        }
    }
}
