/*
 * Lists the guild's members and lets the player act on them in a pop-up. Show asks for the list,
 * and the answer runs SetMemberList, which sorts it, fills MemberInfoDir and draws the rows. A
 * click on a row goes to ShowPopPostOperation, which keeps the id in SelectedMemberId for the
 * pop-up's buttons. Giving a post and expelling check the rights again and then only send a
 * request; the rows change when the answer leads to a new AskMembers. Posts compare by number, the
 * lower value being the higher post.
 */
using com.proto;

namespace Kel;

/// <summary>The page of the members: posts, expelling, leaving and dissolving.</summary>
public sealed class UIClansmanMember : UIController
{
    private const int Expelled = 2;
    private const string Expel = "Btn_ZCZM";

    /// <summary>
    /// The keys are the names of the buttons under PopPost/Box/Buttons. The same table serves the
    /// click in _OnClick and the offers in ShowPopPostOperation, so a post added here needs a
    /// button of that name.
    /// </summary>
    private static readonly Dictionary<string, UnionPost> PostButtons = new()
    {
        ["Btn_SWZL"] = UnionPost.UNIONELDER,
        ["Btn_SWFZZ"] = UnionPost.UNIONPROBADGE,
        ["Btn_CWZZ"] = UnionPost.UNIONBADGE,
        ["Btn_JWZMCY"] = UnionPost.UNIONMEMBER,
    };

    /// <summary>
    /// Only the members on show. While offline members are hidden, Subordinate does not find them
    /// and so refuses to act on them.
    /// </summary>
    private readonly Dictionary<long, UnionMember> MemberInfoDir = [];
    private SceneObject PopPostOperation => field ??= Find("PopPost");
    private RecyclingList MemberListGrid => field ??= Find<RecyclingList>("Body/Scroll/List");
    private Toggle DisplayOfflineFlag => field ??= Find<Toggle>("Body/Btn_Filter");
    /// <summary>
    /// Zero while the pop-up is hidden.
    /// </summary>
    private long SelectedMemberId;

    private static ClansmanManager Clan => ClansmanManager.Instance;

    protected override bool HearsWhileOpen => true;

