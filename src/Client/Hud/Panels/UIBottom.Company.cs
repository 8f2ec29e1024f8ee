namespace Kel;

// Who wants something of the player: unread whispers, would-be friends, invitations.
public sealed partial class UIBottom
{
    private const string Invitations = "BottomMain/TableBottom";
    private const int FriendRequestDot = 260;

    private SceneObject chatObj = null!; // bound in Init
    private SceneObject tipsObj = null!;
    private Label chatNumLabel = null!;
    private SceneObject addFriendSprite = null!;
    private TweenAlpha chatBtnTweenAlpha = null!;
    private Label labJoinTeamNum = null!;

    /// <param name="unread">The count for each sender; null if only the requests of would-be friends have changed.</param>
    public void UpdateChatTips(Dictionary<long, int>? unread)
    {
        bool hasRequest = GameObjectManager.Instance.redPointDataCache.GetValueOrDefault(FriendRequestDot);
        if (unread is not null) chatNumLabel.Text = NumberTexts.Plain(unread.Count);
        if (hasRequest) ShowTips(true, withNumber: false);
        else if (unread is not null) ShowTips(unread.Count > 0, withNumber: true);
        else if (addFriendSprite.IsActiveSelf()) ShowTips(chatNumLabel.Text != "0", withNumber: true);
        addFriendSprite.SetActiveScale(hasRequest);
    }

    public void SetChatNumLabelVis(bool show) => chatNumLabel.SetActiveScale(show);

    public void ShowTeamQuest() => labJoinTeamNum.Text = "";

    private void BindCompany()
    {
        chatObj = Find("funcBtn/socialBtn");
        chatBtnTweenAlpha = Find<TweenAlpha>("funcBtn/socialBtn");
        tipsObj = Find("funcBtn/socialBtn/tips");
        chatNumLabel = Find<Label>("funcBtn/socialBtn/tips/num");
        addFriendSprite = Find("funcBtn/socialBtn/tips/addSprite");
        labJoinTeamNum = Find<Label>($"{Invitations}/btn_TeamRequest/Label_Num");

        int teams = DataManager.Instance.teamInvite.Count;
        Find($"{Invitations}/btn_tradeInvite").SetActiveScale(DataManager.Instance.waitInviteInfos.Count > 0);
        Find($"{Invitations}/btn_TeamInvite").SetActiveScale(teams > 0);
        Find<Label>($"{Invitations}/btn_TeamInvite/Label_Num").Text = teams > 1 ? NumberTexts.Plain(teams) : "";
        Find<TableLayout>(Invitations).Arrange();
    }

    private void OpenCompany()
    {
        DelegateManager.OnPrivateUnReadChange = UpdateChatTips;
        DelegateManager.UpdateRelationList -= ListApplyMessage;
        DelegateManager.UpdateRelationList += ListApplyMessage;
        UpdateChatTips(ChatManagerNew.Instance.unReadDic);
    }

    // Unread whispers keep their tip, whatever becomes of the list of applications.
    private void ListApplyMessage(bool changed)
    {
        bool hasUnread = chatNumLabel.Text != "0";
        ShowTips(hasUnread || GameObjectManager.Instance.friendApplyList.Count > 0, withNumber: hasUnread);
        addFriendSprite.SetActiveScale(!hasUnread);
    }

    private void ShowTips(bool show, bool withNumber)
    {
        tipsObj.SetActiveScale(show);
        SetChatNumLabelVis(show && withNumber);
        chatBtnTweenAlpha.Enabled = show;
        if (!show) chatObj.Get<Widget>()!.Alpha = 1;
    }
}
