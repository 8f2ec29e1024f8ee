namespace Kel;

/// <summary>Spins its object about its own forward axis.</summary>
public sealed class ObjectRoate : Component
{
    /// <summary>Degrees a second.</summary>
    public float speed = 200;

    public override void Update() =>
        Object.LocalRotation = Quaternion.Normalize(Object.LocalRotation * Rotations.Around(Vector3.UnitZ, speed * Time.DeltaTime));
}
