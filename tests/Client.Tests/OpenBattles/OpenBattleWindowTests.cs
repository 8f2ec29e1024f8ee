/*
 * Feeds messages to the battle panels of the quest tracker and to two battle windows, and reads
 * the labels, pictures and rows they show. The panels get their messages by direct calls to their
 * handlers, while the result window gets its message as an argument on opening. The tests repeat
 * calls or send a second message to catch subscriptions and rows left from the first. The manor
 * test alone looks at what the client sends.
 */
using com.proto;

namespace Kel.Tests;

public sealed class OpenBattleWindowTests : HudTest
{
    private static UIQuestTrackNew Tracker => WindowMain.Instance!.uiLeft!.uiQuestTrack!;

    [Fact]
    public void TianYi_shows_the_stage_and_listens_for_revivals_only_while_it_is_shown()
    {
        // Other parts may listen already, so the test counts from their number. The delegate is
        // null while nobody does.
        Delegate[] others = DelegateManager.OnPlayerRelive?.GetInvocationList() ?? [];
        Tracker.ShowTianYiBattleLeft();
        // Showing it twice must add one listener, not two.
        Tracker.ShowTianYiBattleLeft();
        var panel = Tracker.Find<UITianYiBattleLeft>("UIBattle/TianYi");
        Assert.Equal(others.Length + 1, DelegateManager.OnPlayerRelive!.GetInvocationList().Length);
        // 250 points fall in the third stage, whose goal is 300. 900 lies beyond the last goal of
        // 500: the stage stays at 5 and the points are shown uncapped.
        foreach ((int points, string stage, string shown) in new[]
        {
            (0, "1/5", "0/100"),
            (250, "3/5", "250/300"),
            (900, "5/5", "900/500"),
        })
        {
            panel.OnResBattleTyPointMessage(new() { battlePoint = points });
            Assert.Equal(
                (stage, shown), (TextOf(panel, "LbStageTitle/LbValue"), TextOf(panel, "LbIntegralTitle/LbValue")));
        }

        Tracker.showDungeonLeft(false);
        Assert.Equal(others, DelegateManager.OnPlayerRelive?.GetInvocationList() ?? []);
    }

    [Theory]
    [InlineData(2, "2")]
    [InlineData(7, "5+")]
    public void The_melee_shows_the_players_real_place_and_damage(int place, string shown)
    {
        Tracker.ShowLuanDOuBattleLeft();
        var panel = Tracker.Find<UILuanDouBattleLeft>("UIBattle/LuanDou");
        var points = new ResBattleLDPointMessage { battlePoint = 900 - place };
        // The player's row is known by its name alone. For place 2 its damage is 900 - 2 = 898,
        // the same as battlePoint.
        points.rankingInfos.AddRange(Enumerable.Range(1, 8).Select(
            at => new LDPointInfo { playerName = at == place ? Player.MainPlayer.DisName : $"客{at}", damage = 900 - at }));
        panel.OnResBattleLDPointMessage(points);
        const string Own = "RealTimeInfo/SpMyRank/MyRankItem";
        Assert.Equal((shown, $"{900 - place}"), (TextOf(panel, $"{Own}/LbRank"), TextOf(panel, $"{Own}/LbScore")));
        Frames(1);
        // Five rows, 28 apart from -14 down, though eight were sent. The frame before lets the
        // grid lay them out.
        Assert.Equal(
            [-14f, -42, -70, -98, -126], panel.Find("RealTimeInfo/RankGrid")!.Children.Select(static row => row.LocalPosition.Y));

        points.CountDown = GameApp.ServerTime + 20_000;
        panel.OnResBattleLDPointMessage(points);
        // The statistics give the place as it is: 7, where the live list showed "5+".
        Assert.Equal($"{place}", TextOf(panel, "Statistics/LbRankTitel/LbValue"));
        foreach (bool isShown in new[] { true, false })
        {
            Click(panel, "Statistics/BtnShowRank");
            Assert.Equal(
                (isShown, true), (panel.Find("RankInfo").IsActiveSelf(), panel.Find("Statistics").IsActiveSelf()));
        }
    }

    /// <summary>
    /// Dawn has 10 points here. With 9 for dusk camp 1 wins, with 10 camp 2 does, and camp 0 is
    /// shown the losing picture.
    /// </summary>
    [Theory]
    [InlineData(1, 9, "icon_win_txt")]
    [InlineData(1, 10, "icon_lose_txt")]
    [InlineData(2, 10, "icon_win_txt")]
    [InlineData(0, 9, "icon_lose_txt")]
    public void The_camps_result_gives_a_tie_to_dusk_and_drops_the_rows_of_a_longer_one(int camp, int dusk, string picture)
    {
        Player.MainPlayer.Attribute.faction = camp;
        UICampBattleClearing window = null!;
        // The second result has two rows fewer, so rows 5 and 6 of the first must disappear.
        foreach (int rows in new[] { 6, 4 })
        {
            var result = new ResFactionBattleOverMessage { aIntegral = 10, bIntegral = dusk };
            result.infos.AddRange(Enumerable.Range(1, rows).Select(
                rank => new FactionBattleOverInfo { rank = rank, pname = "客", goodsid = rank == 1 ? 1400003 : 0 }));
            window = Open<UICampBattleClearing>(UI_ID_ENUM.UICampBattleClearing, result);
        }

        Seconds(0.5f);
        Assert.Equal(
            (picture, dusk == 10),
            (window.Find<Picture>("FrameBg/tex_Result").Image?.Name, window.Find("Proportion/kuangmoWin").IsActiveSelf()));
        // The first three ranks have a picture and no text, the fourth a text and no picture, so
        // joining both shows each in one string.
        Assert.Equal(["yiming", "erming", "sanming", "4"], window.Find("Ranking/ScrollView/Grid").Children.Where(row => row.IsActiveSelf())
            .Select(row => row.Part<Sprite>("Sp_rankingLogo").SpriteName + row.Part<Label>("Lb_Ranking").Text));
    }

    [Fact]
    public void A_manors_entry_asks_for_a_transfer_to_its_map()
    {
        Me.SetUnionBaseInfo(new GuildBaseInfo { guildid = 5 });
        // Fixes the clock, so the outcome does not depend on when the test runs. Subtracting the
        // helper's date for zero gives milliseconds on its own scale.
        GameApp.ServerTime = (long)(new DateTime(2026, 1, 5, 13, 0, 0) - Helper.DateNow_Java(0)).TotalMilliseconds;
        UIPositionalWarfare window = Open<UIPositionalWarfare>(UI_ID_ENUM.UIPositionalWarfare);
        Click(window, "WarfareList/ScrollView/Grid/ItemRootModel/Btn_Enter");
        // Compares the whole list, so a click that asked twice would fail.
        Assert.Equal([(11, 665)], Sent<ReqTransmitMessage>().Select(request => (request.type, request.mapModelID)));
    }
}
