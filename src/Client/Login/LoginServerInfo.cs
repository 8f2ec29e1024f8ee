namespace Kel;

/// <summary>One entry of the server list.</summary>
public sealed partial class LoginServerInfo
{
    public uint ZoneId { get; init; }
    public string ZoneName { get; init; } = "";
    public string Name { get; init; } = "";
    public uint Id { get; init; }
    public uint BeId { get; init; }
    public int State { get; init; }
    public string Content { get; init; } = "";
    public string OwnName { get; init; } = "";
    public int Power { get; init; }
    public string OpenTime { get; init; } = "";
    public string MaintainTime { get; init; } = "";
    public bool NewState { get; init; }
}
