/*
 * Checks the marriage windows, the proposal pop-up, the ring and couple pages and the wedding
 * feast panel. A test first puts its data in place (friends in the cache, a config table, the
 * server clock), then opens a window or hands a page the answer a server would give, clicks by
 * object path, and reads the outcome from shown text, toasts or the requests that Sent returns.
 * Config tables have to be set before the page that reads them opens. Friend, Befriend, SetClock
 * and PopUp do the repeated setup, and they work on shared singletons of the client.
 */
using com.proto;

namespace Kel.Tests;

public sealed class MarriageWindowTests : HudTest
{
    private const int Female = 1;
    private const int Male = 2;

    private static MsgManager Messages => MsgManager.Instance;

    /// <summary>
    /// True as soon as the window is active, which can be while its object is still hidden, as with
    /// a proposal during a fight.
    /// </summary>
    private static bool IsPopUpOpen => Ui.isActiveWindow(UI_ID_ENUM.UIMarriagePopUp);

    /// <summary>
    /// Friends 2 to 6 each miss one condition: intimacy 99 where 100 passes, level 26 where 27
    /// passes, the player's own sex, being offline, being married. Among the options 0, 7 and 1,
    /// the first stands for no friend, and 7 with intimacy 500 precedes 1 with 100.
    /// </summary>
    [Fact]
    public void Only_suitable_friends_are_offered_the_closest_first_and_each_line_names_the_other()
    {
        Me.Gender = Female;
        Befriend(
            Friend(1, intimacy: 100),
            Friend(2, intimacy: 99),
            Friend(3, level: 26),
            Friend(4, sex: Female),
            Friend(5, isOnline: false),
            Friend(6, spouse: 9));
        var window = Open<UIMarriageMain>(UI_ID_ENUM.UIMarriage, MarriageUiType.PROPOSAL);
        Befriend(Friend(7, intimacy: 500));
        // Writing to the cache tells nobody, so the delegate has to be called for friend 7 to
        // reach the window that is already open.
        DelegateManager.UpdateRelationList!(true);
        var choice = window.Find<DropDown>("Proposal/PlayerSelecter");

        // Other news of friends leaves the list open.
        Click(window, "Proposal/PlayerSelecter");
        DelegateManager.UpdateRelationList!(true);
        Assert.True(choice.IsOpen);
        // SelectedData can be read only by selecting each option in turn, so this check also
        // leaves the last one, friend 1, chosen. The names on the price row and the request
        // further down depend on that.
        Assert.Equal([0L, 7L, 1L], Enumerable.Range(0, choice.Options.Count).Select(index =>
        {
            choice.Select(index);
            return (long)choice.SelectedData!;
        }));

        Click(window, "Proposal/Btn_Proposal");
        Assert.Contains(MarriageUiText.ChooseBridePrice.Format(), Toasts);
        const string Row = "Proposal/BridePrices/Grid/BridePriceItem";
        Assert.Equal(($"{Me.DisName}的夫君", "客1的娘子"), (TextOf(window, $"{Row}/Lb_NickNameM"), TextOf(window, $"{Row}/Lb_NickNameF")));
        // With a price chosen but too few gems, the button asks to recharge. With 1000 bound gems
        // it opens a box to confirm, and btn_ok leads to the one request.
        Click(window, Row);
        Click(window, "Proposal/Btn_Proposal");
        Assert.Equal(RechargeText.AskToRecharge.Format(), Box.Current!.Text);
        Press(Key.Escape);

        Me.PackegGoods.Add(new Goods { goodindex = GoodsId.BoundGem, Amount = 1000 });
        Frames();
        Click(window, "Proposal/Btn_Proposal");
        Click(Box, "Box/btn_ok");
        Assert.Equal([(1L, 1)], Sent<ReqTiQinMessage>().Select(request => (request.playerId, request.tiQingId)));
        Assert.False(Ui.isActiveWindow(UI_ID_ENUM.UIMarriage));
    }

