namespace Kel;

/// <summary>A row that draws itself, and leaves its clicks to the page around it.</summary>
public abstract class RowController : UIController
{
    protected UIController? Host => Object.Parent?.GetAbove<UIController>();

    public override void _OnClick(string name, SceneObject? obj) => Host?._OnClick(name, obj);
}
