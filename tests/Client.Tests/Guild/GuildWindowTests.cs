/*
 * Tests the guild windows: members, audit, donations, leaving, recruiting links, manors and the
 * flag in the guild war. The constructor puts the player into guild 5. OpenOn then opens the main
 * window on a chosen page and feeds it the server's answers, and further answers go straight to
 * the handlers of Hub. The checks read the window and the requests sent. Reading Sent also uses
 * the requests up, so each check sees only those made since the last one, and the order of these
 * reads matters.
 */
using com.proto;
using static com.proto.UnionPost;

namespace Kel.Tests;

public sealed class GuildWindowTests : ChatTest
{
    public GuildWindowTests() => Me.SetUnionBaseInfo(new GuildBaseInfo { guildid = 5, name = "灯" });

    private static MsgManager Hub => MsgManager.Instance;

    [Fact]
    public void The_members_page_opens_by_itself_sorted_and_sends_only_what_the_rights_allow()
    {
        // No membership is sent yet, so the player has no rights when the list arrives.
        UIClansmanMain window = OpenOn(ClansmanUIType.MEMBER, me: null);
        Assert.Equal([UnionBase.MYUNION, UnionBase.PLAYERUNIONINFO, UnionBase.MEMBERLIST], Operations());
        Hub.ResMemberListMessage(new()
        {
            members = { Member(1, UNIONMEMBER, away: 0), Member(2, UNIONELDER), Member(3, UNIONMEMBER), Member(4, UNIONBADGE, away: 9) },
        });
        // Rank comes first, then presence: 4 leads although away, and among plain members 3, who
        // is online, stands before 1. A lastTime of 0 counts as away, which makes the summary 2 of
        // 4.
        Assert.Equal([4, 2, 3, 1], ClansmanManager.Instance.MemberList.Select(member => member.member_id));
        Assert.Equal("在线 2/4", TextOf(window, "Box/Member/Body/Summary"));

        var page = window.Find<UIClansmanMember>("Box/Member");
        page.ShowPopPostOperation(3);
        Assert.False(Shows(page, "PopPost"));

        Hub.ResMyUnionMessage(new() { unionEntity = new(), unionMember = new() { member_post = UNIONELDER, kick = true } });
        Assert.True(PlayerActions.InvitingIntoGuild(new RelationObject()).IsReady);
        // The right to expel does not open the menu for another elder. For the plain member 3 it
        // does open.
        page.ShowPopPostOperation(2);
        Assert.Equal((false, true), (Shows(page, "PopPost"), Shows(page, "Body/Btn_LeaveClansman")));

        page.ShowPopPostOperation(3);
        // The handler is called directly, so even a button that is not offered is tried. With only
        // the right to expel, none of the three may send a change of post.
        foreach (string button in new[] { "Btn_SWZL", "Btn_SWFZZ", "Btn_CWZZ" }) page._OnClick(button, null);
        Assert.Empty(Sent<ReqPostUpOrDownMessage>());
        Click(page, "PopPost/Box/Buttons/Btn_ZCZM");
        Press(Key.Enter);
        // Expelling uses the same request as leaving, with the id of the other player.
        Assert.Equal(3, Assert.Single(Sent<ReqExitUnionMessage>()).playerId);
    }

    [Fact]
    public void Without_the_right_the_audit_page_sends_nothing()
    {
        var page = OpenOn(ClansmanUIType.AUDIT, new UnionMember { member_post = UNIONMEMBER }).Find<UIClansmanAudit>("Box/Audit");
        Hub.ResUnionApplyListMessage(new() { applyInfo = { new ApplyInfo { playerId = 9 } } });
        SceneObject button = page.Find("Body/Scroll/List").Children.Single(row => row.IsShown).Find("Btn_agree")!;
        // Goes past the state of the button, so the handler itself has to check the right before
        // it sends.
        page._OnClick(button.Name, button);
        Assert.Empty(Sent<ReqAuditJoinUnionMessage>());
        Assert.False(PlayerActions.InvitingIntoGuild(new RelationObject()).IsReady);

        Hub.ResMyUnionMessage(new() { unionEntity = new(), unionMember = new() { check = true } });
        // IsOffered takes a path below the page, so the page's own path and the slash after it are
        // cut off.
        Assert.True(IsOffered(page, button.Path[(page.Object.Path.Length + 1)..]));
        page._OnClick(button.Name, button);
        Assert.Equal(9, Assert.Single(Sent<ReqAuditJoinUnionMessage>()).playerId);
    }

