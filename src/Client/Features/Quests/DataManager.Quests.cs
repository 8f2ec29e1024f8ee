using com.proto;

namespace Kel;

public sealed partial class DataManager
{
    /// <summary>The quest mark of each NPC, by object id.</summary>
    public readonly Dictionary<long, TaskNpcHeadState> ObjectHeadIcon = [];

    [Clears]
    private void ForgetQuestMarks() => ObjectHeadIcon.Clear();
}
