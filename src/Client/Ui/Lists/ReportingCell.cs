namespace Kel;

/// <summary>A cell that draws itself, and leaves what a click on it means to the panel around it.</summary>
public abstract class ReportingCell : UIController
{
    public override void _OnClick(string name, SceneObject? obj) =>
        Object.Parent?.GetAbove<UIController>()?._OnClick(name, Object);
}
