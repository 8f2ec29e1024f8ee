/*
 * Turns held quests into the messages a client shows: the full TaskInfo, the shorter TaskRecord
 * inside it, and the marks over NPCs. Describe builds on Record, which asks TargetOf where the
 * quest leads and PlaceOf where that stands. MarkOf relies on the same TargetOf, so the marks, the
 * NPC menus and the place sent to the client agree. Nothing here changes a quest; callers change
 * it first and describe it afterwards.
 */
using com.proto;

namespace Kel.LocalServer;

// What a client is told of a quest, and where it leads.
public sealed partial class QuestFeature
{
    private const int DawnEnvoy = 60360;
    private const int DuskEnvoy = 60460;
    private const int DuskCamp = 2;
    private const float StandingDistance = 2;

    /// <summary>From here one sees how what lives in a mirror alone makes its entrance.</summary>
    private const float CallingDistance = 17;

    /// <summary>
    /// The numbers go to the client as they are. They are no ranking; Urgency in SendMarks gives
    /// that.
    /// </summary>
    private enum Mark { None = 0, LevelTooLow = 1, Offer = 2, Running = 3, HandIn = 4 }

    /// <summary>The tables name the one envoy, and mean that of the character's camp.</summary>
    private static int NpcFor(Character character, int npc) =>
        npc == DawnEnvoy && character.Faction == DuskCamp ? DuskEnvoy : npc;

    private static TaskCondition Describe(Objective objective) =>
        new()
        {
            type = (int)objective.Goal,
            key = objective.Key,
            value = objective.Needed,
            curValue = objective.Reached,
            wayKey = objective.Source,
        };

    /// <summary>
    /// Objectives are worked through in list order: the first unmet one is current, and null means
    /// that nothing is left to do.
    /// </summary>
    private static Objective? Current(HeldQuest held) => held.Objectives.Find(objective => !objective.IsMet);

    /// <summary>A step that asks for several things may have words for each, with bars between them.</summary>
    private static string Brief(HeldQuest held, QuestStep step)
    {
        string[] briefs = step.Texts.Text("q_target_brief").Split('|');
        // With "A|B" and the first objective met, the index is 1 and B is shown. If everything is
        // met the index is -1, and if there are fewer texts than objectives it lies past the end;
        // both fall back to the first text.
        return briefs.ElementAtOrDefault(held.Objectives.FindIndex(objective => !objective.IsMet)) ?? briefs[0];
    }

    /// <summary>
    /// A gated quest is held and visible as an offer, but the character's level is still below the
    /// step's Gate. Record then gives it no target and MarkOf shows LevelTooLow.
    /// </summary>
    private bool IsGated(Character character, HeldQuest held) =>
        held.State == QuestState.Offered && character.Level < _steps[held.Id].Gate;

    private TaskInfo Describe(Character character, HeldQuest held)
    {
        QuestStep step = _steps[held.Id];
        var info = new TaskInfo
        {
            modelID = step.Id,
            taskType = (int)step.Kind,
            name = step.Texts.Text("q_name"),
            brief_accept = step.Texts.Text("q_brief_accept"),
            brief_finish = step.Texts.Text("q_brief_finish"),
            icon = step.Icon,
            function = step.Function,
            canGiveup = CanGiveUp(held),
            rewardsLevel = step.Kind == QuestKind.Chapter ? step.Level : 0,
            taskRecord = Record(character, held),
        };
        // Copied from the record, so that the rewards are worked out once and both lists match.
        info.rewards.AddRange(info.taskRecord.dropItems);
        if (IsRing(step.Id)) info.maxCount = Rings;
        if (step.Kind == QuestKind.Daily) info.taskPanel = RingPanel();
        return info;
    }

    private TaskRecord Record(Character character, HeldQuest held)
    {
        QuestStep step = _steps[held.Id];
        var record = new TaskRecord
        {
            modelID = step.Id,
            state = (int)held.State,
            count = IsRing(step.Id) ? character.RingsDone : 0,
            targetBrief = held.State == QuestState.Done ? DoneBrief(character, step) : Brief(held, step),
            position = new com.proto.Vector3(),
        };
        record.conditions.AddRange(held.Objectives.Select(Describe));
        record.dropItems.AddRange(RewardOf(character, step).Select(amount => $"{amount}"));
        // An offer has no running objective, so talking to its giver stands in as the condition, 0
        // of 1 reached. A done quest has no unmet objective and gets none.
        if (held.State == QuestState.Offered)
            record.curCondition = Describe(new Objective(Goal.Talk, NpcFor(character, step.Giver), 1, 0));
        else if (Current(held) is { } objective) record.curCondition = Describe(objective);

        // For a main objective that asks for a daily quest or an escort, TargetOf goes on to the
        // target of that held quest. If no escort is held yet, it leads to the NPC that sells
        // them.
        int target = IsGated(character, held) ? 0 : TargetOf(character, held);
        // A target without a spawn row leaves the target fields unset and the position as created
        // above.
        if (PlaceOf(target) is var (map, point))
        {
            record.targetID = target;
            record.targetMapID = map;
            record.position = com.proto.Vector3.From(point);
        }

        return record;
    }

