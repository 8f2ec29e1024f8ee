/*
 * Applies the server's artifact messages: it refreshes the artifact window, passes elixir results
 * on to the listening ElixirItem widgets, and dresses players in what they wear. Worn pieces are
 * written into the player records as well as onto the figure on the map.
 */
using com.proto;

namespace Kel;

public sealed partial class GameObjectManager
{
    /// <summary>The piece that is worn for a kind; 0 for none.</summary>
    public static int GetArtifactIdBgType(int type, List<ArtifactWear>? worn) =>
        worn?.Find(entry => entry.type == type)?.modelId ?? 0;

    [MessageHandler]
    public void ResArtifactOperMessage(ResArtifactOperMessage msg)
    {
        // Only a record whose template is of the artifact kind goes on; anything else is ignored.
        if (msg.artifact is not { } record
            || ArtifactTemplateData.GetTemplate(record.id) is not { s_type: (int)EArtifactUIType.EAUT_Artifact } row)
        {
            return;
        }

        if (UIArtifact.Instance is { Object.ActiveInHierarchy: true } window)
            window.ShowArtifactInfo(record, isUpdate: true);

        // With experience it has only been fed.
        if (record is { level: 1, exp: 0 }) UIManager.Instance.OpenExhibitionUI(EEXhibitionType.EET_Fashion, row.q_id);
    }

    /// <summary>
    /// Nothing is stored here; without a listener the message has no effect.
    /// </summary>
    [MessageHandler]
    public void ResArtifactMetaOperMessage(ResArtifactMetaOperMessage msg) =>
        DelegateManager.ArtifactMetaOperAction?.Invoke(msg);

    [MessageHandler]
    public void ResArtifactWearMessage(ResArtifactWearMessage msg)
    {
        bool isOwn = msg.player == Player.MainPlayer.ID;
        // Another player may not be on the map. The target is then null, but a stored record is
        // still updated below.
        MapObject? target = isOwn ? Player.MainPlayer : FindMapObject<MapObject>(msg.player);

        // Figures in windows, and objects that are built later, are dressed from the records.
        foreach (PlayerAttribute? record in (PlayerAttribute?[])[GetMapObjectData(msg.player)?.person, target?.Attribute])
        {
            // Both records can be the same object; clearing before each fill keeps the entries
            // from doubling.
            record?.artifactWear.Clear();
            record?.artifactWear.AddRange(msg.artifactWear);
        }

        if (target is null) Log.Error($"没找到对应玩家ID:{msg.player}");
        target?.SetArtifactData(msg.artifactWear);
        if (isOwn) UIArtifact.Instance?.UpdateEquipState();
    }
}
