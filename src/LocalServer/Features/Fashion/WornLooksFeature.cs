using com.proto;

namespace Kel.LocalServer;

public sealed partial class Character
{
    /// <summary>The worn rows of <c>ArtifactTemplate</c>, by kind: 1 wings, 2 weapon, 3 treasure, 4 clothes.</summary>
    public SortedDictionary<int, int> WornLooks { get; init; } = [];
}

/// <summary>What a role wears over its own shape. Artifacts and fashions share these four places.</summary>
public sealed class WornLooksFeature : Feature
{
    /// <summary>The caller has checked that it is the character's. The id 0 takes off what is worn there.</summary>
    public void Wear(Character character, int kind, int id)
    {
        if (id == 0) character.WornLooks.Remove(kind);
        else character.WornLooks[kind] = id;

        var message = new ResArtifactWearMessage { player = character.Id };
        message.artifactWear.AddRange(ListOf(character));
        character.Role?.SendToViewers(message);
    }

    public override void AddLooks(Role role, PlayerAttribute record) => record.artifactWear.AddRange(ListOf(role.Character));

    private static IEnumerable<ArtifactWear> ListOf(Character character) =>
        character.WornLooks.Select(pair => new ArtifactWear { type = pair.Key, modelId = pair.Value });
}
