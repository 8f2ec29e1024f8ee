namespace Kel.Engine;

/// <summary>Matrices to a cube from -1 to 1 whose y points down, because targets have their top row first.</summary>
internal static class Projections
{
    public static Matrix4x4 View(Vector3 position, Quaternion rotation) =>
        Matrix4x4.CreateTranslation(-position) * Matrix4x4.CreateFromQuaternion(Quaternion.Conjugate(rotation));

    public static Matrix4x4 Orthographic(Vector2 halfSize, float near, float far) => new(
        1 / halfSize.X, 0, 0, 0,
        0, -1 / halfSize.Y, 0, 0,
        0, 0, 2 / (far - near), 0,
        0, 0, (near + far) / (near - far), 1);

    /// <param name="halfSize">Of the view at distance 1.</param>
    public static Matrix4x4 Perspective(Vector2 halfSize, float near, float far) => new(
        1 / halfSize.X, 0, 0, 0,
        0, -1 / halfSize.Y, 0, 0,
        0, 0, (far + near) / (far - near), 1,
        0, 0, 2 * far * near / (near - far), 0);
}
