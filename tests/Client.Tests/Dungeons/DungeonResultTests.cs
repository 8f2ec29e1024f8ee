/*
 * Checks the window at the end of a dungeon and the card draw that may follow it. Finish sets up
 * the dungeon and delivers the result message, DrawFrom goes on from there to the cards, and Deal
 * delivers the cards themselves. Result and draw take turns on the screen, give way to the
 * recharge window and come back afterwards. Each way out ends in one request, counted by WaysOn:
 * leave the dungeon or climb to the next floor.
 */
using com.proto;

namespace Kel.Tests;

public sealed class DungeonResultTests : DungeonWindowTest
{
    private const string Leave = "ButtonGrid/Button_Leave";
    private const string Again = "ButtonGrid/Button_Again";

    /// <summary>
    /// Enter presses the button only where it means leaving. Where the button is Again the window
    /// stays open until it is clicked, so nobody goes on by accident. For the rune tower Again asks
    /// for the next floor, while for the duel it leaves and sets isAgain.
    /// </summary>
    [Theory]
    [InlineData(DungeonType.EQUIP, true, Leave, "Reward", 1, 0)]
    [InlineData(DungeonType.LOCKDEMONTOWER, true, Leave, "ResultInfo/layer", 1, 0)]
    [InlineData(DungeonType.SURVIVE, false, Leave, "Lb_ImprovementTips", 1, 0)]
    [InlineData(DungeonType.DFZC, true, Leave, "dfzc", 1, 0)]
    [InlineData(DungeonType.TianTiJJC, false, Again, "tiantiJJC/table/Grid/Label", 1, 0)]
    [InlineData(DungeonType.RunTower, true, Again, "Reward", 0, 1)]
    public void Each_kind_shows_its_part_and_its_button_leaves_or_goes_on(
        DungeonType type, bool won, string button, string part, int leaves, int nextFloors)
    {
        // The demon tower gets a cardID here, and its result has to stay all the same: it still
        // shows its part after 40 s.
        UIDungeonFinish result = Finish(
            type, new() { successful = won, cardID = type == DungeonType.LOCKDEMONTOWER ? 9 : 0 });
        Seconds(40);
        Assert.True(Shows(result, part));

        Press(Key.Enter);
        Assert.Equal(button == Again, IsOpen(UI_ID_ENUM.UIDungeonFinsh));
        if (button == Again) Click(result, button);
        Assert.Equal((leaves, nextFloors), WaysOn());
        Assert.Equal((false, type == DungeonType.TianTiJJC), (IsOpen(UI_ID_ENUM.UIDungeonFinsh), result.isAgain));
    }

    [Fact]
    public void What_a_box_has_brought_in_the_fight_is_not_in_front_of_the_result()
    {
        // The gain window is opened first, so it would lie in front. It has to be hidden as long
        // as the result is up and be shown again, not lost, once the result is closed.
        Ui.OpenWindow(UI_ID_ENUM.UIShowGainGoods, new ResAddBackpackMessage(), new List<ConfigGoodsInfo> { new(1103001, 1, 0, 0, 0) });
        Window gain = Opened<Window>(UI_ID_ENUM.UIShowGainGoods);
        UIDungeonFinish result = Finish(DungeonType.EQUIP, new() { successful = true });
        Seconds(1);
        Assert.Equal((true, false), (result.Object.IsShown, gain.Object.IsShown));

        result.Close();
        Seconds(1);
        Assert.True(gain.Object.IsShown);
    }

    [Fact]
    public void After_the_recharge_the_result_has_its_figure_again()
    {
        UIDungeonFinish result = Finish(DungeonType.EQUIP, new() { successful = true });
        RunUntil(HasFigure);
        Ui.OpenWindow(UI_ID_ENUM.UIRecharge);
        // The figure is given up while the recharge window is open, so the result has to build it
        // anew and not merely become visible again.
        RunUntil(() => !HasFigure());
        Ui.CloseWindow(UI_ID_ENUM.UIRecharge);
        RunUntil(HasFigure);

        bool HasFigure() => result.Object.GetBelow<ResultFigure>()?.Object.GetBelow<ModelView>()?.Figure is not null;
    }

    [Theory]
    [InlineData(60)]
    [InlineData(3)]
    public void After_a_recharge_from_the_cards_the_result_comes_once_they_are_done(int secondsOfDraw)
    {
        // With 60 s the draw outlasts the 16 s spent recharging and comes back first; with 3 s it
        // has run out by then and the result appears at once. In neither case may the result show
        // up behind the recharge window.
        UIDragCards draw = DrawFrom(out UIDungeonFinish result, secondsOfDraw);
        Ui.OpenWindow(UI_ID_ENUM.UIRecharge);
        Opened<UIRecharge>(UI_ID_ENUM.UIRecharge).OnResBillingInfosMessage(new());
        Assert.False(draw.Object.IsShown);
        Seconds(16);
        Assert.False(result.Object.IsShown);

        Ui.CloseWindow(UI_ID_ENUM.UIRecharge);
        Assert.Equal((secondsOfDraw > 16, secondsOfDraw <= 16), (draw.Object.IsShown, result.Object.IsShown));
        if (draw.Object.IsShown) draw.Close();
        // Being visible isn't enough: the figure has to be there as well.
        RunUntil(() => result.Object.IsShown && result.Object.GetBelow<ModelView>()?.Figure is not null);
    }

