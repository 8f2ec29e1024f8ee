using System.Xml.Serialization;

namespace Kel;

/// <summary>The document that the configuration server hands to every starting client.</summary>
[XmlRoot("Root")]
public sealed class GameConfigure
{
    [XmlElement("GateServer")]
    public GateServer gateServer = new();

    [XmlElement("GameShowInfo")]
    public GameShowInfo gameShowInfo = new();

    [XmlElement("Resource")]
    public ResourceUrl RUrl = new();

    /// <summary>"a.b.c": a and b name the application, c its resources.</summary>
    public string? Version;

    /// <summary>The version of the script assembly to load.</summary>
    public string DllVersion = "1.0";

    /// <summary>The size of the pending download, shown to players on mobile data.</summary>
    public int ForceUpdateByte;

    /// <summary>How far ahead of Greenwich the servers' clocks are. Without it they show this device's time.</summary>
    public int? ZoneMinutes;

    /// <summary>Packages, separated by commas, that are fetched from the asset server even if they look unchanged.</summary>
    public string? UpdateAssetNames;
}

public sealed class GateServer
{
    /// <summary>The address of the gate list.</summary>
    [XmlAttribute("GateURL")]
    public string? GateUrl { get; set; }

    /// <summary>The gates to use when the gate list gives none.</summary>
    [XmlElement("GateInfo")]
    public List<GateInfo> GateInfoList { get; set; } = [];
}

public sealed class GateInfo
{
    [XmlAttribute]
    public string IP { get; set; } = "";

    [XmlAttribute]
    public string Port { get; set; } = "";
}

/// <summary>The operator's switches.</summary>
public sealed class GameShowInfo
{
    /// <summary>Ids of windows that may not be opened.</summary>
    [XmlElement]
    public List<int> CloseUI { get; set; } = [];

    /// <summary>Changed packages are fetched when they are first used, not before the login.</summary>
    [XmlAttribute]
    public bool UpdateOff { get; set; }

    [XmlAttribute]
    public bool HideSensitiveUI { get; set; }
}

public sealed class ResourceUrl
{
    /// <summary>The root address of the asset server.</summary>
    [XmlAttribute]
    public string? Url { get; set; }

    /// <summary>The page that offers a newer application.</summary>
    [XmlAttribute("DownApp")]
    public string? DownAppUrl { get; set; }
}

/// <summary>One gate to connect to.</summary>
public readonly record struct GateServerInfo(string ServerIP, int ServerPort);
