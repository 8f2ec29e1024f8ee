/*
 * Checks the battleground windows and the ladder window by feeding them server messages, letting
 * time pass, clicking by path and then reading texts, visibility and the requests sent. Match()
 * supplies the match used by the tests of sides and of the ready check: side a holds Foe, side b
 * holds Own and Mate. Match messages go through Hub, except where a test speaks to Battle
 * directly, and the windows then open by themselves. Sent hands a request over once, so a later
 * call sees what was sent since.
 */
using com.proto;

namespace Kel.Tests;

public sealed class BattleWindowTests : DungeonWindowTest
{
    private const long Own = 7;
    private const long Mate = 8;
    private const long Foe = 9;
    private const string Right = "InfoContent/Right";

    /// <summary>
    /// Assigns from right to left, so Me and the account both carry id 7, which Match() lists on
    /// side b. With another id the player would stand outside his own match.
    /// </summary>
    public BattleWindowTests() => GameApp.Account.SelectPlayerID = Me.ID = Own;

    private static BattleGroundManager Battle => BattleGroundManager.Instance;

    [Fact]
    public void The_sides_are_those_of_the_match_until_it_is_forgotten()
    {
        Battle.SetMatchData(Match());
        // The last id, 0, stands in neither list and must not pass for a teammate.
        Assert.Equal([true, true, false, false], ((long[])[Own, Mate, Foe, 0]).Select(Battle.IsMyTeammate));
        // Own is in bBaseInfo and gives 2, Foe is in aBaseInfo and gives 1, and id 1 is in neither
        // and gives 0.
        Assert.Equal(
            (2, 1, 0, true),
            (Battle.GetPlayerBattleSide(Own), Battle.GetPlayerBattleSide(Foe), Battle.GetPlayerBattleSide(1), Battle.GetTeam(Mate)));

        Battle.ForgetMatch();
        Assert.Equal((false, false, null), (Battle.IsMyTeammate(Mate), Battle.GetTeam(Mate), Battle.GetPlayerAttributeInBattle(Foe)));
    }

    [Fact]
    public void A_bar_counts_down_to_joining_but_never_over_a_later_state()
    {
        var record = new BattleGround
        {
            battleGroundType = 3,
            danGradin = 781101,
            mappingIcon = 2,
            punishmentTime = GameApp.ServerTime + 3500,
        };
        var info = Open<UIBattleGroundInfo>(UI_ID_ENUM.UIBattleGroundInfo, record);
        // The penalty ends 3.5 seconds after the record was made, so after 4.5 the start button
        // has to be there to click.
        Seconds(4.5f);
        Click(info, $"{Right}/Btn_StartMatch");
        Assert.Equal(3, Assert.Single(Sent<ReqBattleGroundMappingMessage>()).battleGroundModelId);

        // With 2500 milliseconds left the text says 2 seconds, so the part of a second is dropped.
        Hub.ResBattleGroundMappingTimeHintMessage(new() { type = 1, mappingIcon = 2, punishmentTime = GameApp.ServerTime + 2500 });
        Assert.Equal("2秒后可匹配", TextOf(info, $"{Right}/Btn_CantMatch/Lb_text"));
        // Matching starts while the countdown still has time to run. The 5 seconds carry the test
        // past its end, which must not put the start button back over the cancel button.
        Hub.ResBattleGroundMappingHintMessage(new() { state = true });
        Seconds(5);
        Assert.Equal("取消匹配", TextOf(info, $"{Right}/Btn_CancelMatch/Lb_text"));
    }

    [Fact]
    public void A_check_that_is_still_loading_as_a_map_is_entered_opens_with_its_match()
    {
        Hub.ResBattleGroundMappingMessage(Match());
        // The window is still loading here, so MapEntered arrives in between. Entering a map must
        // neither drop the pending check nor lose the match it is to show.
        Assert.False(IsOpen(UI_ID_ENUM.UIBattleGroundReady));
        Hub.Raise(new MapEntered(0));
        var check = Opened<UIBattleGroundReady>(UI_ID_ENUM.UIBattleGroundReady);
        Assert.True(check.Find("Content/BlueGrid/BluePlayer").IsShown);
    }

    [Fact]
    public void An_unanswered_check_says_ready_once_and_closes_when_the_server_knows_it_no_more()
    {
        Hub.ResBattleGroundMappingMessage(Match());
        var check = Opened<UIBattleGroundReady>(UI_ID_ENUM.UIBattleGroundReady);
        // Own side is the second list of the message, so a blue grid filled from the first list
        // would show the name of Foe.
        Assert.DoesNotContain("对岸", TextOf(check, "Content/BlueGrid/BluePlayer/Lb_name"));
        // Nobody clicks for twenty seconds. The window must answer for the player, and
        // Assert.Single fails if it does so twice.
        Seconds(20);
        ReqBattleGroundPrepareAndCancelMessage answer = Assert.Single(Sent<ReqBattleGroundPrepareAndCancelMessage>());
        Assert.Equal((1, 44), (answer.prepareAndCancel, answer.battleGroundId));

        Hub.ResBattleGroundMappingHintMessage(new() { state = false });
        Assert.False(IsOpen(UI_ID_ENUM.UIBattleGroundReady));
    }

