/*
 * Sells chance draws, keeps boards of recent wins and pays weekly awards for the number of draws
 * made. A request pays first, then Roll picks the prizes, after which the week's count rises, the
 * bag is filled and TreasureHunted is raised. Two counts live on each character: the lifetime one
 * decides when a grand prize is due, the weekly one which awards are reached. Bots go through Roll
 * alone, on a timer, and so add to the server's board. When the week changes, awards reached but
 * not claimed go out by mail.
 */
using com.proto;

namespace Kel.LocalServer;

public sealed record TreasureHunted(Character Character, int Kind, int Draws) : IDeed
{
    /// <summary>
    /// One event stands for a whole purchase, so Times carries its draws: ten bought at once count
    /// ten towards the goal.
    /// </summary>
    public Deed Deed => new(Character, Goal.TreasureHunt, Kind, Times: Draws);
}

public sealed record HuntWin(string Name, int Item, long Count, long At);

/// <summary>The latest wins in each kind of hunt, oldest first.</summary>
public sealed class HuntWins
{
    private const int Kept = 50;

    public Dictionary<int, List<HuntWin>> ByKind { get; init; } = [];

    /// <summary>
    /// Builds a new list and drops the oldest wins past the limit: 45 kept and 10 added make 55, so
    /// the first 5 go. A list handed out earlier by Of stays as it was.
    /// </summary>
    public void Add(int kind, IEnumerable<HuntWin> wins) => ByKind[kind] = [.. Of(kind).Concat(wins).TakeLast(Kept)];

    /// <summary>
    /// A kind without wins yields an empty list that is not stored, so merely asking leaves
    /// ByKind.Count at 0, which OnStarted tests.
    /// </summary>
    public List<HuntWin> Of(int kind) => ByKind.GetValueOrDefault(kind) ?? [];
}

public sealed class HuntRecord
{
    /// <summary>All that it has ever made, by kind.</summary>
    public IdCounts Draws { get; init; } = [];

    public PerRound<IdCounts> DrawsOfWeek { get; init; } = new();

    public PerRound<IdCounts> AwardsOfWeek { get; init; } = new();

    public HuntWins Wins { get; init; } = new();
}

public sealed partial class Character
{
    public HuntRecord Hunts { get; init; } = new();
}

/// <summary>
/// Draws for keys, with a sure grand prize at the end of each cycle, and the week's awards for drawing.
/// </summary>
public sealed class TreasureHuntFeature : Feature
{
    public const int AwardKind = 3;
    private const int Function = 1626;
    private const int FirstBotDraws = 12;
    private const long BotsPause = 4 * Calendar.Minute;

    private int FirstLevel => Server.OpeningLevel(Function);

    /// <summary>
    /// Fills an empty board with twelve passes of one draw for each kind that bots play. If no bot
    /// has the level, nothing is written, and a later start finds the board empty and tries again.
    /// </summary>
    [On]
    private void OnStarted(Started _)
    {
        if (Server.State<HuntWins>().ByKind.Count == 0)
        {
            for (int draw = 0; draw < FirstBotDraws; draw++) LetBotsDraw();
        }

        Server.After(BotsPause, KeepBotsDrawing);
    }

    [On]
    private void OnEntering(Entering entering) => UpdateDot(entering.Player);

    [On]
    private void OnDayBegan(DayBegan began)
    {
        int lastWeek = Calendar.WeekOf(began.Before);
        if (lastWeek != Calendar.Week)
        {
            foreach (Character character in Roster.All.Where(static character => character.Hunts.Draws.Count > 0))
                SendAwardsOf(lastWeek, character);
        }

        foreach (Player player in Server.Players) UpdateDot(player);
    }

    /// <summary>What was earned in a week and not claimed by its end comes by mail.</summary>
    private void SendAwardsOf(int week, Character character)
    {
        // The query must run once, into an array: the loop below marks these awards as claimed,
        // and a query run again for the mail would find none of them.
        TableRow[] left = [.. Tables["XianshihuodongTemplate"]
            .Where(award => IsReached(character, award, week) && !IsClaimed(character, award, week))];

        // A clock that was days ahead may bring the same week back.
        foreach (TableRow award in left) character.Hunts.AwardsOfWeek.In(week).Raise(award.Int("q_id"));
        Server.Get<MailFeature>().SendUnclaimed(character, [.. left.SelectMany(award => Amount.ParseBound(award.Text("q_reward")))]);
    }

