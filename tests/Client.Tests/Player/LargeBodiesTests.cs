/*
 * Checks how LargeBodies.Reach limits a step near a round body at the origin, for a runner passing
 * it and for one starting inside.
 */
namespace Kel.Tests;

public sealed class LargeBodiesTests
{
    private const float Radius = 2;

    [Theory]
    [InlineData(0.2f, false)]
    [InlineData(1, true)]
    [InlineData(-1.8f, true)]
    public void Running_on_one_is_stopped_by_the_middle_of_a_body_and_led_round_its_side(float aside, bool getsPast)
    {
        var place = new Vector3(aside, 0, -8);
        for (int step = 0; step < 40 && place.Z < 8; step++)
        {
            Vector3 goal = LargeBodies.Reach(place, place + Vector3.UnitZ * 10, middle: default, Radius);
            // The middle of each step is tested as well, so no step may cut through the body.
            Assert.True(((place + goal) / 2).Length() > Radius - 0.1f);
            place = goal;
        }

        Assert.Equal(getsPast, place.Z >= 8);
    }

    [Fact]
    public void Whoever_is_inside_gets_out() =>
        Assert.Equal(new Vector3(0, 0, 9), LargeBodies.Reach(Vector3.UnitX, new Vector3(0, 0, 9), middle: default, Radius));
}
