/*
 * Measures two screens built from template text: a crowded one, first unchanged and then with all
 * its filled labels changing, and a list of 10,000 rows that scrolls fast. Build expands the text
 * together with the game's own templates, and Open clones the result under the screen's root and
 * runs one frame, so that the first frame stays out of the figures. The crowded window is
 * destroyed before the list opens, or its cost would be added to that of the list.
 */
namespace Kel.Benchmarks;

/// <summary>The processor's share of whole frames of the interface, on the back end that draws nothing.</summary>
public static class WidgetBenchmark
{
    private const int Rows = 10_000;

    /// <summary>As much as the main screen shows at its fullest: 150 labels with text and 300 sprites.</summary>
    private const string Crowd = """
        <Window>
          <FunctionButton name="Button{i}" repeat="24" box="20,10" step="52,0" icon="fn_mall" text="商城"><Dot /></FunctionButton>
          <Node name="Plate{i}" repeat="48" box="80,150,90,62" step="92,84" wrap="12">
            <Label name="Guild" style="Hud" box="0,0,*,20" align="Center" color="InkName" text="更楼" />
            <Sprite name="Camp" sprite="camp_dawn" box="-2,20,20,20" />
            <Label name="Name" style="Hud" box="18,20,*,20" color="InkGood" text="守灯人{n}" />
            <ProgressBar name="Health" sprite="bar" box="4,42,82,14" fill="bar_jade" value="0.6" text="60%" />
            <Sprite name="Buff{i}" each="shield|burn" sprite="buff_{item}" box="26,58,18,18" step="20,0" />
          </Node>
        </Window>
        """;

    /// <summary>
    /// The sprite inside the list is the pattern of a row; ScrollingList finds its labels by the
    /// names Rank and Name, so these have to stay the same in both places.
    /// </summary>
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

        // Waits for the warm-up to end, so that none of its work falls into the measured frames.
        WidgetScreen.WarmUp().Wait();
        CrowdedScreen();
        ScrollingList();
    }

    private static SceneObject Open(SceneObject template)
    {
        SceneObject window = template.Clone(WidgetScreen.Root);
        FrameLoop.Step();
        return window;
    }

    private static SceneObject Build(string text)
    {
        string[] files =
            Directory.GetFiles(
                Path.Combine(Repository.Content!, TemplateLibrary.Folder), "*.xml", SearchOption.AllDirectories);
        // The measured text goes in as Measured.xml, and Expand asks for it by that name without
        // the ending. The templates of the content folder stand beside it, so that the text can
        // build on them.
        var library = new TemplateLibrary([("Measured.xml", text), .. files.Select(file => (file, File.ReadAllText(file)))]);
        return TemplateBuilder.BuildAndLog(library.Expand("Measured"), TemplateContext.Live);
    }

    private static void CrowdedScreen()
    {
        SceneObject window = Open(Build(Crowd));
        Label[] labels = [.. window.GetAllBelow<Label>().Where(label => label.Visible && label.Text != "")];
        // Guards the benchmark itself, since an emptier screen would pass the time limits too
        // easily. The 48 plates name 96 labels; the texts of their bars and of the 24 buttons have
        // to supply the rest, which would make 168.
        Figures.Print("crowded screen, labels", labels.Length, "", atLeast: 150);
        Figures.Print(
            "crowded screen, sprites", window.GetAllBelow<Sprite>().Count(sprite => sprite.Visible), "", atLeast: 300);

        Timing still = Figures.Measure(() => FrameLoop.Step());
        Figures.Print("crowded screen, nothing changes", still.Median, "ms", atMost: 0.1);
        Figures.Print("crowded screen, garbage", still.Bytes, "bytes", atMost: 0);
        Figures.Print("crowded screen, draws", Renderer.Statistics.Draws, "", atMost: 25);

        // The 100 texts of each label are made beforehand, so that joining strings isn't timed.
        string[][] texts = [.. labels.Select(label => Enumerable.Range(0, 100).Select(number => label.Text + number).ToArray())];
        Timing changing = Figures.Measure(() =>
        {
            // The frame number picks the text, so two frames in a row never show the same one:
            // "60%" goes through "60%0", "60%1" and on to "60%99", then starts over.
            for (int i = 0; i < labels.Length; i++) labels[i].Text = texts[i][Time.FrameCount % texts[i].Length];
            FrameLoop.Step();
        });
        Figures.Print("crowded screen, every label changes", changing.Median, "ms", atMost: 0.6);
        window.DestroyNow();
    }

    private static void ScrollingList()
    {
        SceneObject window = Open(Build(LongList));
        ScrollArea scroll = window.GetBelow<ScrollArea>()!;
        window.GetBelow<RecyclingList>()!.Show(Rows, (row, index) =>
        {
            // Rows are numbered from 1 while the index starts at 0. Making both texts is part of
            // the measured frame.
            row.Find("Rank")!.Get<Label>()!.Text = $"{index + 1}";
            row.Find("Name")!.Get<Label>()!.Text = $"守灯人{index * 7}";
        });

        Timing scrolling = Figures.Measure(() =>
        {
            // 120 units are more than two rows of 50, so new rows come into view in every frame.
            // 4000 rounds cover 480,000 of the list's 500,000 units; at the end it jumps back to
            // the top.
            scroll.Distance = scroll.Value < 1 ? scroll.Distance + 120 : 0;
            FrameLoop.Step();
        }, rounds: 4000);
        Figures.Print($"list of {Rows} rows, scrolling fast", scrolling.Median, "ms", atMost: 0.1);
        Figures.Print("list, worst frame", scrolling.Worst, "ms", atMost: 16);
    }
}
