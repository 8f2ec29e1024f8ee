namespace Kel;

/// <summary>Beside a panel: gives the particles below it four bounds, now and then.</summary>
public sealed class ParticleClip : Component
{
    private const float Interval = 1.5f;

    /// <summary>Added to the panel's edges, in interface units.</summary>
    public float minXOff, minYOff, maxXOff, maxYOff;

    private Vector3 startPos;

    public override void Start()
    {
        startPos = Object.Position;
        StartTimer(nameof(SetEffect), SetEffect, Interval, Interval);
    }

    public void SetEffect()
    {
        if (!IsRunning || Get<ClipPanel>()?.BaseRegion is not { } region) return;

        Vector2 centre = new(startPos.X, startPos.Y);
        Vector2 half = new Vector2(region.Z, region.W) / 2;
        SetBounds(centre - half + new Vector2(minXOff, minYOff), centre + half + new Vector2(maxXOff, maxYOff));
    }

    /// <summary>Takes the bounds from where the object's own area is now.</summary>
    public void SetEffects()
    {
        if (Get<Area>()?.WorldCorners is [var bottomLeft, _, var topRight, _])
        {
            SetBounds(new Vector2(bottomLeft.X, bottomLeft.Y), new Vector2(topRight.X, topRight.Y));
        }
    }

    // On materials of their own: the shared one is that of every effect in the game.
    private void SetBounds(Vector2 min, Vector2 max)
    {
        foreach (Material material in Object.GetAllBelow<ParticleEmitter>().SelectMany(emitter => emitter.Materials))
        {
            material.SetFloat("_MinX", min.X);
            material.SetFloat("_MinY", min.Y);
            material.SetFloat("_MaxX", max.X);
            material.SetFloat("_MaxY", max.Y);
        }
    }
}
