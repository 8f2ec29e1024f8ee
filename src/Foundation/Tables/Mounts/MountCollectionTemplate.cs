/*
 * Holds the mount collections and splits their packed text once per Init, into the mounts needed
 * and the bonus groups by occupation.
 */
namespace Kel;

/// <summary>The bonus for owning a set of mounts.</summary>
[ConfigStructAttr]
public sealed partial class MountCollectionTemplate : ITemplate<int>
{
    public int q_id;
    [TextId] public int q_name;

    /// <summary>By occupation: "1:401_5_5,400_20_20;2:…".</summary>
    public string q_shuxing = "";
    [TextId] public int q_desc;
    [Holds("Mount,...")] public string q_needhorse = "";

    public List<RewardSuccess> IdAndState = [];
    public List<string> ActorGroup = [];

    public int GetKey() => q_id;

    public void Init()
    {
        // New objects are made here, so an IsActive flag set on the earlier ones is lost when Init
        // runs again.
        IdAndState = PackedText.LenientInts(q_needhorse).ConvertAll(static id => new RewardSuccess { rewardId = id });
        // A group keeps its occupation prefix, as in "1:401_5_5,400_20_20".
        ActorGroup = [.. q_shuxing.Split(';', StringSplitOptions.RemoveEmptyEntries)];
    }
}

public sealed class MountCollectionTemplateData : TemplateDict<int, MountCollectionTemplate>;

/// <summary>A mount of a collection.</summary>
public sealed partial class RewardSuccess
{
    public int rewardId;
}
