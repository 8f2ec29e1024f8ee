using com.proto;

namespace Kel.LocalServer;

/// <summary>What a character has counted and claimed in the lists of the welfare window.</summary>
public sealed class WelfareRecord
{
    /// <summary>The first day of the month that <see cref="Signed"/> belongs to.</summary>
    public int Month { get; set; }

    /// <summary>By the day's place in the month: whether it was made up for.</summary>
    public Dictionary<int, bool> Signed { get; init; } = [];

    public int LoginDays { get; set; }

    /// <summary>The day on which it last played.</summary>
    public int Day { get; set; }

    public int OnlineMinutes { get; set; }

    /// <summary>Rows of <c>srv_Welfare</c>. Those of a list that starts afresh are forgotten then.</summary>
    public SortedSet<int> Claimed { get; init; } = [];
}

public sealed partial class Character
{
    public WelfareRecord Welfare { get; init; } = new();
}

public sealed partial class Player
{
    /// <summary>
    /// The lists that its client holds. Only those are sent changes unasked: any other would open its page.
    /// </summary>
    internal HashSet<WelfareKind> WelfareLists { get; } = [];

    /// <summary>Up to when its online time has been counted.</summary>
    internal long OnlineCountedTo { get; set; }

    /// <summary>Up to which power its rewards have been reported.</summary>
    internal long ReportedPower { get; set; }
}

/// <summary>
/// The numbered rewards of the welfare window. A whole list makes the client show its page, so one is
/// only ever sent as an answer.
/// </summary>
public sealed partial class WelfareFeature : Feature
{
    private const int Function = 1802;

    private static readonly (WelfareKind Kind, WelfareDot Dot)[] GoalDots =
    [
        (WelfareKind.LoginDays, WelfareDot.LoginDays), (WelfareKind.OnlineTime, WelfareDot.OnlineTime),
        (WelfareKind.Level, WelfareDot.Level), (WelfareKind.Power, WelfareDot.Power),
    ];

    private Dictionary<WelfareKind, TableRow[]> _rows = [];

    internal int FirstLevel => Server.OpeningLevel(Function);

    public override void Start() =>
        _rows = Tables["srv_Welfare"].GroupBy(row => (WelfareKind)row.Int("kind")).ToDictionary(list => list.Key, list => list.ToArray());

    // Minutes pass and power grows without a happening.
    public override void EverySecond()
    {
        foreach (Player player in Server.Players)
        {
            CountTime(player);
            UpdateDots(player);
            if (player.Character.Power == player.ReportedPower) continue;

            ReportReached(player, WelfareKind.Power, player.ReportedPower);
            player.ReportedPower = player.Character.Power;
        }
    }

    internal bool IsOpenTo(Character character) => character.Level >= FirstLevel;

    /// <summary>Tells a player for whom the window is still locked so.</summary>
    internal bool Admits(Player player)
    {
        if (!IsOpenTo(player)) player.Tell(WelfareReplyText.Locked, FirstLevel);
        return IsOpenTo(player);
    }

    [On]
    private void OnEntering(Entering entering)
    {
        entering.Player.OnlineCountedTo = Server.Now;
        CountTime(entering.Player);
        UpdateDots(entering.Player);
    }

    // The menu goes in no other message: with a list it would lay out the tabs anew.
    [On]
    private static void OnEntered(Entered entered)
    {
        if (!entered.Reconnected) entered.Player.WelfareLists.Clear();

        var menu = new ResIndexRewardMessage();
        menu.menus.AddRange(Enum.GetValues<WelfareKind>().Where(kind => kind != WelfareKind.SignedDays).Select(kind => (int)kind));
        entered.Player.Send(menu);
    }

    [On]
    private void OnLevelGained(LevelGained gained)
    {
        if (gained.Character.Player is not { } player) return;

        UpdateDots(player);
        ReportReached(player, WelfareKind.Level, gained.From);
    }

    [On]
    private void OnDayBegan(DayBegan _)
    {
        foreach (Player player in Server.Players)
        {
            CountTime(player);
            UpdateDots(player);
            SendChanges(player, WelfareKind.LoginDays);
            if (!player.WelfareLists.Contains(WelfareKind.SignedDays)) continue;

            // The days alone open no page, and a new month may have fewer of them.
            SendList(player, WelfareKind.SignIn);
            SendChanges(player, WelfareKind.SignedDays);
        }
    }

