/*
 * Loads the dungeons at start, decides who may go in, opens the instance and hands later client
 * messages to the run inside it. Players arrive by window, with a team, through an NPC or by
 * console command, and all these ways end in Enter. Enter checks the whole party before it changes
 * anything, then chooses a DungeonRun, opens a line with it as the rules, and books cost and entry
 * player by player. From then on the run is found again through the Rules of the player's line.
 */
using com.proto;

namespace Kel.LocalServer;

/// <summary>
/// The way into a dungeon, and what the client says from inside. What goes on there is a <see cref="DungeonRun"/>.
/// </summary>
public sealed partial class DungeonFeature : Feature
{
    private const int EntranceFunction = 1520;
    private const int EntranceMenu = 17;
    /// <summary>
    /// Treated the same as WithOtherTeam; the size of the party is judged by the dungeon's own
    /// limits in Misfit.
    /// </summary>
    private const int WithTeamOfFive = 2;
    private const int WithOtherTeam = 3;
    private const float PartySpread = 3;

    /// <summary>
    /// Filled by Start in id order, which the choice of the tower and the order of an entrance's
    /// difficulties rely on.
    /// </summary>
    private readonly OrderedDictionary<int, Dungeon> _dungeons = [];

    public IEnumerable<Dungeon> All => _dungeons.Values;

    public override void Start()
    {
        // Sorted before grouping, because a lookup keeps the order within each group: every
        // dungeon receives its waves by id. One without waves receives an empty sequence.
        ILookup<int, TableRow> waves = Tables["srv_DungeonWave"].OrderBy(wave => wave.Int("id")).ToLookup(wave => wave.Int("dungeon"));
        foreach (TableRow row in Tables["srv_Dungeon"].OrderBy(row => row.Int("id")))
        {
            int id = row.Int("id");
            // Every dungeon also needs its row in InstanceTemplate, or the start fails here.
            _dungeons[id] = new Dungeon(row, Tables["InstanceTemplate"].Find("q_id", id)!.Value, waves[id]);
        }
    }

    public Dungeon? Find(int id) => _dungeons.GetValueOrDefault(id);

    /// <summary>Why the role cannot go in now, as a text without values; null when it can. A bot always can.</summary>
    public Enum? Refusal(Role role, int dungeonId)
    {
        if (Find(dungeonId) is not { } dungeon) return DungeonText.Unknown;
        if (role is not Player player) return null;

        // From the result of one run the next may begin.
        if (player.Line?.Rules is not (null or DungeonRun { IsOver: true })) return DungeonText.Busy;
        if (Hindrance(player, dungeon) is { } hindrance) return hindrance;
        // CostFor comes out empty for a player without a ticket whom the main line sends here, so
        // the ticket is not held against him.
        if (!Bag.CanPay(player, CostFor(player, dungeon))) return DungeonText.LacksTicket;

        return Server.Get<TravelFeature>().Hindrance(player);
    }

    /// <summary>
    /// Takes all of the party in, each for its own entry, or nobody: then it tells them why, and returns null.
    /// </summary>
    /// <param name="run">A new one, for a kind with rules of its own.</param>
    public DungeonRun? Enter(int dungeonId, IReadOnlyList<Role> party, DungeonRun? run = null)
    {
        if (Refusal(dungeonId, party) is { } refusal) return Refuse(refusal);

        // The indexer cannot miss, since Refusal has already turned away an unknown id.
        Dungeon dungeon = _dungeons[dungeonId];
        run ??= RunOf(dungeon);
        run.Prepare(dungeon, party);
        // Nothing has been paid or used yet, so a line that does not open costs the party nothing.
        if (World.OpenInstance(dungeon.Map, run) is not { } line) return Refuse(DungeonText.Unknown);

        foreach (Role role in party)
        {
            // Worked out once, before paying, because CostFor depends on what is in the bag. Paid
            // must hold exactly what was taken, as OnLeft gives it back when the line closes
            // early. Bots pay nothing and use no entry.
            Amount[] cost = CostFor(role, dungeon);
            if (role is Player && Bag.TryPay(role, cost))
            {
                UseEntry(role, dungeon);
                run.Paid[role.Id] = cost;
            }

            World.Enter(role, line, party.Count == 1 ? null : Dice.PointAround(line.Map.Spawn.Position, PartySpread));
        }

        return run;

        DungeonRun? Refuse(Enum text)
        {
            foreach (Role role in party) role.Tell(text);
            return null;
        }
    }

