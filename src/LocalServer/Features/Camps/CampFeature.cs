/*
 * Lets characters join or change camps, tallies their kills for the week and pays them in exploit
 * and a weekly gift. The tally lives in the character's CampWeek, which the feature reads through
 * WeekOf, since that is where a stale week is replaced. Kills raise the tally, GiftOf derives from
 * it whether the gift is due, LightDot shows that to the client, and OnGift hands the gift out.
 * Exploit for kills and quests is paid apart from the tally.
 */
using com.proto;

namespace Kel.LocalServer;

/// <summary>
/// Raise it only after the faction is set, because the deed reads the camp from the character.
/// </summary>
public sealed record CampChosen(Character Character) : IDeed
{
    internal const int Function = 128;

    public Deed Deed => new(Character, Goal.Camp, Character.Faction) { Function = Function };
}

/// <summary>
/// The later members count up from the first, NoGift being 1240283, so one inserted between them
/// would shift the texts that follow.
/// </summary>
public enum CampText
{
    LevelTooLow = 1240280,
    ChangedThisWeek,
    NotHere,
    NoGift,
}

/// <summary>What a character has done for its camp in one week.</summary>
public sealed class CampWeek
{
    /// <summary>
    /// Fixed at creation: a new week takes a new object, which also resets the kills and both
    /// flags.
    /// </summary>
    public int Week { get; init; }
    public int Kills { get; set; }
    public bool HasTakenGift { get; set; }
    public bool HasChangedCamp { get; set; }
}

public sealed partial class Character
{
    /// <summary>The last week in which the character has asked for the week's target.</summary>
    public CampWeek CampWeek { get; set; } = new();

    /// <summary>
    /// Counts the paid kills of roles by day, apart from the weekly tally.
    /// </summary>
    public DailyCount PaidCampKills { get; init; } = new();
}

/// <summary>The two camps: choosing one, the week's target, and exploit, which is their currency.</summary>
public sealed class CampFeature : Feature
{
    public const int WeeklyKills = 50;
    public const int Gift = 1230240;

    private const int Dawn = 1;
    private const int Dusk = 2;
    private const int LowestLevel = 10;
    private const int Asking = 0;
    private const int Proposed = 2;
    private const int GiftFlag = 133;
    /// <summary>
    /// OnKilled also recognises a role kill by this number, so it must differ from the 1 that a
    /// monster counts.
    /// </summary>
    private const int KillsPerRole = 5;
    private const int PaidKillsPerDay = 10;

    private static readonly Amount KillPay = new(ItemIds.Exploit, 10);
    private static readonly Amount QuestPay = new(ItemIds.Exploit, 60);

    private static readonly Amount GiftItem = new(Gift, 1, Bound: true);

    /// <summary>
    /// Sent to the client as a number in the overview, so the order matters.
    /// </summary>
    private enum GiftState { NotYet, CanBeTaken, Taken }

    private int HeadCount(int camp) => Roster.All.Count(character => character.Faction == camp);

    /// <summary>
    /// Bots count as heads too, and a tie goes to Dawn.
    /// </summary>
    private int SmallerCamp() => HeadCount(Dusk) < HeadCount(Dawn) ? Dusk : Dawn;

    /// <summary>
    /// The week turns on the first call in it, not by a timer. Whoever reached 50 kills in week 7
    /// without taking the gift, and is next looked at in week 9, is mailed it then.
    /// </summary>
    private CampWeek WeekOf(Character character)
    {
        CampWeek last = character.CampWeek;
        if (last.Week == Calendar.Week) return last;

        character.CampWeek = new CampWeek { Week = Calendar.Week };
        if (last is { Kills: >= WeeklyKills, HasTakenGift: false })
            Server.Get<MailFeature>().SendUnclaimed(character, [GiftItem]);
        return character.CampWeek;
    }

    /// <summary>
    /// Taken is tested first, as the kills stay at the target after the gift is handed out.
    /// </summary>
    private GiftState GiftOf(Character character) =>
        WeekOf(character) switch
        {
            { HasTakenGift: true } => GiftState.Taken,
            { Kills: >= WeeklyKills } => GiftState.CanBeTaken,
            _ => GiftState.NotYet,
        };

    private void LightDot(Character character) =>
        character.SetRedPoint(GiftFlag, GiftOf(character) == GiftState.CanBeTaken);

