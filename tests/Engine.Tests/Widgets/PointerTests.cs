/*
 * Feeds presses, moves and releases into the input queue or plays robot lines, steps frames and
 * compares what the widgets reported. Reports go as short words into one list shared by the
 * listeners of a test, so their order across widgets is checked too. Posted points count up from
 * the bottom of a screen 720 high, while markup and robot lines count down from the top: 670
 * posted is 50 in the markup. Posted input takes effect when a frame runs, so events posted
 * without a frame between them are handled together.
 */
namespace Kel.Engine.Tests;

public sealed class PointerTests : WidgetTest
{
    private readonly List<string> _heard = [];

    [Theory]
    [InlineData(20, 20, "Lifted")]
    [InlineData(120, 20, "Later")]
    [InlineData(220, 20, "Ground")]
    [InlineData(315, 15, "Tiny")]
    [InlineData(290, 15, "Ground")]
    [InlineData(420, 20, "Clipped")]
    [InlineData(420, 70, "Ground")]
    [InlineData(900, 20, null)]
    public void The_topmost_shown_area_is_hit(float x, float y, string? name)
    {
        // Depth ranks within a panel: its 9 lifts InPanel neither over Lifted nor over Later,
        // which follows the panel. At 220 a hidden box and one in a panel of alpha 0 lie over
        // Ground, and neither is hit. Tiny starts at 320 and is still hit at 315, though not at
        // 290. Clipped would reach down to 100, but its panel cuts it off at 50.
        Open("""
            <Box name='Ground' box='0,0,600,200' block='true'/>
            <Box name='Lifted' box='0,0,50,50' depth='1' click='true'/>
            <Panel><Box name='InPanel' box='0,0,150,50' depth='9' click='true'/></Panel>
            <Box name='Later' box='0,0,150,50' click='true'/>
            <Node hidden='true'><Box box='200,0,50,50' click='true'/></Node>
            <Panel alpha='0'><Box box='200,0,50,50' click='true'/></Panel>
            <Box name='Tiny' box='320,10,10,10' click='true'/>
            <Panel clip='Soft' box='400,0,50,50'><Box name='Clipped' box='0,0,50,100' click='true'/></Panel>
            """);
        Assert.Equal(name, Touch.HitTest(new Vector2(x, 720 - y))?.Name);
    }

    [Fact]
    public void A_click_shorter_than_a_frame_counts_and_a_press_that_leaves_does_not()
    {
        Open("<Box name='B' box='0,0,100,100' click='true' tag='Stick'/>");
        Listen("B");
        Input.Post(InputEvent.Press(new Vector2(50, 670)));
        Input.Post(InputEvent.Release(new Vector2(50, 670)));
        Frames();
        // The release is already in, but the press still shows after this frame, so code that
        // polls once a frame can see it.
        Assert.Equal(("Stick", true), (Touch.PressedTag, Touch.IsOverWidget));

        Robot.Play("swipe 50 50 500 50");
        Frames();
        Assert.Equal(["down", "up", "click", "down", "up"], _heard);
        Assert.Equal((null, false), (Touch.Pressed, Touch.IsOverWidget));
    }

    [Fact]
    public void A_figure_turns_with_a_drag_and_leaves_the_click_to_its_card()
    {
        Open("""
            <Box name='Card' box='0,0,100,100' click='true'>
              <Node name='Model'/><Widget name='Figure' inset='0'><Add class='DragRotate' target='../Model'/></Widget>
            </Box>
            """);
        Listen("Card");
        Robot.Play("tap 50 50");
        Assert.Equal(["down", "up", "click"], _heard);

        _heard.Clear();
        Robot.Play("swipe 50 50 80 50");
        Assert.Equal(["down", "up"], _heard);
        Quaternion turned = Window.Find("Card/Model")!.LocalRotation;
        Assert.NotEqual(Quaternion.Identity, turned);

        // Also right after a click, when the card takes no other yet.
        var point = new Vector2(50, 670);
        Click(point);
        _heard.Clear();
        Input.Post(InputEvent.Press(point));
        Input.Post(InputEvent.Move(point + Vector2.UnitX * 40));
        Frames();
        // The card is silent to a press so soon after its click, while the figure turns all the
        // same, so dragging must not depend on the press being accepted as a click.
        Assert.Empty(_heard);
        Assert.NotEqual(turned, Window.Find("Card/Model")!.LocalRotation);
    }

