namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class Helper
{
    /// <summary>
    /// The rewards of the groups "key|name,id=count=time=bind,…" that have this key. Of one item the last
    /// mention counts.
    /// </summary>
    /// <param name="isZore">The groups of key 0 count too.</param>
    /// <returns>None at all when a number or a bind flag is unreadable.</returns>
    public List<RewardData> getGoodsByConfigs(int key, string configString, bool isZore = true) =>
        MalformedText.ReadOr([], "reward list", configString, text => ReadRewards(key, text, isZore));

    private static List<RewardData> ReadRewards(int key, string configString, bool isZore)
    {
        IEnumerable<string[]> elements =
            from parts in configString.Split(';', '；').Select(text => text.Split('|'))
            where parts.Length > 1 && int.Parse(parts[0]) is var own && (own == key || (own == 0 && isZore))
            from piece in parts.Skip(1).SelectMany(part => part.Split(':', '：'))
            from element in piece.Split(',', '，').Skip(1)
            select element.Split('=');

        var rewards = new Dictionary<int, RewardData>();
        foreach (string[] fields in elements)
        {
            int id = int.Parse(fields[0]);
            rewards[id] = new RewardData
            {
                rewardModelId = id,
                rewardNum = fields.Length > 1 ? int.Parse(fields[1]) : 1,
                rewardTime = fields.Length > 2 ? int.Parse(fields[2]) : 0,
                rewardBind = fields.Length > 3 && bool.Parse(fields[3]),
            };
        }

        return [.. rewards.Values];
    }

    /// <summary>Empty when a number is unreadable or a key repeated.</summary>
    public Dictionary<int, int> GetAutobuyDrug() => MalformedText.ReadOr(
        [],
        "potion list",
        GlobalConfigTemplateData.GetStr("RecoverGoodID"),
        static text => PackedText.Entries(text, ',', ':').ToDictionary(fields => int.Parse(fields[0]), fields => int.Parse(fields[1])));
}
