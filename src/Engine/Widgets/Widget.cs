namespace Kel.Engine;

/// <summary>A rectangle around its object's origin. By itself it draws nothing.</summary>
public class Widget : Area
{
    [Cloned]
    private Vector2 _size = new(100);
    private QuadList? _quads;
    private bool _isStale = true;

    public override Vector2 Size
    {
        get => _size;
        set => Change(ref _size, Vector2.Max(value, Vector2.Zero));
    }

    public float Width
    {
        get => Size.X;
        set => Size = _size with { X = value };
    }

    public float Height
    {
        get => Size.Y;
        set => Size = _size with { Y = value };
    }

    /// <summary>The point of the rectangle that lies on the object's origin.</summary>
    public Pivot Pivot { get; set => Change(ref field, value); } = Pivot.Center;

    /// <summary>Tints this widget alone.</summary>
    public Color Color { get; set => Change(ref field, value); } = Color.White;

    /// <summary>Drawn without colour, as something that can't be used now.</summary>
    public bool Grey { get; set => Change(ref field, value); }

    public sealed override Bounds2 Bounds
    {
        get
        {
            Vector2 size = Size;
            Vector2 min = -size * Pivot.Share();
            return new Bounds2(min, min + size);
        }
    }

    /// <summary>Counts how often its quads were made, so that a batch can tell that nothing has changed.</summary>
    internal int Version { get; private set; }

    /// <summary>What <see cref="Quads"/> gave last.</summary>
    internal ReadOnlySpan<Quad> LastQuads => _quads!.Span;

    internal sealed override OrderRole OrderRole => OrderRole.Widget;

    /// <summary>Drawn without its colours, in whichever way that was asked for.</summary>
    public virtual bool LooksGrey => Grey;

    /// <summary>The size that its picture has by itself; none without one.</summary>
    private protected virtual Vector2? PictureSize => null;

    /// <summary>Takes the size of its picture, if it has one.</summary>
    public void FitToPicture() => Size = PictureSize ?? _size;

    /// <summary>The widget's quads in its own space, made anew only after a change.</summary>
    internal ReadOnlySpan<Quad> Quads(in DrawScale scale)
    {
        Prepare(scale);
        _quads ??= new QuadList();
        if (_isStale)
        {
            _quads.Clear();
            Fill(_quads);
            _isStale = false;
            Version++;
        }

        return _quads.Span;
    }

    internal void Redraw() => _isStale = true;

    private protected void ReserveQuads(int count) => (_quads ??= new QuadList()).Reserve(count);

    /// <summary>Runs before each drawing: the place to notice changes that no setter sees.</summary>
    private protected virtual void Prepare(in DrawScale scale)
    {
    }

    private protected virtual void Fill(QuadList quads)
    {
    }

    private protected bool Change<T>(ref T stored, T value)
    {
        if (EqualityComparer<T>.Default.Equals(stored, value)) return false;

        stored = value;
        _isStale = true;
        return true;
    }
}
