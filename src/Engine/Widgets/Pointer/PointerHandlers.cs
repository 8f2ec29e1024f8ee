namespace Kel.Engine;

/// <summary>
/// For a component beside a <see cref="HitArea"/>: it was pressed and let go, without being scrolled away or left.
/// </summary>
public interface IClickHandler
{
    void OnClick();
}

/// <summary>
/// Every press is followed by exactly one release, also when the object is hidden or destroyed meanwhile.
/// </summary>
public interface IPressHandler
{
    void OnPress(bool down);
}

public interface IHoverHandler
{
    void OnHover(bool over);
}

/// <summary>
/// An object with one of these keeps its drags; otherwise they scroll the nearest <see cref="ScrollArea"/> above it.
/// </summary>
public interface IDragHandler
{
    void OnDragStart()
    {
    }

    /// <param name="delta">In units, y up.</param>
    void OnDrag(Vector2 delta);

    void OnDragEnd()
    {
    }
}