    /// <summary>
    /// What param means hangs on the operation: an option's id for a draw, an award's id for a
    /// claim, a kind for the records.
    /// </summary>
    [Handles(SessionState.Playing)]
    private void OnRequest(Player player, ReqXunbaoMessage request)
    {
        switch ((HuntOperation)request.type)
        {
            case HuntOperation.Kinds:
                SendKinds(player);
                break;
            case HuntOperation.Awards:
                SendAwards(player);
                break;
            case HuntOperation.Draw:
                Draw(player, request.param);
                break;
            case HuntOperation.ClaimAward:
                ClaimAward(player, request.param);
                break;
            case HuntOperation.Records:
                SendRecords(player, request.param);
                break;
            default:
                player.Tell(WelfareReplyText.NoSuchDraw);
                break;
        }
    }

    /// <summary>
    /// Payment comes last because it takes the price: an unknown option, one of fewer than one draw
    /// or too low a level is turned away before anything is spent.
    /// </summary>
    private void Draw(Player player, int optionId)
    {
        if (Tables["XunbaoTemplate"].Find("q_id", optionId) is not { } option || option.Int("q_xunbaoNum") < 1)
        {
            player.Tell(WelfareReplyText.NoSuchDraw);
        }
        else if (player.Level < FirstLevel) player.Tell(WelfareReplyText.Locked, FirstLevel);
        else if (Bag.TryPay(player, Amount.Parse(option.Text("q_consume")))) Draw(player, option);
    }

    private void Draw(Player player, TableRow option)
    {
        HuntRecord record = player.Character.Hunts;
        int kind = option.Int("q_type");
        int draws = option.Int("q_xunbaoNum");
        HuntWin[] wins = Roll(player, kind, draws);
        record.DrawsOfWeek.In(Calendar.Week).Raise(kind, draws);
        record.Wins.Add(kind, wins);
        // The q_integral goods come once per purchase, however many draws it holds, while each win
        // is an amount of its own.
        Bag.Give(
            player,
            [.. wins.Select(win => new Amount(win.Item, win.Count, Bound: true)), .. Amount.Parse(option.Text("q_integral"))],
            Reason.Event,
            Showing.Quiet);
        Server.Raise(new TreasureHunted(player, kind, draws));

        var result = new ResGradeXunbaoJiluDatasMessage { integral = option.Text("q_integral") };
        result.GradeDatas.AddRange(wins.Select(Describe));
        player.Send(result);
        SendRecords(player, kind);
        UpdateDot(player);
    }

    /// <summary>Counts towards the character's grand prize, and writes the wins on the server's board.</summary>
    private HuntWin[] Roll(Character character, int kind, int draws)
    {
        // The first row of the kind sets the cycle for all its options. First throws if there is
        // none, so a caller must take the kind from this table.
        int cycle = Tables["XunbaoTemplate"].First(row => row.Int("q_type") == kind).Int("q_bigawardtime");
        // Draws are numbered on from the lifetime count. With a cycle of 50 and 45 draws made, ten
        // more are numbers 46 to 55, and number 50 chooses among the grand rows alone. Other
        // numbers choose among all rows of the kind, so a grand prize may also come early, without
        // moving the next sure one. A cycle of 0 promises none, and testing for it first avoids a
        // division by zero.
        HuntWin[] wins =
        [
            .. from number in Enumerable.Range(character.Hunts.Draws.Of(kind) + 1, draws)
               let isGrand = cycle > 0 && number % cycle == 0
               let prize = Dice.Weighted(Tables["srv_HuntPrize"].Where(row => row.Int("kind") == kind && (row.Bool("grand") || !isGrand)))
               select new HuntWin(character.Name, prize.Int("item"), prize.Int("count"), Server.Now),
        ];
        // Raised only after the roll, whose numbering starts from the old count.
        character.Hunts.Draws.Raise(kind, draws);
        Server.State<HuntWins>().Add(kind, wins);
        return wins;
    }

