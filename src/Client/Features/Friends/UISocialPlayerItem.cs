/*
 * Draws one player's row and turns clicks on it into actions. SetData stores the player and the
 * list type, fills in the widgets that the row has and decides which buttons show; Update then
 * keeps the unread mark current. _OnClick handles the row's own buttons and passes other names to
 * UISocial, while OnHeadClick picks a menu by list type and presence.
 */
using com.proto;
using static Kel.EPlayerItemType;

namespace Kel;

/// <summary>One player in a list of the friends' window. It skips the widgets that its list's template lacks.</summary>
public sealed class UISocialPlayerItem : UIController, IStandsFor
{
    private EPlayerItemType itemType;
    private PlayerFace Face => field ??= new PlayerFace(Find("headIcon"));
    private SceneObject? msgTipsLabel;

    public RelationObject? playerData { get; private set; }

    long IStandsFor.Subject => playerData?.id ?? 0;

    public override bool Init()
    {
        msgTipsLabel = Object.Find("Unread");
        return base.Init();
    }

    public void SetData(RelationObject player, EPlayerItemType type, bool isChosen)
    {
        // Init may not have run yet for a new row, and it finds the msgTipsLabel that Update uses
        // below.
        TryInit();
        playerData = player;
        itemType = type;
        // An offline player with a logoutTime of 0 is drawn like an online one: neither grey nor
        // marked Offline.
        bool looksAway = !player.isOnline && player.logoutTime != 0;
        bool isFriend = GameObjectManager.Instance.FriendCache.ContainsKey(player.id);
        Face.Show(player, grey: looksAway);
        WriteIfThere("Name", player.name);
        WriteIfThere("Offline", looksAway ? SocialText.Offline.Format() : "");
        WriteIfThere("Zone", GameApp.Instance.GetZoneName((uint)player.server) + GameApp.Instance.GetServerName((uint)player.server));
        WriteIfThere("Fight", NumberTexts.Plain(player.fight));
        WriteIfThere(
            "IntimacyBtn/Label", NumberTexts.Plain(FriendTemplateData.GetFriendTemplateLevel(player.intimacy)));
        // Unlike the optional widgets around it, Select is used without a null check, so a
        // template must have it.
        Find("Select").SetActive(isChosen);
        Object.Find("Addbtn")?.SetActive(!isFriend && type != EPIT_ENEMY);
        Object.Find("IntimacyBtn")?.SetActive(isFriend && type == EPIT_FRIEND);
        Object.Find("Btn_More")?.SetActive(type == EPIT_ENEMY);
        Update();
    }

    // A word from somebody else arrives without any news of the lists.
    public override void Update() =>
        msgTipsLabel?.SetActive(playerData is not null && ChatManagerNew.Instance.unReadDic.ContainsKey(playerData.id));

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (playerData is not { } player) return;

        switch (name)
        {
            case "Addbtn": GameObjectManager.Instance.InteractWith(player.id, InteractType.AddFriend); break;
            case "IntimacyBtn": UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_SocialIntimacies, player.intimacy); break;
            case "Btn_More": UISocial.Instance!.ItemTips.SetData(player, RelationType.Enemy); break;
            case "headIcon": OnHeadClick(player); break;
            default: UISocial.Instance!._OnClick(name, Object); break;
        }
    }

    private void OnHeadClick(RelationObject player)
    {
        // For recent contacts, being online leads to the menu and being offline to AskDetails; for
        // enemies it is the reverse. Friends get the menu either way, and other types get nothing.
        switch (itemType, player.isOnline)
        {
            case (EPIT_FRIEND, _) or (RecentContact, true):
                PlayerActions.OpenMenu(player, EOpenBtnListType.EOBLT_Friend);
                break;
            case (RecentContact, false): PlayerActions.AskDetails(player, EOpenBtnListType.EOBLT_Common); break;
            case (EPIT_ENEMY, false): PlayerActions.OpenMenu(player, EOpenBtnListType.EOBLT_Enemy); break;
            case (EPIT_ENEMY, true): PlayerActions.AskDetails(player, EOpenBtnListType.EOBLT_Enemy); break;
        }
    }

    /// <summary>
    /// A missing path is skipped, but an object found there without a Label throws.
    /// </summary>
    private void WriteIfThere(string path, string text) => Object.Find(path)?.Get<Label>()!.Text = text;
}
