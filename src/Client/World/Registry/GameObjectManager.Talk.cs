using System.Collections;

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

    /// <summary>After the wait, a monster that is built under this id may speak again.</summary>
    public IEnumerator ReshowDialog(int seconds, long id)
    {
        yield return Wait.Seconds(seconds);
        DataManager.Instance.ShowedDialogID.Remove(id);
    }

    public void UpdateNpcHeadIcon(string name)
    {
        if (name != "") GetMapObjects<Monster>(monster => monster.OrgName == name).ForEach(monster => monster.ShowNpcIcon());
    }
}
