/*
 * Checks which parts of the main screen stay visible in a given situation, and that they come back
 * when it ends. The first test reads the rules straight from ScreenSituation values, without a
 * window. The other two work on the live main window: they change the managers' state, run frames
 * so that the window can react, and then look at what is shown.
 */
using static Kel.ScreenParts;
using static Kel.UIQuestTrackNew.PanelType;

namespace Kel.Tests;

public sealed class SituationTests : HudTest
{
    [Fact]
    public void Each_situation_takes_away_its_own_parts()
    {
        var town = new ScreenSituation { Map = MapType.PUBLIC };
        var dungeon = new ScreenSituation { Map = MapType.INSTANCE, IsInInstance = true, Dungeon = DungeonType.EQUIP };
        (ScreenSituation Situation, ScreenParts Hidden, UIQuestTrackNew.PanelType Tracker, bool UnfoldsButtons)[] cases =
        [
            (town, None, TaskPanel, true),
            (town with { IsMenuOpen = true }, Announcements | NextFunction, TaskPanel, true),
            (town with { IsTalking = true }, BottomEdge | Belongings, TaskPanel, true),
            (town with { Film = 2 }, Belongings | Announcements, TaskPanel, true),
            (town with { Film = 1 }, MapCorner | LeftEdge | RightEdge | NextFunction | Menu | Belongings | Announcements, TaskPanel, true),
            (town with { IsAtFeast = true }, None, Marring, true),
            (town with { Map = MapType.ACTIVITY }, NextFunction, Nomarl, false),
            (town with { Map = MapType.Boss }, Chapter, Boss, false),
            (town with { Map = MapType.MirrorInstance }, Announcements, TaskPanel, false),
            (dungeon, Announcements | Chapter | NextFunction, DungeonPanel, false),
            (dungeon with { IsAtFeast = true }, Announcements | Chapter | NextFunction, DungeonPanel, false),
            (dungeon with { Dungeon = DungeonType.NONE }, Announcements | Chapter, TaskPanel, false),
            (dungeon with { Dungeon = DungeonType.BATTLE }, Announcements | Chapter | NextFunction | Choices, Nomarl, false),
            (dungeon with { Dungeon = DungeonType.TianYiBattle }, Announcements | Chapter | NextFunction, TianYiBattle, false),
        ];
        // Parts holds what stays visible, so its complement within All gives the hidden parts that
        // the table lists. The situation stands on both sides of the comparison only so that a
        // failure names its case. Feast shows how causes rank: it changes the tracker in town, but
        // not in a dungeon.
        foreach ((ScreenSituation situation, ScreenParts hidden, UIQuestTrackNew.PanelType tracker, bool unfolds) in cases)
            Assert.Equal(
                (situation, hidden, tracker, unfolds), (situation, All & ~situation.Parts, situation.Tracker, situation.UnfoldsButtons));
    }

    [Fact]
    public void The_next_role_finds_its_quests_in_front()
    {
        UIQuestTrackNew tracker = UIQuestTrackNew.Instance!;
        Click(tracker, "BtnPanel/ButtonGrid/Btn_Team");
        Assert.False(Shows(tracker, "UIS"));
        // The tracker was left on its team page. Clearing the singletons and showing the main
        // window again must turn this same instance back to its quests.
        SingletonManager.Clear();
        Ui.ShowMainWindow();
        Seconds(0.5f);
        Assert.True(Shows(tracker, "UIS"));
    }

    [Fact]
    public void The_main_screen_is_whole_again_however_a_talk_a_film_or_a_dungeon_ends()
    {
        TimeLineManager.Instance.CurItem = new MovieTemplate { q_GroupID = 2 };
        DungeonManager.Instance.CurrentModelId = 1011;
        DungeonManager.Instance.CurrentType = DungeonType.BATTLE;
        Window talk = StandIn(UI_ID_ENUM.UI_QuestTalk);
        talk.Open();
        Frames();
        Assert.False(Shows(Main, "UIBottom/funcBtn")
            || Shows(Main, "UIBottom/Slider_playerExp")
            || Shows(Main, "UIBottomRight/haveTween/Btn_AutoFight"));

        talk.Close();
        // The talk, the film and the dungeon all hide parts, so all three have to end. CurrentType
        // still says BATTLE afterwards; the model id of 0 alone must count as having left the
        // dungeon.
        TimeLineManager.Instance.CurItem = null;
        DungeonManager.Instance.CurrentModelId = 0;
        Frames(2);
        Assert.True(Shows(Main, "UIBottom/funcBtn") && Shows(Main, "UIBottom/Slider_playerExp"));
        Assert.True(Main.IsSubPanelActive(MainSubPanel.UIFunctionNotice));
    }
}