    [Theory]
    [InlineData("", 0.15f, 1)]
    [InlineData("", 0.45f, 2)]
    [InlineData("rapid='true'", 0.15f, 2)]
    public void A_double_click_is_one_click_unless_each_counts(string attribute, float pause, int clicks)
    {
        Open($"<Box name='A' box='0,0,300,100' click='true' {attribute}/>");
        At<HitArea>("A").Clicked += () => _heard.Add("click");
        // By default a second click is swallowed after 0.15 seconds and taken after 0.45; with
        // rapid it is taken after 0.15 as well.
        Click(new Vector2(50, 670));
        Seconds(pause);
        Click(new Vector2(50, 670));
        Assert.Equal(clicks, _heard.Count);
    }

    [Fact]
    public void A_list_is_pulled_at_the_row_that_has_just_been_clicked()
    {
        Open("""
            <Scroll name='S' box='0,0,100,100' direction='Vertical'>
              <Box name='Row{i}' repeat='8' box='0,0,100,50' step='0,50' click='true'/>
            </Scroll>
            """);
        Listen("S/Row1");
        var point = new Vector2(50, 645);
        Click(point);
        Input.Post(InputEvent.Press(point));
        Frames();
        Input.Post(InputEvent.Move(point + Vector2.UnitY * 40));
        Frames();
        // Posted Y grows upwards, so a move up by 40 scrolls 40 towards the end. The row itself
        // reports nothing of this second press, as the last check shows.
        Assert.Equal(40, At<ScrollArea>("S").Distance, tolerance: 0.1);

        // The window closes meanwhile.
        ScrollArea list = At<ScrollArea>("S");
        // The press is still held when the window goes, so the drag has to end without a release.
        Window.Destroy();
        Frames(2);
        Assert.False(list.IsDragging);
        Assert.Equal(["down", "up", "click"], _heard);
    }

    [Theory]
    [InlineData("another control", false)]
    [InlineData("another caption", false)]
    [InlineData("another subject", false)]
    [InlineData("ticked", false)]
    [InlineData("closed and reopened", false)]
    [InlineData("gone", false)]
    [InlineData("gone a second ago", false)]
    [InlineData("another control after a second", false)]
    [InlineData("another control, while the hand drifted on", false)]
    [InlineData("nothing", true)]
    [InlineData("other digits", true)]
    [InlineData("covered for two frames", true)]
    [InlineData("another control half a second ago", true)]
    [InlineData("another control, and the hand has moved on", true)]
    public void A_second_click_goes_to_what_the_first_was_for_or_nowhere(string change, bool counts)
    {
        // Being rapid, A takes quick clicks, so what decides is whether the first click was meant
        // for what now lies under the pointer. B covers the same place as A, and C lies beside
        // them, so a swap needs no move and a move of 300 lands on C.
        Open("""
            <Box name='A' box='0,0,300,100' click='true' rapid='true'>
              <Label name='Text' text='Buy for 12'/>
            </Box>
            <Box name='B' box='0,0,300,100' click='true' active='false'/>
            <Box name='C' box='300,0,300,100' click='true'/>
            """);
        SceneObject other = Window.Find("B")!;
        Offer offer = At<HitArea>("A").Object.Add<Offer>();
        var point = new Vector2(50, 670);
        Click(point);
        // Listening starts after the first click, so the reports hold the second one alone.
        Listen("A");
        Listen("B");
        Listen("C");

        // This wait comes before the change, so the first click is old but the swap is fresh: B
        // has been there for 0.15 seconds at the second click, which is too short. In the case of
        // half a second ago it has been there for 0.65, and the click counts.
        if (change.EndsWith("after a second")) Seconds(1);
        // Twenty moves of 5 take the pointer from 50 to 150, still within the shared place of A
        // and B, so a slow drift does not pass for a hand that has moved on.
        for (int i = 0; i < 20 && change.EndsWith("drifted on"); i++)
        {
            Input.Post(InputEvent.Move(point += Vector2.UnitX * 5));
            Frames();
        }

        if (change.StartsWith("another control")) other.SetActive(true);
        if (change == "another caption") At<Label>("A/Text").Text = "Sell for 12";
        if (change == "other digits") At<Label>("A/Text").Text = "Buy for 9";
        if (change == "another subject") offer.Subject = 2;
        if (change == "ticked") At<HitArea>("A").Object.Add<Toggle>().Value = true;
        if (change.StartsWith("gone")) Window.SetActive(false);
        if (change == "closed and reopened")
        {
            Window.LocalScale = default;
            Frames();
            Window.LocalScale = Vector3.One;
        }

        if (change == "covered for two frames")
        {
            other.SetActive(true);
            Frames(2);
            other.SetActive(false);
        }

        if (change.EndsWith("half a second ago")) Seconds(0.5f);
        // With the 0.15 below, 1.05 seconds go by, and a click into the emptied place is still
        // ignored.
        if (change == "gone a second ago") Seconds(0.9f);
        if (change.EndsWith("moved on")) point.X += 300;
        Seconds(0.15f);
        Click(point);
        Assert.Equal(!counts, Touch.IsIgnored);
        Assert.Equal(counts ? ["down", "up", "click"] : [], _heard);
    }

