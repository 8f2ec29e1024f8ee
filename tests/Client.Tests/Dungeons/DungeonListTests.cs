/*
 * Checks the windows through which a dungeon is chosen and entered: the list with its groups, the
 * entrance with its timed choice, and the tower with its ranking. Server messages are handed to
 * the Hub or to GameObjectManager as if they had just arrived, then the test reads the rows and
 * clicks the buttons. What counts in the end is the request that goes out, or that none does.
 * Listed builds a dungeon that is open in every respect, so each test states only what differs.
 */
using com.proto;

namespace Kel.Tests;

public sealed class DungeonListTests : DungeonWindowTest
{
    private const string Details = "UI_Main/DungeonInfo";

    [Fact]
    public void The_list_has_a_row_for_each_group_of_its_tab_and_an_unlisted_choice_becomes_the_first()
    {
        // The list is opened for 2011, which belongs to tab 2 and so has no row here. The choice
        // falls to 1011, the first by id though the last in the message.
        var list = Open<UIDungeonMain>(UI_ID_ENUM.UIDungeon, DungeonListType.PERSONAL, 2011);
        Hub.ResInstanceListByTypeMessage(
            new() { InstanceInfos = { Listed(1022, level: 65), Listed(2011, tab: 2), Listed(1012), Listed(1011) } });
        Assert.Equal(1011, list.CurrSelectedId);
        // Rows go by group: 1011 and 1012 share Item_101, 1022 stands in Item_102.
        Assert.Equal(["Item_101", "Item_102"], list.Find("UI_Main/DungeonList/Grid").Children.Select(row => row.Name));
        // Listed gives its rewards as x,0,1103001; the part that is no number and the zero leave
        // no cell behind.
        Assert.Equal(["Item_1103001"], list.Find("UI_Main/RewardsList/Grid").Children.Select(cell => cell.Name));
        Assert.Equal(
            ("巅峰5级开启", "1-3人"),
            (TextOf(list, "UI_Main/DungeonList/Grid/Item_102/Lb_needLevel"), TextOf(list, $"{Details}/BaseInfo/Lb_playerNum/Lb_value")));

        Click(list, "UI_Main/DungeonList/Grid/Item_102");
        // The new message no longer holds a dungeon of the chosen group. The difficulties have to
        // vanish and the button has to go dead, or the old choice could still be entered.
        Hub.ResInstanceListByTypeMessage(new() { InstanceInfos = { Listed(1011) } });
        Assert.False(Shows(list, $"{Details}/DifficultyList/Grid/Difficulty_1"));
        Assert.False(IsOffered(list, "UI_Main/BtnList/Btn_Solo"));

        Click(list, "UI_Main/BtnList/Btn_Solo");
        Assert.Empty(Sent<ReqEnterInstanceMessage>());

        Click(list, "UI_Main/DungeonList/Grid/Item_101");
        Click(list, "UI_Main/BtnList/Btn_Solo");
        Assert.Equal((1011, 1), Assert.Single(Sent<ReqEnterInstanceMessage>().Select(request => (request.modelID, request.fightType))));
    }

    [Fact]
    public void Tickets_that_arrive_after_the_list_has_closed_raise_no_question()
    {
        var list = Open<UIDungeonMain>(UI_ID_ENUM.UIDungeon, DungeonListType.PERSONAL, 0);
        Hub.ResInstanceListByTypeMessage(new() { InstanceInfos = { Listed(1011) } });
        Click(list, "UI_Main/BtnList/Btn_Sweep");
        // Enter agrees to buy the missing ticket, which leaves a callback waiting for the
        // purchase. Closing the list must remove it, or the late answer would raise a question
        // over a window that is gone.
        Press(Key.Enter);
        Assert.Equal(22501, Assert.Single(Sent<ReqShopBuyMessage>()).shopID);

        list.Close();
        Assert.Null(DelegateManager.BuyCallBackEvent);
    }

