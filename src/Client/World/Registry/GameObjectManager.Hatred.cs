using com.proto;

namespace Kel;

public sealed partial class GameObjectManager
{
    private const int AddHatred = 1;
    private const int RemoveHatred = 2;
    private const int ClearHatred = 3;

    /// <summary>The objects that hate the local player.</summary>
    private readonly HashSet<long> HatredList = [];

    [MessageHandler]
    public void ResHatredListMessage(ResHatredListMessage msg)
    {
        if (msg.type == ClearHatred) HatredList.Clear();
        else msg.targets.ForEach(id => SetHatredList(msg.type, id));

        // Whom the settings have kept unseen is shown now.
        foreach (long id in msg.targets)
        {
            if (FindMapObject<RoleObject>(id) is { GoesUnseen: true } attacker) attacker.LoadModel();
        }
    }

    /// <param name="operation">1 adds, 2 removes, 3 empties the set.</param>
    public bool SetHatredList(int operation, long id)
    {
        if (operation == AddHatred) return HatredList.Add(id);
        if (operation == RemoveHatred) return HatredList.Remove(id);
        if (operation != ClearHatred) return false;

        HatredList.Clear();
        return true;
    }

    public bool IsHatredTarget(long id) => HatredList.Contains(id);
}
