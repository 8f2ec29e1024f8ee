/*
 * Runs the daily rings, one held at a time. RingsDone picks the ring through DueRing, FitTo
 * chooses its monster, and HandIn raises the count and holds the next. After the twentieth the
 * last ring is held again, already fulfilled, until ClaimAllRings pays the reward for the whole
 * set. StartDayIfDue resets this state the first time a character's quests are looked through on a
 * new day, so whatever was earned must be paid before it clears the counters.
 */
using com.proto;

namespace Kel.LocalServer;

public sealed partial class Character
{
    /// <summary>The day that <see cref="RingsDone"/> counts for.</summary>
    public int RingDay { get; set; }

    /// <summary>
    /// Counts the rings handed in on RingDay. A ring that is done but unclaimed is not in it yet.
    /// </summary>
    public int RingsDone { get; set; }

    /// <summary>
    /// While this is set, DueRing answers 0, which is no ring's id, so no further ring is held
    /// until the next day.
    /// </summary>
    public bool HasRingsReward { get; set; }
}

// The daily rings: twenty small hunts that suit the character's level, and a reward for all of them.
public sealed partial class QuestFeature
{
    private const int FirstRound = 3002000;
    private const int FirstRing = 3002001;
    private const int Rings = 20;
    private const int FastVipLevel = 1;
    private const int GemsPerRing = 2;
    private const int HuntedLevels = 10;
    private static readonly Amount[] AllRingsReward = [new(ItemIds.BoundGems, 20), new(1230002, 1), new(1400001, 5)];

    private enum RingAction { FinishAtOnce = 0, FinishAll = 1, ClaimAll = 2, Claim = 3, ClaimDouble = 4 }

    /// <summary>
    /// The rings are the ids 3002001 to 3002020.
    /// </summary>
    private static bool IsRing(int id) => id is >= FirstRing and < FirstRing + Rings;

    /// <summary>The last ring stays, done, until the reward for all has been taken.</summary>
    private static int DueRing(Character character) =>
        character.HasRingsReward ? 0 : FirstRing + Math.Min(character.RingsDone, Rings - 1);

    private static TaskPanel RingPanel()
    {
        // The same constant prices the payment in OnRingAction, so what the panel shows and what
        // is charged stay equal.
        string cost = $"{new Amount(ItemIds.BoundGems, GemsPerRing)}";
        var panel = new TaskPanel { fastNeedVip = FastVipLevel, fastNeedCost = cost, fastAtNeedCost = cost };
        panel.extraReward.AddRange(AllRingsReward.Select(amount => $"{amount}"));
        return panel;
    }

    /// <summary>Names the monster of a ring, or the envoy of the character's camp.</summary>
    private Objective FitTo(Character character, QuestStep step, Objective objective)
    {
        if (!IsRing(step.Id))
            return objective.Goal == Goal.Talk ? objective with { Key = NpcFor(character, objective.Key) } : objective;

        // Candidates are the ordinary monsters that spawn on maps of s_type 0 and are no higher
        // than the character or the step, whichever is greater. The highest come first, which the
        // next statement depends on.
        TableRow[] prey = [.. Tables["srv_Spawn"]
            .Where(spawn => Tables["MapTemplate"].Find("s_modelid", spawn.Int("map"))?.Int("s_type") == 0)
            .Select(spawn => spawn.Int("id")).Distinct().Select(MonsterRow)
            .Where(row => row.Int("q_type") == (int)MonsterType.MONSTER && row.Int("q_level") <= Math.Max(character.Level, step.Level))
            .OrderByDescending(row => row.Int("q_level"))];
        // Keeps those within ten levels of the highest: if that is 45, levels 36 to 45 stay.
        prey = Array.FindAll(prey, row => row.Int("q_level") > prey[0].Int("q_level") - HuntedLevels);
        // The ring's place in the set picks the monster, starting over when there are fewer
        // monsters than rings: ring 3002008 with five candidates gives 7 % 5 = 2, the third. With
        // all twenty done the objective starts out met, which is how the last ring comes back as
        // done.
        return objective with
        {
            Key = prey[(step.Id - FirstRing) % prey.Length].Int("q_id"),
            Reached = character.RingsDone == Rings ? objective.Needed : 0,
        };
    }

