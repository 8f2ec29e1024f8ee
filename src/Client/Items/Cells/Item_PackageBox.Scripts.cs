namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public partial class Item_PackageBox
{
    /// <summary>0 while it shows no item.</summary>
    public long goodsid => goodsItem?.ID ?? 0;

    public void SetShowEffect(bool bo)
    {
        foreach (SceneObject effect in sprIcon.Object.Children) effect.SetActiveScale(bo);
    }

    public void ClearInfo() => InitData();
}
