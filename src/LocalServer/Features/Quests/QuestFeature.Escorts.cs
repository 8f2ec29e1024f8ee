/*
 * Lets a character pay one NPC for an escort and walk it to another, with a daily limit.
 * OnTakeEscort checks the request, charges the cost, uses up one of the day's escorts and holds
 * the quest; from then on the quest list itself says whether an escort is running. AnnounceEscort
 * reads that list, so it must be called after a change to it.
 */
using com.proto;

namespace Kel.LocalServer;

public sealed partial class Character
{
    /// <summary>The escorts that were begun today, whether they arrived or not.</summary>
    public DailyCount Escorts { get; init; } = new();
}

// Escorts: paid for at one NPC, walked on foot to another.
public sealed partial class QuestFeature
{
    public override void AddLooks(Role role, PlayerAttribute record) =>
        record.husongtask = HeldOf(role, QuestKind.Escort)?.Id ?? 0;

    [Handles(SessionState.Playing, Type = DataGroup.Escort)]
    private void OnEscortData(Player player, ReqLoadPlayerDataMessage request) => SendEscortCount(player);

    [Handles(SessionState.InWorld)]
    private void OnTakeEscort(Player player, ReqHuSongAcceptMessage request)
    {
        // An id that no escort row delivers is dropped here, before _steps is indexed with it.
        if (EscortRow(request.taskId) is not { } escort) return;

        Character character = player.Character;
        QuestStep step = _steps[request.taskId];
        // The payment comes last in this chain, so a refusal costs nothing.
        if (HeldOf(character, QuestKind.Escort) is not null) player.Tell(QuestText.StillEscorting);
        else if (!StandsBy(player, escort.Int("q_questnpc"))) player.Tell(NpcText.TooFar);
        else if (character.Level < step.Level && !MainLineWaitsFor(character, Goal.Quests, (int)QuestKind.Escort))
            player.Tell(QuestText.NeedsLevel, step.Level);
        else if (EscortsLeft(character) < 1) player.Tell(QuestText.NoEscortsLeft);
        else if (Bag.TryPay(character, Amount.Parse(escort.Text("q_cost"))))
        {
            // The result is not looked at: EscortsLeft has decided already, and may have let one
            // through beyond the daily number.
            character.Escorts.TryUse(Calendar, EscortsADay);
            HeldQuest held = Hold(character, step);

            // First, so that the walk which the quest starts knows that no transfer is to be had.
            AnnounceEscort(player);
            player.Send(new ResTaskChangeMessage { addTaskInfos = Describe(character, held) });
            player.Send(new ResTaskEffectMessage { taskID = step.Id, type = AcceptedEffect });
        }
    }

    [On]
    private void OnAskingTransfer(AskingTransfer asking)
    {
        if (HeldOf(asking.Player, QuestKind.Escort) is not null) asking.Refusal = QuestText.NotWhileEscorting;
    }

    private int EscortsADay => Tables["EscortTemplate"].First().Int("q_num");

    /// <summary>
    /// A main step that waits for an escort guarantees one more. With q_num 3 and 3 used this gives
    /// 0, or 1 while the main line waits, and the client is then told 2 used.
    /// </summary>
    private int EscortsLeft(Character character) => Math.Max(
        EscortsADay - (int)character.Escorts.Today(Calendar),
        MainLineWaitsFor(character, Goal.Quests, (int)QuestKind.Escort) ? 1 : 0);

    private TableRow? EscortRow(int questId) => Tables["EscortTemplate"].Find("q_deliverquest", questId);

    private void SendEscortCount(Player player) =>
        player.Send(new ResHuSongInfoMessage { infos = { new HuSongInfo { husongCount = EscortsADay - EscortsLeft(player) } } });

    private void AnnounceEscort(Player player)
    {
        player.Announce((AttributeCode.EscortQuest, HeldOf(player, QuestKind.Escort)?.Id ?? 0));
        SendEscortCount(player);
        ReportAskingFor(player, QuestKind.Escort);
    }

    /// <summary>
    /// An entry reads "item,count,growth": the count times the level to the power of growth hundredths.
    /// </summary>
    private Amount[] EscortReward(Character character, int questId)
    {
        var now = TimeOnly.FromDateTime(Calendar.WallClock);
        // Five characters, one separator, then the end, as in 12:00-13:00. The end itself is no
        // longer doubled.
        bool isDoubled = Tables["EscortTemplate"].First().Text("q_doubletime").Split(',')
            .Any(hours => now.IsBetween(TimeOnly.Parse(hours[..5]), TimeOnly.Parse(hours[6..])));
        // The fraction is cut before doubling: 1000 with growth 50 at level 100 is 1000 * 10, so
        // 10000, or 20000 in doubled hours.
        return [.. EscortRow(questId)!.Value.Text("q_reword").Split(';')
            .Select(entry => entry.Numbers())
            .Select(
                fields => new Amount(fields[0], (long)(fields[1] * Math.Pow(character.Level, fields[2] / 100.0)) * (isDoubled ? 2 : 1)))];
    }
}
