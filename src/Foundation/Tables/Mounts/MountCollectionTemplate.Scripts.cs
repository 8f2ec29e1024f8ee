namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class MountCollectionTemplate
{
    [Derived] public int IsActivate;
}

public sealed partial class RewardSuccess
{
    /// <summary>Whether the player has the mount.</summary>
    public bool IsActive;
}
