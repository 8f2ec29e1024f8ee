/*
 * Builds an animation set in two steps. The constructor samples the file's clips at a fixed rate,
 * enters each as a state under its own name, and notes the libraries, named states and triggers
 * from the scene's extras. Link then borrows from the libraries and turns the named states into
 * real ones, so it has to come after the constructor. Both write into the one set that was passed
 * in.
 */
using System.Text.Json.Nodes;
using SharpGLTF.Animations;
using SharpGLTF.Schema2;

namespace Kel.Engine;

/// <summary>
/// Fills a model's animation set from the clips of its .glb file, its clip libraries and its list of states.
/// </summary>
internal sealed class GlbAnimations
{
    private const float LongestClipSeconds = 600;

    /// <summary>
    /// The files that are fetching their libraries now, so that two which name each other come to an end.
    /// </summary>
    private static readonly HashSet<string> Linking = [];

    private readonly GlbFile _file;
    private readonly AnimationSet _set;
    private readonly string[] _libraries;
    /// <summary>
    /// Kept until Link, because the clip of a state may come from a library.
    /// </summary>
    private readonly List<NamedState> _states = [];

    public GlbAnimations(GlbFile file, AnimationSet set)
    {
        (_file, _set) = (file, set);
        // The sampled clips are decoded through the file's cache, while the state definitions
        // round them are made anew for this set.
        AnimationClip[] clips = file.Once(() => file.Root.LogicalAnimations.Select(ReadClip).ToArray());
        foreach (AnimationClip clip in clips) set.States[clip.Name] = new StateDefinition(clip, clip.Loops);

        JsonObject extras = file.Extras;
        _libraries = [.. (extras["clips"]?.AsArray() ?? []).Select(name => (string)name!)];
        set.DefaultState = (string?)extras["default"] ?? "";
        foreach ((string name, JsonNode? state) in extras["states"]?.AsObject() ?? [])
        {
            // A state is either an object or just the name of its clip. An object without "clip"
            // plays the clip that is called like the state, and one without "loop" leaves that
            // choice to the clip.
            _states.Add(state is JsonObject full
                ? new NamedState(
                    name, (string?)full["clip"] ?? name, (bool?)full["loop"], (float?)full["speed"] ?? 1, (string?)full["next"])
                : new NamedState(name, (string)state!));
        }

        foreach ((string parameter, JsonNode? values) in extras["parameters"]?.AsObject() ?? [])
        {
            // The keys have to be whole numbers: "mood": { "2": "angry" } becomes the trigger
            // ("mood", 2) to the state "angry".
            foreach ((string value, JsonNode? state) in values!.AsObject())
                set.Triggers[(parameter, int.Parse(value))] = (string)state!;
        }
    }

    /// <summary>
    /// Adds the states of the libraries, and then the file's own, which may play the libraries' clips.
    /// </summary>
    public void Link()
    {
        // Add returns false if this file is already borrowing further up the call stack. That
        // inner call skips the libraries, which ends the circle, and still adds the file's own
        // states.
        if (Linking.Add(_file.Name))
        {
            foreach (string library in _libraries)
                Borrow(_file.Load<SceneObject>(library)?.Get<Animator>()?.Set ?? AnimationSet.Empty);
            Linking.Remove(_file.Name);
        }

        // Lookups go to a copy, so that states do not see each other. If "walk" plays "run" and
        // "run" plays "walk", the two swap clips; in the live set the second would find the first
        // one's result.
        Dictionary<string, StateDefinition> clips = new(_set.States);
        foreach (NamedState state in _states)
        {
            if (clips.TryGetValue(state.Clip, out StateDefinition? played))
            {
                // Only looping falls back on the state that was found. Speed and next come from
                // the named state alone.
                _set.States[state.Name] = new StateDefinition(played.Clip, state.Loops ?? played.Loops, state.Speed, state.Next);
            }
            else
            {
                Log.Fault($"{_file.Place}: the state '{state.Name}' plays the unknown clip '{state.Clip}'");
            }
        }
    }

    /// <summary>
    /// What is already there wins: the file's own clips and triggers before any library's, and an
    /// earlier library before a later one.
    /// </summary>
    private void Borrow(AnimationSet library)
    {
        foreach ((string name, StateDefinition state) in library.States) _set.States.TryAdd(name, state);
        foreach (((string, int) value, string state) in library.Triggers) _set.Triggers.TryAdd(value, state);
        if (_set.DefaultState == "") _set.DefaultState = library.DefaultState;
    }

    private AnimationClip ReadClip(Animation source)
    {
        float length = source.Duration;
        // Written as a negated range so that NaN, which fails both comparisons, is refused too.
        if (length is not (>= 0 and <= LongestClipSeconds))
            throw new InvalidDataException($"The clip '{source.Name}' lasts {length} s.");

        // Counts the steps, at least one, and adds the frame at the end: 24 steps make 25 frames.
        // A clip of length 0 gets 2 frames, which keeps the division by frames - 1 in Sample from
        // being one by zero.
        int frames = Math.Max((int)MathF.Round(length * AnimationClip.FrameRate), 1) + 1;
        return new AnimationClip(source.Name ?? "", length, frames)
        {
            Loops = (bool?)GlbFile.ExtrasOf(source)["loop"] ?? false,
            Stride = (float?)GlbFile.ExtrasOf(source)["stride"] ?? 0,
            Rotations = Sample(PropertyPath.rotation, keys => keys.GetRotationSampler(), (turn, _) => _file.Convert(turn)),
            Offsets = Sample(PropertyPath.translation, keys => keys.GetTranslationSampler(), (at, rest) => _file.Convert(at) - rest),
            Scales = Sample(PropertyPath.scale, keys => keys.GetScaleSampler(), (scale, _) => scale),
        };

        // Lays the values out frame after frame, with all tracks side by side: of 3 tracks, track
        // 1 in frame 2 lies at 2 * 3 + 1 = 7.
        ClipTracks<T> Sample<T>(PropertyPath path, Func<AnimationChannel, IAnimationSampler<T>> keysOf, Func<T, Vector3, T> convert)
        {
            AnimationChannel[] channels = [.. source.Channels.Where(channel => channel.TargetNodePath == path)];
            var values = new T[frames * channels.Length];
            foreach ((int track, AnimationChannel channel) in channels.Index())
            {
                ICurveSampler<T> curve = keysOf(channel).CreateCurveSampler(isolateMemory: true);
                // Already in our space, as the converted key is, so offsets can be taken as the
                // difference of the two. Turns and scales ignore it.
                Vector3 rest = _file.RestOf(channel.TargetNode).Position;
                for (int frame = 0; frame < frames; frame++)
                {
                    values[frame * channels.Length + track] = convert(
                        curve.GetPoint(length * frame / (frames - 1)), rest);
                }
            }

            // The names stand in the order of the channels, which is also the order of the tracks
            // within a frame.
            return new ClipTracks<T>([.. channels.Select(channel => channel.TargetNode.Name ?? "")], values);
        }
    }

    private sealed record NamedState(string Name, string Clip, bool? Loops = null, float Speed = 1, string? Next = null);
}
