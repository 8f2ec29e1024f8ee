/*
 * Checks what hangs over a head: name lines, titles, a door's countdown, speech bubbles and
 * floating hit numbers. The constructor makes an owner, Hang loads a display below it and calls
 * Init, and a test then feeds that display and reads the labels shown. Displays are cleared and
 * used again, so several tests look for a title, timer or text that has outlived its use.
 */
namespace Kel.Tests;

public sealed class HeadDisplayTests : ClientTest
{
    private const string Head = "Billboard/HUDHead/";
    private const string Grid = Head + "Grid/";
    private const string NameLabel = Grid + "NameTable/NameLabel";
    private const int CriticalText = 751004;

    private readonly MapObject _owner;

    public HeadDisplayTests()
    {
        StartClient();
        _owner = new SceneObject("Owner").Add<MapObject>();
        _owner.ID = 7;
        _owner.Type = ObType.Player;
        _owner.DisName = "阿青";
    }

    [Fact]
    public void The_lines_of_a_player_stack_up_centred_and_a_cleared_display_keeps_none()
    {
        RoleHUDHead head = Hang<RoleHUDHead>("RoleHeadUI");
        head.UpdateHeadUI(_owner, "[B6FDF9FF]阿青", Hud_Type.HEAD_DISNAME);
        head.UpdateHeadUI(_owner, "[7FE0D0FF]更楼 [-]", Hud_Type.HEAD_GUILD);
        head.UpdateHeadUI(_owner, "沈漏的娘子", Hud_Type.HEAD_LOVENICKNAME);
        head.UpdateHeadUI(_owner, "", Hud_Type.HEAD_FACTION, 2);
        head.UpdateHeadUI(_owner, "", Hud_Type.HEAD_BLOODBAR, 1, bshow: true);
        Frames();
        Assert.Equal(["沈漏的娘子", "宗门·更楼", "阿青"], ShownTexts(head));

        // Four lines are the three texts and the blood bar. They are compared from top to bottom:
        // the edges add up to 0 when a line is centred, neighbours lie at most about 2 apart, and
        // the lowest stands on 0.
        Bounds2[] lines = [.. head.Find(Grid).Children.Where(line => line.IsShown).Select(WidgetBounds.InParent)];
        Assert.Equal(4, lines.Length);
        Assert.All(lines, line => Assert.Equal(0, line.Min.X + line.Max.X, 0.01));
        Assert.All(lines.Zip(lines.Skip(1)), pair => Assert.Equal(pair.First.Min.Y, pair.Second.Max.Y, 2.01));
        Assert.Equal(0, lines[^1].Min.Y, 0.01);

        head.Clear();
        Assert.DoesNotContain(head.Object.GetAllBelow<Widget>(), widget => widget.Object.IsShown);
    }

    [Fact]
    public void A_tag_behind_a_stray_bracket_in_a_name_is_printed_and_not_obeyed()
    {
        RoleHUDHead head = Hang<RoleHUDHead>("RoleHeadUI");
        float WidthOf(string name)
        {
            head.UpdateHeadUI(_owner, name, Hud_Type.HEAD_DISNAME);
            return head.Find<Label>(NameLabel).PrintedSize.X;
        }

        // Both names begin with a bracket that closes nothing. The first is wider by the printed
        // characters of its tag; had the tag been obeyed, the widths would be alike.
        Assert.True(WidthOf("][FF0000]阿青") > WidthOf("]阿青") + 20);
    }

    [Theory]
    [InlineData(Hud_Type.HEAD_PK, 1, true, "3BE272")]
    [InlineData(Hud_Type.HEAD_PK, 2, true, "FF0000")]
    [InlineData(Hud_Type.HEAD_BLOODBAR, 2, true, "FF0000")]
    [InlineData(Hud_Type.HEAD_BLOODBAR, 2, false, "3BE272")]
    [InlineData(Hud_Type.HEAD_OFFDISNAME, 0, false, "A9A9A9")]
    public void The_colour_of_the_name(Hud_Type type, int value, bool show, string colour)
    {
        RoleHUDHead head = Hang<RoleHUDHead>("RoleHeadUI");
        head.UpdateHeadUI(_owner, "阿青", Hud_Type.HEAD_DISNAME);
        // The name is set first and the row's type is applied over it. A blood bar with value 2
        // turns the name red only in the row that shows it.
        head.UpdateHeadUI(_owner, "阿青", type, value, bshow: show);
        Assert.Equal(colour, head.Find<Label>(NameLabel).Color.ToHex());
    }

    [Fact]
    public void A_title_that_arrives_after_it_was_taken_off_goes_back()
    {
        RoleHUDHead head = Hang<RoleHUDHead>("RoleHeadUI");
        head.SetTitleUI("m_3300");
        // The second title is asked for while the first is still loading, and the late arrival
        // must not join it.
        head.SetTitleUI("m_3301");
        Seconds(1);
        Assert.Equal(["m_3301"], head.Find(Grid + "TitleBg").Children.Select(title => title.Name));

        head.SetTitleUI("m_3300");
        head.Clear();
        Seconds(1);
        Assert.Equal(0, head.Find(Grid + "TitleBg").ChildCount);
    }