    [Handles(SessionState.Playing)]
    private void OnRequest(Player player, ReqIndexRewardMessage request)
    {
        CountTime(player);
        var kind = (WelfareKind)request.type;
        switch (kind, (WelfareAct)request.act)
        {
            case (WelfareKind.Exchange, WelfareAct.List):
                Server.Get<ExchangeFeature>().SendList(player);
                break;
            case (WelfareKind.Exchange, WelfareAct.Exchange):
                Server.Get<ExchangeFeature>().Exchange(player, request.index, request.operateId);
                break;
            case (WelfareKind.SignIn, WelfareAct.List):
                SendSignInPage(player);
                break;
            case (WelfareKind.SignIn, WelfareAct.Sign):
                Sign(player, request.index);
                break;
            case (WelfareKind.SignIn, WelfareAct.MakeUp):
                MakeUp(player, request.index, request.confirm);
                break;
            case (not WelfareKind.SignIn, WelfareAct.List or WelfareAct.AfterClaim) when _rows.ContainsKey(kind):
                SendList(player, kind);
                break;
            case (not WelfareKind.SignIn, WelfareAct.Claim) when _rows.ContainsKey(kind):
                Claim(player, kind, request.index);
                break;
            default:
                player.Tell(WelfareReplyText.NotEarned);
                break;
        }

        UpdateDots(player);
    }

    private void Claim(Player player, WelfareKind kind, int index)
    {
        RewardState state = index >= 0 && index < _rows[kind].Length
            ? StateOf(player, kind, _rows[kind][index])
            : RewardState.Ahead;
        if (state != RewardState.Due)
        {
            player.Tell(state == RewardState.Taken ? WelfareReplyText.Taken : WelfareReplyText.NotEarned);
        }
        else if (Admits(player))
        {
            player.Character.Welfare.Claimed.Add(_rows[kind][index].Int("id"));
            Bag.Give(player, Amount.ParseBound(_rows[kind][index].Text("items")), Reason.Welfare);
            Server.Raise(new WelfareClaimed(player, kind));
        }

        if (kind == WelfareKind.SignedDays) SendList(player, kind, isUpdate: true);
        else if (kind == WelfareKind.LoginDays) SendList(player, kind);
    }

    /// <summary>Brings the month, the day and the minutes up to now.</summary>
    private void CountTime(Player player)
    {
        WelfareRecord record = player.Character.Welfare;
        if (record.Day != Calendar.Today) BeginDay(player);

        // Only whole minutes are kept, so that an idle character isn't saved every second.
        long from = player.Character.IsOnline
            ? Math.Clamp(player.OnlineCountedTo, Calendar.LastMidnight, Server.Now)
            : Server.Now;
        int minutes = (int)((Server.Now - from) / Calendar.Minute);
        int before = record.OnlineMinutes;
        player.OnlineCountedTo = from + minutes * Calendar.Minute;
        record.OnlineMinutes += minutes;
        if (minutes > 0) ReportReached(player, WelfareKind.OnlineTime, before);
    }

    /// <summary>A row that falls due while its page is open gets its button at once.</summary>
    private void ReportReached(Player player, WelfareKind kind, long before)
    {
        if (_rows[kind].Any(row => row.Int("needed") > before && row.Int("needed") <= Progress(player, kind)))
            SendChanges(player, kind);
    }

    private void BeginDay(Character character)
    {
        WelfareRecord record = character.Welfare;
        bool isNewMonth = record.Month != Calendar.Today - PlaceOfToday;
        SendUnclaimed(character, isNewMonth ? [WelfareKind.OnlineTime, WelfareKind.SignedDays] : [WelfareKind.OnlineTime]);

        record.Day = Calendar.Today;
        record.OnlineMinutes = 0;
        Forget(WelfareKind.OnlineTime);

        // The login days come round again once all have been claimed.
        if (_rows[WelfareKind.LoginDays].All(row => record.Claimed.Contains(row.Int("id"))))
        {
            record.LoginDays = 0;
            Forget(WelfareKind.LoginDays);
        }

        record.LoginDays++;
        if (!isNewMonth) return;

        record.Month = Calendar.Today - PlaceOfToday;
        record.Signed.Clear();
        Forget(WelfareKind.SignedDays);

        void Forget(WelfareKind kind) => record.Claimed.ExceptWith(_rows[kind].Select(row => row.Int("id")));
    }

    private void SendUnclaimed(Character character, IEnumerable<WelfareKind> endingLists)
    {
        if (!IsOpenTo(character)) return;

        Server.Get<MailFeature>().SendUnclaimed(
            character,
            [
                .. endingLists.SelectMany(kind => _rows[kind].Where(row => StateOf(character, kind, row) == RewardState.Due))
                    .SelectMany(row => Amount.ParseBound(row.Text("items"))),
            ]);
    }

    private static long Progress(Character character, WelfareKind kind) => kind switch
    {
        WelfareKind.SignedDays => character.Welfare.Signed.Count,
        WelfareKind.LoginDays => character.Welfare.LoginDays,
        WelfareKind.OnlineTime => character.Welfare.OnlineMinutes,
        WelfareKind.Level => character.Level,
        _ => character.Power,
    };

    private static RewardState StateOf(Character character, WelfareKind kind, TableRow row) =>
        character.Welfare.Claimed.Contains(row.Int("id")) ? RewardState.Taken
        : Progress(character, kind) >= row.Int("needed") ? RewardState.Due
        : RewardState.Ahead;
}
