namespace Kel.Engine;

/// <summary>The place from which 3D sounds are heard. Of several, the one enabled last counts.</summary>
public sealed class AudioListener : Component
{
    private static readonly List<AudioListener> Running = [];

    public static AudioListener? Current => Running is [.., var newest] ? newest : null;

    public override void OnEnable() => Running.Add(this);

    public override void OnDisable() => Running.Remove(this);
}
