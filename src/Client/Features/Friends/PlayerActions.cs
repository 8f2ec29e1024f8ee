using com.proto;

namespace Kel;

/// <summary>What the menus can do with another player, beyond a plain interaction, and whether the server would do it.</summary>
internal static class PlayerActions
{
    public static Readiness Befriending(RelationObject player) => Readiness.When(!IsFriend(player), SocialText.FriendsAlready);

    public static Readiness GivingFlowers(RelationObject player) => Readiness.When(IsFriend(player), SocialText.FlowersAreForFriends);

    /// <summary>Also stands against enmity and the black list, which end a friendship.</summary>
    public static Readiness Parting(RelationObject player) =>
        Readiness.When(player.id != MarriageWidgets.PartnerId, SocialText.SpouseStaysFriend);

    public static Readiness InvitingIntoTeam(RelationObject player) => Presence(player)
        .Then(Readiness.When(TeamManagerNew.Instance.GetTeamMemberById(player.id) is null, TeamText.MemberAlready))
        .Then(Readiness.When(player.teamId == 0, SocialText.InATeamAlready))
        .Then(TeamManagerNew.Inviting);

    public static Readiness InvitingIntoGuild(RelationObject player) => Presence(player)
        .Then(Readiness.When(Player.MainPlayer.GuildID != 0, GuildText.NotInGuild))
        .Then(Readiness.When((UnionPost)Player.MainPlayer.UnionBaseInfo.job <= UnionPost.UNIONELDER, GuildText.NoRight))
        .Then(Readiness.When(player.guildId == 0, GuildText.OtherHasGuild));

    public static Readiness ApplyingToGuild(RelationObject player) => Readiness.When(Player.MainPlayer.GuildID == 0, GuildText.InGuildAlready)
        .Then(Readiness.When(player.guildId != 0, GuildText.OtherHasNoGuild));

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

    public static void GiveFlowers(RelationObject player) => UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_SocialPresentFlowers, player);

    /// <summary>It wipes out the intimacy on both sides, so whoever has any is asked first.</summary>
    public static void EndFriendship(RelationObject player, Action end)
    {
        if (GameObjectManager.Instance.FriendCache.GetValueOrDefault(player.id) is { intimacy: > 0 and var intimacy })
            WindowMessageTips.ConfirmFinal(SocialText.AskToPart.Format(Markup.Escape(player.name), intimacy), end);
        else end();
    }

    public static void AskToBlock(RelationObject player) =>
        WindowMessageTips.Confirm(SocialText.AskBlock.Format(Markup.Escape(player.name)), () =>
        {
            BlockedSenders.Add(player.id);
            SocialText.Blocked.Toast();
        });

    private static bool IsFriend(RelationObject player) => GameObjectManager.Instance.FriendCache.ContainsKey(player.id);

    /// <summary>Of others than friends it isn't known.</summary>
    private static Readiness Presence(RelationObject player) =>
        Readiness.When(GameObjectManager.Instance.FriendCache.GetValueOrDefault(player.id) is not { isOnline: false }, SocialText.NotOnline);
}