    private void StartDayIfDue(Player player)
    {
        Character character = player.Character;
        // HoldDue calls this whenever it looks for due quests; this test makes the reset happen
        // once a day.
        if (character.RingDay == Calendar.Today) return;

        // What was earned yesterday is not lost.
        if (character is { RingsDone: Rings, HasRingsReward: false }) Bag.Give(character, AllRingsReward, Reason.Quest);
        if (character.HasRingsReward) player.Send(new ResIsReceRewardMessage { isReceReward = false });
        character.RingDay = Calendar.Today;
        character.RingsDone = 0;
        character.HasRingsReward = false;
        // Rings left from the day before must go, or IsDue would find the first ring still held
        // and not offer it anew.
        character.Quests.RemoveAll(held => IsRing(held.Id));
    }

    [On]
    private void OnDayBegan(DayBegan began)
    {
        // This must come before the OfferDue below, whose StartDayIfDue throws the old rings away.
        // A twentieth ring claimed here also lets StartDayIfDue pay the reward for all.
        foreach (Character character in Roster.All.ToList()) ClaimForgottenRing(character);
        foreach (Player player in Roster.All.Select(character => character.Player).OfType<Player>().ToList())
        {
            OfferDue(player);
            SendEscortCount(player);
        }
    }

    /// <summary>The new day takes the ring away, also one that is done and was never claimed.</summary>
    private void ClaimForgottenRing(Character character)
    {
        // With all twenty done, the ring still held is the leftover one, whose own reward has been
        // paid.
        if (character.RingsDone == Rings) return;
        if (character.Quests.Find(static held => IsRing(held.Id) && held.State == QuestState.Done) is not { } ring) return;

        // Not done through HandIn, which needs a player present and would start the new day before
        // this reward is given.
        character.Quests.Remove(ring);
        character.RingsDone++;
        Reward(character, _steps[ring.Id], RewardOf(character, _steps[ring.Id]));
    }

    [Handles(SessionState.Playing)]
    private void OnRingAction(Player player, ReqFastTaskMessage request)
    {
        Character character = player.Character;
        if (HeldOf(character, QuestKind.Daily) is not { } ring) return;

        var action = (RingAction)request.type;
        int left = Rings - character.RingsDone;
        // With none left the held ring is the leftover, so it can't be claimed, doubled or
        // finished again; ClaimAll alone applies to it.
        bool isThisRing = request.task == ring.Id && left > 0;
        if (isThisRing && ring.State == QuestState.Done && action == RingAction.Claim) HandIn(player, ring);
        // A daily quest that is no ring can be claimed by the line above, but has none of the paid
        // actions.
        if (!IsRing(ring.Id)) return;

        if (action == RingAction.ClaimAll && left == 0) ClaimAllRings(player, ring);
        else if (action == RingAction.ClaimDouble && isThisRing && ring.State == QuestState.Done
            && PayGems(1))
        {
            HandIn(player, ring, times: 2);
        }
        else if (action == RingAction.FinishAtOnce
            && isThisRing
            && ring.State == QuestState.Doing
            && IsVip(player)
            && PayGems(1))
        {
            // Fills this ring's objectives; the 0 for others changes nothing. The ring becomes
            // done but is not handed in, so the player still chooses between the plain and the
            // double claim.
            Advance(character, (held, objective) => held == ring ? objective.Needed : 0);
        }
        else if (action == RingAction.FinishAll && left > 0 && IsVip(player) && PayGems(left))
            while (character.RingsDone < Rings) HandIn(player, HeldOf(character, QuestKind.Daily)!);

        // Checked last in each condition, so gems are asked for when nothing else stands in the
        // way. FinishAll with 5 rings done pays for 15, which is 30 gems. The callback runs the
        // whole request again, so state and price are worked out anew.
        bool PayGems(int rings) => Server.Get<BoundGemFeature>().TryPay(
            player, new Amount(ItemIds.BoundGems, GemsPerRing * rings), () => OnRingAction(player, request));
    }

    private static bool IsVip(Player player) =>
        player.Character.VipLevel >= FastVipLevel || player.Refuse(QuestText.NeedsVip);

    private void ClaimAllRings(Player player, HeldQuest ring)
    {
        // Without this flag DueRing would go on naming the last ring, and the next OfferDue would
        // hold it again after its removal.
        player.Character.HasRingsReward = true;
        player.Character.Quests.Remove(ring);
        player.Send(new ResIsReceRewardMessage { isReceReward = true });
        player.Send(new ResTaskEffectMessage { taskID = ring.Id, type = FinishedEffect });
        player.Send(new ResTaskChangeMessage { delTaskIDs = { ring.Id } });
        Bag.Give(player, AllRingsReward, Reason.Quest);
    }
}
