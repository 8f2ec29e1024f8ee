namespace Kel;

/// <summary>The bosses of one kind, as the calendar's own list of them names them.</summary>
public sealed class BossInfo(int type, int typeName)
{
    public readonly int bossType = type;
    public readonly int bossTypeName = typeName;

    /// <summary>By model id.</summary>
    public readonly Dictionary<int, com.proto.BossInfo> BossItemCache = [];
}
