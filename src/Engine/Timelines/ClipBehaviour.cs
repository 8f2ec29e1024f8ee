namespace Kel.Engine;

/// <summary>What a clip of a timeline does. The asset names the class and fills its public fields.</summary>
public abstract class ClipBehaviour
{
    /// <summary>The object that its track is bound to, if that still exists.</summary>
    protected SceneObject? Target
    {
        get => Director.BindingOf(Track);
        set => Director.Bind(Track, value);
    }

    internal TimelineDirector Director { get; set; } = null!; // Both are set before any hook runs.

    internal TimelineTrack Track { get; set; } = null!;

    /// <summary>The timeline has reached it. No frame is so long that a clip is passed over.</summary>
    public virtual void OnClipStart()
    {
    }

    /// <summary>In each of its frames, with the share of it that has passed; in the last one with exactly 1.</summary>
    public virtual void OnClipFrame(float share)
    {
    }

    /// <summary>The timeline has ended or was stopped, whether or not it had reached this clip.</summary>
    public virtual void OnGraphStop()
    {
    }

    /// <summary>After all clips have heard of the stop.</summary>
    public virtual void OnDestroyed()
    {
    }
}
