/*
 * Adds a sound source with a five-second interval before the first 3D sound, unless one exists
 * already.
 */
namespace Kel;

/// <summary>Somebody to talk to.</summary>
public sealed class NPC : FixedMonster
{
    private const float GreetingPauseSeconds = 5;

    public override void Play3DSound(string name, bool only)
    {
        if (Get<SoundSource>() is null) Object.Add<SoundSource>().interval = GreetingPauseSeconds;
        base.Play3DSound(name, only);
    }
}
