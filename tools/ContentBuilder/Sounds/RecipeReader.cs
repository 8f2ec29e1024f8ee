/*
 * Reads a sound file line by line into recipes. Read splits each line into tokens and hands it to
 * Take: a header word begins a new recipe, and other lines go to the open score or add notes to
 * the latest recipe. A score's notes appear only when a part ends, so EndScore must run before the
 * next recipe begins and again after the last line. A line's options are checked once it has been
 * taken.
 */
namespace Kel.ContentBuilder.Sounds;

/// <summary>Reads a file of <c>content/Sounds</c>; docs/sound.md describes the notation.</summary>
public sealed class RecipeReader
{
    private readonly List<SoundRecipe> _recipes = [];
    private Score? _score;

    public static List<SoundRecipe> Read(SourceFile file)
    {
        var reader = new RecipeReader();
        foreach ((int index, string text) in file.ReadLines().Index())
        {
            // Only a token that starts with # opens a comment, so F#5 stays whole.
            string[] tokens = [.. text.Split(' ', StringSplitOptions.RemoveEmptyEntries).TakeWhile(token => token[0] != '#')];
            if (tokens.Length == 0) continue;

            var line = new RecipeLine(file, index + 1, tokens);
            reader.Take(line);
            line.RefuseUnknownOptions();
        }

        reader.EndScore();
        // Checked last, because a score's final part has only just added its notes.
        return reader._recipes.Find(recipe => recipe.Notes.Count == 0) is { } empty
            ? throw file.Error(1, $"{empty.Name} has no notes")
            : reader._recipes;
    }

    private void Take(RecipeLine line)
    {
        if (line.Word(0) is "sound" or "model" or "bed" or "music")
            Begin(Enum.Parse<SoundKind>(line.Word(0), ignoreCase: true), line);
        else if (_recipes.Count == 0) throw line.Error("a file starts with 'sound', 'model', 'bed' or 'music'");
        else if (_score is not null) _score.Take(line);
        else if (line.Word(0) == "scatter") _recipes[^1].Notes.AddRange(Scattering.Strokes(line, _recipes[^1]));
        else _recipes[^1].Notes.AddRange(Strokes(line));
    }

    private void Begin(SoundKind kind, RecipeLine line)
    {
        EndScore();
        string name = line.Word(1);
        if (kind == SoundKind.Music)
        {
            _score = new Score(line);
            // The recipe holds the score's own list, which fills as parts end. Options such as
            // like, pitch and slow aren't looked up for music, so RefuseUnknownOptions rejects
            // them there.
            _recipes.Add(new SoundRecipe(name, kind, line.Number("room", 0.5f), line.Number("loud", -20), _score.Seconds, _score.Notes));
            return;
        }

        SoundRecipe model = line.Text("like") is { } other
            ? _recipes.Find(recipe => recipe.Name == other) ?? throw line.Error($"no sound '{other}' stands above this one")
            : new SoundRecipe("", kind, Room: 0.15f, Level: kind == SoundKind.Bed ? -40 : 0.4f, Seconds: 0, []);
        float pitch = line.Number("pitch", 1);
        float slow = line.Number("slow", 1);
        // The notes are copied into a new list, so strokes added here leave the model alone. With
        // slow=2 starts and lengths double; pitch=2 raises all by an octave. If both are given,
        // loud wins over level.
        _recipes.Add(model with
        {
            Name = name,
            Kind = kind,
            Room = line.Number("room", model.Room),
            Level = line.Number("loud", line.Number("level", model.Level)),
            Seconds = kind == SoundKind.Bed ? SoundRecipe.BedSeconds : 0,
            Notes =
            [
                .. model.Notes.Select(note => note with
                {
                    At = note.At * slow,
                    Length = note.Length * slow,
                    Hertz = note.Hertz * pitch,
                    EndHertz = note.EndHertz * pitch,
                }),
            ],
        });
    }

    private void EndScore()
    {
        _score?.EndPart();
        _score = null;
    }

    /// <summary><c>bell E5 A5 at=0.1 every=0.08</c>: one stroke for each pitch.</summary>
    private static IEnumerable<Note> Strokes(RecipeLine line)
    {
        float at = line.Number("at", 0);
        float every = line.Number("every", 0);
        float length = line.Number("length", 0.4f);
        float glide = line.Number("glide", 1);
        float gain = line.Number("gain", 1);
        float times = line.Number("times", 1);
        if (at < 0 || every < 0 || length <= 0 || glide <= 0) throw line.Error("times and glides can't be negative");

        // The whole row of pitches repeats while the index runs on: E5 A5 with times=2, at=0.1 and
        // every=0.08 starts at 0.1, 0.18, 0.26 and 0.34.
        return Enumerable.Repeat(line.Words.Skip(1), (int)times).SelectMany(pitches => pitches).Select(line.Hertz)
            .Select((hertz, index) => new Note(line.Instrument(0), at + index * every, length, hertz, hertz * glide, gain, 0));
    }
}