    [Theory]
    [InlineData("Mount", false)]
    [InlineData("", true)]
    public void What_changes_during_a_press_is_not_clicked_unless_it_is_only_filled_in(string caption, bool counts)
    {
        Open($"<Box name='A' box='0,0,300,100' click='true'><Label name='Text' text='{caption}'/></Box>");
        Listen("A");
        Input.Post(InputEvent.Press(new Vector2(50, 670)));
        Frames();
        // Replacing one caption by another spoils the press, while filling in an empty one does
        // not. The up is heard either way.
        At<Label>("A/Text").Text = "Dismount";
        Input.Post(InputEvent.Release(new Vector2(50, 670)));
        Frames();
        Assert.Equal(counts ? ["down", "up", "click"] : ["down", "up"], _heard);
    }

    [Fact]
    public void What_comes_unasked_takes_no_click_at_first_and_the_robot_waits_for_it()
    {
        Open("<Box name='A' box='0,0,100,100' click='true'/><Box name='B' box='100,0,100,100' click='true'/>");
        Listen("A");
        Listen("B");
        Newcomers.Add(Window.Find("A")!, isUnasked: true);
        Click(new Vector2(50, 670));
        Assert.Empty(_heard);

        // B was not announced as a newcomer and takes its tap at once. The click on A succeeds
        // because the robot waits until A accepts one, so B's three reports come first.
        Robot.Play("tap 150 50", "click A");
        Assert.Equal(["down", "up", "click", "down", "up", "click"], _heard);
    }

    [Theory]
    [InlineData("hide")]
    [InlineData("deactivate")]
    [InlineData("destroy")]
    [InlineData("unfocus")]
    public void Every_press_ends_in_one_release_and_no_click(string how)
    {
        SceneObject button = Open("<Box name='B' box='0,0,100,100' click='true'/>").Find("B")!;
        Listen("B");
        Input.Post(InputEvent.Press(new Vector2(50, 670)));
        Frames();
        if (how == "hide") Window.LocalScale = default;
        if (how == "deactivate") Window.SetActive(false);
        if (how == "destroy") button.Destroy();
        if (how == "unfocus") Input.Post(new InputEvent(InputKind.FocusLost));
        Frames();
        // This up comes from the loss of the press, not from the player letting go, so the release
        // posted below must not add a second one.
        Assert.Equal(["down", "up"], _heard);

        Input.Post(InputEvent.Release(new Vector2(50, 670)));
        Frames();
        Assert.Equal(["down", "up"], _heard);
    }

