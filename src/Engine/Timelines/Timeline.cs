namespace Kel.Engine;

public enum TrackKind { Script, Animation, Activation }

/// <summary>A stretch of a track, in seconds.</summary>
/// <param name="CreateBehaviour">Called for each playing, so that none finds what an earlier one left in
/// the fields.</param>
public sealed record TimelineClip(float Start, float Length, Func<ClipBehaviour> CreateBehaviour)
{
    public float End => Start + Length;
}

/// <param name="Target">The path, from the director's object, of what the track acts on until it is
/// bound to something else.</param>
public sealed record TimelineTrack(string Name, TrackKind Kind, string? Target, IReadOnlyList<TimelineClip> Clips);

/// <summary>A film's script, from a ".timeline" entry; a <see cref="TimelineDirector"/> plays it.</summary>
public sealed class Timeline(IReadOnlyList<TimelineTrack> tracks) : EngineObject
{
    public IReadOnlyList<TimelineTrack> Tracks => tracks;

    /// <summary>Seconds to the end of the last clip.</summary>
    public float Length { get; } = tracks.SelectMany(track => track.Clips).Select(clip => clip.End).DefaultIfEmpty().Max();
}
