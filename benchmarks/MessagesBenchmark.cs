/*
 * Records a session from a local server, then compares two ways of consuming it: merging the
 * bodies into fresh records, and feeding the raw bytes to a NetManager that dispatches to
 * listeners. Run cuts the recording into typed bodies, registers one listener for each class that
 * occurs, and only then measures. Both ways work on the same recording, and the listeners add to
 * one shared counter, which shows whether the messages arrived.
 */
using com.proto;
using kel.core;
using Kel.LocalServer;

namespace Kel.Benchmarks;

/// <summary>
/// An hour of play through framing, decoding and dispatch on one thread, beside the serializer alone on
/// the same bodies.
/// </summary>
public static class MessagesBenchmark
{
    // About what one frame of a busy game finds in its socket.
    private const int ReceiveSize = 4096;
    private const int Pairs = 41;

    /// <summary>
    /// Static, because the handlers that Listen registers belong to no instance and all have to
    /// reach the same count.
    /// </summary>
    private static long _handled;

    [Benchmark("messages")]
    public static void Run()
    {
        // The kept file is a separate recording of 30 seconds; the figures below come from the
        // hour recorded next.
        if (Device.Options.Value("--keep") is { } file) File.WriteAllBytes(file, Record(TimeSpan.FromSeconds(30)));

        byte[] recording = Record(TimeSpan.FromHours(1));
        (Type Class, ReadOnlyMemory<byte> Body)[] bodies = [.. SessionRecording.Frames(recording)
            .Select(frame => (SessionRecording.Classes[Frame.ReadId(frame.Span)], frame[Frame.HeaderSize..]))];

        FrameLoop.Reset();
        var manager = new SceneObject("Manager").Add<NetManager>();
        manager.decoder = ProtobufExtension.ToProtobuf;
        // The message classes are known only at run time, so the generic method is closed over
        // each by reflection. Distinct keeps a class from being registered twice, which would
        // count its messages double.
        var register = typeof(MessagesBenchmark).GetMethod(nameof(Listen))!;
        foreach (Type type in bodies.Select(body => body.Class).Distinct())
            register.MakeGenericMethod(type).Invoke(null, null);

        Timing bare = Figures.Measure(DecodeOnly, rounds: 5);
        Timing whole = Figures.Measure(ReceiveAll, rounds: 5);

        // In turns, so that whatever else the machine does falls on both alike.
        _handled = 0;
        // Each ratio divides the bare time by the whole time of its own pair, so 0.8 means that
        // receiving takes 1.25 times as long. They are sorted, so index 41 / 2 = 20 is the median.
        double[] ratios = [.. Enumerable.Range(0, Pairs).Select(_ => Figures.Once(DecodeOnly) / Figures.Once(ReceiveAll)).Order()];

        // The counter was set to zero after the measuring above, and each pair receives the
        // recording once. The quotient is therefore the messages of one pass, and a lost message
        // shows as a missed bound.
        Figures.Print(
            "messages handled", _handled / Pairs, $"in {recording.Length / 1024} KiB", atLeast: bodies.Length);
        Figures.Print(
            "one message", whole.Median * 1000 / bodies.Length, "µs", baseline: bare.Median * 1000 / bodies.Length);
        Figures.Print("speed", ratios[Pairs / 2], "times the bare serializer's", atLeast: 0.8);
        Figures.Print("garbage beside the messages", Math.Max(0, whole.Bytes - bare.Bytes) / bodies.Length, "bytes a message", atMost: 0.1);

        void DecodeOnly()
        {
            foreach ((Type type, ReadOnlyMemory<byte> body) in bodies)
                Wire.Merge(body, (IRecord)Activator.CreateInstance(type)!);
        }

        void ReceiveAll()
        {
            // The slices ignore where frames end, so a message may arrive in two parts. The last
            // slice is shorter: 10,000 bytes would come as 4096, 4096 and 1808.
            for (int start = 0; start < recording.Length; start += ReceiveSize)
            {
                manager.GetNet().ReadData(recording.AsSpan(start, Math.Min(ReceiveSize, recording.Length - start)));
                manager.DispatchNow();
            }
        }
    }

    /// <summary>
    /// Has to stay public, since GetMethod without flags finds public methods only.
    /// </summary>
    public static void Listen<T>() where T : class, IMessage, new() => NetManager.On<T>(_ => _handled++);

    private static byte[] Record(TimeSpan length)
    {
        byte[] recording = [];
        ServerBenchmark.WithServer(server => recording = SessionRecording.Record(server, length));
        return recording;
    }
}
