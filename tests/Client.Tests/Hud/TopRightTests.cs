/*
 * Checks the top right panel: map name and line list, the ways out of a map, event buttons,
 * folding and the battle score. A test acts through clicks, through server messages handed to
 * MsgManager, or through the delegates the panel listens to. It then reads the panel with Look,
 * TextOf and Shows, and the outgoing requests with Sent. Questions put to the player are answered
 * through Answer.
 */
using com.proto;

namespace Kel.Tests;

public sealed class TopRightTests : HudTest
{
    private const string Name = "RightButtonGroup/Label_name";
    private const string Lines = "RightButtonGroup/lineUI";
    private const string ToTown = "topRight/Btn_returning";
    private const string Leave = "RightButtonGroup/Btn_LeaveDungeon";
    private const string LeaveStation = "RightButtonGroup/Btn_ExitStation";

    private static UITopRight Panel => Main.uiTopRight!;

    [Fact]
    public void The_lines_are_listed_at_once_then_as_the_server_says_and_a_click_asks_for_one()
    {
        Me.MapModelID = 600;
        SceneManager.Instance.mapLine = 2;
        SceneManager.Instance.lines = [.. Enumerable.Range(2, 6).Select(line => new MapLineInfo { mapLine = line, mapLineStatus = 1 })];
        Panel.ShowMiniMapName();
        Assert.Equal(("长更镇 2线", Color.Green), Look(Name));

        Click(Panel, Name);
        Assert.Single(Sent<ReqLineInfosMessage>());
        // Six lines are known, yet the background is only four rows of 40 plus 20 high, 180 in
        // all.
        Assert.Equal((4 * 40) + 20, Panel.Find<Sprite>($"{Lines}/bg").Height);

        MsgManager.Instance.ResLineInfosMessage(new ResLineInfosMessage
        {
            lines = { new MapLineInfo { mapLine = 2, mapLineStatus = 2 }, new MapLineInfo { mapLine = 3, mapLineStatus = 5 } },
        });
        Assert.Equal(("长更镇 2线", Color.Yellow), Look(Name));
        Assert.Equal(("3线 爆满", Color.Red), Look($"{Lines}/Panel/Grid/lineItem3/Label"));

        Click(Panel, $"{Lines}/Panel/Grid/lineItem4");
        Assert.Equal(4, Assert.Single(Sent<ReqChangLineMessage>()).lineId);
        Assert.False(Shows(Panel, Lines));

        ArriveOn(MapType.INSTANCE);
        Click(Panel, Name);
        Assert.Equal("长更镇", TextOf(Panel, Name));
        // In an instance the name carries no line and a click asks for nothing. The request from
        // the first click is no longer counted here.
        Assert.Empty(Sent<ReqLineInfosMessage>());
    }

    [Fact]
    public void Each_kind_of_map_has_one_way_out()
    {
        string[] ways = [ToTown, Leave, LeaveStation];
        (MapType Map, string Way)[] cases =
        [
            (MapType.PARTY, LeaveStation), (MapType.PUBLIC, ToTown), (MapType.ACTIVITY, Leave), (MapType.TOWER, Leave),
        ];
        foreach ((MapType map, string way) in cases)
        {
            ArriveOn(map);
            Assert.Equal([way], ways.Where(path => Shows(Panel, path)));
            // Showing the button list again must not bring back the ways out that the map has
            // ruled out.
            Panel.OnSetTopRightButList(true);
            Assert.Equal([way], ways.Where(path => Shows(Panel, path)));
        }

        // The loop ended on TOWER, so Leave is visible. The request goes out only after the yes.
        Click(Panel, Leave);
        Assert.Empty(Sent<ReqQuitInstanceMessage>());
        Answer("btn_ok");
        Assert.Single(Sent<ReqQuitInstanceMessage>());

        ArriveOn(MapType.AngryBoss);
        // This map is left by a transmit request of type 8, sent without a question first.
        Click(Panel, Leave);
        Assert.Equal(8, Assert.Single(Sent<ReqTransmitMessage>()).type);
    }

    [Fact]
    public void The_return_to_town_needs_a_yes_and_is_refused_in_a_fight()
    {
        Click(Panel, ToTown);
        Answer("btn_canel");
        Assert.Empty(Sent<ReqTransmitMessage>());

        Click(Panel, ToTown);
        Answer("btn_ok");
        ReqTransmitMessage request = Assert.Single(Sent<ReqTransmitMessage>());
        Assert.Equal((4, 600, new Vector3(128, 0, 60)), (request.type, request.mapModelID, Helper.ConvertVector3(request.targetPosition)));

        // In a fight the refusal comes before the question: no box opens, only a toast appears.
        Me.SetFightStatus(PersonBaseStatus.Fight);
        Click(Panel, ToTown);
        Assert.Null(Box.Current);
        Assert.Contains("交战中无法回城", Toasts);
    }

