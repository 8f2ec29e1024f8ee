using com.proto;

namespace Kel.LocalServer;

/// <summary>
/// The players that the server plays, so that nobody is alone. Each row of <c>srv_Bot</c> starts a character of the roster, which
/// is saved like any other. They live on the first line of their map.
/// </summary>
public sealed class BotFeature : Feature
{
    private const long FirstId = 900_000_000;
    private const long FirstExtraId = FirstId + 10_000;
    private const float HauntSpread = 7;
    private const int ShortestAbsence = 8000;
    private const int LongestAbsence = 25_000;
    private const int QuickestAnswer = 1000;
    private const int SlowestAnswer = 2000;

    private readonly Dictionary<int, MapLine> _homes = [];
    private int _extras;

    /// <summary>The bots of the roster. One whose map nobody has opened yet, or that is out of the door, is on no line.</summary>
    public IEnumerable<Bot> Residents => Roster.Bots.Select(character => character.Role).OfType<Bot>();

    /// <summary>Has a bot answer after a second or two, as a person would. Check then whether the question still stands.</summary>
    public Delayed Ponder(Action answer) => Server.After(Dice.Next(QuickestAnswer, SlowestAnswer), answer);

    /// <summary>Ends whatever a bot was borrowed for: it is whole again and strolls at home. An extra just goes.</summary>
    public void SendHome(Bot bot)
    {
        bot.Line?.Remove(bot);
        Server.Get<BuffFeature>().Cleanse(bot);
        bot.Brain = null;
        bot.Hp = bot.MaxHp;
        bot.Side = 0;
        if (Roster.Find(bot.Id)?.Role == bot && _homes.TryGetValue(bot.Character.MapId, out MapLine? home)) Settle(bot, home);
    }

    /// <summary>Whatever a bot owns, it is as strong as a player of its level is expected to be, or so many times that.</summary>
    public override void AddAttributes(Character character, Sheet sheet)
    {
        if (character.IsBot) Damage.RaiseToExpected(sheet, character.Level, character.Prowess);
    }

    public override void AddToSnap(Character character, PlayerSnap snap)
    {
        if (character.Role is Bot bot && snap.weaponId == 0) snap.weaponId = bot.Weapon;
    }

    /// <summary>One more for a crowd: a numbered double of a resident, which is not in the roster.</summary>
    internal Bot MakeExtra(Vector3 place, Vector3 haunt, float spread)
    {
        PackedTable rows = Tables["srv_Bot"];
        TableRow row = rows[_extras++ % rows.Count];
        Bot bot = Embody(Cast(row, FirstExtraId + _extras, $"{_extras}"), row);
        bot.Position = place;
        bot.Brain = new StrollingBrain(Dice, [haunt], spread, exits: []);
        return bot;
    }

    internal void SendAway(Bot bot)
    {
        MapLine line = bot.Line!;
        Brain? brain = bot.Brain;
        line.Remove(bot);
        Server.After(Dice.Next(ShortestAbsence, LongestAbsence), () =>
        {
            // The bot may have been borrowed meanwhile.
            if (bot.Line is null && bot.Brain == brain) World.Enter(bot, line, Dice.Pick(line.Map.Points).Position);
        });
    }

    [On(Order.First)]
    private void OnStarted(Started _)
    {
        foreach (TableRow row in Tables["srv_Bot"])
        {
            long id = FirstId + row.Int("id");
            if (Roster.Find(id) is null) Roster.Add(Cast(row, id, ""));

            Bot bot = Embody(Roster.Find(id)!, row);
            bot.Character.MapId = row.Int("map");
            SendHome(bot);
        }
    }

    [On]
    private void OnLineOpened(LineOpened opened)
    {
        if (opened.Line is not { Number: 1, Rules: null } line) return;

        _homes[line.Map.Id] = line;
        foreach (Bot bot in Residents.Where(bot => bot is { Line: null, Brain: null } && bot.Character.MapId == line.Map.Id))
        {
            Settle(bot, line);
        }
    }

    [On(Order.Last)]
    private void OnLeftInstance(LeftInstance left)
    {
        if (left.Role is Bot { Line: null } bot) SendHome(bot);
    }

    private void Settle(Bot bot, MapLine line)
    {
        List<Monster> landmarks = [.. line.Entities.OfType<Monster>().Where(monster => monster.IsLandmark)];
        List<Vector3> doors = [.. landmarks.Where(monster => monster.MonsterType == MonsterType.DOOR).Select(door => door.Position)];
        List<Vector3> haunts = [line.Map.Spawn.Position, .. landmarks.Select(monster => monster.Position).Except(doors)];
        bool findsGame = line.Map.IsOpenCountry && line.Entities.OfType<Monster>().Any(monster => HuntingBrain.IsGame(bot, monster));
        bot.Brain = findsGame ? new HuntingBrain(Dice) : new StrollingBrain(Dice, haunts, HauntSpread, doors);
        World.Enter(bot, line, Dice.PointAround(Dice.Pick(haunts), HauntSpread));
    }

    private Bot Embody(Character character, TableRow row) => Attributes.Embody(new Bot(Server, character, row.Int("weapon")));

    private Character Cast(TableRow row, long id, string suffix) => new()
    {
        Id = id,
        IsBot = true,
        Name = row.Text("name") + suffix,
        Job = row.Int("job"),
        Sex = row.Int("sex"),
        Level = row.Int("level"),
        Faction = row.Int("camp"),
        ModelId = row.Int("model"),
        CreatedAt = Server.Now,
    };
}
