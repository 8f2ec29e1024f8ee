using System.Collections;

namespace Kel;

/// <summary>The figure of the one who has won, as it stands on the field, with the name below it.</summary>
public sealed class WinnerStage : Component
{
    private const float FigureScale = 170;

    private static readonly Vector3 Feet = new(0, -170, 0);

    private ModelView Figure => field ??= Find<ModelView>("Figure");

    /// <summary>A result that is shown again after a lost connection is there before those on the field are.</summary>
    /// <param name="winner">Whoever isn't on the field leaves the stage hidden.</param>
    public void Await(long winner) => Await(() => GameObjectManager.Instance.GetRoleObject(winner));

    /// <inheritdoc cref="Await(long)"/>
    public void Await(Func<RoleObject?> winner)
    {
        Show(null);
        StopAllRoutines();
        StartRoutine(ShowOnceThere(winner));
    }

    /// <param name="winner">Null hides the stage.</param>
    private void Show(RoleObject? winner)
    {
        Object.SetActiveScale(winner is not null);
        Figure.Clear();
        if (winner is null) return;

        Object.Write("Name", winner.DisName);
        Figure.ShowRole(winner.Attribute, Feet, FigureScale);
    }

    private IEnumerator ShowOnceThere(Func<RoleObject?> winner)
    {
        RoleObject? role;
        while ((role = winner()) is null) yield return null;
        Show(role);
    }
}
