namespace Kel;

// What monsters and NPCs show over their heads by themselves.
public sealed partial class GameObjectManager
{
    private const float TalkCheckSeconds = 1;
    private const float SecondsBetweenTalks = 4;

    /// <summary>The monsters that have something to say when the local player comes near.</summary>
    private readonly Dictionary<long, Monster> needDialogMonsterCache = [];

    private double _nextTalkAt;
    private Monster? _speaker;

    /// <summary>One speaks at a time: a herd would say its line in unison. All are silent during a talk.</summary>
    public void CheckMonsterHeadDialog()
    {
        bool isBeingRead = Time.Now < _nextTalkAt;
        if (Attention.IsTakenFrom(Urgency.Decision))
        {
            if (isBeingRead && _speaker.Exists()) _speaker.KeepHeadDialog();
            _speaker = null;
            return;
        }

        if (isBeingRead) return;

        foreach (Monster monster in needDialogMonsterCache.Values)
        {
            if (!monster.Exists() || monster.MainModel is { ActiveInHierarchy: false } || !monster.bNeedCheck) continue;

            monster.CheckHeadDialogShow();
            if (monster.bNeedCheck) continue;

            _speaker = monster;
            _nextTalkAt = Time.Now + SecondsBetweenTalks;
            return;
        }
    }
}
