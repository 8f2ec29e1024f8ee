namespace Kel;

/// <summary>
/// The player's steps while he runs on foot: each is heard as the foot comes down, and sounds like the ground below it.
/// </summary>
public sealed class Footsteps : Component
{
    private const int Variants = 4;

    /// <summary>
    /// The share of a run's round after which the first foot lands. The other does half a round later.
    /// </summary>
    private const float FirstLanding = 0.09f;

    /// <summary>For each <see cref="GroundKind"/>.</summary>
    internal static readonly string[][] Sounds =
        [.. Enum.GetNames<GroundKind>().Select(kind => Enumerable.Range(1, Variants).Select(number => SoundOf(kind, number)).ToArray())];

    private Player _player = null!; // bound in OnCreate
    private int? _landings;
    private int _variant;

    public override void OnCreate() => _player = Get<Player>()!;

    public override void Update()
    {
        int? landings = Landings();
        if (landings is not null && _landings is not null && landings != _landings)
        {
            // Never the same one twice in a row.
            _variant = (_variant + Chance.Range(1, Variants)) % Variants;
            _player.Play3DSound(Sounds[(int)GroundCover.At(Object.Position)][_variant]);
        }

        _landings = landings;
    }

    private static string SoundOf(string ground, int number) => $"snd_step_{ground.ToLowerInvariant()}_{number}";

    /// <summary>How often a foot has come down in this run; none while he doesn't run.</summary>
    private int? Landings()
    {
        if (_player.IsRide || _player.CurStatusBase is not StatusRun { CurBehaviourType: BehaviourType.Run } run)
            return null;
        if (!run.IsMoving() || run.Animator is not { IsInTransition: false } animator) return null;

        return (int)MathF.Floor((animator.NormalizedTime - FirstLanding) * 2);
    }
}
