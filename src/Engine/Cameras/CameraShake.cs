namespace Kel.Engine;

/// <summary>A tremble along and about the camera's own axes: metres, degrees, and swings a second.</summary>
public readonly record struct CameraShake(
    Vector3 PositionAmplitude, Vector3 PositionFrequency, Vector3 RotationAmplitude, Vector3 RotationFrequency)
{
    internal (Vector3 Position, Quaternion Rotation) Apply(Vector3 position, Quaternion rotation, double now) => (
        position + rotation.Turn(PositionAmplitude * Tremble(PositionFrequency, now)),
        rotation * Rotations.Euler(RotationAmplitude * Tremble(RotationFrequency, now)));

    // Two waves that never fall into step, so that it doesn't look like a pendulum.
    private static Vector3 Tremble(Vector3 frequency, double now)
    {
        Vector3 phase = frequency * (float)(now % 1000 * Math.Tau);
        return Vector3.Sin(phase) * 0.7f + Vector3.Sin(phase * new Vector3(1.73f, 2.24f, 2.65f)) * 0.3f;
    }
}
