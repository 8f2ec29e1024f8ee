namespace Kel.Benchmarks;

/// <summary>The processor's share of whole frames of the interface, on the back end that draws nothing.</summary>
public static class WidgetBenchmark
{
    private const int Rows = 10_000;

    private const string LongList = """
        <Window>
          <Scroll name="Scroll" size="500,600">
            <List name="List" cell="500,50">
              <Sprite sprite="row" size="500,48" click="true">
                <Label name="Rank" style="Strong" box="8,0,80,*" />
                <Sprite sprite="dot" box="100,14" />
                <Label name="Name" box="140,0,200,*" />
              </Sprite>
            </List>
          </Scroll>
        </Window>
        """;

    [Benchmark("widgets")]
    public static void Run()
    {
        // A driven frame would wait for the large pictures, which the game decodes in the background.
        FrameLoop.Reset(driven: false);
        Renderer.Start(null);
        Input.Post(InputEvent.Move(new Vector2(640, 360)));

        // As in the game, the login page has been seen before any other window opens.
        Figures.Print("starting the interface, with the login page", OpenAndClose("SampleLogin"), "ms");
        WidgetScreen.WarmUp().Wait();
        foreach (string window in new[] { "SampleMain", "SampleBag", "SampleTips", "SampleCalendar", "SampleMall" })
        {
            Figures.Print($"first opening of {window}", OpenAndClose(window), "ms", atMost: 30);
        }

        MainScreen();
        ScrollingList();
    }

    private static double OpenAndClose(string name)
    {
        SceneObject? window = null;
        double time = Figures.Once(() => window = Open(Assets.Load<SceneObject>(name)!));
        window!.DestroyNow();
        return time;
    }

    private static SceneObject Open(SceneObject template)
    {
        SceneObject window = template.Clone(WidgetScreen.Root);
        FrameLoop.Step();
        return window;
    }

    private static SceneObject Build(string text)
    {
        string[] files = Directory.GetFiles(Path.Combine(Repository.Content!, TemplateLibrary.Folder), "*.xml", SearchOption.AllDirectories);
        var library = new TemplateLibrary([("Measured.xml", text), .. files.Select(file => (file, File.ReadAllText(file)))]);
        return TemplateBuilder.BuildAndLog(library.Expand("Measured"), TemplateContext.Live);
    }

    private static void MainScreen()
    {
        SceneObject window = Open(Assets.Load<SceneObject>("SampleMainBusy")!);
        Label[] labels = [.. window.GetAllBelow<Label>().Where(label => label.Visible && label.Text != "")];
        Figures.Print("main screen, labels", labels.Length, "", atLeast: 150);
        Figures.Print("main screen, sprites", window.GetAllBelow<Sprite>().Count(sprite => sprite.Visible), "", atLeast: 300);

        Timing still = Figures.Measure(() => FrameLoop.Step());
        Figures.Print("main screen, nothing changes", still.Median, "ms", atMost: 0.5);
        Figures.Print("main screen, garbage", still.Bytes, "bytes", atMost: 0);
        Figures.Print("main screen, draws", Renderer.Statistics.Draws, "", atMost: 25);

        string[][] texts = [.. labels.Select(label => Enumerable.Range(0, 100).Select(number => label.Text + number).ToArray())];
        Timing changing = Figures.Measure(() =>
        {
            for (int i = 0; i < labels.Length; i++) labels[i].Text = texts[i][Time.FrameCount % texts[i].Length];
            FrameLoop.Step();
        });
        Figures.Print("main screen, every label changes", changing.Median, "ms", atMost: 2);
        window.DestroyNow();
    }

    private static void ScrollingList()
    {
        SceneObject window = Open(Build(LongList));
        ScrollArea scroll = window.GetBelow<ScrollArea>()!;
        window.GetBelow<RecyclingList>()!.Show(Rows, (row, index) =>
        {
            row.Find("Rank")!.Get<Label>()!.Text = $"{index + 1}";
            row.Find("Name")!.Get<Label>()!.Text = $"守灯人{index * 7}";
        });

        Timing scrolling = Figures.Measure(() =>
        {
            scroll.Distance = scroll.Value < 1 ? scroll.Distance + 120 : 0;
            FrameLoop.Step();
        }, rounds: 4000);
        Figures.Print($"list of {Rows} rows, scrolling fast", scrolling.Median, "ms", atMost: 1);
        Figures.Print("list, worst frame", scrolling.Worst, "ms", atMost: 16);
    }
}
