using com.proto;

namespace Kel.LocalServer;

/// <summary>A round has closed since the server last looked: the time to pay for places.</summary>
public sealed record RoundClosed(TimedEvent Event, long Round) : IHappening;

public sealed partial class Player
{
    /// <summary>
    /// The round that each page of its windows has last shown, by the page's kind and, for a race, its group.
    /// </summary>
    internal Dictionary<(EventKind Kind, int Group), long> SeenRounds { get; } = [];
}

/// <summary>Which events run, their buttons and red dots, and the two requests that their windows share.</summary>
public sealed class EventFeature : Feature
{
    private const string LimitedTimeSprite = "fn_clock";

    private static readonly Entrance[] Entrances =
    [
        new(Window: 581, Function: 400, RedFlag: 330, EventKind.LoginGift, EventKind.Fireworks, EventKind.Double),
        new(Window: 580, Function: 312, RedFlag: 331, EventKind.Words, EventKind.Couples),
        new(Window: 905, Function: 263, RedFlag: 332, EventKind.Race),
        new(Window: 576, Function: 318, RedFlag: 333, EventKind.Wish),
        new(Window: 575, Function: 317, RedFlag: 334, EventKind.SnapUp),
    ];

    private readonly HashSet<Character> _changed = [];

    public IReadOnlyList<TimedEvent> All =>
        field ??= [.. Tables["srv_Event"].Select(row => new TimedEvent(row, Calendar))];

    private EventPage[] Pages => field ??= [.. Server.Features.OfType<EventPage>()];

    public IEnumerable<TimedEvent> Running(EventKind kind) => All.Where(timed => timed.Kind == kind && timed.IsOpen);

    /// <summary>The one of that kind which runs now, if the character is far enough on to have its window.</summary>
    public TimedEvent? RunningFor(Character character, EventKind kind) =>
        Admits(character, kind) ? Running(kind).FirstOrDefault() : null;

    public bool Admits(Character character, EventKind kind) => !character.IsBot
        && character.Level >= Server.OpeningLevel(Array.Find(Entrances, way => way.Kinds.Contains(kind))!.Function);

    public override void Tick()
    {
        foreach (Character character in _changed) LightDots(character);
        _changed.Clear();
    }

    /// <summary>
    /// Whether a claim may go on; if not, the player is told. A request does not say which round it means, and one
    /// round follows another at midnight: nobody is to pay for what the open window does not show.
    /// </summary>
    internal bool MayClaim(Player player, EventKind kind, TimedEvent? running, int group = 0)
    {
        if (!Admits(player, kind)) player.Tell(EventText.LevelTooLow);
        else if (running is null || player.SeenRounds.GetValueOrDefault((kind, group), running.Round) != running.Round)
        {
            player.Tell(EventText.Over);
        }
        else return true;

        return false;
    }

    internal void LightDots(Character character)
    {
        foreach (Entrance way in Entrances)
            character.SetRedPoint(way.RedFlag, way.Kinds.Any(kind => HasDue(character, kind)));
    }

    private bool HasDue(Character character, EventKind kind) =>
        RunningFor(character, kind) is { } running && (kind == EventKind.Race
            ? Server.Get<RaceFeature>().HasDue(character)
            : Array.Exists(Pages, page => page.Kind == kind && page.HasDue(character, running)));

    [Handles(SessionState.Playing)]
    private void OnList(Player player, ReqKaifuKHAllMessage request) => SendList(player, request.moduleType);

    [Handles(SessionState.Playing)]
    private void OnClaim(Player player, ReqLingquMessage request)
    {
        if (Array.Find(Pages, page => (int)page.Module == request.moduleType && page.Type == request.type1) is not { } page)
        {
            player.Tell(EventText.Over);
            return;
        }

        TimedEvent? running = Running(page.Kind).FirstOrDefault();
        var answer = new ResLingquMessage { moduleType = request.moduleType, type1 = request.type1, hid = request.hid };
        if (!MayClaim(player, page.Kind, running)) SendList(player, request.moduleType);
        else if (page.Claim(player, running!, answer)) player.Send(answer);

        _changed.Add(player);
    }

    [On]
    private void OnStarted(Started _) => CloseRounds();

    [On(Order.Late)]
    private void OnEntering(Entering entering) => LightDots(entering.Player);

    [On]
    private void OnEntered(Entered entered) => SendIcons(entered.Player);

    [On]
    private void OnDayBegan(DayBegan _)
    {
        CloseRounds();
        foreach (Player player in Server.Players)
        {
            SendIcons(player);
            _changed.Add(player);
        }
    }

    // Whatever makes stronger is a deed.
    [On]
    private void OnDeed(Deed deed) => Review(deed.Character);

    [On]
    private void OnBagChanged(BagChanged changed) => Review(changed.Character);

    private void Review(Character character)
    {
        if (character.Player is not null) _changed.Add(character);
    }

    private void CloseRounds()
    {
        Dictionary<int, long> open = Server.State<EventRounds>().Open;
        foreach (TimedEvent timed in All)
        {
            if (open.Remove(timed.Id, out long round) && (round != timed.Round || !timed.IsOpen))
            {
                Server.Raise(new RoundClosed(timed, round));
            }

            if (timed.IsOpen) open[timed.Id] = timed.Round;
        }
    }

    private void SendList(Player player, int module)
    {
        var list = new ResKaifuKHAllMessage { moduleType = module };
        foreach (EventPage page in Pages.Where(page => (int)page.Module == module).OrderBy(page => page.Type))
        {
            if (RunningFor(player, page.Kind) is not { } running) continue;

            var record = new KaifuKHDatas { type1 = page.Type, type2 = running.Key, value1 = running.ClosesAt, svalue1 = running.Period };
            page.Describe(player, running, record);
            list.infos.Add(record);
            player.SeenRounds[(page.Kind, 0)] = running.Round;
        }

        player.Send(list);
    }

    private void SendIcons(Player player)
    {
        var message = new ResShowIconMessage();
        message.icons.AddRange(
            Entrances.Select(way => new iconData { iconId = way.Window, type = way.Kinds.SelectMany(Running).Any() ? 1 : 0 }));

        // Only the first button takes its face from the server.
        message.icons[0].iconName = Server.Text(EventText.LimitedTime);
        message.icons[0].iconResources = LimitedTimeSprite;
        player.Send(message);
    }

    /// <summary>A button of the main screen, and the events behind it.</summary>
    private sealed record Entrance(int Window, int Function, int RedFlag, params EventKind[] Kinds);

    private sealed class EventRounds
    {
        /// <summary>The round of each event that was open when the server last looked.</summary>
        public Dictionary<int, long> Open { get; init; } = [];
    }
}
