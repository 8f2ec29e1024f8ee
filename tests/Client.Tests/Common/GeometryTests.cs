/*
 * Pins down the conventions of the geometry and bit helpers, which their signatures don't tell:
 * where angles start, which way they turn, and from which end bits are counted.
 */
namespace Kel.Tests;

public sealed class GeometryTests
{
    private readonly Helper _helper = new();

    /// <summary>
    /// Ways count in steps of 45 degrees from +X towards +Z; -1 stands for no direction at all.
    /// </summary>
    [Theory]
    [InlineData(1, 0.3f, 1, 0, 0)]
    [InlineData(1, 1, 1, 1, 1)]
    [InlineData(0, 1, 0, 1, 2)]
    [InlineData(-1, 0, -1, 0, 4)]
    [InlineData(-1, -1, -1, -1, 5)]
    [InlineData(0.2f, -1, 0, -1, 6)]
    [InlineData(1, -0.9f, 1, -1, 7)]
    [InlineData(0, 0, 0, 0, -1)]
    public void Directions_snap_to_eight_ways(float x, float z, int snappedX, int snappedZ, int way)
    {
        Assert.Equal(new Vector3(snappedX, 0, snappedZ), Helper.GetDirection(new Vector3(x, 0, z), out int index));
        Assert.Equal(way, index);
    }

    /// <summary>
    /// 4 lies beyond pi, so angles have to come back in the range from 0 to two pi, not as
    /// negatives.
    /// </summary>
    [Theory]
    [InlineData(0.5f)]
    [InlineData(2)]
    [InlineData(4)]
    public void Angle_direction_and_rotation_agree(float radian)
    {
        Vector3 direction = Helper.GetDir(radian);
        Assert.Equal(radian, Helper.GetRadian(direction.X, direction.Z), 1e-5);
        // EqualVector3 answers true when the two differ: a match gives false, a shift of 0.06
        // gives true.
        Assert.False(Helper.EqualVector3(direction, Helper.GetQuaternion(radian).Turn(Vector3.UnitX)));
        Assert.True(Helper.EqualVector3(direction, direction + new Vector3(0, 0.06f, 0)));
    }

    [Fact]
    public void Turns_go_clockwise()
    {
        Assert.Equal(_helper.Dir45f, _helper.Turn45Vec(_helper.Dir0));
        Assert.Equal(_helper.Dir0, Enumerable.Range(0, 8).Aggregate(_helper.Dir0, (way, _) => _helper.Turn45Vec(way)));
        // The first argument is the centre and the last the point: (2, 1) turns about (1, 1) to
        // (1, 0).
        Assert.Equal(
            0, Vector2.Distance(new Vector2(1, 0), Helper.RotatePoint(Vector2.One, 90, new Vector2(2, 1))), 1e-5);
        Assert.Equal(
            0, Vector2.Distance(new Vector2(1, 0), Helper.RotatePointDouble(Vector2.One, 90, new Vector2(2, 1))), 1e-5);
    }

    [Fact]
    public void Bit_fields_count_from_the_highest_bit()
    {
        Assert.Equal(5, _helper.GetByteByBit(0b1011_0000, 0, 3));
        // Writes 5 (101) into three bits from the third on: 11 101 111.
        Assert.Equal(0b1110_1111, _helper.SetByteByBit(0xFF, 5, 2, 3));
        // Bits 6 to 8 run past the byte, which gives 0.
        Assert.Equal(0, _helper.GetByteByBit(0xFF, 6, 3));
        // Splits at the thousands, not at a byte: 904 and 203, and 904 cut to a byte is 136.
        Assert.Equal([136, 203], Helper.GetIntToBytes(904203));
    }
}
