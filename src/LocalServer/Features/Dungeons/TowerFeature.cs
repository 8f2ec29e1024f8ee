using com.proto;

namespace Kel.LocalServer;

/// <summary>How far one party has got in the tower.</summary>
/// <param name="Party">Character ids, in order.</param>
public sealed record Climb(long[] Party, int Floors, long Score);

/// <summary>The best climb of each party, the highest first.</summary>
public sealed class TowerBoards
{
    public int Day { get; set; }

    public List<Climb> Today { get; init; } = [];

    public List<Climb> Ever { get; init; } = [];
}

public sealed partial class Player
{
    /// <summary>Of the two rankings it has last asked for that of the day.</summary>
    internal bool ReadsDailyClimbs { get; set; }
}

/// <summary>The rankings of the lock-demon tower.</summary>
public sealed class TowerFeature : Feature
{
    public const int PointsPerFloor = 100;

    private const int Daily = 1;
    private const int RowsShown = 20;
    private const int BotsADay = 5;

    /// <summary>Clients show a thousandth of the scores of a ranking.</summary>
    private const int Thousandths = 1000;

    private TowerBoards Boards
    {
        get
        {
            var boards = Server.State<TowerBoards>();
            if (boards.Day == Calendar.Today) return boards;

            boards.Day = Calendar.Today;
            boards.Today.Clear();
            SendBotsUp();
            return boards;
        }
    }

    public void Record(IEnumerable<Character> party, int floors, long score)
    {
        var climb = new Climb([.. party.Select(character => character.Id).Order()], floors, score);
        foreach (List<Climb> board in new[] { Boards.Today, Boards.Ever })
        {
            if (board.Exists(other => other.Party.SequenceEqual(climb.Party) && other.Score >= score)) continue;

            board.RemoveAll(other => other.Party.SequenceEqual(climb.Party));
            board.Insert(board.Count(other => other.Score >= score), climb);
            DropForgotten(board);
        }
    }

    /// <summary>Below the rows that are shown, a climb counts only as the best of somebody.</summary>
    private static void DropForgotten(List<Climb> board)
    {
        HashSet<long> placed = [];
        int kept = 0;
        board.RemoveAll(climb =>
        {
            int before = placed.Count;
            placed.UnionWith(climb.Party);
            if (placed.Count == before && kept >= RowsShown) return true;

            kept++;
            return false;
        });
    }

    /// <summary>As a result lists them: a name, a player's rather than a bot's, and the party's floors.</summary>
    internal IEnumerable<string> BestOfToday() => Boards.Today.Take(DungeonFeature.Fastest).Select(climb =>
        $"{climb.Party.Select(Roster.Find).OfType<Character>().MinBy(member => member.IsBot)?.Name},{Server.Text(DungeonText.Floors, climb.Floors)}");

    private static PlayerData Describe(Character character, Character reader) =>
        new()
        {
            playerId = character.Id,
            servId = character.ServerFor(reader),
            name = character.Name,
            level = character.Level,
            job = character.Job,
            sex = character.Sex,
        };

    // Each gets as far as the monsters are not above its level.
    private void SendBotsUp()
    {
        if (Server.Get<DungeonFeature>().All.FirstOrDefault(dungeon => dungeon.Kind == DungeonKind.Tower) is not { } tower) return;

        foreach (Character bot in Roster.Bots.Where(bot => bot.Level >= tower.Level).OrderBy(_ => Dice.Next()).Take(BotsADay).ToArray())
        {
            int floors = tower.Stages.Count(floor => floor.Waves[0].Level <= bot.Level);
            if (floors > 0) Record([bot], floors, floors * PointsPerFloor + Dice.Next(PointsPerFloor / 2));
        }
    }

    [On]
    private void OnDeleting(Deleting deleting)
    {
        Boards.Today.RemoveAll(climb => climb.Party.Contains(deleting.Character.Id));
        Boards.Ever.RemoveAll(climb => climb.Party.Contains(deleting.Character.Id));
    }

    [Handles(SessionState.Playing)]
    private void OnRanking(Player player, ReqsLDTRankInfoMessage request)
    {
        player.ReadsDailyClimbs = request.RankType == Daily;
        SendRanking(player, request.RankType);
    }

    // An open window would go on showing yesterday's as today's.
    [On]
    private void OnDayBegan(DayBegan _)
    {
        foreach (Player player in Server.Players.Where(player => player.ReadsDailyClimbs)) SendRanking(player, Daily);
    }

    private void SendRanking(Player player, int type)
    {
        List<Climb> board = type == Daily ? Boards.Today : Boards.Ever;
        int own = board.FindIndex(climb => climb.Party.Contains(player.Id));
        var ranking = new ResLDTRankInfoMessage { RankType = type, myRank = own + 1 };
        if (own >= 0)
        {
            ranking.layer = board[own].Floors;
            ranking.score = board[own].Score * Thousandths;
        }

        foreach ((int index, Climb climb) in board.Take(RowsShown).Index())
        {
            var row = new RankData { rank = index + 1, layer = climb.Floors, score = climb.Score * Thousandths };
            row.players.AddRange(climb.Party.Select(Roster.Find).OfType<Character>().Select(member => Describe(member, player)));
            ranking.RankInfos.Add(row);
        }

        player.Send(ranking);
    }
}