    [Fact]
    public void Escape_waits_for_the_way_out_of_the_result_and_of_the_cards()
    {
        Finish(DungeonType.EQUIP, new() { successful = true, cardID = 9 });
        Seconds(1);
        Press(Key.Escape);
        // The result is only a second old. Escape must not fall through it to the question about
        // leaving the game, and the same goes for the cards below.
        Assert.Null(WindowMessageTips.Instance?.Current);

        DrawFrom(out _, 60);
        Seconds(1);
        Press(Key.Escape);
        Assert.Null(WindowMessageTips.Instance?.Current);
    }

    [Fact]
    public void Whoever_is_taken_elsewhere_from_the_cards_leaves_the_result_behind()
    {
        DrawFrom(out UIDungeonFinish result, 60);
        // The instance is cleared before the event is raised, so whoever handles it already sees a
        // player outside the dungeon and doesn't bring the result back.
        SceneManager.Instance.msgScene.instanceID = 0;
        MsgManager.Instance.Raise(new MapEntered(0));
        Seconds(0.5f);
        Assert.False(result.Object.IsShown);
    }

    [Fact]
    public void After_a_duel_again_leads_back_to_the_ladder()
    {
        UIDungeonFinish result = Finish(DungeonType.TianTiJJC, new() { successful = true });
        Click(result, Again);
        // The ladder opens only when the next map is shown. That uses up isAgain, or every later
        // map would open it again.
        MsgManager.Instance.Raise(new MapShown());
        Seconds(0.5f);
        Assert.Equal((true, false), (IsOpen(UI_ID_ENUM.UIBattleArenaInfo), result.isAgain));
    }

    /// <summary>
    /// The time the server names is kept between 10 and 30 s: 5 becomes 10, and 120 becomes 30.
    /// Each case is checked 2 s before the end and 3 s after it. In the rune tower only floor 2 of
    /// the three tried goes on to the next one.
    /// </summary>
    [Theory]
    [InlineData(DungeonType.EQUIP, 0, 5, 10, true)]
    [InlineData(DungeonType.EQUIP, 0, 120, 30, true)]
    [InlineData(DungeonType.RunTower, 1, 5, 10, true)]
    [InlineData(DungeonType.RunTower, 2, 5, 10, false)]
    [InlineData(DungeonType.RunTower, 10, 5, 10, true)]
    public void The_countdown_is_bounded_and_ends_in_leaving_or_the_next_floor(
        DungeonType type, int runeFloor, int ahead, int seconds, bool leaves)
    {
        Finish(type, new() { successful = true, plies = runeFloor, showEndTime = GameApp.ServerTime + ahead * 1000 });
        Seconds(seconds - 2);
        Assert.True(IsOpen(UI_ID_ENUM.UIDungeonFinsh));

        Seconds(5);
        Assert.Equal(leaves ? (1, 0) : (0, 1), WaysOn());
    }

    [Fact]
    public void A_result_that_has_outlasted_its_dungeon_leads_out_of_nothing()
    {
        UIDungeonFinish result = Finish(DungeonType.EQUIP, new());
        // The player is already in another dungeon, so closing the old result must not send a
        // request to quit, which would take him out of the new one.
        SceneManager.Instance.msgScene.instanceID = Instance + 1;
        result.Close();
        Assert.Empty(Sent<ReqQuitInstanceMessage>());
    }

