/*
 * Checks how window markup becomes placed, styled and repeated objects, how its mistakes are
 * reported, and how open windows react to a reloaded template or a resized screen. Most tests hand
 * markup to Open, which builds it as window "W" and runs a frame, and then look pieces up by path.
 * The reload test packs, loads and clones a template itself, because it has to compare the
 * template with its clone.
 */
namespace Kel.Engine.Tests;

public sealed class TemplateTests : WidgetTest
{
    [Theory]
    [InlineData("box='10,20,30,40'", 110, 120, 30, 40)]
    [InlineData("box='10,20,*-10,*'", 110, 120, 380, 180)]
    [InlineData("at='bottomright' box='10,20,30,40'", 460, 240, 30, 40)]
    [InlineData("at='top' box='5,8'", 295, 108, 20, 10)]
    [InlineData("inset='1,2,3,4'", 101, 102, 396, 194)]
    [InlineData("size='40,40' pos='10,10' pivot='TopLeft'", 110, 290, 40, 40)]
    [InlineData("", 290, 195, 20, 10)]
    public void Places(string attributes, float x, float y, float width, float height)
    {
        // The parent covers x 100 to 500 and y 100 to 300, y down. So '*-10' is 400 - 10 - 10 =
        // 380 wide, and 'bottomright' counts inwards: 500 - 30 - 10 = 460. A 'pos' counts from the
        // parent's pivot with y up: from (100, 300), 10,10 puts the top left corner at (110, 290).
        // Without a size the sprite is 20 by 10, half its size in the atlas.
        Open($"<Widget name='P' box='100,100,400,200' pivot='BottomLeft'><Sprite name='S' sprite='other' {attributes}/></Widget>");
        Assert.Equal(new Vector4(x, y, width, height), BoxOf("P/S"));
    }

    [Fact]
    public void Pieces_take_parameters_styles_and_changes_and_keep_their_own_references()
    {
        Open(
            "<Bar name='B{n}' repeat='3' box='0,0' step='110,50' wrap='2' caption='lang:7'><Set path='Text' fontSize='30'/></Bar>",
            ("Styles", "<Styles><Color name='Gold' value='FFCC00'/><Style name='Big' fontSize='20' color='Gold:0.5'/></Styles>"),
            ("Bar", "<Progress size='100,10' foreground='/Fill' value='0.25'><Param name='caption'/><Box name='Fill'/>"
                + "<Label name='Text' style='Big' text='{caption}'/><Box name='Never' unless='{caption}'/></Progress>"));

        Assert.Empty(Logged.Faults);
        // With wrap 2 the third copy begins a new row: B2 is one step of 110 to the right, B3 is
        // back at 0 and one step of 50 down.
        Assert.Equal([new(110, 0, 100, 10), new Vector4(0, 50, 100, 10)], [BoxOf("B2"), BoxOf("B3")]);
        Label text = At<Label>("B3/Text");
        // The Set beats the font size 20 of the style, while the style's color still holds.
        Assert.Equal(("七", 30, Color.FromRgb(0xFFCC00, 0.5f)), (text.Text, text.FontSize, text.Color));
        Assert.Null(Window.Find("B1/Never"));

        // The 7 is held to a full bar of 1. B1 keeps its 0.25, so the foreground of each copy is
        // its own Fill.
        At<Slider>("B2").Value = 7;
        Assert.Equal((0.25f, 1), (At<Sprite>("B1/Fill").FillAmount, At<Sprite>("B2/Fill").FillAmount));
    }

    [Theory]
    [InlineData("<Sprite name='X' sprite='nope'/>", "unknown sprite 'nope'")]
    [InlineData("<Label name='X' style='Nope'/>", "unknown style 'Nope'")]
    [InlineData("<Nope name='X'/>", "unknown element or template 'Nope'")]
    [InlineData("<W name='X'/>", "'W' includes itself")]
    [InlineData("<Label name='X' text='lang:8'/>", "unknown text id 'lang:8'")]
    [InlineData("<Label name='X' fontSise='8'/>", "nothing on 'X' has the attribute 'fontSise'")]
    [InlineData("<Node name='X' class='Nope'/>", "unknown class 'Nope'")]
    [InlineData("<Toggle name='X' mark='Nope'/>", "'X' has no 'Nope'")]
    [InlineData("<Box name='X' box='1,2,x,4'/>", "'x' is no number")]
    public void A_mistake_is_logged_once_with_its_line_and_marked_and_the_rest_is_built(string element, string message)
    {
        Open($"\n{element}\n<Box name='Rest'/>");
        Assert.Equal($"W.xml(2): {message}", Assert.Single(Logged.Faults));
        // Even an unknown element leaves an object of its name, with the mark as a child.
        Assert.NotNull(Window.Find($"X/{TemplateBuilder.MarkName}"));
        Assert.NotNull(Window.Find("Rest"));
    }

