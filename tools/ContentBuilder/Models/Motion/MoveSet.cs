/*
 * Sorts recipe lines in the constructor into pose lines, clip scripts and aliases, and turns them
 * into stances only when asked. Make bakes the whole library with its state plans; Bake and Hold
 * yield a single clip or pose. All three build a new body and pass its baker a function from time
 * to stance: Motion mixes a script's keys and lays the cycle over them, while Hold gives one fixed
 * stance. Unknown pose names and keys out of order therefore come to light only at baking, not in
 * the constructor.
 */
using Kel.ContentBuilder.Modelling;

namespace Kel.ContentBuilder.Models;

/// <summary>
/// Reads the poses and clips of a 'moves' recipe and bakes them into a library. Later lines override inherited ones.
/// </summary>
internal sealed class MoveSet
{
    private const string BasePose = "neutral";
    private const int DeepestNesting = 16;

    private readonly Recipe _recipe;
    /// <summary>
    /// A name gathers its lines in the recipe's order. A later line adds to the earlier ones and
    /// wins only in the channels that it, or a pose it names, sets.
    /// </summary>
    private readonly Dictionary<string, List<RecipeLine>> _poses = [];
    private readonly OrderedDictionary<string, Script> _scripts = [];
    /// <summary>
    /// From a state to the 'play' line that maps it, whose first word is the clip and whose other
    /// words are states.
    /// </summary>
    private readonly OrderedDictionary<string, RecipeLine> _aliases = [];

    /// <summary>
    /// Smooth must stay first, since a key without an ease gets the enum's default.
    /// </summary>
    private enum Ease { Smooth, In, Out, Even }

    public MoveSet(Recipe recipe)
    {
        _recipe = recipe;
        Script? script = null;

        // Lines are tried as they come, so that a mistake shows even in one that is overridden.
        var trial = default(Stance);
        foreach (var line in recipe.Lines)
        {
            switch (line.Command)
            {
                case "pose":
                    _poses.TryAdd(line.Word(0), []);
                    _poses[line.Word(0)].Add(line);
                    ApplyChannels(line, ref trial);
                    break;
                case "clip":
                    // Unlike a pose, a clip given again replaces the earlier one, keys included.
                    // It also drops an alias of that name, so whichever came last decides what the
                    // state plays.
                    _scripts[line.Word(0)] = script = new(line);
                    _aliases.Remove(line.Word(0));
                    break;
                case "key":
                    (script ?? throw line.Error("a key needs a clip above it")).Keys.Add((line, Choice<Ease>(line, "ease")));
                    ApplyChannels(line, ref trial);
                    break;
                case "play":
                    line.Option("next");
                    foreach (string state in line.Words.Skip(1)) _aliases[state] = line;
                    break;
                default:
                    throw line.Error($"'{line.Command}' is no command for moves");
            }
        }
    }

    public Model Make()
    {
        Dictionary<string, StatePlan> states = [];
        foreach (var (name, script) in _scripts.Where(pair => pair.Value.Next is not null))
            states[name] = new(name, false, script.Next);
        // Aliases come second to overwrite the plan of a clip with the same name. The target must
        // be a clip; another alias will not do.
        foreach (var (name, line) in _aliases)
        {
            var script = _scripts.GetValueOrDefault(line.Word(0))
                ?? throw line.Error($"there is no clip '{line.Word(0)}'");
            states[name] = new(line.Word(0), script.Loops, line.Option("next"));
        }

        var present = _scripts.Keys.Concat(states.Keys);
        if (ActionStates.Lack(_recipe.Name, RecipeKind.Moves, present) is { } reason)
            throw _recipe.Header.Error(reason);

        var (rig, baker) = Body();
        List<Clip> clips = [];
        foreach (var (name, script) in _scripts)
        {
            var clip = baker.Bake(name, script.Length, script.Loops, script.Wind, Motion(script));
            foreach (var (frame, pose) in clip.Frames.Index())
            {
                // Frames span the clip from end to end, hence Count - 1: of 31 frames, frame 15
                // lies at half the length.
                if (script.EyesAreShut(clip.Length * frame / (clip.Frames.Count - 1)))
                    pose.Offsets[rig.Eyelids] = HumanRig.Blink;
            }
            // The stride is measured on the toes of the baked frames, so it follows changes to the
            // keys or the cycle by itself.
            clips.Add(script.Cycle == Cycle.Run
                ? clip with { Stride = Footprints.StrideOf(clip, rig.Skeleton, [.. rig.Sides.Select(side => side.Toe)]) }
                : clip);
        }
        return new() { Skeleton = rig.Skeleton, Clips = clips, States = states };
    }

    /// <summary>One clip, for somebody who sits for a picture.</summary>
    public Clip Bake(string state, RecipeLine asker)
    {
        // An alias goes before a clip of the same name, as in Make. The result bears the state's
        // name and lacks the blinks and the stride that Make adds.
        string name = _aliases.TryGetValue(state, out var alias) ? alias.Word(0) : state;
        var script = _scripts.GetValueOrDefault(name) ?? throw asker.Error($"there is no clip '{state}'");
        return Body().Baker.Bake(state, script.Length, script.Loops, script.Wind, Motion(script));
    }

