namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class UIDragControl
{
    /// <summary>The owner refills its own items.</summary>
    public void ReSetItem()
    {
    }
}
