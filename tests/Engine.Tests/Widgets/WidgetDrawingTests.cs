/*
 * Renders windows into an offscreen window and compares the strongest color channel at chosen
 * points. The constructor connects the renderer to OpenGL and Dispose disconnects it, while HueAt
 * turns coordinates of the usual 1280 by 720 screen into pixels of the small one. Several tests
 * walk through a list of changes with a frame after each, and every step builds on the state the
 * one before has left. Panels in the world are made by Open too, then taken from the screen's root
 * with SetParent(null) and placed before a camera.
 */
namespace Kel.Engine.Tests;

/// <summary>Draws with real OpenGL at a quarter of the usual size, and looks at single pixels.</summary>
public sealed class WidgetDrawingTests : WidgetTest
{
    /// <summary>
    /// Each color is one full byte, so that HueAt can reach the other two by shifting Red.
    /// </summary>
    private const uint Red = 0xFF0000;
    private const uint Green = 0x00FF00;
    private const uint Blue = 0x0000FF;

    /// <summary>
    /// A field initializer runs before the constructors of the base classes, so the window exists
    /// before their setup begins.
    /// </summary>
    private readonly NativeWindow _window = new("Test", 320, 180, offscreen: true);

    public WidgetDrawingTests()
    {
        // Has to match the size of the window, because HueAt computes its offsets from
        // Screen.Width.
        Screen.SetSize(320, 180);
        Renderer.Start(NativeWindow.FindFunction);
    }

    public override void Dispose()
    {
        // The renderer lets go of the OpenGL functions while the window they came from still
        // exists.
        Renderer.Start(null);
        _window.Dispose();
        base.Dispose();
    }

    [OpenGlFact]
    public void A_model_is_drawn_between_widgets_and_cut_by_its_panel()
    {
        Open("""
            <Box name='Back' color='0000FF'/>
            <Panel name='Stage' clip='Soft' box='0,0,400,720'/>
            <Box box='0,0,*,100' color='00FF00'/>
            """);
        MeshRenderer model = new SceneObject("Model", Window.Find("Stage")) { LocalScale = new Vector3(900) }.Add<MeshRenderer>();
        model.Mesh = Shapes.Cube;
        model.SharedMaterial = new Material(ShaderLibrary.Lit) { Color = Color.Red };
        Frames();
        // The model comes after Back and before the green box, so it covers one and is covered by
        // the other. At scale 900 it's wider than the panel, whose clip ends at 400, so x = 450
        // stays blue.
        Assert.Equal([Green, Red, Blue], [HueAt(200, 50), HueAt(200, 300), HueAt(450, 300)]);

        model.Object.Add<DrawBeside>(beside =>
        {
            beside.Target = At<Widget>("Back");
            // Drawn just before Back, the model disappears behind it.
            beside.Offset = -1;
        });
        Frames();
        Assert.Equal(Blue, HueAt(200, 300));

        // Puts the model back in front first, or the blue pixel would say nothing about the
        // panel's alpha.
        model.Get<DrawBeside>()!.Enabled = false;
        At<ClipPanel>("Stage").Alpha = 0;
        Frames();
        Assert.Equal(Blue, HueAt(200, 300));
    }

    [OpenGlFact]
    public void At_the_lowest_quality_each_widget_still_shows_its_own_texture()
    {
        RenderQuality.Current = RenderQuality.Low;
        Open("<Box color='0000FF'/><Picture name='P' box='0,0,400,400'/><Box box='0,0,*,100' color='00FF00'/>");
        At<Picture>("P").Image = new Texture(1, 1);
        At<Picture>("P").Image!.SetPixels(0, 0, 1, 1, [255, 0, 0, 255]);
        Frames();
        // Red can only come from the picture's own texture, blue and green only from the tinted
        // boxes.
        Assert.Equal([Green, Red, Blue], [HueAt(200, 50), HueAt(200, 300), HueAt(450, 300)]);
    }

