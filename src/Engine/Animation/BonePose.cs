/*
 * Keeps position, rotation and scale apart so that clips and fades can interpolate each; Skeleton
 * chains the poses through their parents and makes matrices only for the skin.
 */
namespace Kel.Engine;

/// <summary>Where a bone is, relative to its parent.</summary>
public readonly record struct BonePose(Vector3 Position, Quaternion Rotation, Vector3 Scale)
{
    public static readonly BonePose Identity = new(Vector3.Zero, Quaternion.Identity, Vector3.One);

    /// <summary>
    /// Quaternion.Lerp takes the shorter way round and normalises, so the blend remains a pure
    /// rotation.
    /// </summary>
    public static BonePose Blend(in BonePose from, in BonePose to, float share) => new(
        Vector3.Lerp(from.Position, to.Position, share),
        Quaternion.Lerp(from.Rotation, to.Rotation, share),
        Vector3.Lerp(from.Scale, to.Scale, share));

    /// <summary>This pose as its parent's parent sees it.</summary>
    public BonePose Under(in BonePose parent) =>
        new(parent.Position + parent.Rotation.Turn(Position * parent.Scale), parent.Rotation * Rotation, parent.Scale * Scale);

    public Matrix4x4 ToMatrix()
    {
        Matrix4x4 matrix = Matrix4x4.CreateFromQuaternion(Rotation);
        // With row vectors the left factor acts first: scaling follows the bone's own axes, then
        // turns with it. Swapped, an uneven scale would shear a turned bone.
        if (Scale != Vector3.One) matrix = Matrix4x4.CreateScale(Scale) * matrix;
        matrix.Translation = Position;
        return matrix;
    }

    /// <summary>Makes it an object's local placement.</summary>
    public void ApplyTo(SceneObject target)
    {
        target.LocalPosition = Position;
        target.LocalRotation = Rotation;
        target.LocalScale = Scale;
    }
}