    [Fact]
    public void The_result_steps_aside_for_the_draw_which_takes_one_turn_at_a_time_and_brings_it_back()
    {
        UIDungeonFinish result =
            Finish(
                DungeonType.EQUIP, new() { successful = true, cardID = 9, showEndTime = GameApp.ServerTime + 10_000 });
        Seconds(1);
        // A second call while the result is up must not start a second countdown: the cards are
        // asked for just once.
        result.SetDate();
        Seconds(20);
        Assert.Equal(9, Assert.Single(Sent<ReqCardsListMessage>()).id);

        UIDragCards draw = Deal(5500);
        Click(draw, "SV_CardList/CardListGrid/CardListItem_2");
        // The second card is clicked before the server has answered the first, so only one turn
        // goes out.
        Click(draw, "SV_CardList/CardListGrid/CardListItem_3");
        Assert.Equal([0], Acts());

        Hub.ResShowCardsMessage(new() { index = 1, gotReward = "1400001:2" });
        Seconds(6);
        // Act 1 is sent when the time of the draw is up. The earlier 0 is missing because Acts
        // gives only what has been sent since it was last read.
        Assert.Equal([1], Acts());
        // In the end all three cards lie open, each with different goods: the prize that was won
        // and the two that were not.
        Assert.Equal(
            [1103001, 1400001, 1400002],
            draw.Find("SV_CardList/CardListGrid").GetAllBelow<UIGoodsItem>().Select(cell => cell.GetGoodsIndex));

        Seconds(10);
        // Back from the draw, the result starts a countdown of its own. It offers the way out
        // after 10 s and takes it by itself within the next 10.
        Assert.True(Shows(result, Leave));
        Assert.Empty(Sent<ReqQuitInstanceMessage>());
        Seconds(10);
        Assert.Single(Sent<ReqQuitInstanceMessage>());

        // The next draw has won nothing yet.
        Assert.False(Shows(Deal(5500), "SV_Awarded"));
    }

    /// <summary>
    /// With 1.9 s left there is still time to turn a card unasked, so 0 goes out before the closing
    /// 1. With 0.6 s, or an end that has already passed, only the closing is sent. Either way the
    /// player can leave half a second later.
    /// </summary>
    [Theory]
    [InlineData(1900, new[] { 0, 1 })]
    [InlineData(600, new[] { 1 })]
    [InlineData(-3000, new[] { 1 })]
    public void A_draw_that_opens_late_ends_at_once(int millisecondsLeft, int[] acts)
    {
        Hub.ReqCardsListMessage(9);
        UIDragCards draw = Deal(millisecondsLeft);
        Seconds(0.5f);
        Assert.Equal(acts, Acts());
        Assert.True(Shows(draw, "Btn_Leave"));
    }

    [Fact]
    public void One_picture_is_chosen_by_hand_or_by_chance()
    {
        // 77 comes first in the list, yet the click picks 250002. The second click and the 21 s
        // that follow must not send another choice.
        Hub.ResXianYuanCardListMessage(new() { iconIds = { 77, 250002 } });
        var window = Opened<UISelectDoubleCard>(UI_ID_ENUM.UISelectDoubleCard);
        Click(window, "UIMain/CardGrid/SpCardPic");
        Click(window, "UIMain/CardGrid/SpCardPic");
        Seconds(21);
        Hub.ResXianYuanCardListMessage(new() { iconIds = { 250003 } });
        // Nobody clicks this time, so the window chooses by itself when its time is up.
        Seconds(21);
        Assert.Equal([250002, 250003], Sent<ReqChooseXianYuanCardMessage>().Select(request => request.iconId));
    }

    private static UIDungeonFinish Finish(DungeonType type, ResInstanceFinishMessage message)
    {
        // Instance and type have to be set before the message arrives: closing the result asks to
        // quit only while its own dungeon is the current one, and the type decides which part is
        // shown.
        SceneManager.Instance.msgScene.instanceID = Instance;
        Store.CurrentType = type;
        message.rewardRecords.Add(new RewardRecord { modelid = 1103001, num = 5 });
        Hub.ResInstanceFinishMessage(message);

        // The runes that a floor unlocks are shown first.
        Opened<Window>(UI_ID_ENUM.UIRuneUnlockShow)?.Close();
        return Opened<UIDungeonFinish>(UI_ID_ENUM.UIDungeonFinsh);
    }

    private UIDragCards DrawFrom(out UIDungeonFinish result, int seconds)
    {
        result = Finish(DungeonType.EQUIP, new() { successful = true, cardID = 9 });
        // The result needs a moment before a click on its mask leads on to the cards.
        Seconds(3);
        Click(result, "Sp_Mask");
        return Deal(seconds * 1000);
    }

    private static UIDragCards Deal(int millisecondsLeft)
    {
        // The end is counted from the server's clock, so a negative number deals a draw that is
        // already over. Rewards are written as goods and amount, one for each of the three cards.
        Hub.ResCardsListMessage(
            new() { cardCount = 3, endTime = GameApp.ServerTime + millisecondsLeft, rewards = { "1103001:5", "1400001:2", "1400002:1" } });
        return Opened<UIDragCards>(UI_ID_ENUM.UIDragCard);
    }

    private (int Leaves, int NextFloors) WaysOn()
    {
        // The ids are copied into an array first, because they are counted twice and both counts
        // must come from the same reading.
        int[] ids = [.. SentFrames().Select(frame => frame.Id)];
        return (ids.Count(id => id == (int)Protos_Battle.ReqQuitInstance), ids.Count(id => id == (int)Protos_Battle.ReqChallengeRuneTower));
    }

    private int[] Acts() => [.. Sent<ReqClickCardMessage>().Select(request => request.act)];
}
