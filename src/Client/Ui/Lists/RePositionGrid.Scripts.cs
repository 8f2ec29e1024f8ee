namespace Kel;

/// <summary>Lays its grid or table out at once when its object is shown or hidden by scale.</summary>
public sealed class RePositionGrid : Component
{
    public override void OnEnable()
    {
        DelegateManager.OnEnable += RePosition;
        DelegateManager.OnDisable += RePosition;
    }

    public override void OnDisable()
    {
        DelegateManager.OnEnable -= RePosition;
        DelegateManager.OnDisable -= RePosition;
    }

    public void RePosition(SceneObject obj)
    {
        if (obj != Object) return;

        Get<GridLayout>()?.Arrange();
        Get<TableLayout>()?.Arrange();
    }
}
