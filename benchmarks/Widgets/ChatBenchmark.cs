/*
 * Compares frames in four stages whose order matters: with the chat closed, twice under a flood of
 * messages, and with the window full but quiet. The first stage is the baseline for the others,
 * and the flood is what fills the window for the last.
 */
using com.proto;

namespace Kel.Benchmarks;

/// <summary>What twenty lines a second add to a frame while the chat window shows them.</summary>
public static class ChatBenchmark
{
    private const int Rounds = 1200;
    private const float LinesPerSecond = 20;

    [Benchmark("chat")]
    public static void Run() => LoneClient.Play(serverRunsFree: false, static _ =>
    {
        Timing closed = Figures.Measure(static () => FrameLoop.Step(), Rounds);
        UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_Chat_New);
        LoneClient.StepUntil(static () => UIManager.Instance.isActiveWindow(UI_ID_ENUM.UI_Chat_New));

        (float due, int said) = (0, 0);
        Timing flooded = Figures.Measure(Flood, Rounds);
        // An average is taken because a median would miss the cost of the lines if most frames
        // bring none.
        double mean = Enumerable.Range(0, Rounds).Average(_ => Figures.Once(Flood));
        Timing quiet = Figures.Measure(static () => FrameLoop.Step(), Rounds);
        Figures.Print("the flood's share of an average frame", mean - closed.Median, "ms", atMost: 1);
        Figures.Print("the slowest frame of the flood", flooded.Worst, "ms");
        Figures.Print("a full, quiet window's share of a frame", quiet.Median - closed.Median, "ms", atMost: 1);
        Figures.Print("garbage of a frame with a quiet window", quiet.Bytes, "bytes", baseline: closed.Bytes);

        void Flood()
        {
            // The fraction of a line is carried over in due. At steps of 1/60 s each frame would
            // add a third, so a line would arrive in about every third frame.
            for (due += LinesPerSecond * FrameLoop.DrivenStep; due >= 1; due--)
                GameObjectManager.Instance.OnResChat(Line(said++));
            FrameLoop.Step();
        }
    });

    private static Chat_ResChatMessage Line(int number) => new()
    {
        content = $"第{number}盏[E05A40]灯亮了，照得桥下的鱼[-]都不敢睡觉#26谁要{{1410001}}",
        playerSnap = new PlayerSnap { id = number % 9, name = $"过客{number % 9}", job = 1 + number % 3, sex = 1, level = 20 },
    };
}
