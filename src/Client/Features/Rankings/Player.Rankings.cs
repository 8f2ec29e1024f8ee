namespace Kel;

public sealed partial class Player
{
    /// <summary>The player's place in each type of ranking.</summary>
    public readonly Dictionary<int, int> mainPlayerRankDic = [];

    public int GetMainPlayerRankByType(int type) => mainPlayerRankDic.GetValueOrDefault(type);
}
