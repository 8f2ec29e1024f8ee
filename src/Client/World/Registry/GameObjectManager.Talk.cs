namespace Kel;

// What monsters and NPCs show over their heads by themselves.
public sealed partial class GameObjectManager
{
    private const float TalkCheckSeconds = 1;

    /// <summary>The monsters that have something to say when the local player comes near.</summary>
    private readonly Dictionary<long, Monster> needDialogMonsterCache = [];

    public void CheckMonsterHeadDialog()
    {
        foreach (Monster monster in needDialogMonsterCache.Values)
        {
            if (monster.Exists() && monster.MainModel is not { ActiveInHierarchy: false } && monster.bNeedCheck)
            {
                monster.CheckHeadDialogShow();
            }
        }
    }
}
