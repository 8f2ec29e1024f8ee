using com.proto;

namespace Kel;

public sealed partial class DataManager
{
    /// <summary>The quest mark of each NPC, by object id.</summary>
    public readonly Dictionary<long, TaskNpcHeadState> ObjectHeadIcon = [];

    internal float Getvaluefromtask(int groupid, int questid) =>
        TaskValueList?.ItemList.Find(item => item.taskid == questid)?.taskvalue ?? 0;

    [Clears]
    private void ForgetQuestMarks() => ObjectHeadIcon.Clear();
}
