namespace Kel;

/// <summary>Lays its grid or table out at once when its object is shown or hidden by scale.</summary>
public sealed class RePositionGrid : HearingComponent
{
    [Hears(nameof(DelegateManager.OnEnable))]
    [Hears(nameof(DelegateManager.OnDisable))]
    public void RePosition(SceneObject obj)
    {
        if (obj != Object) return;

        Get<GridLayout>()?.Arrange();
        Get<TableLayout>()?.Arrange();
    }
}
