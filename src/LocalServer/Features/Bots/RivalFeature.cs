namespace Kel.LocalServer;

public sealed partial class Character
{
    /// <summary>Of a bot: how many times as strong it is as a player of its level is expected to be.</summary>
    public double Prowess { get; set; } = 1;
}

/// <summary>
/// A few bots keep up with the best player, by the pace of their row in <c>srv_Bot</c>, so that whoever has finished the story still
/// has neighbours in the rankings and somebody to beat on the ladder. The others stay company for newcomers.
/// </summary>
public sealed class RivalFeature : Feature
{
    /// <summary>How much a rival is slower in levels than in power.</summary>
    private const int SlownessInLevels = 3;

    private const int LongestAway = 30;

    // The places and prizes of the day before are settled by then.
    [On(Order.Last)]
    private void OnDayBegan(DayBegan began)
    {
        Character[] people = [.. Roster.All.Where(static character => !character.IsBot)];
        if (people.Length == 0) return;

        int bestLevel = people.Max(static character => character.Level);
        long bestPower = people.Max(static character => character.Power);

        // The weakest first, so that nobody falls by more than a place a day on the ladder.
        foreach (TableRow row in Tables["srv_Bot"].Where(row => row.Int("pace") > 0).OrderBy(row => row.Int("pace")))
        {
            if (Roster.Named(row.Text("name")) is not { IsBot: true } rival) continue;

            double pace = row.Int("pace") / 100.0;
            int level = (int)(bestLevel * (1 - (1 - pace) / SlownessInLevels));
            for (int day = 0; day < Math.Clamp(began.Day - began.Before, 1, LongestAway); day++) Practise(rival, level, bestPower * pace);
            Server.Get<BotGrowthFeature>().Gather(rival);

            // Before anybody has outgrown it, it has nothing to win back.
            if (rival.Power < bestPower) Server.Get<LadderFeature>().Overtake(rival);
        }
    }

    /// <summary>Each day closes half of the gap. Nobody gets weaker.</summary>
    private void Practise(Character rival, int level, double power)
    {
        double goal = Math.Max(rival.Power, (rival.Power + power) / 2);
        if (rival.Level < level) Server.Get<LevelFeature>().SetLevel(rival, (rival.Level + level + 1) / 2);

        // A new level makes stronger by itself.
        rival.Prowess = Math.Max(1, rival.Prowess * goal / rival.Power);
        Attributes.Recalculate(rival);
    }
}