    public override void Show(params object?[] args)
    {
        base.Show(args);
        DisplayOfflineFlag.SetSilently(Clan.isDisplayOfflineMember);
        HidePopPostOperation();
        AskMembers();
        ShowWayOut();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            case "Btn_Filter": FilterMemberList(); break;
            case "Btn_GoAuditUI": DelegateManager.ClansmanSwitchUI?.Invoke(ClansmanUIType.AUDIT); break;
            case "Btn_ClosePostOperation" or "Sp_Mask": HidePopPostOperation(); break;
            case Expel: ExpelMember(SelectedMemberId); break;
            case "Btn_LeaveClansman": LeaveClansman(); break;
            case "Btn_DissolveClansman": DissolveClansman(); break;
            case "MemberItem" when obj.Row() is { } row: ShowPopPostOperation(row.ID); break;
            default:
                if (PostButtons.TryGetValue(name, out UnionPost post)) SetMemberPost(SelectedMemberId, post);
                break;
        }
    }

    [Hears(nameof(DelegateManager.OnMemberListMessage))]
    public void SetMemberList()
    {
        List<UnionMember> all = Clan.MemberList;
        // Higher posts come first, then by lastTime; OrderBy is stable, so equals keep the order
        // they came in. The result is copied to an array before the Clear below, because the lazy
        // query would otherwise read an emptied list.
        UnionMember[] sorted = [.. all.OrderBy(static member => member.member_post).ThenBy(static member => member.lastTime)];
        all.Clear();
        all.AddRange(sorted);

        List<UnionMember> shown = all.FindAll(static member => Clan.isDisplayOfflineMember || member.lastTime == ClansmanManager.Online);
        MemberInfoDir.Clear();
        foreach (UnionMember member in shown) MemberInfoDir[member.member_id] = member;
        MemberListGrid.Show(shown.Count, (row, index) => FillRow(row, index, shown[index]));
        // The empty mark and the summary count the whole guild, not the rows: of 30 members with 4
        // online, hiding the offline ones leaves 4 rows, while the summary still gets 4 and 30.
        Find("Body/Empty").SetActive(all.Count == 0);
        Object.Write(
            "Body/Summary", GuildText.OnlineCount.Format(all.Count(static member => member.lastTime == ClansmanManager.Online), all.Count));
    }

    /// <summary>
    /// Does nothing for the player's own row or for a member of the same or a higher post.
    /// </summary>
    public void ShowPopPostOperation(long memberId)
    {
        if (Subordinate(memberId) is not { } member) return;

        SelectedMemberId = memberId;
        PopPostOperation.Write("Box/Frame/Title", GuildText.PostOf.Format(Markup.Escape(member.member_name)));
        foreach ((string button, UnionPost post) in PostButtons)
        {
            // The member is looked up again whenever the condition runs, so a list that has
            // arrived since the pop-up opened counts. The right to give the post comes before the
            // question of a free seat.
            Find($"PopPost/Box/Buttons/{button}").Offer(
                () => Readiness.When(Subordinate(memberId) is { } chosen && MayGive(chosen, post), GuildText.NoRight)
                    .Then(Readiness.When(HasSeat(post), GuildText.PostFilled)));
        }

        Find($"PopPost/Box/Buttons/{Expel}").Allow(static () => Clan.MyInfo is { kick: true });
        PopPostOperation.SetActive(true);
    }

    public void HidePopPostOperation()
    {
        PopPostOperation.SetActive(false);
        SelectedMemberId = 0;
    }

    /// <summary>
    /// The id is a parameter that Send captures, so a confirmation answered later still concerns
    /// the member it named, whatever SelectedMemberId holds by then.
    /// </summary>
    public void SetMemberPost(long memberId, UnionPost post)
    {
        // A member from Subordinate also proves that MyInfo is not null, as a comparison with null
        // is false. MayGive relies on that, so the order of the two tests matters.
        if (Subordinate(memberId) is not { } member || !MayGive(member, post)) return;

        // Giving this post hands over the player's own, so it is asked first; other posts are sent
        // at once.
        if (post == UnionPost.UNIONBADGE)
            WindowMessageTips.ConfirmFinal(GuildText.AskHandOver.Format(Markup.Escape(member.member_name)), Send);
        else Send();

        void Send()
        {
            MsgManager.Instance.ReqPostUpOrDownMessage(memberId, post);
            HidePopPostOperation();
        }
    }

    public void ExpelMember(long memberId)
    {
        // Here too Subordinate comes first, so that MyInfo can be read without a null check.
        if (Subordinate(memberId) is not { } member || !Clan.MyInfo!.kick) return;

        WindowMessageTips.Confirm(GuildText.AskExpel.Format(Markup.Escape(member.member_name)), () =>
        {
            MsgManager.Instance.ReqExitUnionMessage(memberId);
            HidePopPostOperation();
        });
    }

    /// <summary>
    /// The id 0 stands for the player's own leaving; ExpelMember sends the same request with a
    /// member's id.
    /// </summary>
    public void LeaveClansman() => WindowMessageTips.Confirm(
        GuildText.AskLeave.Format(Markup.Escape(Clan.MyUnionInfo?.unionName ?? "")),
        static () => MsgManager.Instance.ReqExitUnionMessage(0));

    public void DissolveClansman() =>
        WindowMessageTips.ConfirmFinal(
            GuildText.AskDissolve.Format(), static () => MsgManager.Instance.ReqUnionBaseMessage(UnionBase.DISSOLVEUNION));

    /// <summary>
    /// The flag lives in the manager, so the choice outlasts this page. The rows are not filtered
    /// on the spot but when the answer to AskMembers runs SetMemberList.
    /// </summary>
    public void FilterMemberList()
    {
        Clan.isDisplayOfflineMember = !Clan.isDisplayOfflineMember;
        DisplayOfflineFlag.SetSilently(Clan.isDisplayOfflineMember);
        AskMembers();
    }

    private static void AskMembers() => MsgManager.Instance.ReqUnionBaseMessage(UnionBase.MEMBERLIST);

    /// <summary>
    /// Only the holder of UNIONBADGE may give it. Any other post needs the promotion right, has to
    /// differ from the member's present one and has to be strictly below the player's: an elder
    /// cannot make another elder, since equal posts fail the last test.
    /// </summary>
    private static bool MayGive(UnionMember member, UnionPost post) => post == UnionPost.UNIONBADGE
        ? Clan.MyInfo!.member_post == UnionPost.UNIONBADGE
        : Clan.MyInfo!.promotionPost && member.member_post != post && Clan.MyInfo.member_post < post;

    /// <summary>
    /// Counts over the whole guild, hidden offline members included. With 2 seats and 2 holders, 2
    /// &lt; 2 is false and the post is filled.
    /// </summary>
    private static bool HasSeat(UnionPost post)
    {
        int holders = 0;
        foreach (UnionMember member in Clan.MemberList) holders += member.member_post == post ? 1 : 0;
        return holders < GuildSeats.Of(post);
    }

    private static void FillRow(SceneObject row, int index, UnionMember member)
    {
        // The member_id goes with the row; a click on MemberItem reads it back as the row's ID.
        GuildWidgets.BeginRow(row, "MemberItem", index, member.member_id);
        GuildWidgets.ShowPerson(
            row, member.member_name, member.member_sex, member.vipLevel, member.member_level,
            member.member_job, member.member_fight, member.member_position);
        row.Write("Post", Helper.GetPostNameByUnionPost(member.member_post));
        row.Write(
            "Contribution", GuildText.PartOfWhole.Format(member.menber_dayContribute, member.member_historyContribute));
        row.Write("Away", Helper.DayAndHourDis(member.lastTime));
    }

    [Hears(nameof(DelegateManager.OnPostUpOrDownMessage))]
    private static void OnPostUpOrDownMessage(int result)
    {
        if (result != UIClansmanMain.Done) return;

        // The own record is asked for as well, because handing over the guild changes the player's
        // post, and with it the button that ShowWayOut offers.
        AskMembers();
        MsgManager.Instance.ReqUnionBaseMessage(UnionBase.MYUNION);
    }

    // The player's own leaving is the window's matter.
    [Hears(nameof(DelegateManager.OnExitUnionMessage))]
    private static void OnExitUnionMessage(int result)
    {
        if (result == Expelled) AskMembers();
    }

    /// <summary>Null unless it is listed, somebody else, and of a lower post than the player.</summary>
    private UnionMember? Subordinate(long id) =>
        id != Player.MainPlayer.ID && MemberInfoDir.GetValueOrDefault(id) is { } member && Clan.MyInfo?.member_post < member.member_post
            ? member
            : null;

    /// <summary>
    /// The holder of UNIONBADGE can only dissolve, the others can only leave. While MyInfo is null
    /// neither pattern matches and both buttons stay hidden, until the own record arrives and this
    /// runs again.
    /// </summary>
    [Hears(nameof(DelegateManager.OnMyUnionMessage))]
    private void ShowWayOut()
    {
        Find("Body/Btn_LeaveClansman").SetActive(Clan.MyInfo is { member_post: not UnionPost.UNIONBADGE });
        Find("Body/Btn_DissolveClansman").SetActive(Clan.MyInfo is { member_post: UnionPost.UNIONBADGE });
    }
}
