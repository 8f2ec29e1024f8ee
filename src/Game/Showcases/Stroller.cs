/*
 * Gather is a routine that brings the figures on singly, each after its packages have loaded, and
 * Update then lets chance choose what a figure does next.
 */
using System.Collections;

namespace Kel.Game.Showcases;

/// <summary>One of the crowd: it runs about near where it started, and now and then jumps or strikes.</summary>
internal sealed class Stroller : Component
{
    private const float Speed = 4.5f;
    private const float Range = 11;

    private Vector3 _home;
    private float _rest;

    /// <summary>Brings that many on, one after the other as their models arrive.</summary>
    public static IEnumerator Gather(int count, Vector3 centre)
    {
        yield return null;

        // Starts at 1 because SceneShowcase gives look 0 to the visitor.
        for (int look = 1; look <= count; look++)
        {
            yield return Figure.Fetch(look);

            Figure figure = Figure.Create(look, PlaceNear(centre));
            figure.Agent.Speed = Speed;
            figure.Object.Rotation = Rotations.Yaw(Chance.Range(0f, 360f));
            figure.Object.Add<Stroller>(stroller =>
            {
                stroller._home = centre;
                // Differing first rests keep the crowd from setting off at once.
                stroller._rest = Chance.Range(0f, 6f);
            });
        }
    }

    public override void Update()
    {
        Figure figure = Get<Figure>()!;
        // The rest runs down only while there is no path, as the second test is skipped otherwise.
        if (figure.Agent.HasPath || (_rest -= Time.DeltaTime) > 0) return;

        _rest = Chance.Range(2f, 7f);
        float whim = Chance.Range(0f, 1f);
        // Makes 15% jumps, 20% strikes and 65% runs.
        if (whim < 0.15f) figure.Jump();
        else if (whim < 0.35f) figure.Strike();
        else figure.Agent.SetDestination(PlaceNear(_home));
    }

    private static Vector3 PlaceNear(Vector3 centre)
    {
        Vector3 wanted = centre + Rotations.Yaw(Chance.Range(0f, 360f)).Turn(Vector3.UnitZ * Chance.Range(2f, Range));
        // Falls back on the centre when no walkable place is found within Range.
        return Navigation.TryNearest(wanted, Range, out Vector3 place) ? place : centre;
    }
}
