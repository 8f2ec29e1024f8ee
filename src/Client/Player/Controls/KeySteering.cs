namespace Kel;

/// <summary>
/// Runs where the keys point. Unlike the stick, which finds a way round what is ahead, they go straight up to a wall
/// and then glide along it, and they follow a turning camera closely.
/// </summary>
internal sealed class KeySteering(Player player)
{
    private const float ReaimDegrees = 6;
    private const float SecondsAhead = 2;
    private const float SecondsOfGlide = 0.4f;

    // The next run begins this long before the last one would end, so that the legs never stop between them.
    private const float SecondsOfOverlap = 0.1f;
    private const float LeastStep = 0.15f;
    private const int Probes = 7;

    // What is no longer than the first and sticks out less than the second, such as a railing's post, is run round.
    private const float MetresPast = 1.5f;
    private const float MetresAside = 0.6f;

    // As far as the camera may still be from where it looked before a door to steer again.
    private const float CaughtUpDegrees = 15;

    private Vector3 _aimed;
    private long _map;

    /// <summary>The yaw that the keys take for straight ahead.</summary>
    private float _ahead;

    /// <summary>
    /// An arrival has turned the camera under a held key. Whoever ran by it would run back through the door, and again on
    /// turning round to look ahead.
    /// </summary>
    private bool _hasLostCamera;

    /// <param name="keys">Right is x and up is z; zero while none is held.</param>
    public void Step(Vector3 keys)
    {
        if (keys != default) player.InterruptAutoFight();
        if (!player.CanMoveByJoyStick || player.Agent is not { } agent || Navigation.Mesh is not { } mesh) return;

        if (keys == default)
        {
            if (_aimed != default) player.Idle();
            _aimed = default;
            return;
        }

        float speed = WorldMeasures.MetresPerSecond(player.Speed);
        Vector3 direction = DirectionOf(keys);
        bool hasTurned = _aimed == default || Maths.Angle(_aimed, direction) >= ReaimDegrees;
        if (!hasTurned && agent.RemainingDistance > speed * SecondsOfOverlap) return;

        _aimed = direction;
        Vector3 goal = Ahead(mesh, player.Position, direction * speed);
        Vector3 upToBody = LargeBodies.Reach(player.Position, goal);
        if (upToBody != goal) goal = mesh.Slide(player.Position, upToBody);
        if (goal.DistanceXZ(player.Position) < LeastStep)
        {
            if (hasTurned) Face(direction);
        }
        else if (goal.DistanceXZ(agent.Destination) >= LeastStep)
        {
            player.RunByHand(goal);
        }
    }

    private Vector3 DirectionOf(Vector3 keys)
    {
        float camera = Rotations.YawOf(Player.SeenFromCamera(Vector3.UnitZ));
        bool isHeld = _aimed != default;
        _hasLostCamera = isHeld && (_hasLostCamera || _map != player.MapUID)
            && MathF.Abs(Maths.DeltaAngle(_ahead, camera)) > CaughtUpDegrees;
        if (!_hasLostCamera) _ahead = camera;
        _map = player.MapUID;
        return Rotations.Yaw(_ahead).Turn(keys).Normalized();
    }

    private static Vector3 Ahead(NavMesh mesh, Vector3 from, Vector3 velocity)
    {
        float free = FreeSeconds(mesh, from, velocity);
        Vector3 end = mesh.Slide(from, from + velocity * (free > 2 * SecondsOfOverlap ? free : SecondsOfGlide));
        bool isCaught = end.DistanceXZ(from) < velocity.Length() * SecondsOfOverlap;
        return isCaught && BehindPost(mesh, from, velocity.Normalized()) is { } place ? place : end;
    }

    /// <summary>The place behind something small that keeps the runner from going on; null before a wall.</summary>
    private static Vector3? BehindPost(NavMesh mesh, Vector3 from, Vector3 direction)
    {
        for (int degrees = 15; degrees < 90; degrees += 15)
        {
            foreach (int side in (ReadOnlySpan<int>)[1, -1])
            {
                Vector3 along = Rotations.Yaw(side * degrees).Turn(direction);
                Vector3 aside = Rotations.Yaw(side * 90).Turn(along) * MetresAside;
                Vector3 place = from + along * MetresPast;
                if (mesh.IsClear(from, place)) continue;

                bool isFreeBeside = mesh.IsClear(from, from + aside) && mesh.IsClear(from + aside, place + aside);
                if (isFreeBeside && mesh.IsClear(place + aside, place)) return place;
            }
        }

        return null;
    }

    private static float FreeSeconds(NavMesh mesh, Vector3 from, Vector3 velocity)
    {
        if (mesh.IsClear(from, from + velocity * SecondsAhead)) return SecondsAhead;

        float free = 0;
        float blocked = SecondsAhead;
        for (int i = 0; i < Probes; i++)
        {
            float middle = (free + blocked) / 2;
            if (mesh.IsClear(from, from + velocity * middle)) free = middle;
            else blocked = middle;
        }

        return free;
    }

    private void Face(Vector3 direction)
    {
        player.AiTaskContainer.OnUserControlMove();
        player.LookAt(player.Position + direction);
        player.Idle();
    }
}
