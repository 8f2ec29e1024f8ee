namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class UICostItemShow
{
    public bool SetCheck() => SetCheck(!Object.Find("check").IsActiveSelf());

    /// <summary>Whether the bag held what is needed when the cell was filled.</summary>
    public bool GetNumEnough() => numEnough;

    public void BackPool(SceneObject? root, bool destroySelf)
    {
        if (destroySelf || root == Object) Object.BackPool();
    }
}
