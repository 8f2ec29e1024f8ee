/*
 * Loads a small film from JSON text, steps it in fixed strides and checks which calls its clips
 * receive and where its moving clip leaves an actor. The loader creates the clips by class name,
 * so they report into a static list shared with the tests, which has to be emptied before a run.
 */
using System.Text;

namespace Kel.Engine.Tests;

public sealed class TimelineTests : EngineTest
{
    private const string Film = """
        [{ "name": "Words", "clips": [
            { "class": "SayClip", "start": 0.5, "fields": { "word": "second" } },
            { "class": "SayClip", "start": 0.4, "fields": { "word": "first" } }] },
         { "name": "2_1", "kind": "Animation", "clips": [
            { "class": "MoveClip", "length": 1, "fields": { "position": { "x": 4, "y": 0, "z": 0 } } }] }]
        """;

    private static readonly List<string> Heard = [];

    [Theory]
    [InlineData(0.1f, "first stop, second stop, first gone, second gone")]
    [InlineData(2, "first, second, first stop, second stop, first gone, second gone")]
    public void Every_clip_hears_of_the_end_once_however_far_the_film_got(float seconds, string expected)
    {
        Heard.Clear();
        TimelineDirector director = new SceneObject("Film").Add<TimelineDirector>(film => film.Timeline = Load(Film));
        var actor = new SceneObject("Actor");
        director.Bind(director.Timeline!.Tracks.Single(track => track.Kind == TrackKind.Animation), actor);

        director.Play();
        // One stride is taken for 0.1 and seven for 2. Both words start within the stride from 0.3
        // to 0.6 and are still heard by start time, not in the order of the text.
        for (float passed = 0; passed < seconds; passed += 0.3f) FrameLoop.Step(0.3f);
        Assert.Equal(seconds < 1, director.IsPlaying);
        director.Object.DestroyNow();

        Assert.Equal(expected, string.Join(", ", Heard));
        // At 0.3 of the one-second move the eased share is 0.3 * 0.3 * (3 - 2 * 0.3) = 0.216, and
        // 4 * 0.216 = 0.864.
        Assert.Equal(seconds < 1 ? 0.864f : 4, actor.Position.X, 0.001f);
    }

    [Theory]
    [InlineData("SayClip", "NoSuchClip")]
    [InlineData("word", "wrod")]
    public void A_misspelt_name_fails_the_loading(string right, string wrong)
    {
        // Both clips are altered but a single fault is logged. The track name Words stays as it
        // is, because Replace minds case.
        Assert.Null(Load(Film.Replace(right, wrong)));
        Assert.Contains(wrong, Assert.Single(Logged.Faults));
    }

    private static Timeline? Load(string text) =>
        AssetPackage.FromBytes("film", PackageFile.Pack([new("film.timeline", Encoding.UTF8.GetBytes(text))]))!.Load<Timeline>("film");

    public sealed class SayClip : ClipBehaviour
    {
        public string Word = "";

        public override void OnClipStart() => Heard.Add(Word);

        public override void OnGraphStop() => Heard.Add($"{Word} stop");

        public override void OnDestroyed() => Heard.Add($"{Word} gone");
    }
}
