namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class UICostItemShow
{
    public bool SetCheck() => SetCheck(!Object.Find("check").IsActiveSelf());

    public void BackPool(SceneObject? root, bool destroySelf)
    {
        if (destroySelf || root == Object) Object.BackPool();
    }
}