    [Fact]
    public void An_event_button_needs_the_server_and_its_unlock_and_no_veto()
    {
        const string button = "Panel/ActiveBtnPanel/Btn_LimitTimeActivity";
        var on = new ResShowIconMessage
        {
            icons = { new iconData { iconId = 581, type = 1, iconName = "灯会", iconResources = "fn_event" } },
        };
        // 400 is the only unlock the player has. It is not enough by itself, because the server
        // has not announced the icon yet.
        GameApp.Account.SelectPlayer = new PlayerAttribute { functionValue = { 400 } };
        Panel.UpdateButtons();
        Assert.False(Shows(Panel, button));

        Window window = StandIn(UI_ID_ENUM.UILimitTimeActivity);
        MsgManager.Instance.ResShowIconMessage(on);
        Assert.Equal(("灯会", "fn_event"), (TextOf(Panel, $"{button}/Label"), Panel.Find<Sprite>($"{button}/Frame_ChoseModel").SpriteName));
        Panel.OnSetTopRightButList(true);
        Seconds(0.5f);
        Click(Panel, button);
        Assert.True(window.Object.IsShown);

        // The veto list holds button paths. An entry hides the button although the icon and the
        // unlock are both still there.
        Ui.SensitiveUiList.Add(button);
        Panel.UpdateButtons();
        Assert.False(Shows(Panel, button));

        Ui.SensitiveUiList.Clear();
        // With the veto gone, the missing unlock is the only reason left for the button to stay
        // hidden.
        GameApp.Account.SelectPlayer.functionValue.Clear();
        Panel.UpdateButtons();
        Assert.False(Shows(Panel, button));
    }

    [Fact]
    public void The_buttons_fold_away_and_report_when_they_are_back()
    {
        int arrivals = 0;
        SceneObject buttons = Panel.Find("Panel/ActiveBtnPanel");
        Panel._OnClick("HadeBtn", null);
        Seconds(0.5f);
        Assert.False(Ui.IsShowTopRight);
        // Only the event buttons move away; the return to town stays within reach.
        Assert.True(buttons.LocalPosition.Y > 250 && Shows(Panel, ToTown));

        // Closing a window unfolds nothing.
        Ui.OpenWindow(UI_ID_ENUM.UIMap);
        RunUntil(() => Ui.isActiveWindow(UI_ID_ENUM.UIMap));
        Ui.CloseWindow(UI_ID_ENUM.UIMap);
        Seconds(0.5f);
        Assert.False(Ui.IsShowTopRight);

        // Set only now, so that the count covers the unfolding and not the folding before it.
        DelegateManager.OnTopRightButListTweenEnd = () => arrivals++;
        Main.OnShowRightBtnClick();
        Seconds(0.5f);
        Assert.Equal((true, 1, Vector3.Zero), (Ui.IsShowTopRight, arrivals, buttons.LocalPosition));
    }

    [Fact]
    public void A_battle_shows_the_side_that_scored_and_its_latest_end()
    {
        Panel.SetBattleScorePanle(true);
        DelegateManager.OnResBattleGroundIntegralHintMessage!(new ResBattleGroundIntegralHintMessage { aSideNum = 0, bSideNum = 30 });
        // The second end replaces the first: with 21.5 seconds left the clock shows 00:21, not
        // 00:05.
        DelegateManager.SetBattleRemainTime!(GameApp.ServerTime + 5_000);
        DelegateManager.SetBattleRemainTime(GameApp.ServerTime + 21_500);
        Frames(2);
        Assert.Equal(("00:21", Color.White), Look("BattleScorePanel/Time"));
        Assert.Equal("30", TextOf(Panel, "BattleScorePanel/RedScore"));
        // A score that has just risen is drawn enlarged, while the side still at 0 keeps its
        // normal size.
        Assert.True(Panel.Find("BattleScorePanel/RedScore").LocalScale.X > 1.5f);
        Assert.Equal(Vector3.One, Panel.Find("BattleScorePanel/BlueScore").LocalScale);

        // After each fall the server tells of the whole battle again.
        Seconds(2);
        // The same scores arrive again. Showing the panel anew must not forget the 30, or it would
        // count as a fresh gain and be enlarged once more.
        Panel.SetBattleScorePanle(true);
        DelegateManager.OnResBattleGroundIntegralHintMessage(new ResBattleGroundIntegralHintMessage { aSideNum = 0, bSideNum = 30 });
        Assert.Equal(Vector3.One, Panel.Find("BattleScorePanel/RedScore").LocalScale);
        Assert.Equal("30", TextOf(Panel, "BattleScorePanel/RedScore"));
        // About 19.5 seconds are left, and the colour has changed from white to red on the way
        // down from 21.
        Assert.Equal(("00:19", Color.Red), Look("BattleScorePanel/Time"));
        // This runs past the end, where the clock has to stay at zero.
        Seconds(20);
        Assert.Equal("00:00", TextOf(Panel, "BattleScorePanel/Time"));
    }

    private static (string, Color) Look(string path) => (TextOf(Panel, path), Panel.Find<Label>(path).Color);

    /// <summary>
    /// Presses a button of the open question box, which must exist, and waits half a second for the
    /// effect.
    /// </summary>
    private static void Answer(string button)
    {
        Assert.NotNull(Box.Current);
        Box._OnClick(button, null);
        Seconds(0.5f);
    }
}
