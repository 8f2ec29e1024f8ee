using com.proto;

namespace Kel.LocalServer;

/// <summary>Multiplies the experience of kills for a part of every hour, or all that certain dungeons give.</summary>
public sealed class DoubleRewardFeature() : EventPage(EventKind.Double, EventModule.LimitedTime, type: 6)
{
    private const int OfExperience = 1, OfDungeons = 2;

    /// <summary>What the experience of a kill is multiplied by now.</summary>
    public int ExpTimes(Character character) => Events.RunningFor(character, Kind) is { } running
        && RowOf(running) is var row && row.Int("q_type1") == OfExperience && HoursOf(running).IsOpen(Calendar) ? row.Int("q_num") : 1;

    /// <summary>What a dungeon's rewards are multiplied by now.</summary>
    public int TimesOf(Dungeon dungeon) => Events.Running(Kind).Select(RowOf)
        .Where(row => row.Int("q_type1") == OfDungeons && row.Text("q_instanceid").Trim('[', ']').Split(',').Contains($"{dungeon.Id}"))
        .Select(row => row.Int("q_num")).FirstOrDefault(1);

    internal override void Describe(Character character, TimedEvent running, KaifuKHDatas record)
    {
        if (RowOf(running).Int("q_type1") == OfExperience)
        {
            record.svalue2 = running.Dates(HoursOf(running).OpensAt(Calendar), HoursOf(running).ClosesAt(Calendar));
        }
    }

    private static Schedule HoursOf(TimedEvent running) => Schedule.Parse(running.Rules.Text("hours"));

    private TableRow RowOf(TimedEvent running) => Tables["DoubleactiveTemplate"].Find("q_id", running.Key)!.Value;
}
