using System.Globalization;
using com.proto;

namespace Kel;

/// <summary>One entry of the server list.</summary>
public sealed record LoginServerInfo
{
    public const int InMaintenance = -1;
    public const int Full = 3;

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
    public bool IsRecommended { get; init; }

    /// <summary>Of the account's best role there; 0 without one.</summary>
    public int RoleJob { get; init; }

    public int RoleLevel { get; init; }

    public bool HasRole => RoleJob != 0;

    /// <summary>A full server still admits those who have a role there.</summary>
    public bool Admits => State != InMaintenance && (State != Full || HasRole);

    public DateTime? MaintenanceEnd =>
        DateTime.TryParseExact(MaintainTime, "yyyy-M-d-H-m", CultureInfo.InvariantCulture, default, out DateTime end)
            ? end
            : null;

    /// <summary>This entry with the server's news; what it knows of the account stays.</summary>
    public LoginServerInfo With(ServerInfo news) => this with
    {
        ZoneId = news.zoneid,
        ZoneName = news.zonename,
        Name = news.name,
        Id = news.id,
        BeId = news.beId,
        State = news.state,
        OpenTime = news.openTime,
        MaintainTime = news.maintainTime,
        NewState = news.newstate,
    };
}
