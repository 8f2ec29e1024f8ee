/*
 * Tells the players in a run how it stands: SendInfo gives the full state with its start and end,
 * SendChange the parts that move. Both carry the objective from RecordFor and the stars in
 * _shownStars, which the SendChange for the whole line works out anew before it sends.
 */
using com.proto;

namespace Kel.LocalServer;

// What the client's tracker is told, and where its automatic fight is led.
public partial class DungeonRun
{
    /// <summary>
    /// Added to the dungeon's id to make the quest's: dungeon 2001 becomes 13002001.
    /// </summary>
    private const int FirstQuest = 13_000_000;
    private const int StageEnded = 7;

    /// <summary>
    /// The objective as a quest. Without one the tracker shows only the time, and the client leads nobody
    /// to the monsters.
    /// </summary>
    protected virtual TaskRecord? RecordFor(Player player)
    {
        // The first monster standing is the target. With none, it is the first of the coming wave,
        // but only while gathering or before a wave; in other phases the target is 0, which Brief
        // reads as a finished stage.
        Monster? next = _standing.FirstOrDefault();
        Wave? coming = _phase is Phase.Gathering or Phase.BeforeWave ? Stage.Waves[_wave] : null;
        int target = next?.ModelId ?? coming?.Monsters[0] ?? 0;
        var condition = new TaskCondition { type = (int)Goal.Kill, key = target, value = Stage.MonsterCount, curValue = Slain };
        var record = new TaskRecord
        {
            modelID = FirstQuest + Dungeon.Id,
            name = Stage.Name == "" ? Dungeon.Name : Stage.Name,
            state = (int)QuestState.Doing,
            conditions = { condition },
            curCondition = condition,
            targetBrief = Brief(target),
            targetID = target,
            targetMapID = Dungeon.Map,
            position = com.proto.Vector3.From(next?.Home ?? (coming is null ? default : Line.Map.OnGround(coming.Point))),
        };
        record.dropItems.AddRange(Stage.Reward.Select(reward => $"{reward}"));
        return record;
    }

    /// <summary>What incense and inspiring add to the player's experience, as fractions.</summary>
    protected virtual (float Incense, float Inspired) BonusOf(Player player) => default;

    protected void SendChange(Player player, bool endsStage = false)
    {
        // A player still loading is passed over.
        if (!player.HasLoadedMap) return;

        var change = new ResInstanceInfoChangeMessage
        {
            taskRecord = RecordFor(player),
            count = StageIndex,
            star = _shownStars,
            starEndTime = BeganAt + Dungeon.TimeFor(_shownStars),
            process = endsStage ? StageEnded : 0,
            victory = endsStage && _phase == Phase.Cleared,
        };
        (change.value1, change.value2) = BonusOf(player);
        player.Send(change);
    }

    private void SendChange(bool endsStage = false)
    {
        // Settled once before the loop, so everybody is sent the same stars and the same end time
        // for them.
        _shownStars = Dungeon.StarsAfter(Elapsed);
        foreach (Player player in Line.Players) SendChange(player, endsStage);
    }

    /// <summary>
    /// Does not look at HasLoadedMap as SendChange does, so the caller has to choose the moment.
    /// </summary>
    private void SendInfo(Player player)
    {
        var info = new ResInstanceInfoMessage
        {
            modelID = Dungeon.Id,
            type = (int)Dungeon.Kind,
            taskRecord = RecordFor(player),
            count = StageIndex,
            star = _shownStars,
            starEndTime = BeganAt + Dungeon.TimeFor(_shownStars),
            startTime = BeganAt,
            endTime = EndsAt,
            challengeEndTime = EndsAt,
        };
        (info.value1, info.value2) = BonusOf(player);
        player.Send(info);
    }

    /// <summary>
    /// The order matters: a run that is over says so even if a target remains, and the objective
    /// with its count, such as 3 of 10, needs a target other than 0.
    /// </summary>
    private string Brief(int target) => _phase switch
    {
        Phase.Over => Server.Text(DungeonText.Over),
        _ when target == 0 => Server.Text(DungeonText.StageDone),
        _ => Server.Text(DungeonText.Objective, Server.MonsterName(target), Slain, Stage.MonsterCount),
    };
}
