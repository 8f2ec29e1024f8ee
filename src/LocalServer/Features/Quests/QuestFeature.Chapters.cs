/*
 * Shows the chapters and pays out their quests. A chapter's state isn't stored: it is worked out
 * from level and finished quests whenever it is described. A claim moves a quest from the held
 * ones to the finished ones, offers what has become due and answers with the new description. The
 * red dot is set again wherever the claimable quests may have changed.
 */
using com.proto;

namespace Kel.LocalServer;

// Chapters: a main quest and its sub-quests, which run unasked once the chapter is open and are claimed in its window.
public sealed partial class QuestFeature
{
    private const int OpensByLevel = 1;
    private const int RewardFlag = 190;

    /// <summary>
    /// Quests of one chapter share their thousands: 12003 and 12001 both give 12. An id without a
    /// chapter finds no row here.
    /// </summary>
    private TableRow ChapterOf(int questId) =>
        Tables["ChapterTemplate"].First(chapter => chapter.Int("q_maintarget") / 1000 == questId / 1000);

    /// <summary>
    /// The unlock value is a level for one type; otherwise it is the id of a chapter whose main
    /// quest must be finished.
    /// </summary>
    private bool IsOpen(Character character, TableRow chapter) => chapter.Int("q_unlocktype") == OpensByLevel
        ? character.Level >= chapter.Int("q_unlockvalue")
        : character.FinishedQuests
            .Contains(Tables["ChapterTemplate"].Find("q_id", chapter.Int("q_unlockvalue"))!.Value.Int("q_maintarget"));

    /// <summary>
    /// A quest that isn't held gets a record made for display only, never added to the character:
    /// full progress if claimed, none otherwise.
    /// </summary>
    private TaskInfo DescribeChapterQuest(Character character, QuestStep step)
    {
        bool isClaimed = character.FinishedQuests.Contains(step.Id);
        return Describe(character, Held(character, step.Id) ?? new HeldQuest
        {
            Id = step.Id,
            State = isClaimed ? QuestState.Claimed : QuestState.Doing,
            Objectives = [.. step.Objectives.Select(objective => objective with { Reached = isClaimed ? objective.Needed : 0 })],
        });
    }

    private void DescribeChapters(Character character, List<TaskInfo> quests, List<SectionTasks> locks)
    {
        // Quests of shut chapters are described too; the lock entries tell the client which are
        // open, with 1 for open.
        quests.AddRange(_steps.Values.Where(step => step.Kind == QuestKind.Chapter).Select(step => DescribeChapterQuest(character, step)));
        locks.AddRange(Tables["ChapterTemplate"]
            .Select(row => new SectionTasks { mainId = row.Int("q_maintarget"), @lock = IsOpen(character, row) ? 1 : 0 }));
    }

    private void SendChapters(Player player)
    {
        var change = new ResSectionChangeMessage();
        DescribeChapters(player, change.taskInfos, change.sectionInfos);
        player.Send(change);
        LightChapterDot(player);
    }

    /// <summary>
    /// Lit only for what can be claimed now: a quest done below its level waits for the level.
    /// </summary>
    private void LightChapterDot(Character character) => character.SetRedPoint(RewardFlag, character.Quests.Exists(
        held => held.State == QuestState.Done && _steps[held.Id] is { Kind: QuestKind.Chapter } step && character.Level >= step.Level));

    [Handles(SessionState.Playing)]
    private void OnClaimChapterQuest(Player player, ReqClickSectionAwardMessage request)
    {
        Character character = player.Character;
        QuestStep? step = _steps.GetValueOrDefault(request.taskID) is { Kind: QuestKind.Chapter } known ? known : null;
        if (step is not null && Held(character, step.Id) is { State: QuestState.Done } held
            && character.Level >= step.Level)
        {
            held.State = QuestState.Claimed;

            // Rewarded while the next chapter is still shut, which must not count this one.
            Reward(character, step, RewardOf(character, step));
            // Once it is out of the held quests and among the finished, the answer below describes
            // it as claimed. OfferDue comes after, as this quest may open the next chapter.
            character.Quests.Remove(held);
            character.FinishedQuests.Add(step.Id);
            OfferDue(player);
            LightChapterDot(character);
        }

        // Answered even when nothing was claimed, with the quest's present state, or null for an
        // id that is no chapter quest.
        player.Send(new ResClickSectionAwardMessage { taskInfo = step is null ? null : DescribeChapterQuest(character, step) });
    }
}
