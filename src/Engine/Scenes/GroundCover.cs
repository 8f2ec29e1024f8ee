namespace Kel.Engine;

/// <summary>What one treads on.</summary>
public enum GroundKind : byte { Grass, Soil, Stone, Planks, Water }

/// <summary>
/// Knows while it runs what each square metre of a scene's ground is made of, so that steps can sound like it.
/// </summary>
public sealed class GroundCover : Component
{
    private static readonly List<GroundCover> Running = [];

    private byte[] _kinds = [];
    private int _side;

    /// <summary>One <see cref="GroundKind"/> for each square metre, row by row from the world's origin.</summary>
    public byte[] Kinds
    {
        set
        {
            _kinds = value;
            _side = (int)MathF.Sqrt(value.Length);
        }
    }

    /// <summary>Grass where no scene says anything else.</summary>
    public static GroundKind At(Vector3 place)
    {
        if (Running is not [.., var newest]) return GroundKind.Grass;

        int column = (int)MathF.Floor(place.X);
        int row = (int)MathF.Floor(place.Z);
        bool isInside = column >= 0 && row >= 0 && column < newest._side && row < newest._side;
        return isInside ? (GroundKind)newest._kinds[row * newest._side + column] : GroundKind.Grass;
    }

    public override void OnEnable() => Running.Add(this);

    public override void OnDisable() => Running.Remove(this);
}
