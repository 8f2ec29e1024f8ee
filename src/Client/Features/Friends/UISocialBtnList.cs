/*
 * Opens a small menu near the tapped point and carries out the chosen action on one player. Open
 * reads the player, the tap position and the menu type from GameObjectManager and UIManager, not
 * from its arguments, so these must be set beforehand. ButtonsFor picks button names for the type,
 * and ShowButtons, which UISocialItemTips shares, displays them and sizes the frame. _OnClick
 * closes the menu and then matches the same names to actions.
 */
using com.proto;
using static Kel.EOpenBtnListType;

namespace Kel;

/// <summary>The menu of what can be done with another player. It closes on every click.</summary>
public sealed class UISocialBtnList : Window
{
    private const string View = "Button_checkAtt";
    private const string Talk = "Button_privateChat";
    private const string AddFriend = "Button_friend";
    private const string DeleteFriend = "deleteFriend";
    private const string Flowers = "Button_flower";
    private const string InviteToTeam = "Button_team";
    private const string ApplyToTeam = "Button_teamApply";
    private const string MakeLeader = "setTeamLeader";
    private const string InviteToGuild = "Button_ivateJoinFaction";
    private const string ApplyToGuild = "Button_applyJoinFaction";
    private const string Block = "shieldingchat";
    private const string AddEnemy = "Button_enemy";
    private const string DeleteEnemy = "deleteEnemy";
    private const string AddToBlackList = "Button_addBlack";
    private const float HeightWithoutButtons = 104;

    private static readonly Vector2 FromPointer = new(131, 148);
    private static readonly Vector2 Reach = new(508, 130);

    private SceneObject Box => field ??= Find("Box");
    private Sprite Frame => field ??= Find<Sprite>("Box/Frame");
    private PlayerFace Face => field ??= new PlayerFace(Find("Box/Head"));
    private Label playerNameLabel => field ??= Find<Label>("Box/Name");
    private GridLayout btnGrid => field ??= Find<GridLayout>("Box/Grid");
    private RelationObject _other = new();

    // Set when the menu is about a player whose details the server has sent.
    private RoleObject? playerData;

    public override bool Init()
    {
        Offer(AddFriend, PlayerActions.Befriending);
        Offer(DeleteFriend, PlayerActions.Parting);
        Offer(AddToBlackList, PlayerActions.Parting);
        Offer(Flowers, PlayerActions.GivingFlowers);
        Offer(InviteToTeam, PlayerActions.InvitingIntoTeam);
        Offer(InviteToGuild, PlayerActions.InvitingIntoGuild);
        Offer(ApplyToGuild, PlayerActions.ApplyingToGuild);
        return base.Init();

        // The lambda reads _other when the question is asked, not when Init runs, so one
        // registration serves whichever player the menu shows later.
        void Offer(string button, Func<RelationObject, Readiness> question) => btnGrid.Find(button).Offer(() => question(_other));
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        GameObjectManager registry = GameObjectManager.Instance;
        // isRalation chooses the source: true takes the relation record and leaves playerData
        // null, false takes the server's details. If those details are missing, the relation
        // record is used, and failing that an empty one.
        playerData = registry.isRalation ? null : registry.playerData;
        _other = playerData is not null
            ? RelationObject.From(playerData)
            : registry.relatPlayerData ?? new RelationObject();
        Face.Show(_other);
        playerNameLabel.Text = _other.name;

        Vector3 tap = registry.curPosition;
        // Shifts the box sideways towards x = 0 and lowers y: a tap at (200, 100) gives (69, -48),
        // one at (-200, 100) gives (-69, -48).
        var place = new Vector2(tap.X > 0 ? tap.X - FromPointer.X : tap.X + FromPointer.X, tap.Y - FromPointer.Y);
        // Half of the extra screen size goes to either side: on a screen 100 units wider than the
        // design, the limit for x grows from 508 to 558.
        Vector2 reach = Reach + (Screen.Size - Screen.DesignSize) / 2;
        Box.LocalPosition = new Vector3(Vector2.Clamp(place, -reach, reach), 0);
        ShowCurTypeBtn(UIManager.Instance.openType);
    }

    public void ShowCurTypeBtn(EOpenBtnListType type) => ShowButtons(btnGrid, Frame, ButtonsFor(type));