    private void KeepBotsDrawing()
    {
        Server.After(BotsPause, KeepBotsDrawing);
        LetBotsDraw();
    }

    // With a player's odds. They gather nothing, so their wins only stand on the board.
    private void LetBotsDraw()
    {
        Character[] hunters = [.. Roster.Bots.Where(bot => bot.Level >= FirstLevel)];
        if (hunters.Length == 0) return;

        foreach (int kind in Kinds.Where(kind => kind != AwardKind)) Roll(Dice.Pick(hunters), kind, draws: 1);
    }

    /// <summary>
    /// An unknown award and one not yet reached get the same answer. A claim is marked before its
    /// goods are given, so a repeated request finds it taken. The client gets the awards afresh in
    /// each case.
    /// </summary>
    private void ClaimAward(Player player, int id)
    {
        if (Tables["XianshihuodongTemplate"].Find("q_id", id) is not { } award || !IsReached(player, award, Calendar.Week))
        {
            player.Tell(WelfareReplyText.NotEarned);
        }
        else if (IsClaimed(player, award, Calendar.Week))
        {
            player.Tell(WelfareReplyText.Taken);
        }
        else
        {
            player.Character.Hunts.AwardsOfWeek.In(Calendar.Week).Raise(id);
            Bag.Give(player, Amount.ParseBound(award.Text("q_reward")), Reason.Event);
            UpdateDot(player);
        }

        SendAwards(player);
    }

    /// <summary>
    /// Draws are compared, not spent: 10 in a week reach an award for 5 and another for 10 alike.
    /// </summary>
    private static bool IsReached(Character character, TableRow award, int week) =>
        character.Hunts.DrawsOfWeek.In(week).Of(award.Int("q_type")) >= award.Int("q_number");

    private static bool IsClaimed(Character character, TableRow award, int week) =>
        character.Hunts.AwardsOfWeek.In(week).Of(award.Int("q_id")) > 0;

    private void UpdateDot(Character character) =>
        character.SetRedPoint(
            (int)WelfareDot.HuntAward,
            Tables["XianshihuodongTemplate"]
                .Any(award => IsReached(character, award, Calendar.Week) && !IsClaimed(character, award, Calendar.Week)));

    private IEnumerable<int> Kinds => Tables["XunbaoTemplate"].Select(row => row.Int("q_type")).Distinct();

    private void SendKinds(Player player)
    {
        var list = new ResXunbaoListMessage();
        list.datas.AddRange(Kinds.Select(kind => new XunbaoDatas { type = kind, countTime = kind == AwardKind ? Calendar.EndOfWeek : 0 }));
        player.Send(list);
    }

    private void SendAwards(Player player)
    {
        var state = new ResXunbaoLingqujiluMessage { type = AwardKind };
        state.jilu.AddRange(Tables["XianshihuodongTemplate"]
            .Where(award => IsClaimed(player, award, Calendar.Week))
            .Select(award => award.Int("q_id")));
        state.xunbaoNum.AddRange(
            Kinds.Select(kind => new XunbaoNum { type = kind, num = player.Character.Hunts.DrawsOfWeek.In(Calendar.Week).Of(kind) }));
        player.Send(state);
    }

    /// <summary>
    /// The last message carries the lifetime draws, not how many remain until the grand prize:
    /// after 120 draws it says 120. A kind without wins gives empty lists.
    /// </summary>
    private void SendRecords(Player player, int kind)
    {
        var records = new ResXunbaoJiluDatasMessage();
        records.myXbjl.AddRange(player.Character.Hunts.Wins.Of(kind).Select(Describe));
        records.otherXbjl.AddRange(Server.State<HuntWins>().Of(kind).Select(Describe));
        player.Send(records);
        player.Send(new ResXunbaoBigRewardNumMessage { type = kind, bigRewardYetNum = player.Character.Hunts.Draws.Of(kind) });
    }

    private static XunbaoJiluData Describe(HuntWin win) =>
        new() { playerName = win.Name, goodsId = win.Item, num = win.Count, time = win.At };
}
