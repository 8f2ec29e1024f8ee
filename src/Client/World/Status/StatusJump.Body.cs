namespace Kel;

// The way of the body. Unless it is free, it glides along the edges of walkable ground, so it can always land.
public sealed partial class StatusJump
{
    private const float RayHeight = 0.9f;

    /// <summary>Over the ground, of length 1 or zero.</summary>
    private Vector3 moveDirection;

    /// <summary>The speed upwards.</summary>
    private float _climb;

    /// <summary>The jump shoots forward.</summary>
    private bool isNeedASpeed;

    // The jump crosses water and whatever else can't be walked on, as between two jump points.
    private bool _isFree;

    private bool TouchesGround => Object.Position.Y <= HeightBelow(Object.Position) + 0.001f;

    /// <summary>
    /// Whether that layer lies within the margin below the chest. Ground counts only where one can walk.
    /// </summary>
    public bool IsGrounded(float margin, string layerName)
    {
        var down = new Ray(roleObj.Position + Vector3.UnitY * RayHeight, -Vector3.UnitY);
        return Physics.Raycast(down, out RayHit hit, margin, Layers.Mask(Layers.ByName(layerName)))
            && (layerName != nameof(Layers.Walk) || Navigation.Mesh?.IsWalkable(hit.Point) != false);
    }

    /// <summary>The role's height, less that much. It is lifted first if it stands too low for the map.</summary>
    public float GetSourceY(float additional)
    {
        float lowest = SceneManager.Instance.CurMapJumpMinY + additional;
        if (roleObj.Position.Y < lowest) roleObj.Position = roleObj.Position with { Y = lowest };
        return roleObj.Position.Y - additional;
    }

    private static float HeightBelow(Vector3 place) => Navigation.Mesh?.HeightAt(place) ?? 0;

    private void Advance(float seconds)
    {
        if (moveDirection.IsNotZero()) TurnTo(moveDirection);

        Vector3 from = Object.Position;
        Vector3 drift = (moveDirection * _config.dirspeed) + (isNeedASpeed ? Object.Forward * _config.spurtspeed : default);
        float height = from.Y + ((_climb - (_config.gravity * seconds / 2)) * seconds);
        _climb -= _config.gravity * seconds;

        Vector3 to = from + (drift * seconds);
        if (!_isFree && Navigation.Mesh is { } mesh && mesh.IsWalkable(from)) to = mesh.Slide(from, to);
        Object.Position = to with { Y = Math.Max(height, HeightBelow(to)) };
    }

    private void TurnTo(Vector3 direction)
    {
        const float TurnSeconds = 0.4f;
        Object.Rotation = Quaternion.Slerp(
            Object.Rotation, Rotations.Looking(direction), Maths.Damp(TurnSeconds, Time.DeltaTime));
    }
}
