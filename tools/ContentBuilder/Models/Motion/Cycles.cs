/*
 * Adds small offsets, computed from sines of one angle, to a stance that has already been mixed
 * from a clip's keys. Apply picks the offsets by cycle; for a run it hands each foot to Step,
 * which turns a Footstep into foot and ankle channels. Nothing is kept between calls, and since
 * the angle is used only in whole multiples, a clip that spans one turn ends where it began.
 */
using Kel.ContentBuilder.Modelling;
using static System.MathF;

namespace Kel.ContentBuilder.Models;

/// <summary>
/// None must stay first: it is the default that a clip without a loop option gets.
/// </summary>
internal enum Cycle { None, Breathe, Bounce, Run, Ride, Hover, Reel }

/// <summary>Regular motions that are laid over a looping clip's key poses.</summary>
internal static class Cycles
{
    public static Stance Apply(Cycle cycle, Stance stance, float angle)
    {
        var (sine, cosine) = SinCos(angle);
        switch (cycle)
        {
            case Cycle.Breathe or Cycle.Bounce:
                float depth = cycle == Cycle.Bounce ? 2.2f : 1;
                // The term sine - 1 runs from -2 to 0, so the hip only sinks from the key's
                // height, by at most .012 times the depth.
                stance.Add(Channel.Hip, .008f * cosine, .006f * depth * (sine - 1), 0);
                stance.Add(Channel.Back, -1.4f * depth * sine, 1.5f * cosine, 0);
                stance.Add(Channel.Head, 1.4f * depth * Sin(angle - .6f), -3 * cosine, sine);
                stance.Add(Channel.Left, .01f * sine, .014f * depth * Sin(angle - .8f), 0);
                stance.Add(Channel.Right, .012f * sine, .012f * depth * Sin(angle - .8f), 0);
                break;
            case Cycle.Run:
                Step(ref stance, Channel.LeftFoot, Channel.LeftAnkle, angle);
                // Half a turn apart, the feet bear weight in turn. Each does so for .32 of the
                // round, less than half, so both are in the air between steps. What happens once a
                // step uses 2 * angle below.
                Step(ref stance, Channel.RightFoot, Channel.RightAnkle, angle + PI);
                stance.Add(Channel.Hip, 0, .032f * Cos(2 * angle + .3f), 0);
                stance.Add(Channel.Pelvis, 0, 8 * cosine, 2 * sine);
                stance.Add(Channel.Back, 1.5f * Sin(2 * angle), -18 * cosine, -2 * sine);
                stance.Add(Channel.Head, 0, 9 * cosine, 0);
                stance.Add(Channel.Left, 0, .14f * cosine, .4f * cosine);
                stance.Add(Channel.Right, 0, .04f * Sin(2 * angle), -.16f * cosine);
                stance.Add(Channel.Weapon, 0, .05f * Sin(2 * angle - 1), 0);
                break;
            case Cycle.Ride:
                stance.Add(Channel.Hip, 0, .012f * (1 + sine), 0);
                stance.Add(Channel.Back, -4 * Sin(angle + .6f), 0, 0);
                stance.Add(Channel.Head, 3 * sine, 0, 0);
                stance.Add(Channel.Left, 0, .05f * cosine, .05f * sine);
                break;
            case Cycle.Hover:
                stance.Add(Channel.Whirl, 0, 0, .03f * sine);
                stance.Add(Channel.Back, 2 * cosine, 0, 0);
                stance.Add(Channel.Left, 0, .04f * cosine, 0);
                stance.Add(Channel.Right, 0, .04f * cosine, 0);
                break;
            case Cycle.Reel:
                stance.Add(Channel.Hip, .045f * sine, 0, .03f * cosine);
                stance.Add(Channel.Back, 7 * cosine, 0, 9 * sine);
                stance.Add(Channel.Head, 12 * Cos(angle - .8f), 0, 14 * Sin(angle - .8f));
                break;
        }
        return stance;
    }

    private static void Step(ref Stance stance, Channel foot, Channel ankle, float angle)
    {
        const float Planted = .32f, Reach = .44f, Lift = .3f, Roll = 52;

        // From the ankle to the ball of the foot, over which it rolls.
        var ball = new Vector3(0, -.055f, .092f);
        var step = Footstep.At(angle, Planted);
        float roll = Roll * step.Push;
        // How far the ankle must shift for the ball to stay in place while the foot rolls; zero
        // without roll. Left out, the foot would turn about the ankle and push its toes into the
        // ground.
        var ankleAboveBall = -ball.Turned(Turn.Degrees(roll, 0, 0)) + ball;
        stance.Add(foot, 0, Lift * step.Lift + ankleAboveBall.Y, Reach * step.Ahead - .05f + ankleAboveBall.Z);
        stance.Add(ankle, roll, 0, 0);
    }
}
