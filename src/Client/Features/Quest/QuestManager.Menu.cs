using com.proto;

namespace Kel;

public sealed partial class QuestManager
{
    /// <summary>The menu of the object that was clicked last.</summary>
    public ResMapObjectMenuMessage? SelectObjectMenuMessage { get; set; }
}
