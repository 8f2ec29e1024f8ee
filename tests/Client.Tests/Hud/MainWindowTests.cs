/*
 * Brings up the main window without a map and tests how its panels open, close and take in other
 * windows. HudTest is the base that other test classes share: its constructor shows the window,
 * and its helpers read panels, change the map type or put a plain window in a feature's place. The
 * tests below it act through clicks, server messages or direct calls, let some time pass, and then
 * look at panel states and parents. Managers are reached through shared instances, so the order in
 * which a test sets them matters.
 */
using com.proto;

namespace Kel.Tests;

/// <summary>The main window with no map below it.</summary>
public abstract class HudTest : DialogTest
{
    /// <summary>
    /// Runs before the constructor of a derived test, which can therefore count on Me.ID being 7
    /// and on the window being up.
    /// </summary>
    protected HudTest()
    {
        Me.ID = 7;
        Ui.ShowMainWindow();
        Seconds(0.5f);
    }

    protected static Player Me => Player.MainPlayer;

    protected static WindowMain Main => WindowMain.Instance!;

    protected static bool Shows(Component panel, string path) => panel.Find(path).IsShown;

    protected static void ArriveOn(MapType type)
    {
        // Set before UpdateUI, so that the update already finds the new type.
        SceneManager.Instance.CurMapType = (int)type;
        Main.UpdateUI(1);
        Seconds(0.5f);
    }

    /// <summary>Lets a plain window stand for a feature's.</summary>
    protected static Window StandIn(UI_ID_ENUM id)
    {
        var template = new SceneObject($"{id}");
        // Inactive while it is being put together, so the template is complete before anything is
        // shown. Once adopted under the id, it is what opening that id brings up.
        template.SetActive(false);
        template.Add<FeatureWindow>();
        template.Add<UIData>().Passive = true;
        return Ui.Adopt(id, template);
    }

    private sealed class FeatureWindow : Window;
}

public sealed class MainWindowTests : HudTest
{
    /// <summary>
    /// Worked out anew at each read, in the order of the enum's values; the lists expected below
    /// have to keep that order.
    /// </summary>
    private static MainSubPanel[] Closed =>
        [.. Enum.GetValues<MainSubPanel>().Where(key => !Main.IsSubPanelActive(key))];

    [Fact]
    public void The_window_of_the_chapters_hears_of_them_also_after_the_main_screen_has_come_back()
    {
        Window chapters = Open<UIChapter>(UI_ID_ENUM.UIChapter);
        // The main window comes back after the chapters have opened. Its return must not cut them
        // off from UpdateChapterUI.
        Main.Hide(false, false);
        Main.Show();
        ChapterManager.Instance.AddChapterTask(new TaskInfo { modelID = ChapterTemplateData.Rows[0].q_maintarget, name = "" });
        WindowMain.UpdateChapterUI();
        Assert.True(Shows(chapters, "MainPage/MainPageView/ChapterList/Chapter_1"));
    }

    [Fact]
    public void A_change_of_map_opens_all_panels_but_the_menu_and_the_opening_film_closes_three()
    {
        Click(Main, "UIBottomRight/noTween/btn_bMainMenu");
        Main.SetSubPanelActive(false, MainSubPanel.UITopLeft, MainSubPanel.UICenter);
        // With 2 the panels stay as they were left: the menu is open, its counterpart
        // UIFunctionNotice is closed, and so are the two closed by hand.
        Main.UpdateUI(2);
        Assert.Equal([MainSubPanel.UIFunctionNotice, MainSubPanel.UITopLeft, MainSubPanel.UICenter], Closed);

        // With 1 the menu closes and UITopLeft and UIFunctionNotice come back, while UICenter
        // stays closed.
        Main.UpdateUI(1);
        Assert.Equal([MainSubPanel.UIFountionBtnList, MainSubPanel.UICenter], Closed);

        // With a film of group 1 even 2 closes panels: UITopRight, UILeft, UIRight and
        // UIFunctionNotice join the two that were closed.
        TimeLineManager.Instance.CurItem = new MovieTemplate { q_GroupID = 1 };
        Main.UpdateUI(2);
        Assert.Equal(
            [
                MainSubPanel.UITopRight,
                MainSubPanel.UIFunctionNotice,
                MainSubPanel.UILeft,
                MainSubPanel.UIFountionBtnList,
                MainSubPanel.UIRight,
                MainSubPanel.UICenter,
            ],
            Closed);
    }

