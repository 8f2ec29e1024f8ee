namespace Kel;

/// <summary>A row that draws itself, and leaves its clicks to the page around it.</summary>
public abstract class RowController : UIController
{
    public override void _OnClick(string name, SceneObject? obj) => Object.Parent?.GetAbove<UIController>()?._OnClick(name, obj);
}
