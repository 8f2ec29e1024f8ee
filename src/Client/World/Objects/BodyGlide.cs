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

    private Vector3 Lag => _left > 0 ? _gap * (_left / _seconds) * (_left / _seconds) : default;

    /// <param name="gap">From the object's new place to its old one, in the world. What is left of an earlier gap is added.</param>
    public void Begin(MapObject owner, SceneObject body, Vector3 gap, float seconds)
    {
        if (seconds <= 0) return;

        bool goesOn = body == _body;
        if (!goesOn) _rest = body.LocalPosition;
        _gap = goesOn ? Lag + gap : gap;
        _owner = owner;
        _body = body;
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

        _body.LocalPosition = _rest;
        _body.Position += Lag;
    }
}