    [Handles(SessionState.Playing)]
    private void OnChoice(Player player, ReqFactionChoiceMessage request)
    {
        int own = player.Character.Faction;
        if (request.type != Asking)
        {
            // A proposal is only valid for a character without a camp; with one, the request fails
            // before TryJoin is called.
            player.Send(
                new ResFactionResultMessage { result = (request.type != Proposed || own == 0) && TryJoin(player, request.faction) });
            return;
        }

        // Without a camp, the smaller one is suggested. Who has already changed this week is
        // offered only the present camp.
        var choice = new ResFactionChoiceMessage { bySystem = own == 0, faction = own == 0 ? SmallerCamp() : own };
        choice.factions.AddRange(own != 0 && WeekOf(player).HasChangedCamp ? [own] : [Dawn, Dusk]);
        player.Send(choice);
    }

    /// <summary>
    /// An unknown camp or the present one fails without a text. The level applies to every choice,
    /// but the weekly limit, the fighting and the place only to a change.
    /// </summary>
    private bool TryJoin(Player player, int camp)
    {
        Character character = player.Character;
        if (camp is not (Dawn or Dusk) || camp == character.Faction) return false;
        if (character.Level < LowestLevel) return player.Refuse(CampText.LevelTooLow);
        if (character.Faction != 0)
        {
            if (WeekOf(character).HasChangedCamp) return player.Refuse(CampText.ChangedThisWeek);
            if (player.IsFighting || player.Line is not { Rules: null, Map.Type: 0 })
                return player.Refuse(CampText.NotHere);

            // A first choice does not use up the week's change.
            WeekOf(character).HasChangedCamp = true;
        }

        character.Faction = camp;
        player.Announce((AttributeCode.Faction, camp));
        Server.Raise(new CampChosen(character));
        return true;
    }

    [Handles(SessionState.Playing)]
    private void OnOverview(Player player, ReqFactionInfoMessage request) => SendOverview(player);

    private void SendOverview(Player player) => player.Send(new ResFactionInfoMessage
    {
        factionType = player.Character.Faction,
        nums = { HeadCount(Dawn), HeadCount(Dusk) },
        exploitNum = Bag.Count(player, ItemIds.Exploit),
        killNum = WeekOf(player).Kills,
        maxKillNum = WeeklyKills,
        giftId = Gift,
        getType = (int)GiftOf(player),
    });

    [Handles(SessionState.Playing)]
    private void OnGift(Player player, ReqFactionRewardMessage request)
    {
        // The state is worked out anew here, so a repeated request finds the gift taken and gets
        // the refusal text.
        if (GiftOf(player) == GiftState.CanBeTaken)
        {
            WeekOf(player).HasTakenGift = true;
            Bag.Give(player, [GiftItem], Reason.Guild);
            LightDot(player);
        }
        else
        {
            player.Tell(CampText.NoGift);
        }

        SendOverview(player);
    }

    // Monsters count too, so that the target can be met where the other camp keeps the peace. Those of the open country end at
    // level 54, and roles at 80.
    [On]
    private void OnKilled(Killed killed)
    {
        if (killed.Killer is not Player { Character: { Faction: not 0 } character }) return;

        // A role without a camp or of the same camp counts nothing. A monster needs two thirds of
        // the killer's level, rounded down: at level 80 that is 53.
        int kills = killed.Victim switch
        {
            Role { Character.Faction: not 0 and var camp } when camp != character.Faction => KillsPerRole,
            Monster { IsLandmark: false } monster when monster.Level >= character.Level * 2 / 3 => 1,
            _ => 0,
        };
        // The kind of kill is tested first, so that monsters do not use up the day's paid kills.
        if (kills == KillsPerRole && character.PaidCampKills.TryUse(Calendar, PaidKillsPerDay))
        {
            Bag.Give(character, [KillPay], Reason.Battle);
        }

        CampWeek week = WeekOf(character);
        // Capped at the target: 48 and a role kill make 50, not 53.
        week.Kills = Math.Min(WeeklyKills, week.Kills + kills);
        LightDot(character);
    }

    [On]
    private void OnQuestFinished(QuestFinished finished)
    {
        if (finished.Kind == QuestKind.Camp) Bag.Give(finished.Character, [QuestPay], Reason.Quest);
    }

    [On]
    private static void OnMeasuring(Measuring measuring)
    {
        // Measured by the present camp, so a choice made before the objective was given counts as
        // well; without a camp it is 0.
        if (measuring.Objective is { Goal: Goal.Function, Key: CampChosen.Function } objective)
        {
            objective.Reached = measuring.Character.Faction;
        }
    }

    [On]
    private void OnEntered(Entered entered) => LightDot(entered.Player);

    /// <summary>
    /// A new day may start a new week. LightDot goes through WeekOf, so for players online the old
    /// week is closed here, and an unclaimed gift mailed.
    /// </summary>
    [On]
    private void OnDayBegan(DayBegan _)
    {
        foreach (Player player in Server.Players) LightDot(player);
    }
}