    /// <summary>
    /// Closing a proposal counts as a refusal, while closing the certificate sends nothing. The
    /// null of the last row is what SingleOrDefault gives without a match; two answers to player 20
    /// would make it throw.
    /// </summary>
    [Theory]
    [InlineData(MarriagePopUpUiType.PROPOSALPOPUP, "ProposalPopup/Btn_Accept", true)]
    [InlineData(MarriagePopUpUiType.PROPOSALPOPUP, "ProposalPopup/Btn_Reject", false)]
    [InlineData(MarriagePopUpUiType.PROPOSALPOPUP, "FrameBg/Btn_Close", false)]
    [InlineData(MarriagePopUpUiType.MARRIED, "FrameBg/Btn_Close", null)]
    public void Only_a_proposal_is_answered(MarriagePopUpUiType page, string button, bool? answer)
    {
        Click(PopUp(page), button);
        Assert.Equal(answer, Sent<ReqDealTiQinInfoMessage>().SingleOrDefault(sent => sent.playerId == 20)?.isAgree);
        Assert.False(IsPopUpOpen);
    }

    [Fact]
    public void A_proposal_closes_when_its_own_time_is_up_and_closes_nothing_else()
    {
        CommonTest.UseTable<GlobalConfigTemplate>("name,value", "WaitProposalTime,3");
        PopUp(MarriagePopUpUiType.PROPOSALPOPUP);
        // The certificate takes over after two of the three seconds, and two more make four. A
        // countdown that outlived its own page would by then have closed the wrong one.
        Seconds(2);
        PopUp(MarriagePopUpUiType.MARRIED);
        Seconds(2);
        Assert.True(IsPopUpOpen);

        // A loading screen takes none of it, nor would a film.
        PopUp(MarriagePopUpUiType.PROPOSALPOPUP);
        WindowLoading.Instance!.Open();
        Seconds(5);
        WindowLoading.Instance.Close();
        // The five seconds under the loading screen do not count: the proposal is still there 2.5
        // s after it closes and gone at 3.5 s. Running out of time sends no answer.
        Seconds(2.5f);
        Assert.True(IsPopUpOpen);
        Seconds(1);
        Assert.False(IsPopUpOpen);
        Assert.Empty(Sent<ReqDealTiQinInfoMessage>());
    }

    /// <summary>
    /// In the first row the fight ends after one second. In the second it goes on, and the proposal
    /// is shown all the same once 58 seconds have passed.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(58)]
    public void A_proposal_waits_for_the_end_of_a_fight_but_not_for_ever_and_takes_no_keys(int secondsOfFight)
    {
        Me.SetFightStatus(PersonBaseStatus.Fight);

        // The player's own look at the certificate waits for nothing.
        Ui.OpenMarriagePopUpUI(MarriagePopUpUiType.MARRIED, new());
        RunUntil(() => UIMarriagePopUpMain.Instance is { Object.IsShown: true });

        // PopUp waits for the window to be active, not shown, so it returns although the fight
        // keeps the object hidden. Entering a map meanwhile must not bring it out.
        UIMarriagePopUpMain proposal = PopUp(MarriagePopUpUiType.PROPOSALPOPUP);
        Messages.Raise(new MapEntered(5));
        Frames(2);
        Assert.False(proposal.Object.IsShown);

        Seconds(secondsOfFight);
        if (secondsOfFight == 1) Me.SetFightStatus(PersonBaseStatus.Nofight);
        Frames(2);
        Assert.Equal((true, true), (proposal.Object.IsShown, Ui.KeysReachWorld));
    }

