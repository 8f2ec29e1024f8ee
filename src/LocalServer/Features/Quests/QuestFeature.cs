/*
 * Keeps the quests a character holds and moves them from offered through doing to done and handed
 * in. HoldDue adds whatever IsDue allows, Begin measures and starts a quest, and Advance raises
 * its objectives when other features report a deed. Report then tells the client or hands the
 * quest in, and HandIn calls OfferDue, which brings the next step and so closes the circle. The
 * state lies in the character's Quests and FinishedQuests; _steps holds the table data, and a held
 * quest must have its step there.
 */
using com.proto;

namespace Kel.LocalServer;

/// <summary>
/// The values are text numbers, looked up by Server.Text or sent as label ids, so they can't be
/// renumbered freely.
/// </summary>
public enum QuestText
{
    Accept = 1120021,
    HandIn = 1120022,
    ReturnTo = 1120023,
    Gathering = 1120024,
    NoUseNow = 1120025,
    NotHere = 1120026,
    NeedsVip = 1120027,
    NotWhileEscorting = 1120028,
    NeedsLevel = 1120029,
    ClaimIt = 1120030,
    CountsInMirror = 1120058,
    NoEscortsLeft = 727219,
    StillEscorting = 722046,
}

/// <summary>
/// The life of a quest: offered, accepted, done, handed in. Other features report to <see cref="Count"/>
/// and <see cref="Reach"/>.
/// </summary>
public sealed partial class QuestFeature : Feature
{
    private const int AcceptedEffect = 1;
    private const int FinishedEffect = 2;
    private const int AskingCounts = 1;

    /// <summary>
    /// Keeps the order of srv_Quest. MainStepOf takes the first unfinished main step in that order,
    /// and quests that become due together are offered in it.
    /// </summary>
    private OrderedDictionary<int, QuestStep> _steps = [];

    /// <summary>
    /// Each row needs its counterpart in TaskTemplate; a missing one throws here, at the start,
    /// rather than when the quest is first used.
    /// </summary>
    public override void Start() => _steps = new(Tables["srv_Quest"].Select(row =>
        KeyValuePair.Create(row.Int("id"), new QuestStep(row, Tables["TaskTemplate"].Find("q_id", row.Int("id"))!.Value))));

    /// <summary>The character has done something so many times more.</summary>
    public void Count(Character character, Goal goal, int key = 0, long times = 1) =>
        Advance(character, (_, objective) => Matches(objective, goal, key) ? objective.Reached + times : 0);

    /// <summary>The character has come this far, as with a level. Answer <see cref="Measuring"/> too.</summary>
    public void Reach(Character character, Goal goal, int key, long value) =>
        Advance(character, (_, objective) => Matches(objective, goal, key) ? value : 0);

    /// <summary>Hands in the main line up to that step, with its rewards, whatever is still undone.</summary>
    public void CompleteThrough(Player player, int questId)
    {
        while (HeldOf(player, QuestKind.Main) is { } held && held.Id <= questId) HandIn(player, held);
    }

    /// <summary>The first step of the main line that is not finished; past the last, a number above all.</summary>
    public int MainStepOf(Character character) =>
        _steps.Values.FirstOrDefault(step => step.Kind == QuestKind.Main && !character.FinishedQuests.Contains(step.Id))?.Id
            ?? int.MaxValue;

    public static bool IsOnOffer(Character character, int id) => Held(character, id) is { State: QuestState.Offered };

    /// <summary>
    /// An objective with key 0 accepts any key, so a hunt without a named monster counts every
    /// kill. The reverse does not hold: a report with key 0 fits just the objectives that name
    /// none.
    /// </summary>
    private static bool Matches(Objective objective, Goal goal, int key) =>
        objective.Goal == goal && (objective.Key == 0 || objective.Key == key);

    private static HeldQuest? Held(Character character, int id) => character.Quests.Find(held => held.Id == id);

