namespace Kel;

/// <summary>The bonus for owning a set of mounts. The mount feature fills the fields that are no columns.</summary>
[ConfigStructAttr]
public sealed class MountCollectionTemplate : ITemplate<int>
{
    public int q_id;
    [TextId] public int q_name;
    public string q_shuxing = "";
    [TextId] public int q_desc;
    public string q_needhorse = "";

    public List<RewardSuccess> IdAndState = [];
    public List<string> ActorGroup = [];
    [Derived] public int IsActivate;

    public int GetKey() => q_id;
}

public sealed class MountCollectionTemplateData : TemplateDict<int, MountCollectionTemplate>;

/// <summary>A mount of a collection, and whether the player has it.</summary>
public sealed class RewardSuccess
{
    public int rewardId;
    public bool IsActive;
}