    [Fact]
    public void Only_a_free_period_that_lies_ahead_is_booked()
    {
        // The unreadable first entry is logged and gets no row, so the others take the indexes 0
        // to 3: 10:00, 14:00, 20:00 and 21:00.
        Logged.Allow("时间段配置有误");
        CommonTest.UseTable<MarryTemplate>("q_id,q_time", "1,\"noon-o'clock,10:00-10:30,14:00-14:30,20:00-20:30,21:00-21:30\"");
        SetClock(hour: 13);
        var page = Open<UIMarriageMain>(UI_ID_ENUM.UIMarriage, MarriageUiType.ORDERWEDDING).Find<UIOrderWedding>("OrderWedding");
        page.OnResMarryListsMessage(
            new() { maxCount = 1, makeInfos = { new MakeMarry { marryIndex = 0, make = 2 }, new MakeMarry { marryIndex = 2, make = 1 } } });
        List<UIOrderWeddingItem> rows = page.Object.GetAllBelow<UIOrderWeddingItem>();
        Assert.Equal([true, false, true, false], rows.Select(row => row.IsOrdered));

        // Row 2 is already ordered, and at 15:00 row 1 with its 14:00 is past, so of three
        // attempts just row 3 at 21:00 sends a request.
        Book(2);
        SetClock(hour: 15);
        Book(1);
        Book(3);
        Assert.Equal(3, Assert.Single(Sent<ReqMakeMarryMessage>()).marryIndex);

        // Three bookings against a limit of two would leave -1, which is shown as 0.
        page.OnResMakeMarryMessage(new() { marryIndex = 3, make = 0, curCount = 3, maxCount = 2 });
        Assert.Equal((true, false, "还可预约0次"), (rows[3].IsOrdered, rows[3].IsSelected, TextOf(page, "Lb_RemainTimes")));

        // With a period of their own, or with none marked, there is nothing to book.
        page.OnResMarryListsMessage(new() { maxCount = 4, makeInfos = { new MakeMarry { marryIndex = 3, make = 0 } } });
        page._OnClick("OrderTimeItem", rows[2].Object);
        Assert.False(IsOffered(page, "Btn_OrderWedding"));
        // This list marks nothing, so row 2, ordered in the first list, is free again. The button
        // still stays away until a row is clicked.
        page.OnResMarryListsMessage(new() { maxCount = 4 });
        Assert.False(IsOffered(page, "Btn_OrderWedding"));
        page._OnClick("OrderTimeItem", rows[2].Object);
        Assert.True(IsOffered(page, "Btn_OrderWedding"));

        void Book(int row)
        {
            page._OnClick("OrderTimeItem", rows[row].Object);
            Click(page, "Btn_OrderWedding");
        }
    }

    [Theory]
    [InlineData(0, "12:00-12:30")]
    [InlineData(1, "19:00-19:30")]
    [InlineData(2, null)]
    public void The_booked_period_is_shown_on_the_invitation(int period, string? shown)
    {
        CommonTest.UseTable<MarryTemplate>("q_id,q_time", "1,\"12:00-12:30,19:00-19:30\"");
        // The assignment yields 20, so the same person becomes spouse and friend in one step.
        Befriend(Friend(Me.Attribute.marryPerson = 20));
        Open<UIMarriageMain>(UI_ID_ENUM.UIMarriage, MarriageUiType.MARRYFLOW).Find<UIMarryFlow>("MarryFlow").OnResMarryMeTimesMessage(
            new() { marryIndex = period });
        // Index 2 lies past the two periods of the table and opens no pop-up. Waiting for the
        // pop-up itself would then never end, so the wait is for loading to finish.
        RunUntil(() => !Ui.IsLoadingWindows);
        Assert.Equal(shown, IsPopUpOpen ? TextOf(UIMarriagePopUpMain.Instance!, "WeddingInfo/Lb_WeddingTime") : null);
    }

