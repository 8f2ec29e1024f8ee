namespace Kel;

public sealed partial class UIManager
{
    public MapObject? SelectObject { get; private set; }

    public MapObject? EffectManagerObject { get; set; }

    public void CancelSelectObject(long id)
    {
        if (SelectObject?.ID == id) SelectObject = null;
    }
}
