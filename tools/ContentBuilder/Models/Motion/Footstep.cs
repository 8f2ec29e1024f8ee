using Kel.ContentBuilder.Modelling;
using static System.MathF;

namespace Kel.ContentBuilder.Models;

/// <summary>
/// Where a foot is in its round. While it bears weight it goes back evenly, as the ground does below a running body;
/// then it swings forward, and is on its way back again when it lands.
/// </summary>
/// <param name="Ahead">From -1, where it leaves the ground, to 1, where it lands.</param>
/// <param name="Lift">The foot's height, up to about 1.</param>
/// <param name="Push">How far it has rolled onto its toes, from 0 to 1.</param>
internal readonly record struct Footstep(float Ahead, float Lift, float Push)
{
    private const float MiddleOfStance = .75f;

    /// <summary>
    /// How fast it already goes back when it lands and still does when it leaves, in reaches a swing.
    /// </summary>
    private const float Retraction = 1.5f;

    /// <param name="angle">A whole turn is two steps. It bears weight round three quarters of it.</param>
    /// <param name="planted">The share of the round for which it does.</param>
    public static Footstep At(float angle, float planted)
    {
        float round = angle / Tau - MiddleOfStance + planted / 2;
        round -= Floor(round);
        if (round < planted)
        {
            float stance = round / planted;
            return new(1 - 2 * stance, 0, Curves.Smooth(.4f, 1, stance));
        }

        float swing = (round - planted) / (1 - planted);
        float forward = swing * swing * (3 - 2 * swing);
        float back = swing * (1 - swing) * (1 - 2 * swing);
        return new(2 * forward - 1 - Retraction * back, Sin(swing * PI) * (1.3f - .6f * swing), 1 - Curves.Smooth(.1f, .8f, swing));
    }
}
