using System.Text.Json.Serialization;

namespace Kel.LocalServer;

/// <summary>Counts by id that hold for one round of something that comes round again. In another round they read 0.</summary>
public sealed class RoundTally
{
    [JsonInclude]
    private int Round { get; set; }

    [JsonInclude]
    private Dictionary<int, int> Counts { get; init; } = [];

    public int Of(int round, int id) => round == Round ? Counts.GetValueOrDefault(id) : 0;

    public void Add(int round, int id, int count = 1)
    {
        if (round != Round) Counts.Clear();
        (Round, Counts[id]) = (round, Counts.GetValueOrDefault(id) + count);
    }
}