    /// <summary>Shows the buttons of these names, and ends the frame below them.</summary>
    internal static void ShowButtons(GridLayout grid, Sprite frame, string[] names)
    {
        // A name without a matching child shows nothing but still counts towards the height below,
        // so the lists must match the grid's children.
        foreach (SceneObject button in grid.Object.Children) button.SetActive(names.Contains(button.Name));
        grid.Arrange();
        // Rounds the number of lines up: with 3 per line, 8 names give (8 + 2) / 3 = 3 lines, and
        // no names give 2 / 3 = 0, leaving the bare 104.
        frame.Height = HeightWithoutButtons + (names.Length + grid.PerLine - 1) / grid.PerLine * grid.CellHeight;
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        Close(showLastWindow: false);
        GameObjectManager registry = GameObjectManager.Instance;

        // The menu may be about somebody else by the time that a question is answered.
        RelationObject other = _other;
        // Taken now for the same reason, since Open may replace playerData before the question is
        // answered. DelFriend alone sends it.
        long account = playerData?.ID ?? other.userId;
        switch (name)
        {
            case View when playerData is not null: UIManager.Instance.OpenCharacterUI(playerData); break;
            case View: PlayerActions.AskDetails(_other, EOBLT_Friend); break;
            case Talk: PlayerActions.TalkTo(_other); break;
            case AddFriend when _other.id != 0: registry.InteractWith(_other.id, InteractType.AddFriend); break;
            case DeleteFriend:
                PlayerActions.EndFriendship(other, () => registry.InteractWith(other.id, InteractType.DelFriend, account));
                break;
            case Flowers: PlayerActions.GiveFlowers(_other); break;
            case InviteToTeam: TeamManagerNew.Instance.OnReqClickInteractMessage(_other.id); break;
            case ApplyToTeam: TeamManagerNew.Instance.OnReqClickOhterInteractMessage(_other.teamId); break;
            case MakeLeader: new ReqChangeRelationMessage { type = RelationType.Team, target = _other.id }.Send(); break;
            case Block: PlayerActions.AskToBlock(_other); break;
            case AddEnemy when UIManager.Instance.SelectObject is not null:
                registry.InteractWith(_other.id, InteractType.AddEnemy);
                break;
            case DeleteEnemy: registry.InteractWith(_other.id, InteractType.DelEnemy, _other.id); break;
            case AddToBlackList:
                PlayerActions.EndFriendship(other, () => registry.InteractWith(other.id, InteractType.AddBlankList));
                break;
            case InviteToGuild: MsgManager.Instance.ReqUnionBaseMessage(UnionBase.INVITE, _other.name); break;
            case ApplyToGuild when _other.guildId != 0:
                MsgManager.Instance.ReqJoinUnionMessage(_other.guildId, isJoin: true);
                break;
        }
    }

    /// <summary>
    /// Chooses names by menu type and by how the two players stand. Their order here has no effect,
    /// since ShowButtons just tests whether a name is contained.
    /// </summary>
    private string[] ButtonsFor(EOpenBtnListType type)
    {
        UserTeamInfo? team = TeamManagerNew.Instance.uti;
        string friendship = GameObjectManager.Instance.FriendCache.ContainsKey(_other.id) ? DeleteFriend : AddFriend;
        bool otherHasGuild = _other.guildId != 0 || _other.guildName != "";
        // Applying is offered when the other has a guild and the main player's UnionHeadName is
        // empty; otherwise the button invites.
        string guild = otherHasGuild && Player.MainPlayer.UnionHeadName == "" ? ApplyToGuild : InviteToGuild;
        // The first matching arm wins, so the narrower ones must stay above the general arm of
        // their type: the player's own entry in EOBLT_Common shows View alone, and a team leader
        // gets MakeLeader for an online player in a team before plain EOBLT_Team is tried. An
        // unlisted type shows no buttons.
        return type switch
        {
            EOBLT_Common when _other.id == Player.MainPlayer.ID => [View],
            EOBLT_Common => [_other.teamId != 0 && team is null ? ApplyToTeam : InviteToTeam, View, AddFriend, Talk, guild],
            EOBLT_Friend => [View, friendship, Flowers, Talk, InviteToTeam, Block, AddToBlackList, guild],
            EOBLT_Enemy => [View, DeleteEnemy],
            EOBLT_Rank => [View, InviteToTeam, ApplyToGuild, AddFriend],
            EOBLT_Team when team is { isLeader: true } && _other is { teamId: not 0, isOnline: true } =>
                [View, Talk, friendship, MakeLeader],
            EOBLT_Team => [View, Talk, friendship],
            EOBLT_Recent => [InviteToTeam, View, AddFriend, Talk],
            _ => [],
        };
    }
}
