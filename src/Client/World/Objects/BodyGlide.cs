namespace Kel;

/// <summary>
/// Lets a body catch up with its object, which has been put elsewhere. It runs only while there is a gap.
/// </summary>
internal sealed class BodyGlide : Component
{
    private MapObject? _owner;
    private SceneObject? _body;
    private Vector3 _rest;
    private Vector3 _gap;
    private float _seconds;
    private float _left;

    public bool IsUnderWay => _left > 0;

    /// <param name="gap">From the object to where the body still is, in the world.</param>
    public void Begin(MapObject owner, SceneObject body, Vector3 gap, float seconds)
    {
        if (seconds <= 0) return;

        if (body != _body) _rest = body.LocalPosition;
        _owner = owner;
        _body = body;
        _gap = gap;
        _seconds = seconds;
        _left = seconds;
        Enabled = true;
        Place();
    }

    public override void Update()
    {
        _left = Math.Max(0, _left - Time.DeltaTime);
        if (_left > 0) Place();
        else Enabled = false;
    }

    public override void OnDisable()
    {
        _left = 0;
        Place();
        _body = null;
    }

    private void Place()
    {
        // A body that went back to its pool meanwhile is somebody else's.
        if (!_body.Exists() || !_owner.Exists() || _owner.CurModel != _body) return;

        float share = _left / _seconds;
        _body.LocalPosition = _rest;
        if (share > 0) _body.Position += _gap * share * share;
    }
}