    [Fact]
    public void Pieces_join_a_place_in_their_order_and_with_their_own_names()
    {
        Open(
            "<Node name='Menu'><Joined to='Menu'/></Node>",
            ("Bar", "<Box size='10,10'/>"),
            ("Late", "<Bar joins='Menu' order='20' name='Second'/>"),
            ("Early", "<Bar joins='Menu' order='10' name='First'/>"),
            ("Elsewhere", "<Bar joins='Other' name='Third'/>"));

        Assert.Empty(Logged.Faults);
        // Late comes before Early in the library, so it's the order numbers that sort the pieces.
        Assert.Equal(["First", "Second"], Window.Find("Menu")!.Children.Select(button => button.Name));
    }

    [Fact]
    public void An_unknown_sprite_set_by_code_draws_nothing_and_is_logged_once()
    {
        Open("<Sprite name='S' sprite='plain'/>");
        At<Sprite>("S").SpriteName = "nope";
        Frames(3);
        At<Sprite>("S").Width = 50;
        Frames();
        Assert.Equal(0, Renderer.Statistics.Triangles);
        Assert.Contains("'nope'", Assert.Single(Logged.Faults));
    }

    [Fact]
    public void A_saved_template_changes_open_windows_but_not_what_their_code_has_set()
    {
        const string Before = "<Window><Label name='L' class='OnlySet' box='0,0,100,20' text='a'/><Box name='Old'/></Window>";
        byte[] package = PackageFile.Pack([new PackageEntry("W.window", Files(Before).Expand("W").ToBytes())]);
        SceneObject template = AssetPackage.FromBytes("w", package)!.Load<SceneObject>("W")!;
        SceneObject window = template.Clone(WidgetScreen.Root);
        Label label = window.Find("L")!.Get<Label>()!;
        label.Text = "by code";

        // Markup that breaks off is logged, and the next Apply must still work on the same window.
        TemplateReload.Apply(Files("<Window><Label name='L'"));
        Assert.StartsWith("W.xml(1)", Assert.Single(Logged.Faults));
        TemplateReload.Apply(Files("<Window><Box name='New'/><Label name='L' class='OnlySet' box='0,0,300,20' fontSize='12' text='a'/></Window>"));

        Assert.Equal(("by code", 12, 300), (label.Text, label.FontSize, label.Width));
        Assert.Equal(["New", "L"], window.Children.Select(child => child.Name));
        Assert.Equal(["New", "L"], template.Clone().Children.Select(child => child.Name));
    }

    [Fact]
    public void Anchored_objects_follow_the_screen_while_code_keeps_its_own_coordinates()
    {
        Open("<Box name='Dim' screen='fill'/><Box name='Corner' screen='topright' at='topright' box='0,0,50,50' click='true'/>");
        Vector3 designed = Window.Find("Corner")!.LocalPosition;
        Screen.SetSize(3200, 1440);
        Frames();
        // The position was read at 1280 units of width. At 3200 by 1440 pixels the screen is 1600
        // units wide, yet the old value still means the right corner: 1280 + 160 - 50 = 1390.
        Window.Find("Corner")!.LocalPosition = designed;

        Assert.Equal(new Vector4(-160, 0, 1600, 720), BoxOf("Dim"));
        Assert.Equal(new Vector4(1390, 0, 50, 50), BoxOf("Corner"));
        Assert.Equal("Corner", Touch.HitTest(Screen.PixelToUnits(new Vector2(3190, 10)))?.Name);
    }
}

/// <summary>Has a property that can't be read.</summary>
[RunsInPreview]
public sealed class OnlySet : Component
{
    /// <summary>
    /// Sits on a label of the reload test, so that building, packing and reloading meet a property
    /// without a getter.
    /// </summary>
    public int Value { set => _ = value; }
}
