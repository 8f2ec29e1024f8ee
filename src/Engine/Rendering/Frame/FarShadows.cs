using System.Runtime.InteropServices;

namespace Kel.Engine;

/// <summary>
/// The wide shadow map around the sharp one. It holds only large scenery, which never moves, and so is seldom redrawn.
/// </summary>
internal sealed class FarShadows(FrameGeometry frame, IGraphicsDevice device)
{
    private const float Range = 130;
    private const float Depth = 200;

    /// <summary>How far the sharp map may move before this one follows.</summary>
    private const float Slack = 25;

    private readonly DrawList _list = new(frame);
    private readonly List<(Scenery Scenery, int Batches)> _drawn = [];
    private readonly List<(Scenery Scenery, int Batches)> _standing = [];

    public KeptTarget Map { get; } = new(device);

    public ShadowSquare Square { get; private set; }

    /// <summary>What the map must be redrawn with in this frame; null while it still holds.</summary>
    public DrawList? Redraw { get; private set; }

    public void Gather(Camera camera, ShadowSquare near, int layers)
    {
        _standing.Clear();
        foreach (Scenery scenery in Scenery.Running.Items)
        {
            if (scenery.CastsShadows && scenery.IsShownOn(layers)) _standing.Add((scenery, scenery.BatchCount));
        }

        Redraw = Holds(near) ? null : _list;
        if (Redraw is null) return;

        Square = near with { Range = Range, Depth = Depth };
        _drawn.Clear();
        _drawn.AddRange(_standing);
        _list.Begin(camera, Square.ViewProjection, isShadow: true);
        foreach ((Scenery scenery, _) in _standing) scenery.SubmitLarge(_list);
        _list.Finish();
    }

    private bool Holds(ShadowSquare near) =>
        (near.Size, near.SunDirection) == (Square.Size, Square.SunDirection) && Vector3.Distance(near.Centre, Square.Centre) < Slack
        && CollectionsMarshal.AsSpan(_drawn).SequenceEqual(CollectionsMarshal.AsSpan(_standing));
}