    [Fact]
    public void What_the_player_has_folded_stays_so_behind_a_window_until_the_next_map_or_role()
    {
        Me.MapModelID = 600;
        SceneObject tracker = Main.Find("UILeft/UITaskAndTeam");
        // Taken before folding, as the place the tracker has to return to on the next map.
        float shown = tracker.LocalPosition.X;
        Main.uiTopRight!._OnClick("HadeBtn", null);
        Main.uiLeft!.uiQuestTrack!.moveUI();
        Window bag = Open<UIAchievement>(UI_ID_ENUM.UI_Achievement);
        bag.Close();
        Seconds(1);
        Assert.False(Ui.IsShowTopRight);
        Assert.True(tracker.LocalPosition.X < shown);

        // A new MapOnlyId makes the finished load count as another map, which unfolds both panels.
        SceneManager.Instance.MapOnlyId++;
        MsgManager.Instance.SendLoadFinished();
        Seconds(1);
        Assert.True(Ui.IsShowTopRight);
        Assert.Equal(shown, tracker.LocalPosition.X);

        Main.uiTopRight!._OnClick("HadeBtn", null);
        // The map stays the same this time, so the new role alone has to bring the buttons back.
        Me.ID++;
        MsgManager.Instance.SendLoadFinished();
        Seconds(1);
        Assert.True(Ui.IsShowTopRight);
    }

    [Fact]
    public void A_feast_that_has_been_called_off_gives_the_quests_their_place_back()
    {
        MsgManager.Instance.ResMarryInTimeInfoMessage(new() { gatherTableCount = 1 });
        Frames(2);
        Assert.False(Shows(Main, "UILeft/UITaskAndTeam/UIS"));

        // A count of -1 is what calls the feast off and shows the quests again; the 1 above had
        // hidden them.
        MsgManager.Instance.ResMarryInTimeInfoMessage(new() { gatherTableCount = -1, curIntimacy = -1 });
        Frames(2);
        Assert.True(Shows(Main, "UILeft/UITaskAndTeam/UIS"));
    }

    [Fact]
    public void In_a_lair_the_teams_tab_stays_when_something_comes_into_view()
    {
        ArriveOn(MapType.Boss);
        Main.uiLeft!.mainBossUI._OnClick("Btn_Team", null);
        Assert.True(Shows(Main, "UILeft/UITaskAndTeam/Panel_team"));

        // Two things that refresh the panel follow, a change of what is in view and a window
        // closing above it. Neither may switch back from the team's tab.
        DelegateManager.ChageUIShow!(false);
        Open<UIAchievement>(UI_ID_ENUM.UI_Achievement).Close();
        Seconds(0.5f);
        Assert.True(Shows(Main, "UILeft/UITaskAndTeam/Panel_team"));
    }

    [Fact]
    public void The_menu_leads_to_the_settings_and_closes()
    {
        // Has to be in place before the click, so that the button opens this window.
        Window settings = StandIn(UI_ID_ENUM.UI_SystemSet);
        Click(Main, "UIBottomRight/noTween/btn_bMainMenu");
        Seconds(0.5f);
        Click(Main, "UIFountionBtnList/mainMenu/Panel/BtnGrid/Btn_SysSetting");
        Assert.True(settings.Object.IsShown);
        Assert.Contains(MainSubPanel.UIFountionBtnList, Closed);
    }

    [Fact]
    public void The_menu_makes_room_for_more_buttons_without_reaching_those_above_it()
    {
        Click(Main, "UIBottomRight/noTween/btn_bMainMenu");
        Seconds(0.5f);
        UIFountionBtnList menu = Main.Find<UIFountionBtnList>("UIFountionBtnList");
        Sprite plate = menu.Find<Sprite>("mainMenu");
        SceneObject grid = menu.Find("mainMenu/Panel/BtnGrid");
        foreach (SceneObject button in grid.Children) button.SetActiveScale(true);
        menu.FitPlate();
        // Measured with the existing buttons all shown, so that the growth comes from the twelve
        // clones alone.
        float width = plate.Width;
        for (int i = 0; i < 12; i++) grid.Children[0].Clone(grid);
        menu.FitPlate();

        // The plate has to grow sideways: its height may not pass 342, where the buttons above
        // begin to be in reach.
        Assert.InRange(plate.Height, 0, 342);
        Assert.True(plate.Width > width);
    }

