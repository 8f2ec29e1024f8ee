/*
 * Lets players worship the strongest characters for a reward, and lets those idols pay to make
 * that reward larger. IdolsOf draws the list afresh from the power ranking for each request, and a
 * character's place in it picks the row of srv_Worship that RewardFor starts from. Two bonuses are
 * added on top: one shared by all, from the day's total kept in the server's state, and one from
 * the idol's own promotions. Both requests end in SendInfo, whether granted or refused. Bots bow
 * on a timer of their own, which raises the total and an idol's count but pays them nothing.
 */
using com.proto;

namespace Kel.LocalServer;

/// <summary>
/// Raised for a player's worship; the bots' visits go through Bow alone and don't raise it.
/// </summary>
public sealed record Worshipped(Character Character, Character Idol) : IDeed
{
    public Deed Deed => new(Character, Goal.Worship);
}

public enum WorshipText
{
    /// <summary>
    /// The entries below count on from this number, so one inserted between them would shift the
    /// texts after it.
    /// </summary>
    LevelTooLow = 1285100,
    DoneToday,
    NotAmongThree,
    NotOneself,
    PromotedFully,
}

public sealed partial class Character
{
    public DailyCount Worships { get; init; } = new();

    /// <summary>How often it has been worshipped, ever.</summary>
    public long Worshippers { get; set; }

    /// <summary>How often it has paid today to raise what its worshippers get.</summary>
    public DailyCount Promotions { get; init; } = new();
}

/// <summary>
/// The three strongest are worshipped, once a day by everybody. The more have done so today, the more it pays.
/// </summary>
public sealed class WorshipFeature : Feature
{
    public const int Flag = 360;

    private const int Function = 1702;
    private const int PerDay = 1;
    private const int Ordinary = 1;
    private const int Supreme = 2;
    private const int LastStep = -1;
    private const string NoPromotion = "-1";
    private const int MostPromotions = 5;
    private const int PercentPerPromotion = 10;
    private const int GemsPerPromotion = 10;
    private const long BotsComeEvery = 4 * Calendar.Minute;

    private DailyCount Total => Server.State<WorshipBook>().Total;

    private int LowestLevel => Server.OpeningLevel(Function);

    /// <summary>
    /// The last step reached counts, so the rows must be in ascending order of count. With steps at
    /// 10 and 50, a total of 30 gives the bonus of the first; below 10 it is 0.
    /// </summary>
    private int SharedBonus => Tables["srv_WorshipStep"]
        .Where(step => step.Int("count") <= Total.Today(Calendar))
        .Select(step => step.Int("bonus")).LastOrDefault();

    /// <summary>
    /// No longer than srv_Worship has rows, so an index into this list is also a valid row for
    /// RewardFor.
    /// </summary>
    private List<Character> IdolsOf(Character reader) =>
        [.. Server.Get<RankingFeature>().Standings(Measure.Power, reader)
            .Take(Tables["srv_Worship"].Count)
            .Select(standing => standing.Character)];

    private int BonusOf(Character idol) => (int)idol.Promotions.Today(Calendar) * PercentPerPromotion;

    /// <summary>
    /// Null when the day's promotions are used up. The price climbs by 10 gems each time: 10 for
    /// the first, 50 for the fifth.
    /// </summary>
    private Amount? PromotionPrice(Character idol) =>
        idol.Promotions.Today(Calendar) is < MostPromotions and var done
            ? Amount.Gems((done + 1) * GemsPerPromotion)
            : null;

    /// <summary>
    /// The two percentages are added, not compounded, and the division drops fractions: 50 with a
    /// shared 20 and two promotions is 50 * 140 / 100 = 70.
    /// </summary>
    private Amount[] RewardFor(Character idol, int index) => Array.ConvertAll(
        Amount.Parse(Tables["srv_Worship"][index].Text("reward")),
        amount => amount with { Count = amount.Count * (100 + SharedBonus + BonusOf(idol)) / 100 });

    [Handles(SessionState.Playing)]
    private void OnInfo(Player player, ReqGetAdoreInfoMessage request) => SendInfo(player);

