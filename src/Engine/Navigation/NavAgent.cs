namespace Kel.Engine;

/// <summary>
/// Walks its object over the scene's mesh, after the components' updates. It speeds up at once and avoids nobody. An
/// agent without a way to go leaves its object alone; one whose object is put elsewhere finds a new way from there.
/// </summary>
public sealed class NavAgent : Component
{
    // How far from the mesh an object counts as on it, can be warped onto it, and can be sent.
    private const float OnMeshWithin = 0.5f;
    private const float WarpWithin = 2;
    private const float DestinationWithin = 50;

    private const float SwingSeconds = 0.3f;
    private const float LeastSwing = 1;

    private readonly List<Vector3> _corners = new(16);
    private int _next;
    private Vector3 _leftAt;
    private (NavMesh? Mesh, int Version) _plannedOn;
    private float _bodyLag;

    /// <summary>Metres a second, measured over the ground.</summary>
    public float Speed { get; set; } = 3.5f;

    /// <summary>Degrees a second by which it turns into its way; 0 leaves the rotation alone.</summary>
    public float AngularSpeed { get; set; } = 720;

    /// <summary>
    /// What is seen of it, below its object: where the object turns at once, the body swings round within
    /// a step or two.
    /// </summary>
    [field: Cloned(false)]
    public SceneObject? Body { get; set; }

    public float StoppingDistance { get; set; }

    /// <summary>A stopped agent keeps its way and stands still.</summary>
    [field: Cloned(false)]
    public bool IsStopped
    {
        get;
        set
        {
            field = value;
            if (value) Velocity = default;
        }
    }

    public bool IsOnMesh => IsRunning && Navigation.TryNearest(Object.Position, OnMeshWithin, out _);

    public bool HasPath => _corners.Count > 0;

    public PathStatus PathStatus { get; private set; }

    /// <summary>The end of its way; without one, where it stands.</summary>
    public Vector3 Destination => HasPath ? _corners[^1] : Object.Position;

    /// <summary>The corner it is heading for, exactly as it stands in <see cref="Corners"/>.</summary>
    public Vector3 SteeringTarget => HasPath ? _corners[_next] : Object.Position;

    /// <summary>The agent's whole way as it was found, starting where it stood then.</summary>
    public ListView<Vector3> Corners => new(_corners);

    /// <summary>How it moved in its last step.</summary>
    public Vector3 Velocity { get; private set; }

    /// <summary>Metres over the ground to the end of its way; 0 without one.</summary>
    public float RemainingDistance
    {
        get
        {
            float distance = 0;
            Vector3 from = Object.Position;
            for (int i = _next; i < _corners.Count; from = _corners[i++])
                distance += (_corners[i] - from).Flat().Length();
            return distance;
        }
    }

    /// <summary>
    /// Finds a way, inside this call, to the point or as near as one can get; so no path is ever pending.
    /// </summary>
    /// <returns>False, with its old way kept, when it is off the mesh or the point is far from it.</returns>
    public bool SetDestination(Vector3 point)
    {
        if (!IsOnMesh || !Navigation.TryNearest(point, DestinationWithin, out Vector3 goal)) return false;

        Plan(Navigation.Mesh!, goal);
        return true;
    }

    /// <summary>Forgets its way, and is no longer stopped.</summary>
    public void ResetPath()
    {
        ForgetPath();
        IsStopped = false;
        Velocity = default;
    }

    /// <summary>Puts it on the mesh at that point, without a way; false when no mesh is near.</summary>
    public bool Warp(Vector3 point)
    {
        if (!Navigation.TryNearest(point, WarpWithin, out Vector3 place)) return false;

        Object.Position = place;
        ForgetPath();
        Velocity = default;
        return true;
    }

    /// <summary>Moves it directly, gliding along walls and staying on the ground.</summary>
    public void Move(Vector3 offset)
    {
        if (IsOnMesh) Object.Position = Navigation.Mesh!.Slide(Object.Position, Object.Position + offset);
    }

    public override void OnEnable() => Navigation.Agents.Add(this);

    public override void OnDisable()
    {
        Navigation.Agents.Remove(this);
        ResetPath();
        if (_bodyLag != 0) SwingBody(0);
    }

    internal void Step(NavMesh mesh, float seconds)
    {
        Velocity = default;
        if (_bodyLag != 0) SwingBody(_bodyLag * (1 - Maths.Damp(SwingSeconds, seconds)));
        if (HasPath && _plannedOn.Mesh != mesh) ForgetPath();
        if (!HasPath || IsStopped || seconds <= 0) return;

        Vector3 start = Object.Position;
        if (_plannedOn.Version != mesh.Version || !start.Flat().IsNear(_leftAt.Flat())) Plan(mesh, Destination);
        if (!HasPath) return;

        float left = RemainingDistance - StoppingDistance;
        float stride = Speed * seconds;

        // The last stride of an agent that is sent to a point lands exactly on it.
        bool arrives = stride >= left;
        Vector3 place = Advance(start, arrives && stride < left + StoppingDistance ? Math.Max(left, 0) : stride);
        Object.Position = place with { Y = mesh.HeightAt(place) };
        _leftAt = Object.Position;
        Velocity = (_leftAt - start) / seconds;
        TurnTo((place - start).Flat(), seconds);
        if (arrives) ForgetPath();
    }

    private Vector3 Advance(Vector3 place, float distance)
    {
        for (; ; _next++)
        {
            Vector3 leg = (_corners[_next] - place).Flat();
            float length = leg.Length();
            if (length > distance) return place + leg * (distance / length);

            place = _corners[_next];
            distance -= length;
            if (_next == _corners.Count - 1) return place;
        }
    }

    private void TurnTo(Vector3 direction, float seconds)
    {
        if (AngularSpeed <= 0 || direction.LengthSquared() < 1e-8f) return;

        float yaw = Rotations.YawOf(Object.Forward);
        float turn = Maths.DeltaAngle(yaw, Rotations.YawOf(direction));
        if (MathF.Abs(turn) <= 0.01f) return;

        turn = Maths.MoveTowards(0, turn, AngularSpeed * seconds);
        Object.Rotation = Rotations.Yaw(yaw + turn);
        SwingBody(Maths.DeltaAngle(turn, _bodyLag));
    }

    /// <param name="lag">The degrees by which the body is still behind.</param>
    private void SwingBody(float lag)
    {
        _bodyLag = Body.Exists() && MathF.Abs(lag) >= LeastSwing ? lag : 0;
        if (Body.Exists()) Body.LocalRotation = Rotations.Yaw(_bodyLag);
    }

    private void Plan(NavMesh mesh, Vector3 goal)
    {
        _leftAt = Object.Position;
        PathStatus = mesh.FindPath(_leftAt, goal, _corners);
        _plannedOn = (mesh, mesh.Version);
        _next = 1;
    }

    private void ForgetPath()
    {
        _corners.Clear();
        PathStatus = PathStatus.None;
    }
}