    [Fact]
    public void A_door_counts_down_to_zero_and_the_next_owner_of_its_display_does_not()
    {
        MonsterHUDHead head = Hang<MonsterHUDHead>("MonsterHeadUI");
        GameApp.ServerTime = 1_000_000;
        var door = new com.proto.MapObject { person = new com.proto.PlayerAttribute { disappearTime = 1_065_000 } };
        var row = new MonsterTemplate { q_type = (int)MonsterType.DOOR };
        // 1,065,000 - 1,000,000 milliseconds are 65 seconds, shown as 00:01:05. The update is sent
        // twice and must still give one line.
        for (int i = 0; i < 2; i++) head.UpdateHeadUI(_owner, "", Hud_Type.HEAD_TIME, serMapObj: door, mobj: row);
        Assert.Equal(["阿青", "00:01:05后关闭"], ShownTexts(head));

        // Far past the end, where the difference is negative and the text has to stop at zero. The
        // wait is a little over a second, so the countdown has been drawn again.
        GameApp.ServerTime = 2_000_000;
        Seconds(1.1f);
        Assert.Equal(["阿青", "00:00:00后关闭"], ShownTexts(head));

        head.Object.BackPool();
        // Same proves that the pool gave back this very display, so a countdown left running would
        // write into it.
        Assert.Same(head, Hang<MonsterHUDHead>("MonsterHeadUI"));
        Seconds(1.1f);
        Assert.Empty(ShownTexts(head));
    }

    [Fact]
    public void A_bubble_fits_its_text_above_the_name_and_ends_by_its_own_timer()
    {
        MonsterHUDHead head = Hang<MonsterHUDHead>("MonsterHeadUI");
        head.UpdateHeadUI(_owner, "", Hud_Type.HEAD_DIALOG, CriticalText);
        Seconds(2);
        // The first bubble is cut off after two seconds. If its timer lived on, it would close the
        // second bubble after one more; the second is still there at 2.9 seconds and gone at 3.1.
        head.Clear();
        head.UpdateHeadUI(_owner, "葛伯", Hud_Type.HEAD_NPC);
        head.UpdateHeadUI(_owner, "task_kejiequ", Hud_Type.HEAD_ICON);
        head.UpdateHeadUI(_owner, "", Hud_Type.HEAD_DIALOG, CriticalText);
        Seconds(2.9f);
        Label text = head.Find<Label>(Head + "ContentDialog");
        Assert.Equal((true, 1), (text.Object.IsShown, text.LineCount));
        Assert.InRange(head.Find<Sprite>(Head + "ContentDialog/Bg").Width - text.PrintedSize.X, 10, 22);
        Assert.True(WidgetBounds.InParent(text.Object).Min.Y >= WidgetBounds.InParent(head.Find(Grid)).Max.Y);

        Seconds(0.2f);
        Assert.Equal(["葛伯"], ShownTexts(head));
    }

    [Fact]
    public void Numbers_of_one_sign_are_summed_for_a_second_and_their_labels_used_again()
    {
        HUDText layer = Hang<AnimalHUDHead>("AnimalHeadUI").Find<HUDText>(Head + "HUDText");
        // The negative numbers add up to -200, the 50 stands alone and the 0 leaves no label. The
        // -1 comes after the second is over, so it starts a label of its own.
        foreach (int number in new[] { -120, 0, 50, -80 }) layer.Add(number, Color.White, 0);
        Seconds(1.1f);
        layer.Add(-1f, Color.White, 0);
        Assert.Equal(["-200", "+50", "-1"], ShownTexts(layer));

        Seconds(3.1f);
        Assert.False(layer.isVisible);
        layer.Add("闪避", Color.White, 0);
        // The three labels have faded by now, and the new text takes one of them instead of adding
        // a fourth.
        Assert.Equal(3, layer.Object.ChildCount);
    }

    [Fact]
    public void Hits_of_one_moment_float_in_rows()
    {
        HUDText layer = Hang<AnimalHUDHead>("AnimalHeadUI").Find<HUDText>(Head + "HUDText");
        // Four hits without a frame between them. The heights are sorted before they are compared,
        // so it does not matter which hit takes which row.
        for (int i = 0; i < 4; i++) FightText.Of(0, 100 + i, onMainRole: true)!.Value.ShowOn(layer);
        Seconds(0.2f);

        float[] heights = [.. Enumerable.Range(0, 4).Select(i => layer.Object.Find($"{i}")!.LocalPosition.Y).Order()];
        Assert.All(heights.Zip(heights.Skip(1)), pair => Assert.True(pair.Second - pair.First > 1400));
    }

    [Theory]
    [InlineData(0, false, "1234", -1)]
    [InlineData(0, true, "-1234", -1)]
    [InlineData(3, false, "暴击1234", 1)]
    [InlineData(32, false, "水  1234", 1)]
    [InlineData(32, true, "水  1234", -1)]
    [InlineData(2, false, null, 0)]
    public void A_result_of_a_hit_floats_to_its_side(int type, bool onMainRole, string? text, int side)
    {
        AnimalHUDHead head = Hang<AnimalHUDHead>("AnimalHeadUI");
        // An owner with the selected player's id counts as the main role, whose plain damage has a
        // minus and whose results float to the left.
        if (onMainRole) _owner.ID = GameApp.Account.SelectPlayerID;
        _owner.StartRoutine(head.OnHurt(_owner, type, 1234, delay: 0.5f));
        Assert.Empty(ShownTexts(head));

        Seconds(0.7f);
        // A type without text makes no label, and the null then gives side 0, as in the last row.
        Label? label = head.Find(Head + "HUDText").GetBelow<Label>();
        Assert.Equal((text, side), (label?.Text, Math.Sign(label?.Object.LocalPosition.X ?? 0)));
    }

    private T Hang<T>(string template) where T : BaseHUDHead
    {
        T? head = null;
        ModelManager.Instance.CreatePrefab(template, display => head = display.Get<T>(), _owner.Object);
        // The prefab arrives through a callback, so Init has to wait until the display is there.
        RunUntil(() => head is not null);
        head!.Init();
        return head;
    }
}