    /// <summary>
    /// Gives the first of that kind in the list, though a character may hold several of some kinds.
    /// It indexes _steps with the held ids, so ids without a step must have been removed before, as
    /// on entering.
    /// </summary>
    private HeldQuest? HeldOf(Character character, QuestKind kind) =>
        character.Quests.Find(held => _steps[held.Id].Kind == kind);

    // The tables may have lost it since, and whoever looks at a held quest needs its row.
    [On(Order.First)]
    private void OnEntering(Entering entering) => entering.Player.Character.Quests.RemoveAll(held => !_steps.ContainsKey(held.Id));

    [On]
    private void OnEntered(Entered entered)
    {
        Player player = entered.Player;
        // HoldDue and not OfferDue, since the full list sent below already contains what has just
        // become due.
        HoldDue(player);

        var list = new ResTaskListMessage();
        // Offers put aside stay out until the client asks for them, and chapters are added by the
        // call below.
        list.taskInfos.AddRange(player.Character.Quests
            .Where(held => !held.IsPutAside && _steps[held.Id].Kind != QuestKind.Chapter)
            .Select(held => Describe(player, held)));
        DescribeChapters(player, list.taskInfos, list.sectionInfos);
        player.Send(list);
        LightChapterDot(player);

        // A client that has reconnected may have missed the midnight.
        player.Send(new ResIsReceRewardMessage { isReceReward = player.Character.HasRingsReward });
        SendEscortCount(player);
    }

    [Handles(SessionState.Playing)]
    private void OnAsk(Player player, ReqTaskCanAcceptListMessage request)
    {
        List<HeldQuest> offers = player.Character.Quests.FindAll(held => held.State == QuestState.Offered);
        // Any other request type brings the offers put aside back into view. The counts follow in
        // both cases, and after such a listing they are 0, as nothing is put aside any more.
        if (request.type != AskingCounts)
        {
            offers.ForEach(held => held.IsPutAside = false);
            var list = new ResTaskCanAcceptListMessage();
            list.taskInfos.AddRange(offers.Select(held => Describe(player, held)));
            player.Send(list);
        }

        // An offer that has a row of its own is not counted in a second one.
        var counts = new ResTaskCanAcceptCountMessage();
        counts.hotKey.AddRange(new[] { QuestKind.Branch, QuestKind.Guild, QuestKind.Camp }.Select(kind =>
            new HotKey { key = (int)kind, value = offers.Count(held => held.IsPutAside && _steps[held.Id].Kind == kind) }));
        player.Send(counts);
    }

    [Handles(SessionState.Playing)]
    private void OnGiveUp(Player player, ReqTaskGiveUpMessage request)
    {
        if (Held(player, request.taskModelID) is not { } held || !CanGiveUp(held)) return;

        player.Character.Quests.Remove(held);
        player.Send(new ResTaskChangeMessage { delTaskIDs = { held.Id } });
        // An escort is gone for good and its use of the day stays spent. Another quest is held
        // anew as an offer without its progress, and put aside, so the client hears just of the
        // removal.
        if (_steps[held.Id].Kind == QuestKind.Escort) AnnounceEscort(player);
        else Hold(player, _steps[held.Id]).IsPutAside = true;
        SendMarks(player);
    }

    [ConsoleCommand("quest", "puts a player at a step of the main line, without the rewards of those before")]
    private void JumpTo(Player player, int id)
    {
        if (_steps.GetValueOrDefault(id) is not { Kind: QuestKind.Main })
            throw new ConsoleException($"{id} is no step of the main line.");

        Character character = player.Character;
        character.Quests.RemoveAll(held => _steps[held.Id].Kind == QuestKind.Main);
        foreach (QuestStep step in _steps.Values.Where(step => step.Kind == QuestKind.Main))
        {
            // Steps are compared by id, as in CompleteThrough, so ids must rise along the main
            // line. The target and what follows it become unfinished, and OfferDue then holds the
            // step whose predecessor is finished.
            if (step.Id < id) character.FinishedQuests.Add(step.Id);
            else character.FinishedQuests.Remove(step.Id);
        }

        OfferDue(player);
    }