    /// <summary>
    /// A class registered for the kind goes before the counter, and a dungeon with neither gets the
    /// plain run. Registered classes need a parameterless constructor.
    /// </summary>
    private static DungeonRun RunOf(Dungeon dungeon) => dungeon switch
    {
        { Kind: var kind } when RunsDungeonAttribute.Classes.TryGetValue(kind, out Type? run) => (DungeonRun)Activator.CreateInstance(run)!,
        { Counter: DungeonCounter.Exp } => new ExpRun(),
        { Counter: DungeonCounter.Money } => new MoneyRun(),
        { Counter: DungeonCounter.Kills } => new SiegeRun(),
        _ => new DungeonRun(),
    };

    /// <summary>
    /// The run made here only answers Objection and is then dropped, so Objection must not count on
    /// Prepare or on an open line.
    /// </summary>
    private static Enum? Misfit(Dungeon dungeon, IReadOnlyList<Character> party) =>
        party.Count > dungeon.MostRoles ? DungeonText.TooMany
            : party.Count < dungeon.FewestRoles ? DungeonText.TooFew
            : RunOf(dungeon).Objection(party);

    /// <summary>
    /// The first member with an objection decides the text for everybody. After that a dungeon
    /// without stages counts as unknown, and a party without a single player as too few.
    /// </summary>
    private Enum? Refusal(int dungeonId, IReadOnlyList<Role> party) =>
        party.Select(role => Refusal(role, dungeonId)).FirstOrDefault(refusal => refusal is not null)
        ?? (Find(dungeonId) is not { Stages.Count: > 0 } dungeon ? DungeonText.Unknown
            : party.OfType<Player>().Any() ? Misfit(dungeon, [.. party]) : DungeonText.TooFew);

    /// <summary>What stands against entering and sweeping alike.</summary>
    private DungeonText? Hindrance(Character character, Dungeon dungeon) =>
        character.Level < dungeon.Level ? DungeonText.LevelTooLow
        : !IsUnlocked(character, dungeon) ? DungeonText.Locked
        : EntriesLeft(character, dungeon) < 1 ? DungeonText.NoEntries
        : character.Dungeons.GetValueOrDefault(dungeon.Id)?.RestsUntil > Server.Now ? DungeonText.Resting
        : null;

    /// <summary>
    /// Comes first so that a chest run can claim the touch, and marks it as answered for the
    /// handlers after it.
    /// </summary>
    [On(Order.First)]
    private static void OnTouched(Touched touched)
    {
        if (touched.Player.Line?.Rules is ChestRun run && run.TryTouch(touched.Player, touched.Target)) touched.IsAnswered = true;
    }

    [On]
    private static void OnItemsGained(ItemsGained gained) => NoteGain(gained.Character, gained.Amount, gained.Reason);

    [On]
    private static void OnExpGained(ExpGained gained) => NoteGain(gained.Character, Amount.Exp(gained.Amount), gained.Reason);

    // What the dungeon itself pays is on the list already.
    private static void NoteGain(Character character, Amount gain, Reason reason)
    {
        // The "or" belongs to the pattern, so for a kill and a pickup alike the player must be
        // inside a run.
        if (reason is Reason.Kill or Reason.Pickup && character.Player is { Line.Rules: DungeonRun run } player) run.NoteGain(player, gain);
    }

    [Handles(SessionState.InWorld)]
    private void OnEnter(Player player, ReqEnterInstanceMessage request)
    {
        // Dungeons of list 0 cannot be entered by this message. Any fight type other than the two
        // for teams goes in alone.
        if (Find(request.modelID) is not { List: not Unlisted } dungeon) player.Tell(DungeonText.Unknown);
        else if (request.fightType is WithTeamOfFive or WithOtherTeam) EnterWithTeam(player, dungeon);
        else Enter(dungeon.Id, [player]);
    }