    [Fact]
    public void A_refusal_that_comes_while_the_check_loads_still_ends_it_and_leads_back_to_its_kind()
    {
        Hub.ResBattleGroundMappingMessage(Match());
        // Both messages reach a window that isn't open yet. The refusal has to be kept until it
        // is, because the tip names Mate, who is known by id 8 from Match().
        Hub.ResBattleGroundPrepareAndCancelMessage(new() { playerId = Mate, prepareAndCancel = 2 });
        Hub.ResBattleGroundMappingHintMessage(new() { state = false, cancelType = 1 });
        Assert.StartsWith("同伴", TextOf(Opened<UIBattleGroundReady>(UI_ID_ENUM.UIBattleGroundReady), "Content/Lb_Tips"));

        Seconds(4);
        var info = Opened<UIBattleGroundInfo>(UI_ID_ENUM.UIBattleGroundInfo);
        // The match was of model 5, so of the two records the second must be chosen, and its 600
        // shown. Taking the first would leave that value out.
        Hub.ResBattleGroundInfoMessage(
            new() { bg = { new() { battleGroundType = 1 }, new() { battleGroundType = 5, danGradin = 781102, battleGroundNum = 600 } } });
        Assert.Equal((false, "600"), (IsOpen(UI_ID_ENUM.UIBattleGroundReady), TextOf(info, "InfoContent/Left/Integral/Lb_value")));
        Assert.Empty(Sent<ReqBattleGroundPrepareAndCancelMessage>());

        // The next match has been refused by nobody.
        Hub.ResBattleGroundMappingMessage(Match());
        var next = Opened<UIBattleGroundReady>(UI_ID_ENUM.UIBattleGroundReady);
        Click(next, "Content/Btn_Ready");
        Assert.DoesNotContain("同伴", TextOf(next, "Content/Lb_Tips"));
    }

    [Fact]
    public void A_result_leaves_once_by_itself_and_shows_nothing_of_the_one_before()
    {
        Hub.ResBattleGroundOverInfoHintMessage(
            new() { aBaseInfo = { new() { playerId = Own, isWin = 1, job = 1, sex = 1 } }, aSideNum = 3 });
        var result = Opened<UIBattleGroundClearing>(UI_ID_ENUM.UIBattleGroundClearing);
        Assert.Equal((true, "3"), (Shows(result, "FrameBg/TitleBg"), TextOf(result, "Content/BlueScore/Lb_text")));
        Seconds(30);
        Assert.Single(Sent<ReqQuitInstanceMessage>());
        Assert.True(Battle.IsRemindNextFight);

        // This result has no player entries. Title and score must then be blank, even though
        // aSideNum is 2, instead of keeping the win and the 3 from before.
        Hub.ResBattleGroundOverInfoHintMessage(new() { aSideNum = 2 });
        Assert.Equal((false, ""), (Shows(result, "FrameBg/TitleBg"), TextOf(result, "Content/BlueScore/Lb_text")));
    }

    /// <summary>
    /// The first list holds 11 to 13 and 11 gets marked. Without a new list 11 is challenged. A new
    /// list of three, 21 to 23, moves the mark to its last entry, 23, and a list of two moves it to
    /// 22.
    /// </summary>
    [Theory]
    [InlineData(3, true, 11)]
    [InlineData(3, false, 23)]
    [InlineData(2, false, 22)]
    public void The_challenge_goes_to_the_marked_opponent_of_the_latest_list(int offered, bool keepsList, long challenged)
    {
        var ladder = Open<UIBattleArenaInfo>(UI_ID_ENUM.UIBattleArenaInfo);
        Offer(10);
        // Figures load late, so the click waits until the one of opponent 11 stands there.
        RunUntil(() => ladder.Find<ModelView>("tiantiJJC/Center/ScrollView/Grid/ItemModel_11/modelPos").Figure is not null);
        Click(ladder, "tiantiJJC/Center/ScrollView/Grid/ItemModel_11");
        // Another window comes and goes over the ladder, and the mark has to survive that.
        Open<UIAchievement>(UI_ID_ENUM.UI_Achievement).Close();
        if (!keepsList) Offer(20);
        Click(ladder, "tiantiJJC/Bottom/Btn_gogogo");
        Assert.Equal(challenged, Assert.Single(Sent<ReqChallengeTianTiMessage>()).playerId);

        // Ids start one above the argument: Offer(10) with three offered gives 11, 12 and 13. The
        // message goes straight to the window, not through Hub.
        void Offer(int after)
        {
            var offer = new ResTianTiPlayerInfoMessage();
            offer.playerSnapInfo.AddRange(Enumerable.Range(after + 1, offered).Select(
                id => new PlayerSnapInfo { playerSnap = new() { id = id, job = 1, sex = 1, modelId = 111 } }));
            ladder.ResTianTiPlayerInfoMessage(offer);
        }
    }

    private static ResBattleGroundMappingMessage Match() => new()
    {
        battleGroundId = 44,
        battleGroundModelId = 5,
        cancelReadyTime = 10_000,
        aBaseInfo = { new() { id = Foe, name = "对岸", job = 1, sex = 1 } },
        bBaseInfo = { new() { id = Own, job = 1, sex = 1 }, new() { id = Mate, name = "同伴", job = 2, sex = 1 } },
    };
}