    [ConsoleCommand("objective", "counts towards a player's objectives of that kind and key")]
    private void CountByHand(Player player, int goal, int key = 0, long times = 1) =>
        Count(player, (Goal)goal, key, times);

    /// <summary>
    /// Escorts can be dropped in any state. Others must have been accepted and need a giver:
    /// without one, Hold would begin them again at once. Main and daily quests can't be given up.
    /// </summary>
    private bool CanGiveUp(HeldQuest held) => _steps[held.Id] is var step
        && (step.Kind == QuestKind.Escort
            || (step is { Giver: not 0, Kind: not (QuestKind.Main or QuestKind.Daily) } && held.State != QuestState.Offered));

    /// <summary>
    /// Tells the player of the quests that have become due. The first goes with the change that brought them about.
    /// </summary>
    private void OfferDue(Player player, ResTaskChangeMessage? change = null)
    {
        List<HeldQuest> due = HoldDue(player);
        // A change message carries one added quest, so each gets its own. If handing in brings
        // two, the first travels with the finished id and the second goes alone.
        foreach (HeldQuest held in due.Where(held => _steps[held.Id].Kind != QuestKind.Chapter))
        {
            change ??= new ResTaskChangeMessage();
            if (change.finishTaskIDs.Count > 0 && held.State == QuestState.Offered
                && _steps[held.Id].Kind == QuestKind.Main)
            {
                // A client takes an added step for accepted, and would unlock and teach what its giver has
                // yet to ask for.
                player.Send(change);
                player.Send(new ResTaskCanAcceptListMessage { taskInfos = { Describe(player, held) } });
                change = new ResTaskChangeMessage { taskRecord = { Record(player, held) } };
            }
            else
            {
                change.addTaskInfos = Describe(player, held);
            }

            player.Send(change);
            change = null;
        }

        // Reached when no quest took the change along; the finished id must still arrive.
        if (change is not null) player.Send(change);
        if (due.Exists(held => _steps[held.Id].Kind == QuestKind.Chapter)) SendChapters(player);
        SendMarks(player);
    }

    private List<HeldQuest> HoldDue(Player player)
    {
        StartDayIfDue(player);
        RenewDuties(player);
        // The due steps are collected before any is held, because holding changes the quest list
        // that IsDue reads. StartDayIfDue has to come first, as IsDue picks the ring by the day's
        // count.
        return [.. _steps.Values.Where(step => IsDue(player, step)).ToList().Select(step => Hold(player, step))];
    }

    private bool IsDue(Player player, QuestStep step)
    {
        Character character = player.Character;
        if (character.FinishedQuests.Contains(step.Id) || Held(character, step.Id) is not null) return false;
        // After names the step that must be finished before this one; 0 means that there is none.
        if (step.After != 0 && !character.FinishedQuests.Contains(step.After)) return false;

        // Main steps come whatever the level, and IsGated then holds back the offer's mark; this
        // lets HandIn bring the next step at once, which CompleteThrough needs to go on. Escorts
        // are taken on request in OnTakeEscort and never fall due. Camp and guild quests that pass
        // their test still go on to the level check.
        return step.Kind switch
        {
            QuestKind.Main => true,
            QuestKind.Escort => false,
            QuestKind.Chapter => IsOpen(character, ChapterOf(step.Id)),
            QuestKind.Daily when IsRing(step.Id) => step.Id == DueRing(character),
            QuestKind.Daily => true,
            QuestKind.Camp when character.Faction == 0 => false,
            QuestKind.Guild when character.Guild is null => false,
            _ => character.Level >= step.Level,
        };
    }

    private HeldQuest Hold(Character character, QuestStep step)
    {
        var held = new HeldQuest
        {
            Id = step.Id,
            State = QuestState.Offered,
            Objectives = [.. step.Objectives.Select(own => FitTo(character, step, own))],
        };
        character.Quests.Add(held);
        // Without a giver there is nobody to accept from, so the quest may already be doing or
        // done when this returns, and callers must look at its state.
        if (step.Giver == 0) Begin(character, held);
        return held;
    }