    [OpenGlFact]
    public void Kept_vertices_follow_each_kind_of_change()
    {
        Open("<Box color='0000FF'/><Panel name='P' clip='Soft' box='0,0,400,400'><Box name='B' color='FF0000' fillKind='Radial'/></Panel>");
        // The point (300, 300) is in the lower right quarter of the box, which the radial fill
        // reaches between 0.25 and 0.5. Moved by 150 the box has its centre at x = 350, so the
        // point falls into the lower left quarter, which a half fill leaves empty.
        Sprite box = At<Sprite>("P/B");
        (Action Change, uint Hue)[] steps =
        [
            (() => box.FillAmount = 0.25f, Blue), (() => box.FillAmount = 0.5f, Red), (() => box.Color = Color.Green, Green),
            (() => At<Area>("P").Alpha = 0.1f, Blue), (() => At<Area>("P").Alpha = 1, Green),
            (() => At<ClipPanel>("P").Offset = new Vector2(0, 200), Blue), (() => At<ClipPanel>("P").Offset = default, Green),
            (() => box.Object.LocalPosition = new Vector3(150, 0, 0), Blue),
        ];
        foreach ((Action change, uint hue) in steps)
        {
            change();
            Frames();
            Assert.Equal(hue, HueAt(300, 300));
        }
    }

    [OpenGlFact]
    public void Panels_in_the_world_are_one_draw_with_the_nearest_on_top()
    {
        new SceneObject("Camera").Add<Camera>().Clear = CameraClear.Color;
        Frames();
        // What the camera draws without panels is counted first, so that the panels' share can be
        // told apart.
        int drawsOfTheScene = Renderer.Statistics.Draws;
        // The nearest in front of the camera, green at 5, is neither first nor last, so the order
        // of opening can't give the right result by chance. The red one at -3 is behind the
        // camera.
        foreach ((string color, float z) in new[] { ("0000FF", 9f), ("00FF00", 5), ("FF0000", 7), ("FF0000", -3) })
        {
            SceneObject head = Open($"<Box size='200,200' color='{color}'/><Label box='0,0' text='灯'/>");
            head.SetParent(null);
            head.Position = new Vector3(0, 0, z);
            head.LocalScale = new Vector3(0.01f);
        }

        Frames();
        Assert.Equal((Green, drawsOfTheScene + 1), (HueAt(640, 360), Renderer.Statistics.Draws));
    }

    [OpenGlFact]
    public void A_flat_panel_in_the_world_keeps_its_size_on_the_screen_until_it_fades()
    {
        new SceneObject("Camera").Add<Camera>().Clear = CameraClear.Color;
        SceneObject head = Open("<Box size='200,200' pos='100,0' color='00FF00'/>");
        head.SetParent(null);
        head.Add<FlatOnScreen>();
        head.LocalScale = new Vector3(0.001f);
        // Turned this far, an ordinary panel would be narrowed and seen from behind.
        head.Euler = new Vector3(0, 130, 0);
        foreach ((float distance, int width) in new[] { (2f, 200), (15, 200), (41, 150), (60, 0) })
        {
            head.Position = new Vector3(0, 0, distance);
            Frames();
            // Counts green along the right half of the middle row, in steps of 4 units, which is
            // one pixel and also the tolerance. The box reaches from the middle 200 units to the
            // right, so a mirrored one would count 0.
            Assert.InRange(Enumerable.Range(160, 160).Count(x => HueAt(x * 4, 360) == Green) * 4, width - 4, width + 4);
        }
    }

    [OpenGlFact]
    public void A_flat_panel_follows_each_kind_of_change_below_it()
    {
        new SceneObject("Camera").Add<Camera>().Clear = CameraClear.Color;
        SceneObject head = Open("<Node name='Row' pos='0,0'><Box name='B' size='100,100' pos='0,0' color='00FF00'/></Node>");
        head.SetParent(null);
        head.Position = new Vector3(0, 0, 5);
        head.Add<FlatOnScreen>();
        SceneObject row = head.Find("Row")!;
        Sprite box = row.Find("B")!.Get<Sprite>()!;
        Sprite copy = null!; // made by a step
        (Action Change, uint Hue)[] steps =
        [
            (() => { }, Green), (() => row.LocalPosition = new Vector3(150, 0, 0), 0), (() => row.LocalPosition = default, Green),
            (() => row.LocalScale = default, 0), (() => row.LocalScale = Vector3.One, Green),
            (() => row.SetActive(false), 0), (() => row.SetActive(true), Green),
            (() => box.Alpha = 0, 0), (() => box.Alpha = 1, Green), (() => box.Enabled = false, 0), (() => box.Enabled = true, Green),
            (() => copy = box.Object.Clone(row).Get<Sprite>()!, Green), (() => copy.Color = Color.Red, Red),
            (() => copy.Depth = -1, Green), (() => copy.Depth = 0, Red), (() => copy.Object.SiblingIndex = 0, Green),
            (() => box.Object.Destroy(), Red), (() => copy.DestroyNow(), 0),
        ];
        for (int i = 0; i < steps.Length; i++)
        {
            steps[i].Change();
            Frames();
            // The index is compared as well, so that a failure names its step.
            Assert.Equal((i, steps[i].Hue), (i, HueAt(640, 360)));
        }
    }

