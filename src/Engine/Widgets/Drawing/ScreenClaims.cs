using System.Runtime.InteropServices;

namespace Kel.Engine;

/// <summary>Shares out the screen among flat panels, so that no name is written over another.</summary>
internal sealed class ScreenClaims
{
    /// <summary>
    /// The share of its size by which one that has yielded must be clear again, or two at the brink would flicker.
    /// </summary>
    private const float Reluctance = 0.1f;

    /// <summary>The share of its size that may be overlapped, since letters don't fill their line.</summary>
    private const float Slack = 0.15f;

    private readonly List<Claim> _claims = [];
    private readonly List<Bounds2> _taken = [];

    /// <summary>Keeps a part of the screen from all panels.</summary>
    /// <param name="part">In pixels from the middle.</param>
    public void Take(Bounds2 part) => _taken.Add(part);

    /// <param name="place">Of its origin, in pixels from the middle.</param>
    public void Add(FlatOnScreen panel, Vector2 place, float pixelsPerUnit, float depth)
    {
        Vector2 size = (panel.Room.Max - panel.Room.Min) * pixelsPerUnit;
        if (size is not { X: > 0, Y: > 0 })
        {
            panel.Yield(false);
            return;
        }

        Vector2 centre = place + panel.Room.Min * pixelsPerUnit + size / 2;
        float share = 1 - Slack + Reluctance * (1 - panel.Presence);

        // One that is shown counts as a step nearer, so that two who fight side by side don't take turns.
        _claims.Add(new Claim(panel, centre, size * share / 2, panel.Rank?.Invoke() ?? 0, depth - panel.Presence));
    }

    /// <summary>Tells each panel whether it yields, and forgets them all.</summary>
    public void Settle()
    {
        Span<Claim> claims = CollectionsMarshal.AsSpan(_claims);
        claims.Sort();
        int granted = 0;
        foreach (Claim claim in claims)
        {
            bool isFree = !IsTaken(claim);
            for (int i = 0; i < granted && isFree; i++) isFree = !claim.Overlaps(claims[i]);
            claim.Panel.Yield(!isFree);
            if (isFree) claims[granted++] = claim;
        }

        _claims.Clear();
        _taken.Clear();
    }

    private bool IsTaken(in Claim claim)
    {
        foreach (Bounds2 part in _taken)
        {
            if (Vector2.LessThanAll(Vector2.Abs(claim.Centre - part.Centre), claim.Half + part.Size / 2)) return true;
        }

        return false;
    }

    private readonly record struct Claim(FlatOnScreen Panel, Vector2 Centre, Vector2 Half, int Rank, float Depth) : IComparable<Claim>
    {
        public int CompareTo(Claim other) =>
            Rank != other.Rank ? other.Rank.CompareTo(Rank) : Depth.CompareTo(other.Depth);

        public bool Overlaps(in Claim other) =>
            Vector2.LessThanAll(Vector2.Abs(Centre - other.Centre), Half + other.Half);
    }
}
