using com.proto;

namespace Kel;

public sealed partial class MsgManager
{
    public void ReqArtifactOperMessage(int type, int id, int costId, int dataType) =>
        new ReqArtifactOperMessage { type = type, id = id, cost = costId, artifactType = dataType }.Send();

    /// <param name="type">The kind.</param>
    /// <param name="artifactType">The piece's page. An illusion is named together with the artifact that
    /// it clothes.</param>
    public void ReqArtifactWearMessage(int wearType, int type, int modelID, int artifactType)
    {
        int? artId = artifactType == (int)EArtifactUIType.EAUT_Fantastic
            ? DataManager.Instance.GetArtifactData(type)?.q_id
            : modelID;
        if (artId is null) return;

        new ReqArtifactWearMessage
        {
            wearType = wearType,
            artType = type,
            artifactType = artifactType,
            otherId = modelID,
            artId = artId.Value,
        }.Send();
    }
}
