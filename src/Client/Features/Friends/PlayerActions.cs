namespace Kel;

/// <summary>What the menus can do with another player, beyond a plain interaction.</summary>
internal static class PlayerActions
{
    public static void OpenMenu(RelationObject player, EOpenBtnListType type)
    {
        UIManager.Instance.openUIPos = new Vector3(Touch.Position, 0);
        UIManager.Instance.OpenSocialBtnListUI(player, Touch.Position.X, Touch.Position.Y, 0, type);
    }

    /// <param name="purpose">The details open the common menu at the pointer; for any other type, the
    /// player's character.</param>
    public static void AskDetails(RelationObject player, EOpenBtnListType purpose)
    {
        UIManager.Instance.openUIPos = new Vector3(Touch.Position, 0);
        UIManager.Instance.openTipsType = purpose;
        MsgManager.Instance.ReqSelectPlayerAttributeMessage(player.id, player.server);
    }

    public static void TalkTo(RelationObject player)
    {
        player.chatTime = GameApp.ServerTime;
        UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_Social, player);
    }

    /// <summary>A record from a chat line knows no intimacy; that of the friend list does.</summary>
    public static void GiveFlowers(RelationObject player) =>
        UIManager.Instance.OpenWindow(
            UI_ID_ENUM.UI_SocialPresentFlowers, GameObjectManager.Instance.FriendCache.GetValueOrDefault(player.id, player));

    public static void InviteIntoTeam(RelationObject player)
    {
        if (player.teamId != 0) SocialText.InATeamAlready.Toast();
        else TeamManagerNew.Instance.OnReqClickInteractMessage(player.id);
    }

    /// <summary>It wipes out the intimacy on both sides, so whoever has any is asked first.</summary>
    public static void EndFriendship(RelationObject player, Action end)
    {
        if (GameObjectManager.Instance.FriendCache.GetValueOrDefault(player.id) is { intimacy: > 0 and var intimacy })
            WindowMessageTips.Confirm(SocialText.AskToPart.Format(Markup.Escape(player.name), intimacy), end);
        else end();
    }

    public static void AskToBlock(RelationObject player) =>
        WindowMessageTips.Confirm(SocialText.AskBlock.Format(Markup.Escape(player.name)), () =>
        {
            BlockedSenders.Add(player.id);
            SocialText.Blocked.Toast();
        });
}