    [Fact]
    public void Only_real_slots_take_a_window_and_the_return_to_the_login_closes_it()
    {
        Window guest = StandIn(UI_ID_ENUM.UI_Roll);
        guest.Open();
        SceneObject? layer = guest.Object.Parent;
        // None of these three values has a slot, so the window must keep its parent, and Clear
        // must then leave it open because it was never taken in.
        foreach (MainSubPanel none in new[] { MainSubPanel.UIFunctionNotice, MainSubPanel.UIFountionBtnList, default })
        {
            Main.SetparentMain(guest.Object, none);
        }

        Main.Clear();
        Assert.Same(layer, guest.Object.Parent);
        Assert.True(guest.Object.IsShown);

        // A real slot puts the window below the main one at the position from its uiData. Now that
        // it is a guest, Clear closes it.
        guest.uiData!.Position = new Vector3(10, 20, 0);
        Main.SetparentMain(guest.Object, MainSubPanel.UICenter);
        Assert.Equal((Main.Object, new Vector3(10, 20, 0)), (guest.Object.Parent, guest.Object.LocalPosition));
        Main.Clear();
        Assert.False(guest.Object.IsShown);
    }

    [Fact]
    public void An_activity_is_announced_once_and_not_during_a_film_or_below_its_level()
    {
        const string always = "[][][][][0-86400]";
        Window tip = StandIn(UI_ID_ENUM.UI_ActivityNewTip);
        Me.SetLevel(10);
        // The player's level 10 just meets the first activity and falls one short of the second,
        // so key 1 alone is expected later.
        GameObjectManager.Instance.activeList[2] = new()
        {
            [1] = new ActivityInfo { modelID = 1, level = 10, timeLimit = always },
            [2] = new ActivityInfo { modelID = 2, level = 11, timeLimit = always },
        };
        // While the film is current, not even the activity whose level is met may be recorded.
        TimeLineManager.Instance.CurItem = new MovieTemplate { q_GroupID = 2 };
        Seconds(2);
        Assert.Empty(Main.infoData);

        TimeLineManager.Instance.CurItem = null;
        // A little over a second is enough for the announcement to be made up for once the film is
        // gone.
        Seconds(1.1f);
        Assert.Equal([1], Main.infoData.Keys);
        Assert.True(tip.Object.IsShown);

        // After closing, two more seconds pass in which the same activity could be announced
        // again, and it must not be.
        tip.Close(showLastWindow: false);
        Seconds(2);
        Assert.False(tip.Object.IsShown);
    }

    [Fact]
    public void A_combo_is_shown_until_its_time_has_run_out()
    {
        DataManager.Instance.ComboNum = 4;
        DataManager.Instance.ComboRefTime = 3;
        Main.UpdateComboShow();
        // The time is 3 seconds: at 2.9 the combo still shows, at 3.1 it is gone and its count is
        // back at 0.
        Seconds(2.9f);
        Assert.True(Shows(Main, "UILeft/Combo"));

        Seconds(0.2f);
        Assert.False(Shows(Main, "UILeft/Combo"));
        Assert.Equal(0, DataManager.Instance.ComboNum);
    }

    [Fact]
    public void Path_finding_and_fighting_count_as_automatic_play()
    {
        // On and off take turns, so each step is a real change. Either label will do, as the
        // states may use different ones.
        foreach ((int state, bool isOn) in new[] { (1, true), (3, false), (2, true), (0, false) })
        {
            Main.SetAutoIcon(state);
            Assert.Equal(
                (isOn, isOn),
                (Me.IsOnHook, Shows(UIOnHookTips.Instance!, "AutoStateLable") || Shows(UIOnHookTips.Instance!, "AutoFightLabel")));
        }
    }

    [Fact]
    public void The_icon_tip_sits_in_the_bottom_panel_and_runs_only_its_latest_callback()
    {
        List<string> taps = [];
        Ui.ShowIconTips("icon_flag", "c", () => taps.Add("first"), 100, "234,220,-500");
        RunUntil(() => Ui.isActiveWindow(UI_ID_ENUM.UI_IconTip));
        UIIconTip tip = UIIconTip.Instance!;
        Assert.Equal(
            (Main.uiBottom!.Object, new Vector3(234, 220, -500)), (tip.Object.Parent, tip.Object.LocalPosition));
        Click(tip, "iconBtn");

        // The tip is still open, so this call replaces its image and callback. The click that
        // follows must add "second" without running "first" again.
        Ui.ShowIconTips("fn_treasure", "c", () => taps.Add("second"), 2, "0,220,-500");
        Click(tip, "iconBtn");
        Assert.Equal("fn_treasure", tip.Find<Sprite>("iconBtn/icon").SpriteName);

        // Text stands where a callback is expected, so the click adds nothing, and a position with
        // two parts instead of three leaves the tip at zero.
        Ui.OpenWindow(UI_ID_ENUM.UI_IconTip, "icon_flag", "c", "no callback", 2, "5,220");
        tip._OnClick("iconBtn", null);
        Assert.Equal(["first", "second"], taps);
        Assert.Equal(Vector3.Zero, tip.Object.LocalPosition);
    }
}