    private void Begin(Character character, HeldQuest held)
    {
        foreach (Objective objective in held.Objectives)
        {
            // Listeners may fill in what the character has achieved already, such as a level, and
            // the next line cuts that to what is needed.
            Server.Raise(new Measuring(character, objective));
            objective.Reached = Math.Min(objective.Reached, objective.Needed);

            // What is to be used is handed out here, so that giving up and starting again can't leave the
            // player without it.
            long lacking = objective.Goal == Goal.UseItem ? objective.Needed - Bag.Count(character, objective.Key) : 0;
            // With 5 needed and 2 in the bag, 3 are given. Having enough already gives nothing.
            if (lacking > 0) Bag.Give(character, [new Amount(objective.Key, lacking, Bound: true)], Reason.Quest);
        }

        // A quest without objectives is done at once, since TrueForAll holds for an empty list.
        held.State = held.Objectives.TrueForAll(objective => objective.IsMet) ? QuestState.Done : QuestState.Doing;
    }

    private void Accept(Player player, HeldQuest held)
    {
        // The page may be older than the quest: after giving up, the list holds a new entry with
        // the same id, and the old one must not be started.
        if (held.State != QuestState.Offered || Held(player, held.Id) != held) return;

        Begin(player, held);
        held.IsPutAside = false;
        player.Send(new ResTaskChangeMessage { addTaskInfos = Describe(player, held) });
        player.Send(new ResTaskEffectMessage { taskID = held.Id, type = AcceptedEffect });
        if (_steps[held.Id].Remark is not 0 and var remark) player.Send(new ResInterfaceDialogueMessage { interfaceDialogue = remark });
        SendMarks(player);
        // A main step that asks for an escort may just have granted an extra one, which changes
        // the count.
        SendEscortCount(player);
    }

    /// <param name="reached">How far an objective is now; no objective goes back.</param>
    private void Advance(Character character, Func<HeldQuest, Objective, long> reached)
    {
        // Handing one in brings others, which must not count the same deed.
        foreach (HeldQuest held in character.Quests.FindAll(held => held.State == QuestState.Doing))
        {
            bool hasMoved = false;
            foreach (Objective objective in held.Objectives)
            {
                // With 8 of 10 reached, a count of 5 more gives 13, cut to 10. An answer of 0 is
                // how callers leave an objective alone, as it can't exceed what is reached.
                long now = Math.Min(reached(held, objective), objective.Needed);
                if (now > objective.Reached)
                {
                    objective.Reached = now;
                    hasMoved = true;
                }
            }

            if (!hasMoved) continue;

            if (held.Objectives.TrueForAll(objective => objective.IsMet)) held.State = QuestState.Done;
            // Without a player the progress is still kept; there is just nobody to tell.
            if (character.Player is { } player) Report(player, held);
        }
    }

    private void Report(Player player, HeldQuest held)
    {
        QuestStep step = _steps[held.Id];
        // With no taker a finished quest hands itself in, except daily quests and lessons, which
        // wait for the player to claim them.
        bool endsByItself = step is { Taker: 0, Kind: not (QuestKind.Daily or QuestKind.Teaching) };
        if (step.Kind == QuestKind.Chapter) SendChapters(player);
        else if (held.State == QuestState.Done && endsByItself) HandIn(player, held);
        else player.Send(new ResTaskChangeMessage { taskRecord = { Record(player, held) } });
        // A quest handed in above keeps its state Done, so it goes on to the steps below as well.
        if (held.State != QuestState.Done) return;

        // Once the main step no longer waits for an escort, the extra one it granted falls away.
        if (step.Kind == QuestKind.Main) SendEscortCount(player);
        // A main step that waits for this kind takes its target from this quest, which now leads
        // to its taker, so its record must be sent again.
        ReportAskingFor(player, step.Kind);
        SendMarks(player);
    }

    /// <summary>A main step that asks for another quest leads wherever that does.</summary>
    private void ReportAskingFor(Player player, QuestKind kind)
    {
        if (MainLineWaitsFor(player, Goal.Quests, (int)kind)) Report(player, HeldOf(player, QuestKind.Main)!);
    }
}