    [Fact]
    public void A_toggle_flips_before_its_click_and_its_group_ends_at_its_window()
    {
        const string Tabs = "<Toggle name='T{i}' repeat='2' box='0,0,50,50' step='60,0' group='1' mark='On'><Box name='On'/></Toggle>";
        Toggle elsewhere = Open(Tabs).Find("T0")!.Get<Toggle>()!;
        elsewhere.Value = true;
        Window.LocalScale = default;
        Open(Tabs);
        At<Toggle>("T0").Changed = on => _heard.Add($"T0 {on}");
        // The handler is already attached but reports nothing here; it is first heard when T1
        // takes over.
        At<Toggle>("T0").SetSilently(true);
        At<HitArea>("T1").Clicked += () => _heard.Add($"click {At<Toggle>("T1").Value}");

        // The second click leaves T1 on: in a group, clicking the chosen toggle does not switch it
        // off.
        Robot.Play("click W/T1", "click W/T1", "expect shown W/T1/On", "expect hidden W/T0/On");
        Assert.Equal(["T0 False", "click True", "click True"], _heard);
        Assert.True(elsewhere.Value);
    }

    [Fact]
    public void Sliders_and_drop_downs_report_the_player_but_not_the_code()
    {
        Open("""
            <Slider name='S' box='100,0,200,20' foreground='Fill' thumb='Knob' steps='5'><Box name='Fill'/><Box name='Knob' size='20,20'/></Slider>
            <DropDown name='D' box='0,680,100,40' label='Label' options='a|b'><Label name='Label'/></DropDown>
            """);
        At<Slider>("S").Changed = value => _heard.Add($"{value}");
        // Not a number must neither be reported nor spoil the slider for the tap that follows.
        At<Slider>("S").Value = float.NaN;
        DropDown list = At<DropDown>("D");
        list.Changed = () => _heard.Add($"{list.SelectedData}");
        list.Add("c", 33);
        list.Selected = 1;

        // Five steps lie at 0, 0.25, 0.5, 0.75 and 1, so the tap at (245 - 100) / 200 = 0.725
        // snaps to 0.75. The tap at 900 closes the open list, which is why the next click opens it
        // again. Options are numbered from 0, so Option2 is the added c with its 33.
        Robot.Play("tap 245 10", "click W/D", "tap 900 100", "click W/D", "click DropDownList/*/Option2", "expect text W/D c");
        Assert.Equal(["0.75", "33"], _heard);
        // The knob is 20 wide and centred on 100 + 0.75 * 200 = 250, so it starts at 240.
        Assert.Equal((new Vector4(240, 0, 20, 20), false), (BoxOf("S/Knob"), list.IsOpen));
    }

    [Theory]
    [InlineData("click W/Covered", "the pointer hits _UIRoot/W/Cover")]
    [InlineData("click W/Hidden", "is hidden")]
    [InlineData("click W/Grey", "is grey")]
    [InlineData("click W/Nope", "has no 'Nope'")]
    [InlineData("expect hidden W/Nope", "has no 'Nope'")]
    [InlineData("wait text W/Grey other 1", "it says \"yes\"")]
    [InlineData("expect count W 4", "it shows 3 children")]
    [InlineData("expect closed W", "W is open")]
    public void The_robot_says_why_it_fails(string line, string reason)
    {
        // The window has four children, and the hidden one is left out of the count. A name that
        // does not exist fails even when hidden is expected, so a misspelt path cannot pass. The
        // label is quoted without its markup.
        Open("""
            <Box name='Covered' box='0,0,50,50' click='true'/><Box name='Cover' box='0,0,50,50' block='true'/>
            <Box name='Hidden' hidden='true' click='true'/>
            <Sprite name='Grey' sprite='plain' color='000000' click='true'><Label text='[FF0000]yes[-]'/></Sprite>
            """);
        Assert.Contains(reason, Assert.Throws<RobotException>(() => Robot.Play(line)).Message);
    }

    private static void Click(Vector2 point)
    {
        Input.Post(InputEvent.Press(point));
        Frames();
        Input.Post(InputEvent.Release(point));
        Frames();
    }

    private void Listen(string path)
    {
        At<HitArea>(path).Pressed += down => _heard.Add(down ? "down" : "up");
        At<HitArea>(path).Clicked += () => _heard.Add("click");
    }

    /// <summary>
    /// Subject starts at 0. Changing it gives the same box another meaning with no visible
    /// difference, which must be enough to refuse the second click.
    /// </summary>
    private sealed class Offer : Component, IStandsFor
    {
        public long Subject { get; set; }
    }
}
