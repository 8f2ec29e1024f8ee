/*
 * Builds grids, tables, scroll areas and recycling lists from XML and moves them by robot line,
 * wheel, bar, spring or code. Boxes read as left, top, width and height, counted from the top left
 * corner. Scroll distance grows towards the end of the content and comes to rest at no more than
 * content height less view height, so ten rows of 50 in a view of 200 end at 300.
 */
namespace Kel.Engine.Tests;

public sealed class ListTests : WidgetTest
{
    private const string Rows = """
        <Scroll name='S' box='0,0,200,200' bar='../Bar'>
          <Grid name='G' cell='200,50'><Box name='R{i}' repeat='10' size='200,40' click='true'/></Grid>
        </Scroll>
        <ScrollBar name='Bar' box='300,0,10,200' thumb='Thumb'><Box name='Thumb'/></ScrollBar>
        """;

    private ScrollArea Scroll => At<ScrollArea>("S");

    [Fact]
    public void A_grid_closes_the_gaps_of_hidden_children()
    {
        Open("<Grid name='G' box='10,10' cell='50,40' columns='2'><Box name='C{i}' repeat='4' size='50,40'/></Grid>");
        int arranged = 0;
        At<GridLayout>("G").Arranged = () => arranged++;
        Window.Find("G/C0")!.LocalScale = default;
        Window.Find("G/C1")!.SetActive(false);
        Frames(3);
        // C0 has no scale and C1 is inactive, and both give up their cells, so C3 moves up to the
        // second: 10 + 50 = 60. Two changes cost one arrangement.
        Assert.Equal((new Vector4(60, 10, 50, 40), 1), (BoxOf("G/C3"), arranged));
    }

    [Fact]
    public void Nested_tables_follow_a_growing_text_in_one_call_also_while_hidden()
    {
        Open("""
            <Table name='T' padding='0,5'>
              <Table name='Inner'><Label name='L' box='0,0,100,0' fontSize='20' text='一'/><Box size='30,10'/></Table>
              <Box name='Last' size='50,50'/>
            </Table>
            """);
        // With a padding of 5 above and below, one line of text gives 5 + 25 + 5 + 5 = 40, and two
        // lines further down give 5 + 50 + 5 + 5 = 65.
        Assert.Equal(new Vector4(0, 40, 50, 50), BoxOf("T/Last"));

        Window.LocalScale = default;
        At<Label>("T/Inner/L").Text = "一二三四五六";
        At<TableLayout>("T").Arrange();
        Window.LocalScale = Vector3.One;
        Assert.Equal(new Vector4(0, 65, 50, 50), BoxOf("T/Last"));
    }

    [Fact]
    public void A_drag_scrolls_instead_of_clicking_and_the_region_stays_in_place()
    {
        Open(Rows);
        At<HitArea>("S/G/R3").Clicked += () => Assert.Fail("a drag is no click");
        Robot.Play("drag W/S/G/R3 0 -60");
        Assert.Equal(60, Scroll.Distance, 10f);

        Seconds(2);
        // The list runs on after the release, past the 60 it was dragged.
        Assert.InRange(Scroll.Distance, 80, 200);
        Assert.Equal(new Vector4(0, 0, 200, 200), BoxOf("S"));

        Scroll.ResetToStart();
        Robot.Play("drag W/S/G/R0 0 150");
        Assert.True(Scroll.Overshoot < -50);
        Seconds(2);
        Assert.Equal(0, Scroll.Distance, 0.01f);
    }

    [Fact]
    public void Wheel_bar_and_spring_move_the_same_list()
    {
        Open(Rows);
        Robot.Play("wheel -50 100 100", "wait 1");
        Assert.Equal(300, Scroll.Distance, 0.01f);
        // The view shows 200 of 500, so the thumb takes 0.4 of the bar's 200 and has 120 left to
        // travel. The swipe below goes back 60 of those, which is half of the 300.
        Assert.Equal(new Vector4(300, 120, 10, 80), BoxOf("Bar/Thumb"));

        Robot.Play("swipe 305 160 305 100");
        Assert.Equal(150, Scroll.Distance, 0.01f);

        // A chat adds a line and asks for the end again.
        At<ScrollBar>("Bar").Value = 1;
        Frames();
        Window.Find("S/G/R0")!.Clone(Window.Find("S/G"));
        // Asked for before a frame has run with the new row, the end must still be that of eleven
        // rows: 550 - 200 = 350.
        At<ScrollBar>("Bar").Value = 1;
        Frames();
        Assert.Equal(350, Scroll.Distance, 0.01f);

        At<Spring>("S").MoveTo(Scroll.Object.LocalPosition - new Vector3(0, 100, 0), 100_000);
        Frames(2);
        Assert.Equal(250, Scroll.Distance, 0.01f);
        Assert.Equal((new Vector4(0, 0, 200, 200), false), (BoxOf("S"), At<Spring>("S").Enabled));
    }

    [Fact]
    public void A_long_list_keeps_few_cells_and_survives_becoming_short()
    {
        Open("<Scroll name='S' box='0,0,200,200'><List name='L' cell='100,50' columns='2'><Label size='100,50'/></List></Scroll>");
        RecyclingList list = At<RecyclingList>("S/L");
        list.Show(10_000, Fill);
        Scroll.Value = 1;
        Frames();
        // Cell 9999 is the right one of the last row. Its centre is 150 from the left and 175 from
        // the top of the view, whose corner is at (-640, 360), hence (-490, 185).
        Assert.Equal(
            Bounds2.Around(new Vector2(-490, 185), new Vector2(100, 50)), list.CellOf(9999)!.Get<Label>()!.WorldBounds);
        Assert.Equal("9999", list.CellOf(9999)!.Get<Label>()!.Text);
        // Four rows of two fill the view, so 8 cells are the least that will do.
        Assert.InRange(list.Object.ChildCount, 8, 14);

        list.Show(3, Fill);
        Robot.Play("expect count W/S/L 3", "expect text W/S/L 2");
        Assert.Equal(0, Scroll.Distance);

        static void Fill(SceneObject cell, int index) => cell.Get<Label>()!.Text = $"{index}";
    }

    [Fact]
    public void A_wrapping_list_comes_to_rest_on_a_row()
    {
        Open(
            "<Scroll name='S' box='0,0,200,150'><List name='L' cell='200,50' wraps='true' class='ScrollCentring'><Label size='200,50'/></List></Scroll>");
        At<RecyclingList>("S/L").Show(24, (cell, index) => cell.Get<Label>()!.Text = $"{index}");
        ScrollCentring centring = At<ScrollCentring>("S/L");
        List<string> finished = [];
        centring.Finished = () => finished.Add(centring.Centred!.Get<Label>()!.Text);

        Robot.Play("drag W/S 0 110", "wait 2");
        Assert.Equal(["23"], finished);
        // Row 1 starts out in the middle; two rows back from it is -1, which wraps to 23 of 24.
        Assert.Equal(-100, Scroll.Distance, 0.01f);
    }
}
