/*
 * Checks the ranking window and the worship window by feeding the client made-up answers and
 * reading what the scene then shows and which requests went out. OpenRanking opens a list and
 * proves that it was asked for once. Answer hands rows to the client as the server's reply would,
 * and Info builds the message for the worship window. Both windows need a moment after an answer,
 * so read them only after the pause.
 */
using com.proto;

namespace Kel.Tests;

public sealed class RankingWindowTests : HudTest
{
    private const string Rows = "RankContent/RankContentPanel/Grid";

    /// <summary>
    /// The same field stands in all nine places, so the rows test only the wording and not which
    /// place a column reads. An unreadable number such as "x" gives an empty cell.
    /// </summary>
    [Theory]
    [InlineData(1, "1:9", "30", "30级")]
    [InlineData(1, "1:9", "x", "")]
    [InlineData(3, "1:9", "30", "30")]
    [InlineData(2, "3:9:2", "12", "12级")]
    [InlineData(3, "6:9:2", "2", "司烛")]
    [InlineData(3, "7:9", "12", "12级")]
    [InlineData(3, "4:9", "77", "S77-")]
    [InlineData(14, "8:9", "700520", "未上榜")]
    [InlineData(22, "8:9", "700520", "700520")]
    public void A_cell_words_its_field_by_column_and_list(int list, string column, string field, string text) =>
        Assert.Equal(text, RankColumn.Parse(column)[0].TextOf(new RankInfo(list, [.. Enumerable.Repeat(field, 9)])));

    [Fact]
    public void It_opens_on_the_wanted_list_sorts_the_rows_and_asks_only_for_the_last_of_quick_choices()
    {
        UIRank window = OpenRanking(22);
        // Rank 2 is sent before rank 1, so 长明会 in row 0 proves the sorting. Rank 51 has to read as
        // 未上榜, not on the list.
        Answer(22, myRank: 51, "2,5,7,乙,1,晚照楼,1,9,2,3", "1,8,6,甲,1,长明会,1,9,2,3");
        Assert.Equal(
            ("长明会", "我的排名：[FFF35F]未上榜[-]"), (TextOf(window, $"{Rows}/rankItem0/Grid/Label5_0"), TextOf(window, "RankContent/myRankLabel")));
        Click(window, $"{Rows}/rankItem0");
        Assert.Empty(Sent<ReqSelectPlayerAttributeMessage>());

        Click(window, "RankList/Table/itemSortBtn_0");
        Click(window, "switchPanel/AllSerBtn");
        Seconds(0.5f);
        // Two choices follow without a pause between them, and only the second may be asked for.
        Assert.Equal(4, Assert.Single(Sent<ReqRankInfoMessage>()).RankType);
        Answer(4, myRank: 1, "1,900,42,丙,3,无,1,9");
        Click(window, $"{Rows}/rankItem0");
        // The row reads "1,900,42,丙,3": its third field is the player and its fifth the server.
        Assert.Equal([(42L, 3)], Sent<ReqSelectPlayerAttributeMessage>().Select(request => (request.playerID, request.targetServer)));

        Answer(4, myRank: -1);
        Assert.True(window.Object.Find("RankContent/Empty")!.IsActiveSelf());
    }

    [Fact]
    public void A_cell_of_another_kind_is_replaced_in_its_place_and_a_short_row_keeps_its_columns()
    {
        // The template is shared, so its columns are put back in the finally block even when a
        // check fails.
        RankingTemplate row = RankingTemplateData.FindTemplate(1)!;
        string content = row.q_rankcontent;
        try
        {
            row.q_rankcontent = "0:700519,3:700519:1,7:700519,5:700519";
            UIRank window = OpenRanking(3);
            Answer(3, myRank: -1, "1,900,42,丙,1,无,1,9");
            // Switches twice, so that a cell added at each switch would show in the count below.
            foreach (int _ in new[] { 1, 2 })
            {
                OpenRanking(1);
                Answer(1, myRank: -1, "1,30,42,star,1,长明会");
            }

            SceneObject[] cells = [.. window.Find($"{Rows}/rankItem0/Grid").Children.Where(cell => cell.IsActiveSelf())];
            // Five children but four shown: the replaced cell stays behind hidden, and the second
            // switch adds no other.
            Assert.Equal((5, 4), (cells[0].Parent!.ChildCount, cells.Length));
            // The row has fields 0 to 5. Column 7 finds none, so its label turns invisible but
            // keeps its place, and 长明会 from field 5 stays in the last cell.
            Assert.Equal(
                ("star", 0, "长明会"), (cells[1].Get<Sprite>()!.SpriteName, cells[2].Get<Label>()!.Alpha, cells[3].Get<Label>()!.Text));
        }
        finally
        {
            row.q_rankcontent = content;
        }
    }

