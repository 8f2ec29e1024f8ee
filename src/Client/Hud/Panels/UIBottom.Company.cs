/*
 * Keeps the mark on the social button in step with unread whispers and friend requests, and shows
 * the buttons of waiting invitations. UIBottom.Init calls BindCompany, which reads the invitations
 * once; UIBottom.Open calls OpenCompany, which hooks both delegates. Their handlers end in
 * ShowWhoWaits, which reads the unread count back from the label's text, so that label is also the
 * stored state.
 */
namespace Kel;

// Who wants something of the player: unread whispers, would-be friends, invitations.
public sealed partial class UIBottom
{
    private const string Invitations = "BottomMain/TableBottom";
    private const int FriendRequestDot = 260;

    private SceneObject chatObj => field ??= Find("funcBtn/socialBtn");
    private SceneObject tipsObj => field ??= Find("funcBtn/socialBtn/tips");
    private Label chatNumLabel => field ??= Find<Label>("funcBtn/socialBtn/tips/num");
    private SceneObject addFriendSprite => field ??= Find("funcBtn/socialBtn/tips/addSprite");
    private TweenAlpha chatBtnTweenAlpha => field ??= Find<TweenAlpha>("funcBtn/socialBtn");
    private Label labJoinTeamNum => field ??= Find<Label>($"{Invitations}/btn_TeamRequest/Label_Num");

    /// <param name="unread">The count for each sender; null if only the requests of would-be friends have
    /// changed.</param>
    public void UpdateChatTips(Dictionary<long, int>? unread)
    {
        // Counts senders, not messages: three whispers from one player and one from another give
        // 2.
        if (unread is not null) chatNumLabel.Text = NumberTexts.Plain(unread.Count);
        ShowWhoWaits();
    }

    public void SetChatNumLabelVis(bool show) => chatNumLabel.SetActiveScale(show);

    public void ShowTeamQuest() => labJoinTeamNum.Text = "";

    private void BindCompany()
    {
        int teams = DataManager.Instance.teamInvite.Count;
        Find($"{Invitations}/btn_tradeInvite").SetActiveScale(DataManager.Instance.waitInviteInfos.Count > 0);
        Find($"{Invitations}/btn_TeamInvite").SetActiveScale(teams > 0);
        // The number appears from two invitations on; a single one is told by the button alone.
        Find<Label>($"{Invitations}/btn_TeamInvite/Label_Num").Text = teams > 1 ? NumberTexts.Plain(teams) : "";
    }

    private void OpenCompany()
    {
        DelegateManager.OnPrivateUnReadChange = UpdateChatTips;
        // Removing before adding keeps one subscription however often the panel is opened.
        DelegateManager.UpdateRelationList -= ListApplyMessage;
        DelegateManager.UpdateRelationList += ListApplyMessage;
        UpdateChatTips(ChatManagerNew.Instance.unReadDic);
    }

    private void ListApplyMessage(bool changed) => ShowWhoWaits();

    // A would-be friend's mark hides the number of unread whispers, until he has his answer.
    private void ShowWhoWaits()
    {
        GameObjectManager registry = GameObjectManager.Instance;
        bool hasRequest = registry.redPointDataCache.GetValueOrDefault(FriendRequestDot) || registry.friendApplyList.Count > 0;
        // With two unread senders and a request, the mark shows without its number; once the
        // request is gone, the 2 returns, since the label kept its text.
        ShowTips(hasRequest || chatNumLabel.Text != "0", withNumber: !hasRequest);
        addFriendSprite.SetActiveScale(hasRequest);
    }

    private void ShowTips(bool show, bool withNumber)
    {
        tipsObj.SetActiveScale(show);
        SetChatNumLabelVis(show && withNumber);
        chatBtnTweenAlpha.Enabled = show;
        // The tween may stop halfway through a fade, so the button gets its full opacity back.
        if (!show) chatObj.Get<Widget>()!.Alpha = 1;
    }
}
