using kel.core;

namespace Kel.Benchmarks;

/// <summary>
/// The head displays of a crowd that is all in view and all moving, on the back end that draws nothing.
/// </summary>
public static class HeadsBenchmark
{
    private const int Players = 200;
    private const int Monsters = 100;

    [Benchmark("heads")]
    public static void Run()
    {
        FrameLoop.Reset();
        Renderer.Start(null);
        TemplateDataAssets.LoadShipped();
        new SceneObject("Camera") { Tag = Camera.MainTag }.Add<Camera>();
        SceneObject[] bodies = [.. Enumerable.Range(0, Players + Monsters).Select(Place)];
        Timing bare = Figures.Measure(Step);

        foreach ((int i, SceneObject body) in bodies.Index()) Dress(body, i);
        Timing dressed = Figures.Measure(Step);
        Figures.Print(
            $"{bodies.Length} moving head displays", dressed.Median, "ms", atMost: 0.15, baseline: bare.Median);
        Figures.Print("head displays, garbage", dressed.Bytes, "bytes", atMost: 0);

        // So many can't all be clear of each other, and those that yield aren't drawn: about half, more or fewer by the moment.
        Figures.Print("head displays, triangles", Renderer.Statistics.Triangles, "", atLeast: bodies.Length / 3 * 16);

        // To and fro, so that some of them change their size in every frame.
        void Step()
        {
            Vector3 step = new Vector3(0.02f, 0, 0.05f) * (Time.FrameCount / 60 % 2 * 2 - 1);
            foreach (SceneObject body in bodies) body.LocalPosition += step;
            FrameLoop.Step();
        }
    }

    private static SceneObject Place(int i) =>
        new("Body") { Position = new Vector3(i % 20 * 0.6f - 6, i % 7 - 3, 16 + i / 15f) };

    private static void Dress(SceneObject body, int i)
    {
        AnimalHUDHead head = Assets.Load<SceneObject>(i < Players ? "RoleHeadUI" : "MonsterHeadUI")!.Clone(body).Get<AnimalHUDHead>()!;
        head.ShowName($"守灯人{i}", Color.Green);
        head.SetBloodVaue(2, 0.6f, bshow: true);
        if (i < Players)
        {
            head.ShowGuildName("更楼", Color.White);
            head.ShowFactionName(1);
        }

        head.ResetPosition();
    }
}
