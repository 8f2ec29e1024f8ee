using com.proto;

namespace Kel.LocalServer;

/// <summary>The players that the server plays, so that nobody is alone: they live on the first line of their map, and chat.</summary>
public sealed class BotFeature : Feature
{
    private const long FirstId = 900_000_000;
    private const long FirstExtraId = FirstId + 10_000;
    private const float HauntSpread = 7;
    private const int ShortestAbsence = 8000;
    private const int LongestAbsence = 25_000;
    private const int ShortestSilence = 12_000;
    private const int LongestSilence = 35_000;

    private readonly List<Bot> _residents = [];
    private readonly List<(Bot Bot, MapLine Line, long BackAt)> _away = [];
    private int _extras;
    private int _linesSaid;
    private long _nextTalkAt;

    public override void Start() => _nextTalkAt = Server.Now + ShortestSilence;

    public override void Tick()
    {
        for (int i = _away.Count - 1; i >= 0; i--)
        {
            (Bot bot, MapLine line, long backAt) = _away[i];
            if (Server.Now < backAt) continue;

            _away.RemoveAt(i);
            if (line.Map.TryStand(Server.Random.Pick(line.Map.Points).Position, out Vector3 ground)) bot.Position = ground;
            line.Add(bot);
        }

        if (Server.Now >= _nextTalkAt) Talk();
    }

    internal void Populate(MapLine line)
    {
        List<Monster> landmarks = [.. line.Entities.OfType<Monster>().Where(monster => monster.IsLandmark)];
        List<Vector3> doors = [.. landmarks.Where(monster => monster.MonsterKind == MonsterKind.Door).Select(door => door.Position)];
        List<Vector3> haunts = [line.Map.Spawn.Position, .. landmarks.Select(monster => monster.Position).Except(doors)];
        foreach (TableRow row in Server.Tables["srv_Bot"].Where(row => row.Int("map") == line.Map.Id))
        {
            if (!line.Map.TryStand(Server.Random.PointAround(Server.Random.Pick(haunts), HauntSpread), out Vector3 place)) place = haunts[0];

            var bot = new Bot(Cast(row, FirstId + row.Int("id"), ""), StrengthOf(row), haunts, HauntSpread)
            {
                Position = place,
                Exits = doors,
                Weapon = row.Int("weapon"),
            };
            _residents.Add(bot);
            line.Add(bot);
        }
    }

    /// <summary>One more for a crowd: a numbered double of a resident.</summary>
    internal Bot MakeExtra(Vector3 place, Vector3 haunt, float spread)
    {
        PackedTable rows = Server.Tables["srv_Bot"];
        TableRow row = rows[_extras++ % rows.Count];
        return new Bot(Cast(row, FirstExtraId + _extras, $"{_extras}"), StrengthOf(row), [haunt], spread)
        {
            Position = place,
            Weapon = row.Int("weapon"),
        };
    }

    internal void SendAway(Bot bot)
    {
        _away.Add((bot, bot.Line!, Server.Now + Server.Random.Next(ShortestAbsence, LongestAbsence)));
        bot.Line!.Remove(bot);
    }

    private void Talk()
    {
        _nextTalkAt = Server.Now + Server.Random.Next(ShortestSilence, LongestSilence);
        List<Bot> heard = _residents.FindAll(bot => bot.Line is { Players.Count: > 0 });
        if (heard.Count == 0) return;

        PackedTable lines = Server.Tables["srv_BotTalk"];
        string text = lines[_linesSaid++ % lines.Count].Text("text");
        Server.Get<RoleFeature>().SendToAll(ChatFeature.Line(Server.Random.Pick(heard), Protos_ChatType.WORLD, text));
    }

    private RoleStrength StrengthOf(TableRow row) =>
        RoleRules.Strength(Server.Tables, row.Int("level")) ?? throw new InvalidDataException($"{row.Place}: no such level.");

    private static Character Cast(TableRow row, long id, string suffix) => new()
    {
        Id = id,
        Name = row.Text("name") + suffix,
        Job = row.Int("job"),
        Sex = row.Int("sex"),
        Level = row.Int("level"),
        Faction = row.Int("camp"),
        ModelId = row.Int("model"),
    };
}