    /// <summary>
    /// Taker 0 means that no NPC takes the quest back, so the player is told to claim it instead of
    /// whom to return to.
    /// </summary>
    private string DoneBrief(Character character, QuestStep step) =>
        step.Taker == 0 ? Server.Text((int)QuestText.ClaimIt)
            : Server.Text(QuestText.ReturnTo, Server.MonsterName(NpcFor(character, step.Taker)));

    /// <summary>
    /// The id must exist in MonsterTemplate: taking the value of a missing row throws.
    /// </summary>
    private TableRow MonsterRow(int id) => Tables["MonsterTemplate"].Find("q_id", id)!.Value;

    /// <summary>The NPC, monster or object that the quest leads to now; 0 for none.</summary>
    private int TargetOf(Character character, HeldQuest held) => held.State switch
    {
        QuestState.Offered => NpcFor(character, _steps[held.Id].Giver),
        QuestState.Doing => Current(held) switch
        {
            { Goal: Goal.Talk or Goal.Kill } objective => objective.Key,
            { Goal: Goal.Quests, Key: (int)QuestKind.Daily or (int)QuestKind.Escort } objective
                when HeldOf(character, (QuestKind)objective.Key) is { } asked => TargetOf(character, asked),
            { Goal: Goal.Quests, Key: (int)QuestKind.Escort } => Tables["EscortTemplate"].First().Int("q_questnpc"),
            var objective => objective?.Source ?? 0,
        },
        _ => NpcFor(character, _steps[held.Id].Taker),
    };

    /// <summary>Flights and escorts end at the very point, so that of a lone target lies in front of it.</summary>
    private (int Map, Vector3 Point)? PlaceOf(int target)
    {
        if (Tables["srv_Spawn"].Find("id", target) is not { } spawn) return null;

        (float sin, float cos) = MathF.SinCos(float.DegreesToRadians(spawn.Float("yaw")));
        // A count of 0 stands off 17, a lone target 2, and a group is entered at its point. A lone
        // target at yaw 90 has sin 1 and cos 0, so the place lies 2 further along X.
        float distance = spawn.Int("count") switch { 0 => CallingDistance, 1 => StandingDistance, _ => 0 };
        return (spawn.Int("map"), spawn.Point("point") + new Vector3(sin, 0, cos) * distance);
    }

    /// <summary>
    /// OfferDue ends with SendMarks, so the NPCs of the new map get their marks even if no quest
    /// has become due.
    /// </summary>
    [On]
    private void OnMapLoaded(MapLoaded loaded) => OfferDue(loaded.Player);

    private void SendMarks(Player player)
    {
        // Marks name the NPCs of one line, so there is nothing to send before the player has a
        // line and a loaded map.
        if (player is not { HasLoadedMap: true, Line: { } line }) return;

        var marks = new ResTaskNpcHeadStateMessage { mapID = line.Id };
        // An NPC may matter to several held quests, and the most urgent mark wins: an offer beats
        // a running quest although its number is lower. DefaultIfEmpty supplies None for a
        // character without quests, where MaxBy would otherwise throw.
        marks.taskNpcHeadStates.AddRange(line.Entities.OfType<Monster>().Where(monster => monster.IsNpc).Select(npc => new TaskNpcHeadState
        {
            mapObjectID = npc.Id,
            state = (int)player.Character.Quests.Select(held => MarkOf(player, held, npc.ModelId)).DefaultIfEmpty().MaxBy(Urgency),
        }));
        player.Send(marks);

        static int Urgency(Mark mark) =>
            mark switch { Mark.HandIn => 4, Mark.Offer => 3, Mark.Running => 2, _ => (int)mark };
    }

    private Mark MarkOf(Character character, HeldQuest held, int npc)
    {
        // The order of the cases counts: an NPC that is both the current talk target and the taker
        // shows HandIn, and Running is left for a taker whose turn has not come.
        bool isTarget = TargetOf(character, held) == npc;
        return held.State switch
        {
            QuestState.Offered when isTarget => IsGated(character, held) ? Mark.LevelTooLow : Mark.Offer,
            QuestState.Done when isTarget => Mark.HandIn,
            QuestState.Doing when isTarget && Current(held)?.Goal == Goal.Talk => Mark.HandIn,
            QuestState.Doing when NpcFor(character, _steps[held.Id].Taker) == npc => Mark.Running,
            _ => Mark.None,
        };
    }
}
