/*
 * Offers actions on one friend or enemy in a panel that is shown and hidden. Init ties readiness
 * questions to some buttons, SetData stores the player, shows the panel and picks the button list
 * by kind, and _OnClick hides the panel and runs the action. The stored player links the three, so
 * before SetData a click does no more than hide the panel.
 */
using com.proto;

namespace Kel;

/// <summary>A small panel with what can be done about one friend or enemy.</summary>
public sealed class UISocialItemTips : UIController
{
    /// <summary>
    /// These strings are also the child names under Box/Grid and the cases in _OnClick, and some
    /// are used in Init, so a rename has to reach all those places.
    /// </summary>
    private static readonly string[] ForFriends =
        ["checkDetail", "privateChat", "presentGift", "deleteFriend", "guildInvite", "teamInvite", "addEnemy", "addBlackList", "sendMail"];

    private static readonly string[] ForEnemies = ["checkDetail", "enemyTrace", "deleteEnemy", "sendMail"];

    private RelationObject? playerData;

    public override bool Init()
    {
        Offer("deleteFriend", PlayerActions.Parting);
        Offer("addEnemy", PlayerActions.Parting);
        Offer("addBlackList", PlayerActions.Parting);
        Offer("presentGift", PlayerActions.GivingFlowers);
        Offer("guildInvite", PlayerActions.InvitingIntoGuild);
        Offer("teamInvite", PlayerActions.InvitingIntoTeam);
        return base.Init();

        // The player is looked up when the question is asked, so it follows SetData. Before the
        // first SetData there is nobody to judge and the button counts as ready.
        void Offer(string button, Func<RelationObject, Readiness> question) =>
            Find($"Box/Grid/{button}").Offer(() => playerData is null ? Readiness.Ready : question(playerData));
    }

    public void SetData(RelationObject player, RelationType kind)
    {
        playerData = player;
        Show();
        new PlayerFace(Find("Box/Head")).Show(player);
        Find<Label>("Box/Name").Text = player.name;
        // A kind other than Friend or Enemy gets an empty list: the panel then shows a face and a
        // name without buttons.
        string[] buttons = kind switch { RelationType.Friend => ForFriends, RelationType.Enemy => ForEnemies, _ => [] };
        UISocialBtnList.ShowButtons(Find<GridLayout>("Box/Grid"), Find<Sprite>("Box/Frame"), buttons);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        Hide();
        if (playerData is not { } player) return;

        GameObjectManager registry = GameObjectManager.Instance;
        switch (name)
        {
            case "deleteFriend": registry.InteractWith(player.id, InteractType.DelFriend, player.id); break;
            case "deleteEnemy": registry.InteractWith(player.id, InteractType.DelEnemy, player.id); break;
            case "addEnemy": registry.InteractWith(player.id, InteractType.AddEnemy); break;
            case "addBlackList": registry.InteractWith(player.id, InteractType.AddBlankList); break;
            case "enemyTrace": Trace(player); break;
            case "checkDetail": PlayerActions.AskDetails(player, EOpenBtnListType.EOBLT_Enemy); break;
            case "privateChat": PlayerActions.TalkTo(player); break;
            case "presentGift": PlayerActions.GiveFlowers(player); break;
            case "teamInvite": TeamManagerNew.Instance.OnReqClickInteractMessage(player.id); break;
            case "guildInvite": MsgManager.Instance.ReqUnionBaseMessage(UnionBase.INVITE, player.name); break;
            case "sendMail": UIManager.Instance.OpenWindow(UI_ID_ENUM.UIMail, player.name); break;
        }
    }

    private static void Trace(RelationObject enemy)
    {
        UIManager.Instance.ClearTheWay();
        // The callback fills in the request: the target is named by the enemy's id, with ToPlayer
        // as the type.
        MsgManager.Instance.SendTransmitMessage(request =>
        {
            request.type = TransmitType.ToPlayer;
            request.tiId = enemy.id;
        });
    }
}