    [OpenGlFact]
    public void Of_two_flat_panels_that_overlap_the_lower_rank_fades_until_it_has_room()
    {
        new SceneObject("Camera").Add<Camera>().Clear = CameraClear.Color;
        SceneObject near = Head("FF0000", distance: 5, rank: 0);
        Head("00FF00", distance: 10, rank: 1);
        Frames(15);
        // Green is farther away and still wins by its higher rank. Fading takes several frames,
        // hence the 15.
        Assert.Equal(Green, HueAt(640, 360));

        near.Position += Vector3.UnitX * 1.5f;
        Frames(15);
        Assert.Equal((Green, Red), (HueAt(640, 360), HueAt(940, 360)));

        // A widget of the screen keeps its place from both.
        Open("<Widget size='40,40' pos='300,0'/>").Children[0].Add<CoversNames>();
        Frames(15);
        // The widget is centred at 640 + 300 = 940 and draws nothing itself, so red fades there,
        // while green is out of its reach.
        Assert.Equal((Green, 0u), (HueAt(640, 360), HueAt(940, 360)));

        // The room of 100 to each side is the extent of the box, and it's what two panels compare
        // for overlap.
        SceneObject Head(string color, float distance, int rank)
        {
            SceneObject head = Open($"<Box size='200,200' pos='0,0' color='{color}'/>");
            head.SetParent(null);
            head.Position = new Vector3(0, 0, distance);
            FlatOnScreen flat = head.Add<FlatOnScreen>();
            flat.Room = new Bounds2(new Vector2(-100), new Vector2(100));
            flat.Rank = () => rank;
            return head;
        }
    }

    [OpenGlFact]
    public void What_lasts_over_somebody_near_stays_in_the_middle_but_not_over_whoever_is_out_of_the_picture()
    {
        new SceneObject("Camera").Add<Camera>().Clear = CameraClear.Color;
        SceneObject head = Open("<Node name='Hits' pos='0,0'><Box size='60,60' pos='0,0' color='FF0000'/></Node>");
        head.SetParent(null);
        FlatOnScreen flat = head.Add<FlatOnScreen>();
        flat.NeverYields = head.Find("Hits");
        flat.NearArea = new Bounds2(new Vector2(-300, -120), new Vector2(300, 90));
        // The points lie on the edges of NearArea: 360 - 90 = 270 at the top, 640 + 300 = 940 at
        // the right and 360 + 120 = 480 at the bottom. Just the first place, a little above the
        // view, keeps its hits on the edge.
        foreach ((Vector3 place, int x, int y, uint hue) in new[]
        {
            (new Vector3(0, 2.5f, 5), 640, 270, Red),
            (new Vector3(0, 5, 5), 640, 270, 0u),
            (new Vector3(4, 0, 5), 940, 360, 0u),
            (new Vector3(0, -2.5f, 5), 640, 480, 0u),
        })
        {
            head.Position = place;
            Frames();
            Assert.Equal(hue, HueAt(x, y));
        }

        flat.NeverYields = null;
        flat.Room = new Bounds2(new Vector2(-30), new Vector2(30));
        // The ceiling holds the top of the room at 120 above the middle, so its centre is at 120 -
        // 30 = 90, which is y = 270. Without it this place showed nothing above.
        flat.Ceiling = 120;
        head.Position = new Vector3(0, 5, 5);
        Frames();
        Assert.Equal(Red, HueAt(640, 270));
    }

    /// <summary>
    /// Gives the strongest channel as a pure color, or 0 if none reaches 40. For (20, 180, 30) the
    /// index is 1 and Red &gt;&gt; 8 is Green. Both coordinates are divided by 4, and a pixel takes
    /// four bytes, of which three are read.
    /// </summary>
    private static uint HueAt(int x, int y)
    {
        byte[] rgb = Renderer.ReadPixels().AsSpan((y / 4 * Screen.Width + x / 4) * 4, 3).ToArray();
        return rgb.Max() < 40 ? 0 : Red >> 8 * Array.IndexOf(rgb, rgb.Max());
    }
}