    [Handles(SessionState.Playing)]
    private void OnWorship(Player player, ReqAddAdoreMessage request)
    {
        List<Character> idols = IdolsOf(player);
        int index = idols.FindIndex(idol => idol.Id == request.playerID);
        if (player.Level < LowestLevel) player.Tell(WorshipText.LevelTooLow, LowestLevel);
        else if (index < 0) player.Tell(WorshipText.NotAmongThree);
        else if (idols[index] == player.Character) player.Tell(WorshipText.NotOneself);
        else if (player.Character.Worships.Today(Calendar) >= PerDay) player.Tell(WorshipText.DoneToday);
        else
        {
            // Must come before Bow, which raises the total: the reward is then reckoned without
            // the player's own worship, even if that one reaches the next step.
            Bag.Give(player, RewardFor(idols[index], index), Reason.Event);
            Bow(player, idols[index]);
            LightDot(player);
            Server.Raise(new Worshipped(player, idols[index]));
        }

        SendInfo(player);
    }

    [Handles(SessionState.Playing)]
    private void OnPromote(Player player, ReqAddAdoreRewardMessage request)
    {
        // An idol can promote nobody but itself.
        if (request.playerID != player.Id || !IdolsOf(player).Contains(player)) player.Tell(WorshipText.NotAmongThree);
        else if (PromotionPrice(player) is not { } price) player.Tell(WorshipText.PromotedFully);
        else if (Bag.TryPay(player, price)) player.Character.Promotions.Add(Calendar);
        SendInfo(player);
    }

    /// <summary>
    /// Checks nothing, so the caller must have made sure that the worshipper has a turn left today.
    /// </summary>
    private void Bow(Character worshipper, Character idol)
    {
        worshipper.Worships.Add(Calendar);
        Total.Add(Calendar);
        idol.Worshippers++;
    }

    private void SendInfo(Player player)
    {
        List<Character> idols = IdolsOf(player);
        var info = new ResAdoreInfoMessage
        {
            type = idols.Contains(player) ? Supreme : Ordinary,
            restNum = (int)(PerDay - player.Character.Worships.Today(Calendar)),
            sumNum = Total.Today(Calendar),
            sumNumMax = LastStep,
            sumNumEffect = SharedBonus,
        };
        // Runs at most once. Beyond the last step it doesn't run, and sumNumMax stays at LastStep.
        foreach (TableRow next in Tables["srv_WorshipStep"].Where(step => step.Int("count") > info.sumNum).Take(1))
        {
            info.sumNumMax = next.Int("count");
            info.sumNumNextEffect = next.Int("bonus");
        }

        // Places are sent from 1, while RewardFor counts from 0.
        info.adorePlayerInfo.AddRange(idols.Select((idol, index) => new AdorePlayerInfo
        {
            index = index + 1,
            num = idol.Worshippers,
            awards = Amount.Join(RewardFor(idol, index)),
            cost = PromotionPrice(idol)?.ToString() ?? NoPromotion,
            effect = BonusOf(idol),
            playerSnap = Roster.Snap(idol, player),
        }));
        player.Send(info);
    }

    private void LightDot(Character character) =>
        character.SetRedPoint(Flag, character.Level >= LowestLevel && character.Worships.Today(Calendar) < PerDay);

    /// <summary>One of the bots comes, and chooses by the reward as anybody would.</summary>
    private void LetBotWorship()
    {
        // Set again first, so that the early return below doesn't end the visits.
        Server.After(BotsComeEvery, LetBotWorship);
        if (Server.Players.FirstOrDefault() is not { } host
            || Roster.Bots.FirstOrDefault(bot => bot.Worships.Today(Calendar) < PerDay) is not { } bot)
        {
            return;
        }

        // MaxBy keeps the first of equals, so the shuffle decides between idols with the same
        // bonus. Without any idol it yields null and nobody bows.
        if (IdolsOf(host).Where(idol => idol != bot).OrderBy(_ => Dice.Next()).MaxBy(BonusOf) is { } chosen)
            Bow(bot, chosen);
    }

    [On]
    private void OnStarted(Started _) => Server.After(BotsComeEvery, LetBotWorship);

    [On]
    private void OnEntering(Entering entering) => LightDot(entering.Player);

    [On]
    private void OnLevelGained(LevelGained gained) => LightDot(gained.Character);

    /// <summary>
    /// The day's counts start anew, so players already online need their dot lit again.
    /// </summary>
    [On]
    private void OnDayBegan(DayBegan _)
    {
        foreach (Player player in Server.Players) LightDot(player);
    }

    private sealed class WorshipBook
    {
        public DailyCount Total { get; init; } = new();
    }
}
