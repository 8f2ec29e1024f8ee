namespace Kel;

/// <summary>One of a source's ambient sounds.</summary>
public sealed class SoundProperty
{
    public string name = "";
    public bool is3D;
    public bool isMusic;

    /// <summary>An entry without a positive interval is never played.</summary>
    public float interval;

    /// <summary>Once somebody has loaded it, the source plays it without asking for it again.</summary>
    internal AudioClip? Clip;

    /// <summary>Real time; 0 while it isn't scheduled.</summary>
    public float startTime;
}
