namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class SoundManager
{
    public float Volume
    {
        set => (SoundVolume, MusicVolume) = (value, value);
    }

    public void StopSound(SceneObject? target) => target?.Get<SoundSource>()?.Stop();
}