    [Fact]
    public void A_donation_row_sends_the_id_of_the_latest_list()
    {
        UIClansmanMain window = OpenOn(ClansmanUIType.NULL, new UnionMember());
        Hub.ResUnionActivityMessage(new() { activitys = { new() { type = ActivityType.UNIONDONATE, unionActivityId = 2 } } });
        Click(window, "Box/Info/Body/Welfare/Grid/WelfareItem_0");
        Assert.Single(Sent<ReqUnionClickActivityMessage>());
        AnswerWith(1);
        // The row was first filled with donation 1 and then with 8. The click must read the id at
        // that moment and not keep the one from the first filling.
        AnswerWith(8);
        Click(window, "Box/Info/PopConstruction/Box/Grid/Item/Btn_Construction");
        Assert.Equal("8", Sent<ReqUnionBaseMessage>()[^1].param1);

        // Another member's gift has filled the treasury, so that the next one brings less.
        Hub.ResMyUnionMessage(new() { unionEntity = new(), unionMember = new() });
        Assert.Single(Sent<ReqUnionClickActivityMessage>());

        // Whoever has been expelled over it is not refused as well.
        Hub.ResMyUnionMessage(new());
        Assert.Empty(Sent<ReqUnionClickActivityMessage>());

        // The answer for the open page comes after it has been closed.
        Click(window, "Box/Info/PopConstruction/Box/Frame/Btn_CloseConstruction");
        AnswerWith(8);
        Assert.False(Shows(window, "Box/Info/PopConstruction"));
        Hub.ResMyUnionMessage(new() { unionEntity = new(), unionMember = new() });
        Assert.Empty(Sent<ReqUnionClickActivityMessage>());

        static void AnswerWith(int donation) => Hub.ResUnionClickActivityMessage(new()
        {
            activityType = ActivityType.UNIONDONATE,
            donateNum = 1,
            datas = { new() { donateId = donation, donateName = 1240110 } },
        });
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Leaving_or_dissolving_forgets_the_guild_and_a_window_opened_twice_hears_it_once(bool dissolves)
    {
        UIClansmanMain window = OpenOn(ClansmanUIType.NULL, new UnionMember());
        // Opening twice must not subscribe twice, or the answer below would cause two
        // PLAYERUNIONINFO requests.
        window.Open();
        // Uses up the requests made by opening, so that the next read shows only what leaving
        // causes.
        Operations();
        if (dissolves) Hub.ResDissolveUnionMessage(new() { resultMsgId = 1 });
        else Hub.ResExitUnionMessage(new() { resultMsgId = 1 });
        Assert.Equal((0, ""), (Me.GuildID, Me.UnionHeadName));
        Assert.Equal([UnionBase.PLAYERUNIONINFO], Operations());

        Open<UIClansmanSkill>(UI_ID_ENUM.UIClansmanSkill);
        // An empty answer says that the player has joined no guild. The skill window closes, and
        // the main window falls back to the list of guilds without the info tab.
        Hub.ResPlayerUnionInfoMessage(new());
        Assert.False(UIManager.Instance.isActiveWindow(UI_ID_ENUM.UIClansmanSkill));
        Assert.Equal((ClansmanUIType.LIST, false), (window.currShowUi, Shows(window, "Box/Tabs/Btn_Info")));
        window.Close();
        Assert.Null(DelegateManager.OnUnionBaseMessage);
    }

    [Fact]
    public void A_recruiting_link_applies_only_for_a_player_without_a_guild_and_only_with_a_target()
    {
        // Three links and one request: the first comes while the player is still in guild 5, the
        // second has no id, and only the third, with id 8, passes both conditions.
        QuickLinks.UserQuickJump(2, """{"id":"6"}""");
        Me.SetUnionBaseInfo(null);
        QuickLinks.UserQuickJump(2, "{}");
        QuickLinks.UserQuickJump(2, """{"id":"8"}""");
        Assert.Equal([8], Sent<ReqJoinUnionMessage>().Select(request => request.unionId));
    }

    [Fact]
    public void A_refilled_manor_counts_down_to_its_new_end_only()
    {
        UIClansmanBattle window = Open<UIClansmanBattle>(UI_ID_ENUM.UIClansmanBattle, 0);
        // The same manor is sent with an end in 2 s and then in 6 s. At 4.5 s the first countdown
        // would have hidden the label, so it must have been replaced, and at 8.5 s the second one
        // is over as well.
        foreach (int seconds in new[] { 2, 6 })
        {
            Hub.ResUnionClickActivityMessage(new()
            {
                activityType = ActivityType.UNIONMANORWAR,
                unionManor = { new() { mapId = 1 }, new() { mapId = 665, activityEndTime = GameApp.ServerTime + seconds * 1000 } },
            });
        }

        Seconds(4.5f);
        Assert.True(Shows(window, "Box/Map/Land/BattleItem/Status/Remain"));
        Seconds(4);
        Assert.False(Shows(window, "Box/Map/Land/BattleItem/Status/Remain"));
    }

    [Fact]
    public void After_an_outage_the_window_of_the_manors_asks_for_them_again()
    {
        ClansmanManager.Instance.ManorWarLis = [new() { mapId = 665, rewards = 2 }];
        Open<UIClansmanBattle>(UI_ID_ENUM.UIClansmanBattle);
        // The list is already known, so opening the window asks for nothing. Resuming the game
        // makes that list stale, and the next opening requests it again.
        Assert.Empty(Sent<ReqUnionClickActivityMessage>());

        Hub.Raise(new GameResuming());
        Open<UIClansmanBattle>(UI_ID_ENUM.UIClansmanBattle);
        Assert.Equal(ActivityType.UNIONMANORWAR, Assert.Single(Sent<ReqUnionClickActivityMessage>()).activityType);
    }

    /// <summary>
    /// With timeEnd 0 the war goes on: a free flag (holder 0) is offered, one held by guild 5 is
    /// not, and automatic fighting continues in both cases. With timeEnd -1 the offer and the
    /// fighting both stop.
    /// </summary>
    [Theory]
    [InlineData(0, 0, true)]
    [InlineData(0, -1, false)]
    [InlineData(5, 0, false)]
    public void The_flag_is_offered_while_it_is_free_and_fought_for_until_the_war_is_over(long holder, long timeEnd, bool isOffered)
    {
        Hub.ResUnionBattleMapinfoMessage(new());
        Seconds(0.5f);
        // Set after the first message, so that only the second one can switch it off.
        Player.MainPlayer.SetAutoFight(AutoState.Fight);
        Hub.ResUnionBattleMapinfoMessage(new() { uniondId = holder, timeEnd = timeEnd });
        Assert.Equal((isOffered, timeEnd == 0), (UIIconTip.Instance!.Object.ActiveSelf, Player.MainPlayer.IsAutoFight));
    }

    private static UnionMember Member(long id, UnionPost post, long away = ClansmanManager.Online) =>
        new() { member_id = id, member_post = post, lastTime = away, member_level = 20, member_job = 1 };

    /// <summary>
    /// The page is chosen before the window opens, and the membership, if there is one, arrives
    /// before the answer that confirms the guild. A null membership leaves the player without
    /// rights until the test sends some.
    /// </summary>
    private static UIClansmanMain OpenOn(ClansmanUIType page, UnionMember? me)
    {
        ClansmanManager.Instance.UiTypeWhenMainShow = page;
        UIClansmanMain window = Open<UIClansmanMain>(UI_ID_ENUM.UIClansman);
        if (me is not null) Hub.ResMyUnionMessage(new() { unionEntity = new() { unionLevel = 1 }, unionMember = me });
        Hub.ResPlayerUnionInfoMessage(new() { isJoin = true });
        Seconds(0.5f);
        return window;
    }

    private UnionBase[] Operations() => [.. Sent<ReqUnionBaseMessage>().Select(request => request.baseType)];
}