    [Theory]
    [InlineData(0, 100, "25%")]
    [InlineData(1430105, 600, "48%")]
    [InlineData(1430130, 9000, "100%")]
    public void The_information_page_shows_the_first_title_that_is_not_reached(int ring, int intimacy, string progress)
    {
        var page = Open<UIFoodOfLoveMain>(UI_ID_ENUM.UIFoodOfLove, FoodOfLoveUiType.INFO).Find<UIFoodOfLoveInfo>("Info");
        page.OnResYinYuanInfosMessage(new() { ringModelId = ring, intimacy = intimacy });
        // The space before the number keeps 125% from passing as 25%.
        Assert.EndsWith($" {progress}", TextOf(page, "Lb_GetTitleSchedule"));

        Click(page, "Btn_LoveTitle");
        Assert.False(page.Find("LPlayer").IsShown);
        Click(page, "LoveTitleList/Frame/Btn_Close");
        // This test sets no spouse, so RPlayer stays hidden when closing the list brings LPlayer
        // back.
        Assert.Equal((true, false), (page.Find("LPlayer").IsShown, page.Find("RPlayer").IsShown));
    }

    [Fact]
    public void The_ring_page_refuses_a_sleeping_ring_ends_at_the_top_and_closes_without_a_record()
    {
        var page = Open<UIFoodOfLoveMain>(UI_ID_ENUM.UIFoodOfLove, FoodOfLoveUiType.RING).Find<UIFoodOfLoveRing>("Ring");
        // The status is left unset, which counts as asleep: the click on promote sends nothing and
        // the attribute reads 0.
        page.OnResMarryRingInfoMessage(new() { marryRingInfomation = new() { id = 7 } });
        Click(page, "Right/UpGrade/Btn_Promote");
        Assert.Empty(Sent<ReqUpGradeMarryRingMessage>());
        Assert.Equal("0", TextOf(page, "Right/PlayerAddributes/AddributeItem/Now"));

        page.OnResMarryRingInfoMessage(new() { marryRingInfomation = new() { id = 7, status = 1, modelID = 1430130, stage = 3 } });
        Assert.Equal((false, false, "三阶"),
            (
                page.Find("Right/UpGrade").IsShown,
                page.Find("Right/PlayerAddributes/AddributeItem/Arrow").IsShown,
                TextOf(page, "Left/Lb_Grade")));

        page.OnResMarryRingInfoMessage(new());
        Assert.False(Ui.isActiveWindow(UI_ID_ENUM.UIFoodOfLove));
    }

    [Fact]
    public void The_couples_page_asks_anew_when_the_other_one_leaves()
    {
        Befriend(Friend(Me.Attribute.marryPerson = 20));
        Open<UIFoodOfLoveMain>(UI_ID_ENUM.UIFoodOfLove, FoodOfLoveUiType.INFO);
        // Takes out the request that opening the page caused, so that Single below counts just the
        // one that follows the loss of the spouse.
        Sent<ReqYinYuanInfosMessage>();
        Me.Attribute.marryPerson = 0;
        Seconds(0.5f);
        Assert.Single(Sent<ReqYinYuanInfosMessage>());
    }

    [Fact]
    public void The_ring_page_can_first_be_opened_with_a_ring_that_is_awake()
    {
        var page = Open<UIFoodOfLoveMain>(UI_ID_ENUM.UIFoodOfLove, FoodOfLoveUiType.RING).Find<UIFoodOfLoveRing>("Ring");
        // This is the first answer the page gets, so the attribute row and the wish goods must
        // appear without a sleeping ring having come before.
        page.OnResMarryRingInfoMessage(new() { marryRingInfomation = new() { id = 7, status = 1, modelID = 1430101, stage = 1 } });
        Assert.True(page.Find("Right/PlayerAddributes/AddributeItem").IsShown);
        Assert.True(page.Find("Right/UpGrade/WishGoods").IsShown);
    }

