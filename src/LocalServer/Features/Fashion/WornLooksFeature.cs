using com.proto;

namespace Kel.LocalServer;

public sealed partial class Character
{
    /// <summary>The worn rows of <c>ArtifactTemplate</c>, by kind: 1 wings, 2 weapon, 3 treasure, 4 clothes.</summary>
    public SortedDictionary<int, int> WornLooks { get; init; } = [];

    internal ResArtifactWearMessage DescribeWornLooks()
    {
        var worn = new ResArtifactWearMessage { player = Id };
        worn.artifactWear.AddRange(WornLooks.Select(pair => new ArtifactWear { type = pair.Key, modelId = pair.Value }));
        return worn;
    }
}

/// <summary>What a role wears over its own shape. Artifacts and fashions share these four places.</summary>
public sealed class WornLooksFeature : Feature
{
    /// <summary>The caller has checked that it is the character's. The id 0 takes off what is worn there.</summary>
    public void Wear(Character character, int kind, int id)
    {
        if (id == 0) character.WornLooks.Remove(kind);
        else character.WornLooks[kind] = id;

        character.Role?.SendToViewers(character.DescribeWornLooks());
        if (kind == ArtifactKind.Treasure) character.AnnounceCompanion();
    }

    public override void AddLooks(Role role, PlayerAttribute record) =>
        record.artifactWear.AddRange(role.Character.DescribeWornLooks().artifactWear);

    public override void AddToSnap(Character character, PlayerSnap snap) => snap.arts = character.DescribeWornLooks();
}
