/*
 * Checks that the page for resolving runes keeps its selection while the bag changes, and that the
 * result of a rune tower waits for the unlock window. Gain changes the bag on the server, and the
 * page has to follow by itself. The selection is read in three places: the rows, the amounts on
 * the page and RuneManager.TobeResolveItemList.
 */
using com.proto;

namespace Kel.Tests;

public sealed class RuneWindowTests : RelicTest
{
    [Fact]
    public void Among_200_runes_a_click_redraws_once_and_precious_ones_are_asked_about()
    {
        Begin();
        // These three make 200 runes; the one gained further down is the 201st row and the 201st
        // in the bag.
        Gain(2302001, 198);
        Gain(2399001);
        Gain(2301003);
        UIRuneResolve page = Open<UIRuneMain>(UI_ID_ENUM.UIRune, RuneUiType.RESOLVE).Find<UIRuneResolve>("RuneResolve");
        Seconds(0.3f);
        Assert.Equal("+2000", TextOf(page, "GoodInfo2/Num/AddNum"));

        int redraws = 0;
        RuneManager.OnResolveSelectedChange += () => redraws++;
        Click(page, "FilterGrid/Btn_Filter");
        // One click changes many rows but raises the event once; a redraw for each row would show
        // as a far higher count.
        Assert.Equal((1, "+20"), (redraws, TextOf(page, "GoodInfo2/Num/AddNum")));
        Click(page, "ResolveSV/Grid/RuneItem");
        Assert.Equal((2, "+10"), (redraws, TextOf(page, "GoodInfo1/Num/AddNum")));

        // What is bought or fused meanwhile joins the list, and what has been chosen or kept stays so.
        Essence().SetSelectedFlag(false);
        Gain(2301003);
        Seconds(0.5f);
        Assert.Equal((201, "+10"), (page.Find("ResolveSV/Grid").Children.Count(row => row.IsShown), TextOf(page, "GoodInfo1/Num/AddNum")));
        Assert.False(Essence().IsSelected);
        Essence().SetSelectedFlag(true);

        Click(page, "Btn_OnekeyResolve");
        Seconds(0.5f);
        // While the question is open nothing has been spent, so the bag still holds all 201.
        Assert.Equal(201, Player.MainPlayer.GetGoodsListByType(GoodsKind.Rune).Count);
        Click(WindowMessageTips.Instance!, "Box/btn_ok");
        Seconds(0.5f);

        // What was kept stays out of the next press, also after a look at another page.
        Assert.Equal("10", TextOf(page, "GoodInfo1/Num"));
        Assert.Empty(RuneManager.Instance.TobeResolveItemList);
        // Leaving the page and coming back is a chance to select everything anew, so the list is
        // checked again after it.
        UIRuneMain.Instance!.SwitchUI(RuneUiType.INLAY);
        UIRuneMain.Instance.SwitchUI(RuneUiType.RESOLVE);
        Assert.Empty(RuneManager.Instance.TobeResolveItemList);

        // The row is looked up at each call and not kept in a variable, since a redraw may give a
        // row to another rune.
        UIRuneResolveItem Essence() => page.Object.GetAllBelow<UIRuneResolveItem>().First(row => row.IsEssence);
    }

    [Fact]
    public void The_page_shows_what_was_gained_in_a_window_above_it()
    {
        Begin();
        Gain(2301003);
        UIRuneResolve page = Open<UIRuneMain>(UI_ID_ENUM.UIRune, RuneUiType.RESOLVE).Find<UIRuneResolve>("RuneResolve");
        Window shop = Open<UIMall>(UI_ID_ENUM.UI_Mall);
        // This rune arrives while the shop covers the page. Once the shop is closed, both it and
        // the earlier one need a row.
        Gain(2302001);
        shop.Close();
        Seconds(0.3f);
        Assert.Equal(2, page.Object.GetAllBelow<UIRuneResolveItem>().Count(row => row.Object.IsShown));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_result_follows_the_unlocked_runes_unless_the_player_logs_out(bool logsOut)
    {
        Begin();
        new ReqChallengeRuneTowerMessage().Send();
        RunUntil(() => Server.Roster.Named("提灯")!.Player!.Line?.Rules is LocalServer.DungeonRun { Standing.Count: > 0 });
        Server.Execute("wave");
        RunUntil(() => Windows.isActiveWindow(UI_ID_ENUM.UIRuneUnlockShow));
        // The result has to hold back as long as the unlock window is up.
        Assert.False(Windows.isActiveWindow(UI_ID_ENUM.UIDungeonFinsh));

        if (logsOut) App.ReturnLogin(selectRole: true, sendLoginOutMsg: true, CallSdkLoginOut: false);
        // Gives the unlock window time to close. The result then appears only for a player who is
        // still in the game.
        Seconds(6);
        Assert.Equal(
            (false, !logsOut), (Windows.isActiveWindow(UI_ID_ENUM.UIRuneUnlockShow), Windows.isActiveWindow(UI_ID_ENUM.UIDungeonFinsh)));
    }
}
