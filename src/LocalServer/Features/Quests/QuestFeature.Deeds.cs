using com.proto;

namespace Kel.LocalServer;

// The objectives of killing, gathering and using, and what other features report.
public sealed partial class QuestFeature
{
    private const int QuestItemSubType = 270;
    private const int LootPercent = 70;
    private const float MirrorReach = 40;

    [On]
    private void OnKilled(Killed killed)
    {
        if (killed.Victim is not Monster monster) return;

        foreach (Player player in Server.Get<BossFeature>().SlayersOf(monster, killed.Killer as Player)) CountKill(player, monster);
    }

    private void CountKill(Player player, Monster monster)
    {
        bool inMirror = player.Line?.Rules is MirrorRules;
        if (!inMirror && player.Character.Quests.Exists(IsForMirror)) player.Tell(QuestText.CountsInMirror);

        Advance(player, (held, objective) => objective switch
        {
            _ when _steps[held.Id].IsMirrored && !inMirror => 0,
            { Goal: Goal.Kill } when objective.Key == monster.ModelId => objective.Reached + 1,
            { Goal: Goal.Loot } when objective.Source == monster.ModelId && Dice.Next(100) < LootPercent => objective.Reached + 1,
            _ => 0,
        });

        bool IsForMirror(HeldQuest held) => held.State == QuestState.Doing && _steps[held.Id].IsMirrored
            && held.Objectives.Exists(objective => Matches(objective, Goal.Kill, monster.ModelId));
    }

    [On]
    private void OnTouched(Touched touched)
    {
        (Player player, Monster plant) = touched;
        if (touched.IsAnswered || plant.MonsterType != MonsterType.GATHER || !NpcFeature.IsNear(player, plant)) return;
        if (!OpenObjectives(player).Any(IsFromPlant))
        {
            player.Tell(QuestText.NoUseNow);
            return;
        }

        Server.Get<NpcFeature>().Gather(
            player,
            plant,
            QuestText.Gathering,
            () => Advance(player, (_, objective) => IsFromPlant(objective) ? objective.Reached + 1 : 0));

        bool IsFromPlant(Objective objective) => objective.Goal == Goal.Gather && objective.Source == plant.ModelId;
    }

    [UsesItem(QuestItemSubType)]
    private bool OnQuestItem(ItemUse use)
    {
        Player player = use.Player;
        if (OpenObjectives(player).FirstOrDefault(objective => Matches(objective, Goal.UseItem, use.Item.ModelId)) is not { } objective)
            return player.Refuse(QuestText.NoUseNow);
        if (objective.Source != 0 && !StandsBy(player, objective.Source)) return player.Refuse(QuestText.NotHere);

        Count(player, Goal.UseItem, use.Item.ModelId);
        return true;
    }

    [Handles(SessionState.Playing)]
    private void OnEnterMirror(Player player, ReqTriggerSFunctionMessage request)
    {
        if (player is not { IsDead: false, Line: { Rules: null } line } || HeldOf(player, QuestKind.Escort) is not null)
            return;
        if (Held(player, request.modelID) is not { State: QuestState.Doing } held || !_steps[held.Id].IsMirrored)
            return;
        if (Current(held) is not { } objective) return;

        // Automatic questing makes for the nearest group, which need not be the one that the quest names.
        TableRow[] groups = [.. Tables["srv_Spawn"].Where(row =>
            row.Int("id") == objective.Key
                && row.Int("map") == line.Map.Id
                && player.Position.FlatDistanceTo(row.Point("point")) <= MirrorReach)];
        if (groups is not [var group, ..]) player.Tell(QuestText.NotHere);
        else if (World.OpenInstance(line.Map.Id, new MirrorRules(objective, group)) is { } mirror)
        {
            World.Enter(player, mirror, player.Footing);
        }
    }

    [On]
    private void OnLevelGained(LevelGained gained)
    {
        Character character = gained.Character;
        if (character.Player is not { } player) return;

        foreach (HeldQuest held in character.Quests.FindAll(held => _steps[held.Id].Gate > gained.From && !IsGated(character, held)))
        {
            Report(player, held);
        }

        OfferDue(player);

        // A chapter's quest may have been done below the level at which its reward is given.
        LightChapterDot(player);
    }

    [On]
    private void OnDeed(Deed deed)
    {
        // A kill counts by where it happens, which only its own happening tells.
        if (deed.Goal == Goal.Kill) return;

        (Goal goal, int key) = deed.Function == 0 ? (deed.Goal, deed.Key) : (Goal.Function, deed.Function);
        if (deed.IsMeasure) Reach(deed.Character, goal, key, deed.Level);
        else Count(deed.Character, goal, key, deed.Times);
    }

    [On]
    private void OnMeasuring(Measuring measuring)
    {
        (Character character, Objective objective) = measuring;

        // Whoever has used up the day's errands beforehand must not have to wait for tomorrow's. The first round counts for good:
        // the rings after it are handed in to nobody, so the main line couldn't lead there.
        if (objective is { Goal: Goal.Quests, Key: (int)QuestKind.Daily })
        {
            bool asksForOne = objective.Needed == 1;
            objective.Reached = asksForOne && character.FinishedQuests.Contains(FirstRound) ? 1 : character.RingsDone;
        }
    }

    /// <summary>
    /// The open step of the main line asks for it. Nobody has to wait for that: a boss is soon back, and the last of a day's entries
    /// is never used up.
    /// </summary>
    public bool MainLineWaitsFor(Character character, Goal goal, int key) =>
        HeldOf(character, QuestKind.Main) is { State: QuestState.Doing } held
            && held.Objectives.Exists(objective => !objective.IsMet && Matches(objective, goal, key));

    private static IEnumerable<Objective> OpenObjectives(Character character) =>
        character.Quests
            .Where(held => held.State == QuestState.Doing)
            .SelectMany(held => held.Objectives)
            .Where(objective => !objective.IsMet);
}
