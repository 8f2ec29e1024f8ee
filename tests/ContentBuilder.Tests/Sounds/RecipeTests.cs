/*
 * Checks how recipes of sounds and music become timed notes, which slips the reader refuses, and
 * how loudness is measured. Read passes a recipe through a real file, since RecipeReader takes a
 * SourceFile.
 */
using Kel.ContentBuilder.Sounds;

namespace Kel.ContentBuilder.Tests;

public sealed class RecipeTests : IDisposable
{
    private readonly TemporaryFolder _folder = new();

    public void Dispose() => _folder.Dispose();

    /// <summary>
    /// The tune lasts 1 + 1.5 + 0.5 + 1 = 4 beats, its 0 being a rest, so at=1,3 starts it at 0 and
    /// 8 seconds. Picking note 4 of a chord of three gives the first again an octave higher, 880.
    /// </summary>
    [Theory]
    [InlineData("part lute tune at=1,3", "0 440, 1 880, 2.5 330, 8 440, 9 880, 10.5 330")]
    [InlineData("part lute chords pick=1,3,4,- step=1", "0 440, 1 660, 2 880")]
    [InlineData("part lute tune times=2 octave=-1", "0 220, 1 440, 2.5 165, 4 220, 5 440, 6.5 165")]
    [InlineData("part lute chords", "0 440, 0 550, 0 660")]
    public void A_part_plays_its_phrases(string part, string expected)
    {
        // At 60 beats a minute a beat takes a second.
        List<SoundRecipe> music =
            Read($"music m tempo=60 key=A4 bars=4\nphrase tune\n  1 1':1.5 5,:0.5 0 |\nphrase chords step=4\n  1+3+5 |\n{part}");
        // Rounds to half seconds and to multiples of 55 hertz, so the tempered 659.3 reads as 660
        // and 554.4 as 550.
        IEnumerable<string> notes = music[0].Notes.Select(note => $"{MathF.Round(note.At * 2) / 2} {MathF.Round(note.Hertz / 55) * 55}");
        Assert.Equal(expected, string.Join(", ", notes));
    }

    [Theory]
    [InlineData("music m\npart lute\n  1 2 3 |")]
    [InlineData("music m\npart lute tune")]
    [InlineData("sound s\n  lute A4 lenght=2")]
    [InlineData("sound s\n  lute A4\nsound t like=u")]
    public void A_slip_is_refused(string recipe) => Assert.Throws<ContentException>(() => Read(recipe));

    [Fact]
    public void Loudness_is_that_of_the_reference_tone_and_leaves_out_silence()
    {
        var tone = new Vector2[10 * Studio.Rate];
        // Only the first half is filled. If the silent rest were averaged in, the result would be
        // about 3 decibels lower, far outside the tolerance.
        for (int i = 0; i < tone.Length / 2; i++)
        {
            tone[i] = new Vector2(MathF.Sin(i * 997 * MathF.Tau / Studio.Rate) * MathF.Pow(10, -23 / 20f));
        }

        Assert.Equal(-23, Loudness.Of(tone), tolerance: 0.3f);
    }

    private List<SoundRecipe> Read(string recipe)
    {
        File.WriteAllText(_folder["test.sound"], recipe);
        return RecipeReader.Read(new SourceFile("test.sound", _folder["test.sound"]));
    }
}