    [Fact]
    public void The_entrance_takes_its_own_first_choice_that_is_not_grey()
    {
        GameObjectManager.Instance.OnResMenuChoices(new()
        {
            type = 17,
            contentID = 1011,
            menuChoices = { new MenuChoice { label = "甲", gray = true }, new MenuChoice { label = "乙" }, new MenuChoice { label = "丙" } },
        });
        Opened<UIDungeonEntry>(UI_ID_ENUM.UIDungeonEntry);
        // A menu of another type arrives while the entrance is open and must not replace its
        // choices.
        GameObjectManager.Instance.OnResMenuChoices(new() { type = 99 });
        Seconds(2.5f);

        // The rest of the time waits until another question has been answered.
        WindowMessageTips.Confirm("?", static () => { });
        // The countdown stands still behind the question. It had run for 2.5 s before, is not over
        // 0.5 s after the question has gone, and ends within the next 2 s, taking 乙 because 甲 is
        // grey.
        Seconds(10);
        Assert.Empty(Sent<ReqMenuChoiceMessage>());

        Press(Key.Escape);
        Seconds(0.5f);
        Assert.Empty(Sent<ReqMenuChoiceMessage>());

        Seconds(2);
        Assert.Equal("乙", Assert.Single(Sent<ReqMenuChoiceMessage>()).MenuChoice!.label);
        Assert.True(QuestManager.Instance.NeedAutoMasterQuest);
    }

    /// <summary>
    /// A null fightType stands for no request at all: a member who doesn't lead finds the button
    /// disabled. Alone the tower is entered with 12, as leader with 2 in a team of 5 and with 3 in
    /// a team of 10.
    /// </summary>
    [Theory]
    [InlineData(0, false, 12)]
    [InlineData(5, true, 2)]
    [InlineData(10, true, 3)]
    [InlineData(5, false, null)]
    public void The_tower_is_entered_alone_or_by_a_teams_leader(int teamSize, bool leads, int? fightType)
    {
        if (teamSize > 0) TeamManagerNew.Instance.uti = new UserTeamInfo { teamState = teamSize, isLeader = leads };
        var tower = Open<UILockDemonTower>(UI_ID_ENUM.UI_LockDemonTower);
        Hub.ResInstanceListByTypeMessage(
            new()
            {
                InstanceInfos =
                {
                    new InstanceInfo { modelID = 3001, type = 12, rewards = "0,x,1103001", unlock = true, challengeLeftCount = 1 },
                },
            });
        GameObjectManager.Instance.ResLDTRankInfoMessage(new() { myRank = -1, score = 12_345 });
        Seconds(0.5f);
        // Rank -1 reads as not ranked, and a score of 12,345 is shown as 12, in whole thousands.
        // The message brings no ranks, so the hint for an empty table shows too.
        Assert.Equal(
            ("未上榜", "12分"), (TextOf(tower, "UILeftPanel/myRank/rank"), TextOf(tower, "UILeftPanel/myRank/labelScore")));
        Assert.True(Shows(tower, "UILeftPanel/noneRankTips"));
        Assert.Single(tower.Find("UIRightPanel/reward/ContenPanel/Table").Children);

        if (tower.Find<HitArea>("UIRightPanel/BtnGrid/enterTowerBtn").Enabled)
            Click(tower, "UIRightPanel/BtnGrid/enterTowerBtn");
        // SingleOrDefault also fails if a click has sent more than one request.
        Assert.Equal(fightType, Sent<ReqEnterInstanceMessage>().SingleOrDefault()?.fightType);
    }

    private static InstanceInfo Listed(int id, int tab = 1, int level = 0) =>
        new()
        {
            modelID = id,
            tab = tab,
            level = level,
            unlock = true,
            challengeLeftCount = 1,
            canSolo = true,
            canSweep = true,
            minPlayers = 1,
            maxPlayers = 3,
            rewards = "x,0,1103001",
        };
}
