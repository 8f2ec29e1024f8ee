namespace Kel;

/// <summary>The figure of the one who has won, as it stands on the field, with the name below it.</summary>
public sealed class WinnerStage : Component
{
    private const float FigureScale = 170;

    private static readonly Vector3 Feet = new(0, -170, 0);

    private ModelView Figure => field ??= Find<ModelView>("Figure");

    /// <param name="winner">Null hides the stage, as when the winner has left the field.</param>
    public void Show(RoleObject? winner)
    {
        Object.SetActiveScale(winner is not null);
        Figure.Clear();
        if (winner is null) return;

        Object.Write("Name", winner.DisName);
        Figure.ShowRole(winner.Attribute, Feet, FigureScale);
    }
}