    /// <summary>
    /// A pose that a line describes like a key: what it is called, the poses that it is made of, and its own channels.
    /// </summary>
    public Pose Hold(RecipeLine line)
    {
        var stance = StanceOf(line);
        return Body().Baker.Bake(line.Word(0), 0.1f, loop: false, line.Vector("wind", new(0.5f, 0, -0.7f)), _ => stance).Frames[^1];
    }

    private (HumanRig Rig, ClipBaker Baker) Body()
    {
        var rig = new HumanRig(_recipe.Choice<Sex>("sex") == Sex.Female);
        return (rig, new(rig, _recipe.Flag("lefthanded")));
    }

    private Func<float, Stance> Motion(Script script)
    {
        if (script.Keys.Count == 0) throw script.Line.Error("a clip needs a key");

        var keys = script.Keys.ConvertAll(key => (Time: key.Line.ToNumber(key.Line.Word(0)), Stance: StanceOf(key.Line), key.Ease));
        for (int i = 1; i < keys.Count; i++)
        {
            // Equal times are refused too, as the share below divides by the gap between two keys.
            if (keys[i].Time <= keys[i - 1].Time)
                throw script.Keys[i].Line.Error("keys must follow each other in time");
        }
        // A loop comes back to its first key at the end, so a single key is enough for it. An ease
        // shapes the way towards its own key; the first key's therefore matters only on this
        // closing stretch.
        if (script.Loops && keys[^1].Time < script.Length) keys.Add(keys[0] with { Time = script.Length });

        return time =>
        {
            // Next is 0 before the first key and -1 from the last one on; both hold the nearest
            // key's stance. In a loop of length 1 with keys at 0 and .4, time .7 lies between .4
            // and the closing key at 1, a share of .5.
            int next = keys.FindIndex(key => key.Time > time);
            var stance = next < 0 ? keys[^1].Stance : keys[Math.Max(next - 1, 0)].Stance;
            if (next > 0)
            {
                float share = (time - keys[next - 1].Time) / (keys[next].Time - keys[next - 1].Time);
                stance = Stance.Mix(stance, keys[next].Stance, Eased(keys[next].Ease, share));
            }
            return Cycles.Apply(script.Cycle, stance, time / script.Length * MathF.Tau);
        };
    }

    /// <summary>
    /// Halfway in time, In has covered about .33 of the way and Out about .71.
    /// </summary>
    private static float Eased(Ease ease, float share) => ease switch
    {
        Ease.In => MathF.Pow(share, 1.6f),
        Ease.Out => 1 - MathF.Pow(1 - share, 1.8f),
        Ease.Even => share,
        _ => Curves.Smooth(0, 1, share),
    };

    /// <summary>
    /// Starts from the neutral pose, so a channel that nothing else sets has its value there, or
    /// zero. A recipe must therefore have a pose of that name.
    /// </summary>
    private Stance StanceOf(RecipeLine key)
    {
        var stance = default(Stance);
        ApplyPose(BasePose, key, ref stance, 0);
        Apply(key, ref stance, 0);
        return stance;
    }

    /// <summary>A line says what the poses that it names say, in their order, and then its own channels.</summary>
    private void Apply(RecipeLine line, ref Stance stance, int depth)
    {
        foreach (string name in line.Words.Skip(1)) ApplyPose(name, line, ref stance, depth + 1);
        ApplyChannels(line, ref stance);
    }

    private void ApplyPose(string name, RecipeLine asker, ref Stance stance, int depth)
    {
        // Depth grows by one with each pose named inside another; a chain that goes beyond the
        // limit is taken for a circle, which would otherwise recurse without end.
        if (depth > DeepestNesting) throw asker.Error($"the pose '{name}' contains itself");

        foreach (var line in _poses.GetValueOrDefault(name) ?? throw asker.Error($"there is no pose '{name}'"))
        {
            Apply(line, ref stance, depth);
        }
    }

    private static void ApplyChannels(RecipeLine line, ref Stance stance)
    {
        // The option is the channel's name in lower case, so renaming a Channel changes what
        // recipes must write. A channel that the line leaves out keeps the value it had.
        foreach (var channel in Enum.GetValues<Channel>())
            stance[(int)channel] = line.Vector(channel.ToString().ToLowerInvariant(), stance.Get(channel));
    }

    private static T Choice<T>(RecipeLine line, string key) where T : struct, Enum =>
        line.Option(key) is { } text ? line.ToChoice<T>(text) : default;

    private sealed class Script(RecipeLine line)
    {
        /// <summary>
        /// With times .2 and .3, one change has passed at .25 and the eyes are shut; at .3 two
        /// have, and they are open.
        /// </summary>
        private readonly float[] _shut = line.Option("shut") is { } times ? line.ToNumbers(times) : [];

        public RecipeLine Line { get; } = line;
        /// <summary>
        /// The lower bound keeps Motion from dividing by zero when it turns time into an angle.
        /// </summary>
        public float Length { get; } = MathF.Max(line.ToNumber(line.Word(1)), .1f);
        public bool Loops { get; } = line.Option("loop") is not null;
        public Cycle Cycle { get; } = Choice<Cycle>(line, "loop");
        public Vector3 Wind { get; } = line.Vector("wind");
        public string? Next { get; } = line.Option("next");
        public List<(RecipeLine Line, Ease Ease)> Keys { get; } = [];

        /// <summary>The eyes shut and open in turn at the listed times.</summary>
        public bool EyesAreShut(float time) => _shut.Count(change => change <= time) % 2 == 1;
    }
}
