using com.proto;

namespace Kel;

public sealed partial class MsgManager
{
    public void ReqArtifactOperMessage(int type, int id, int costId, int dataType) =>
        new ReqArtifactOperMessage { type = type, id = id, cost = costId, artifactType = dataType }.Send();
}
