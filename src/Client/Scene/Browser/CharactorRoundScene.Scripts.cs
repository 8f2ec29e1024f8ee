/*
 * Turns stick or key input into movement relative to the camera. Each frame, Update snaps the
 * input to one of eight directions, turns it by the camera's heading, lets SetAction choose the
 * animation, and then rotates and moves the object. OnCreate has to run first, since it binds the
 * mover and the camera rig that Update relies on.
 */
namespace Kel;

public enum PLAYERACTION
{
    UnKnow = 0,
    STAND = 1,
    RUN = 2,
}

/// <summary>The scene browser's character: it runs in eight directions by stick or keys, and needs no server.</summary>
public sealed class CharactorRoundScene : MapObject
{
    private const float MetresPerSecond = 6;
    private const float TurnPerFrame = 0.2f;
    private const float FadeSeconds = 0.1f;
    private const float SectorDegrees = 45;

    // Counter-clockwise from the x axis, as x and z.
    private static readonly Vector2[] Directions =
    [
        new(1, 0), new(1, 1), new(0, 1), new(-1, 1), new(-1, 0), new(-1, -1), new(0, -1), new(1, -1),
    ];

    private CharacterMover character = null!; // bound in OnCreate
    private CamrigControllerSceneTest cinemaController = null!;
    private Animator? _animator;

    public PLAYERACTION MyAction { get; private set; } = PLAYERACTION.STAND;

    public override void OnCreate()
    {
        Object.SurvivesSceneChange = true;
        character = Object.GetOrAdd<CharacterMover>();
        _animator = Object.GetBelow<Animator>();
        cinemaController = Object.Add<CamrigControllerSceneTest>();
    }

    public override void Update()
    {
        // The stick goes first; the keys count only while it is at rest.
        Vector3 input = Joystick.GetDir != default ? Joystick.GetDir : new Vector3(Input.Horizontal, 0, Input.Vertical);
        Vector3 direction = Rotations.Yaw(cinemaController.freeLookCinema.Heading).Turn(GetDirection(input, out _));
        SetAction(direction);
        if (direction == default) return;

        Object.Rotation = Quaternion.Slerp(Object.Rotation, Rotations.Looking(direction.Flat()), TurnPerFrame);
        // The downward part is added before normalizing, so it shares the speed: along an axis,
        // about 4.2 of the 6 metres a second go forward and as much down.
        character.Move((direction - Vector3.UnitY).Normalized() * Time.DeltaTime * MetresPerSecond);
    }

    /// <summary>The nearest of the eight directions; on a border, the one nearer to the x axis.</summary>
    /// <param name="index">Counter-clockwise from the x axis; -1 for no direction.</param>
    public static Vector3 GetDirection(Vector3 direction, out int index)
    {
        direction = direction.Normalized();
        index = -1;
        // Without a horizontal part there is no sector to choose, so the index stays -1.
        if (direction.Flat() == default) return direction;

        float fromAxis = MathF.Atan2(Math.Abs(direction.Z), Math.Abs(direction.X)) * Maths.ToDegrees;
        // Subtracting a half before rounding up sends a border to the lower sector: 22.5 degrees
        // gives 0, 23 gives 1 and 67.5 still 1.
        int sectors = (int)MathF.Ceiling(fromAxis / SectorDegrees - 0.5f);
        // The angle was measured in the first quadrant and is mirrored here into the real one. For
        // (-1, -1) the sector 1 becomes 4 - 1 = 3, then 8 - 3 = 5. The remainder turns 8 into 0,
        // just below the positive x axis.
        if (direction.X < 0) sectors = Directions.Length / 2 - sectors;
        index = direction.Z < 0 ? (Directions.Length - sectors) % Directions.Length : sectors;
        return new Vector3(Directions[index].X, direction.Y, Directions[index].Y);
    }

    public void SetAction(Vector3 direction)
    {
        (PLAYERACTION action, string state) = direction == default
            ? (PLAYERACTION.STAND, "stand")
            : (PLAYERACTION.RUN, "run");
        // Update calls this every frame; without the check the fade would start over each time.
        if (action == MyAction) return;

        MyAction = action;
        // The fade is passed as a share of the state's length: 0.1 s into a clip of 0.5 s is 0.2.
        // MyAction changes even if the animator lacks the state.
        if (_animator is not null && _animator.HasState(state))
            _animator.CrossFade(state, FadeSeconds / _animator.LengthOf(state));
    }
}