    [Fact]
    public void Worship_asks_for_its_info_and_its_buttons_follow_the_players_of_the_latest()
    {
        Me.SetLevel(23);
        UIWorship window = Open<UIWorship>(UI_ID_ENUM.UIWorship);
        Assert.Single(Sent<ReqGetAdoreInfoMessage>());
        MsgManager.Instance.ResAdoreInfoMessage(Info(type: 1, 11, 12));
        // The second info replaces the first: player 13 is now first and the hero second, so only
        // RankItem01 offers the promotion.
        MsgManager.Instance.ResAdoreInfoMessage(Info(type: 2, 13, Player.MainPlayer.ID, 11));
        Seconds(0.5f);
        SceneObject[] podium = [.. window.Find("RankInfoGrid").Children.Where(cell => cell.IsActiveSelf())];
        // The first place stands in the middle, so podium[1] is RankItem00.
        Assert.Equal(["RankItem01", "RankItem00", "RankItem02"], podium.Select(cell => cell.Name));
        Assert.Equal([true, false, false], podium.Select(cell => cell.Find("BtnsGrid/BtnPromote").IsActiveSelf()));
        Assert.Equal(("50", "3/5"), (
            TextOf(window, "RankInfoGrid/RankItem01/BtnsGrid/BtnPromote/DiamonIcon/NumLabel"),
            TextOf(window, "WorshipNumBar/Lb_barValue")));
        Click(window, "RankInfoGrid/RankItem00/BtnsGrid/BtnWorship");
        Assert.Equal(13, Assert.Single(Sent<ReqAddAdoreMessage>()).playerID);

        ResAdoreInfoMessage spent = Info(type: 1, 13, Player.MainPlayer.ID);
        spent.restNum = -1;
        spent.sumNum = 0;
        spent.sumNumMax = -1;
        MsgManager.Instance.ResAdoreInfoMessage(spent);
        Seconds(0.5f);
        // A rest of -1 is shown as 0, and a maximum of -1 means the highest step, where the bar
        // keeps its earlier 3/5.
        Assert.Equal(
            ("今日可膜拜：0", "3/5", "已是最高一档"),
            (TextOf(window, "WorshipNum"), TextOf(window, "WorshipNumBar/Lb_barValue"), TextOf(window, "NextNum")));
        Assert.Equal((true, false), (podium[1].Part<Widget>("BtnsGrid/BtnWorship").Grey, podium[2].IsActiveSelf()));
        Assert.False(podium[0].Find("BtnsGrid/BtnPromote").IsActiveSelf());

        // Whoever closes it over his last worship has done with it. An info that comes by itself opens it.
        UIWorship.SendReqAddAdoreMessage(13);
        window.Close();
        // The same info comes twice: the first still answers the worship sent before closing, the
        // second comes unasked.
        foreach (bool opens in (bool[])[false, true])
        {
            MsgManager.Instance.ResAdoreInfoMessage(spent);
            Seconds(0.5f);
            Assert.Equal(opens, Ui.isActiveWindow(UI_ID_ENUM.UIWorship));
        }
    }

    private static ResAdoreInfoMessage Info(int type, params long[] players)
    {
        var info = new ResAdoreInfoMessage { type = type, restNum = 1, sumNum = 3, sumNumMax = 5 };
        info.adorePlayerInfo.AddRange(players.Select((id, index) => new AdorePlayerInfo
        {
            index = index + 1,
            awards = "1103001:600",
            cost = "1102001:50",
            playerSnap = new PlayerSnap { id = id, name = $"{id}", job = 1, sex = 1, modelId = 110, weaponId = 1301100 },
        }));
        return info;
    }

    private static void Answer(int list, int myRank, params string[] rows)
    {
        var answer = new ResRankInfoMessage { RankType = list, myRank = myRank };
        answer.RankInfos.AddRange(rows);
        GameObjectManager.Instance.ResRankInfoMessage(answer);
        Seconds(0.3f);
    }

    private UIRank OpenRanking(int list)
    {
        UIRank window = Open<UIRank>(UI_ID_ENUM.UI_Rank, 1, list);
        Seconds(0.5f);
        // Relies on Sent giving only the requests since it was last read, as tests open several
        // lists in turn.
        Assert.Equal(list, Assert.Single(Sent<ReqRankInfoMessage>()).RankType);
        return window;
    }
}