    [Fact]
    public void Friends_of_the_other_sex_who_are_online_are_invited_into_a_new_team()
    {
        Me.Gender = Female;
        Me.Attribute.marryPerson = 3;
        // Spouse 3 is offline, so both buttons that need the spouse end in a toast. Friend 2 has
        // the player's own sex and 3 is away, which leaves 1 and 4 to invite.
        Befriend(Friend(1), Friend(2, sex: Female), Friend(3, isOnline: false), Friend(4));
        var window = Open<UIFoodOfLoveMain>(UI_ID_ENUM.UIFoodOfLove, FoodOfLoveUiType.DUNGEON);
        Messages.ResInstanceListByTypeMessage(
            new() { InstanceInfos = { new InstanceInfo { modelID = 7011, type = 27, challengeLeftCount = 1, unlock = true } } });
        Click(window, "Dungeon/Btn_InviteLover");
        Click(window, "Dungeon/Btn_BuyTimes");
        Seconds(0.5f);
        Assert.Equal([MarriageUiText.SpouseAway.Format(), MarriageUiText.BuyingNeedsSpouseHere.Format()], Toasts);

        Click(window, "Dungeon/Btn_InviteIsomerism");
        Assert.Equal([1, 4], Sent<ReqClickInteractMessage>().Select(request => request.targetID));
        Assert.Null(DelegateManager.OnFoodOfLoveDungeonInfo);
    }

    [Fact]
    public void The_feasts_panel_keeps_its_numbers_until_the_period_ends_also_for_who_left_early()
    {
        SetClock(hour: 12, minute: 10);
        WindowMain main = WindowMain.Instance!;
        UIMarrying panel = main.Object.GetBelow<UIMarrying>(includeInactive: true)!;
        Messages.ResMarryInTimeInfoMessage(new() { gatherTableCount = 3, curIntimacy = 40 });
        // A table count of -1 leaves the 3 standing while the intimacy still moves to 41.
        // Experience adds up: 500 + 700 = 1200.
        Messages.ResMarryInTimeInfoMessage(new() { gatherTableCount = -1, curIntimacy = 41 });
        main.UpdateMarringExp(500);
        main.UpdateMarringExp(700);
        Frames();
        // The match stops before the last digit, because frames have run since the clock was set.
        Assert.Contains("14:5", TextOf(panel, "time"));

        main.CloseMarringUI(clearData: false);
        Assert.Equal(["3/12", "1200", "41"], Values());
        main.CloseMarringUI(clearData: true);
        Assert.Equal(["0/12", "0", "0"], Values());

        IEnumerable<string> Values() => ((string[])["taste", "exp", "host"]).Select(line => TextOf(panel, $"{line}/value"));
    }

    /// <summary>
    /// The defaults suit a female player exactly at the limits, level 27 and intimacy 100, so a
    /// test names only the value that is to rule a friend out.
    /// </summary>
    private static RelationObject Friend(
        long id, int level = 27, int intimacy = 100, int sex = Male, bool isOnline = true, long spouse = 0) =>
        new()
        {
            id = id,
            name = $"客{id}",
            job = 1,
            level = level,
            intimacy = intimacy,
            sex = sex,
            isOnline = isOnline,
            marryOtherId = spouse,
        };

    /// <summary>
    /// Entries are keyed by id, so a friend with a known id replaces the earlier one. No listener
    /// is told.
    /// </summary>
    private static void Befriend(params RelationObject[] friends) =>
        Array.ForEach(friends, friend => GameObjectManager.Instance.FriendCache[friend.id] = friend);

    /// <summary>
    /// Shifts the server time by the gap between the wanted and the present time of day, in
    /// milliseconds, so the date stays the same. Going from 13:00 to 15:00 adds 7,200,000; an
    /// earlier hour subtracts.
    /// </summary>
    private static void SetClock(int hour, int minute = 0) =>
        GameApp.ServerTime += (long)(new TimeSpan(hour, minute, 0) - Helper.DateNow_Java(GameApp.ServerTime).TimeOfDay).TotalMilliseconds;

    /// <summary>
    /// Takes the path of a server message about player 20, then runs until the window is active. If
    /// the pop-up is open already, that condition holds from the start.
    /// </summary>
    private static UIMarriagePopUpMain PopUp(MarriagePopUpUiType page)
    {
        Messages.OnResTiQinInfosMessage(
            new() { type = (int)page, tiQingId = 1, playerSnaps = new PlayerSnap { id = 20, name = "客20", job = 1, sex = Female } });
        RunUntil(() => IsPopUpOpen);
        return UIMarriagePopUpMain.Instance!;
    }
}
