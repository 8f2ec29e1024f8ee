namespace Kel;

/// <summary>The companion that a role escorts.</summary>
public sealed class BeautyObject : MapObject
{
    public void SetDestination(Vector3 point, bool force) => Destination = point;

    public void DetroyObject() => _DelayDestroy();
}
