namespace Kel;

/// <summary>
/// Lets a body catch up with its object, which has been put elsewhere. It runs only while there is a gap.
/// </summary>
internal sealed class BodyGlide : Component
{
    private MapObject? _owner;
    private SceneObject? _body;
    private Vector3 _rest;
    private Lag _lag;

    public bool IsUnderWay => !_lag.IsOver;

    /// <param name="gap">From the object's new place to its old one, in the world.</param>
    public void Begin(MapObject owner, SceneObject body, Vector3 gap, float seconds)
    {
        if (seconds <= 0) return;

        if (body != _body)
        {
            _rest = body.LocalPosition;
            _lag = default;
        }

        _owner = owner;
        _body = body;
        _lag.Add(gap, seconds);
        Enabled = true;
        Place();
    }

    // After the object has moved and turned, which takes its children along.
    public override void LateUpdate()
    {
        _lag.Pass(Time.DeltaTime);
        if (IsUnderWay) Place();
        else Enabled = false;
    }

    public override void OnDisable()
    {
        _lag = default;
        Place();
        _body = null;
    }

    private void Place()
    {
        // A body that went back to its pool meanwhile is somebody else's.
        if (!_body.Exists() || !_owner.Exists() || _owner.CurModel != _body) return;

        _body.LocalPosition = _rest;
        if (IsUnderWay) _body.Position += _lag.Offset;
    }
}
