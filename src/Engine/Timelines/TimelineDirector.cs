/*
 * Directors that play stand in one static list, which the frame loop steps once a frame. Play
 * makes fresh behaviours from the timeline's clips, Step moves the clock and calls their hooks,
 * and Stop ends the playing, also when the component is disabled. The _clips array marks one
 * playing: it is null when idle and a new array after each Play, so code that calls hooks can tell
 * whether one of them stopped or restarted it.
 */
namespace Kel.Engine;

/// <summary>
/// Plays a <see cref="Engine.Timeline"/> once, in game time. Any hook may stop it, or start it again.
/// </summary>
public sealed class TimelineDirector : Component
{
    private static readonly List<TimelineDirector> Playing = [];

    /// <summary>
    /// Tracks are records, which compare by value; comparing by reference keeps the bindings of two
    /// like tracks apart.
    /// </summary>
    private readonly Dictionary<TimelineTrack, SceneObject?> _bindings = new(ReferenceEqualityComparer.Instance);
    private LiveClip[]? _clips;

    static TimelineDirector() => FrameLoop.Add(FramePhase.Timelines, StepAll);

    public Timeline? Timeline { get; set; }

    public bool IsPlaying => _clips is not null;

    /// <summary>Since it was started.</summary>
    public float Seconds { get; private set; }

    public void Bind(TimelineTrack track, SceneObject? target) => _bindings[track] = target;

    public SceneObject? BindingOf(TimelineTrack track)
    {
        // A track bound to null stays without a target: its path is tried only if nothing was ever
        // bound.
        if (!_bindings.TryGetValue(track, out SceneObject? target) && track.Target is not null)
            target = Object.Find(track.Target);
        return target.Exists() ? target : null;
    }

    /// <summary>
    /// From the beginning, unless it is playing. The first clips start in the frame's next timeline step.
    /// </summary>
    public void Play()
    {
        if (IsPlaying || !IsRunning || Timeline is null) return;

        Seconds = 0;
        // The sort is stable, so clips with the same start run in track order.
        _clips = [.. Timeline.Tracks
            .SelectMany(track => track.Clips.Select(clip => Prepare(track, clip)))
            .OrderBy(live => live.Clip.Start)];
        Playing.Add(this);
    }

    public void Stop()
    {
        if (_clips is not { } clips) return;

        // Cleared before the hooks run, so a Stop from within one returns at once, and a Play
        // begins anew while the old clips are still being told.
        _clips = null;
        Playing.Remove(this);
        foreach (LiveClip live in clips) Tell(live, static (behaviour, _) => behaviour.OnGraphStop());
        foreach (LiveClip live in clips) Tell(live, static (behaviour, _) => behaviour.OnDestroyed());
    }

    public override void OnDisable() => Stop();

    private static void StepAll()
    {
        using var directors = Scratch<TimelineDirector>.Rent();
        // Steps a copy, since hooks may change Playing. A director stopped meanwhile has no clips
        // and returns from Step.
        directors.Items.AddRange(Playing);
        foreach (TimelineDirector director in directors.Items) director.Step();
    }

    private LiveClip Prepare(TimelineTrack track, TimelineClip clip)
    {
        ClipBehaviour behaviour = clip.CreateBehaviour();
        behaviour.Director = this;
        behaviour.Track = track;
        return new LiveClip(clip, behaviour);
    }

    private void Step()
    {
        if (_clips is not { } clips) return;

        Seconds += Time.DeltaTime;
        foreach (LiveClip live in clips)
        {
            if (live.Share >= 1 || Seconds < live.Clip.Start) continue;

            if (live.Share < 0) Tell(live, static (behaviour, _) => behaviour.OnClipStart());
            // A clip from 1 to 3 has share 0.25 at 1.5 seconds. One of length 0 gets 1 at once,
            // without a division by zero.
            live.Share = Seconds >= live.Clip.End ? 1 : (Seconds - live.Clip.Start) / live.Clip.Length;
            if (_clips == clips) Tell(live, static (behaviour, share) => behaviour.OnClipFrame(share));
            if (_clips != clips) return;
        }

        // Written as a negation so that a Timeline set to null, where the comparison is false,
        // also stops the playing.
        if (!(Seconds < Timeline?.Length)) Stop();
    }

    private void Tell(LiveClip live, Action<ClipBehaviour, float> hook)
    {
        // A hook that throws is reported, and the other clips still get their calls.
        try
        {
            hook(live.Behaviour, live.Share);
        }
        catch (Exception error)
        {
            Report(error);
        }
    }

    private sealed record LiveClip(TimelineClip Clip, ClipBehaviour Behaviour)
    {
        /// <summary>Negative until it has started.</summary>
        public float Share { get; set; } = -1;
    }
}
