namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class UIBottomLeft
{
    private SceneObject FunctionButtons => field ??= Find("funcBtn");

    public void _FilmUITop(bool istop) => FunctionButtons.SetActiveScale(istop);
}