    /// <summary>
    /// The leader must have a team. Each role is checked alone and then the team as a whole; Enter
    /// checks again, which catches what changed while the members were being asked.
    /// </summary>
    private void EnterWithTeam(Player leader, Dungeon dungeon) => Server.Get<TeamFeature>().AskReady(
        leader,
        dungeon.Id,
        role => Refusal(role, dungeon.Id) ?? Misfit(dungeon, role.Character.Team!.Members),
        party => Enter(dungeon.Id, party));

    [Handles(SessionState.InWorld)]
    private static void OnNextStage(Player player, ReqNextStageMessage request)
    {
        // The id must be that of the present line, so a late message about an earlier instance
        // does not move this one on.
        if (player.Line is { Rules: DungeonRun run } line && line.Id == request.id) run.GoOn();
    }

    [Handles(SessionState.InWorld)]
    private static void OnInspire(Player player, ReqInstanceInspireMessage request)
    {
        if (player.Line!.Rules is ExpRun { IsOver: false } run) run.Inspire(player, request.costType);
        else player.Tell(DungeonText.NoInspiringHere);
    }

    [Handles(SessionState.InWorld)]
    private static void OnPicture(Player player, ReqChooseXianYuanCardMessage request) =>
        (player.Line!.Rules as DungeonRun)?.OnPictureChosen(player, request.iconId);

    public override void AddBoosts(Role role, Sheet sheet)
    {
        // Read from the run the role stands in, so a sheet worked out elsewhere has no such bonus.
        if (role.Line?.Rules is ExpRun run) sheet.Add(Stat.ExpRate, run.InspirationOf(role));
    }

    /// <summary>The row's value is a group of dungeons, whose difficulties are offered.</summary>
    [NpcFunction(EntranceFunction)]
    private bool OnEntrance(NpcCall call)
    {
        Player player = call.Player;
        // Ids that differ only in the last digit form a group: value 152 takes 1520 to 1529. The
        // lowest id is offered as normal, the others as hard. At least one must exist, for
        // group[0] is read next.
        Dungeon[] group = [.. All.Where(dungeon => dungeon.Id / 10 == call.Value)];
        // Turned away only if every difficulty refuses, with the reason of the first. Otherwise
        // the refused ones are shown gray, and Enter still checks the one chosen.
        if (Refusal(player, group[0].Id) is { } refusal
            && Array.TrueForAll(group, dungeon => Refusal(player, dungeon.Id) is not null))
            return player.Refuse(refusal);

        NpcChoice[] choices = [.. group.Select(dungeon => new NpcChoice(
            new MenuChoice
            {
                modelID = dungeon.Id,
                labelID = (int)(dungeon == group[0] ? DungeonText.Normal : DungeonText.Hard),
                gray = Refusal(player, dungeon.Id) is not null,
            },
            () => Enter(dungeon.Id, [player])))];
        NpcFeature.Await(player, call.Npc, choices);
        var menu = new ResMenuChoicesMessage { type = EntranceMenu, contentID = group[0].Id };
        menu.menuChoices.AddRange(choices.Select(choice => choice.Row));
        player.Send(menu);
        return true;
    }

    [ConsoleCommand("dungeon", "takes a player into a dungeon, with so many bots")]
    private void EnterByHand(Player player, int id, int bots = 0)
    {
        // Takes only bots whose line has no rules, and fewer than asked for when there are not
        // enough.
        Role[] party = [player, .. Server.Get<BotFeature>().Residents.Where(bot => bot.Line?.Rules is null).Take(bots)];
        if (Refusal(id, party) is { } refusal) throw new ConsoleException($"{refusal}");

        Enter(id, party);
        foreach (Bot bot in party.OfType<Bot>()) bot.Brain = new BattleBrain(PlayerView.Radius);
    }

    [ConsoleCommand("wave", "lets a player strike down the monsters that stand in its dungeon")]
    private void SlayByHand(Player player)
    {
        if (player.Line?.Rules is not DungeonRun run) throw new ConsoleException($"{player} is in no dungeon.");

        // Loops over a copy, since a death may change Standing, and a list that changes while it
        // is enumerated throws.
        foreach (Monster monster in run.Standing.ToArray()) Combat.Hurt(player, monster, monster.Hp);
    }
}
