/*
 * Takes the client from a configuration address to a gate connection. LoadGameConfigure downloads
 * the document, falls back to the last stored one if the new one is unusable, applies its versions
 * and starts LoadGateServerList. That routine resolves the listed hosts and calls
 * CreateGateConnect, where ChooseGate picks the address. GateServerList is shared by these steps
 * and may be refilled from the configuration whenever it is empty.
 */
using System.Collections;

namespace Kel;

// The remote configuration, the versions that it names, and the way to a gate.
public sealed partial class GameApp
{
    private const string StoredConfiguration = "GameConfigure";
    private const int LongestDocument = 1 << 20;

    public readonly List<GateServerInfo> GateServerList = [];

    private Routine? _loadingGates;
    /// <summary>
    /// Set once a connection is first attempted; until then OnPause does not treat a missing
    /// connection as a lost one.
    /// </summary>
    private bool _hasSoughtGate;

    /// <summary>"a.b.c". Setting it also sets <see cref="AppVersion"/> and the loader's resource version.</summary>
    public static string GameVersion
    {
        get;
        set
        {
            field = value;
            AssetLoader.ResourceVersion = GetVersion(value, appVersion: false);
            // "1.2.3" gives "1.2"; a value without a dot is taken whole.
            AppVersion = value.LastIndexOf('.') is >= 0 and var dot ? value[..dot] : value;
        }
    } = "";

    /// <summary>"a.b".</summary>
    public static string AppVersion { get; private set; } = "";

    /// <summary>The servers want a newer application than this one.</summary>
    public static bool NeedUpdateApp { get; private set; }

    /// <summary>The operator wants VIP levels, purchases and the like out of sight.</summary>
    public static bool HidesSensitiveUI => Instance.Gameconfigure.gameShowInfo.HideSensitiveUI;

    internal string ConfigurationAddress
    {
        get
        {
            // The first match wins, so a release test on a LAN still reads the "_releasetest"
            // document.
            string edition = IsReleaseTest ? "_releasetest"
                : IsLanNetwork ? "_lan"
                : IsForStore ? $"_{AllSDKManager.Instance.CurrChannel.ToLowerInvariant()}"
                : "";
            return $"{ClientSettings.ConfigServer}/game/GameConfig_{AppVersion}_std/android/gameconfigure{edition}.xml";
        }
    }

    /// <summary>Fetches the configuration, and starts on the gate list without waiting for it.</summary>
    public IEnumerator LoadGameConfigure()
    {
        string address = ConfigurationAddress;
        using var request = new WebRequest(Helper.GetNoCacheURL(address), LongestDocument);
        yield return request;

        if (request.Error is not null)
        {
            Log.Fault($"远程获取GameConfigure信息失败,本次构建的连接URL={address},失败原因：{request.Error}");
            yield break;
        }

        Log.Info($"远程获取GameConfigure信息成功，准备连接游戏网关服务器！本次构建的连接URL={address}");
        GameConfigure? document = Usable(MyXML.LoadXml<GameConfigure>(request.Bytes));
        if (document is not null)
        {
            // Stored only after passing Usable, so a bad download can't replace the last good
            // copy.
            Settings.Set(StoredConfiguration, request.Text);
        }
        else if (Settings.Has(StoredConfiguration))
        {
            Log.Fault($"将使用本地缓存的上次正确GameConfigure信息尝试连接游戏网关服务器！本次构建的连接URL={address}");
            // The stored copy passes the same check again, and may also come out null.
            document = Usable(MyXML.LoadData<GameConfigure>(Settings.Get(StoredConfiguration)));
        }

        // Without a usable document the present configuration and version stay, and the gate list
        // is still loaded from them.
        if (document is { Version: { } version })
        {
            Gameconfigure = document;
            Helper.ServerZone = document.ZoneMinutes * TimeSpan.MillisecondsPerMinute;
            // Must run before GameVersion is overwritten below. From 1.2.9 to 1.3.0 compares 10002
            // with 10003 and asks for a new application; from 1.2.3 to 1.2.9 does not.
            NeedUpdateApp = GetVersion(GameVersion, appVersion: true) < GetVersion(version, appVersion: true);
            GameVersion = version;
        }

        // Stops an earlier run, so that two routines don't fill the same list.
        _loadingGates?.Stop();
        _loadingGates = StartRoutine(LoadGateServerList());
    }

    /// <summary>Resolves the gate list and connects. Whatever fails on the way, the configuration's own gates remain.</summary>
    public IEnumerator LoadGateServerList()
    {
        GateServerList.Clear();
        if (IsWebAddress(Gameconfigure.gateServer.GateUrl))
        {
            using var request = new WebRequest(Helper.GetNoCacheURL(Gameconfigure.gateServer.GateUrl!), LongestDocument);
            yield return request;

            if (request.Error is null) Log.Info(request.Text);
            else Log.Error(request.Error);

            // The list ends at the first empty entry: "a; b;;c" gives a and b. Empty text gives no
            // hosts.
            string[] hosts = [.. request.Text.Split(';', StringSplitOptions.TrimEntries).TakeWhile(static host => host != "")];
            string?[]? addresses = null;
            // The lookups run in the background while this routine yields; addresses stays null
            // until they are done.
            Background.Run(() => Array.ConvertAll(hosts, static host => Helper.WWWToIP(host)), lookup => addresses = lookup.Result);
            yield return Wait.Until(() => addresses is not null);

            // Cleared again because a connection attempt during the waits may have filled in the
            // default gates.
            GateServerList.Clear();
            GateServerList.AddRange(addresses!.OfType<string>().Select(static ip => new GateServerInfo(ip, TCP_PORT_GATE_USER)));
        }

        // If no host was resolved, the list is empty here and ChooseGate turns to the
        // configuration's gates. An existing connection is kept.
        CreateGateConnect(forceConnect: false);
    }

    /// <summary>Takes the gates that the configuration itself names.</summary>
    public void SetDefaultGateList()
    {
        GateServerList.Clear();
        foreach (GateInfo gate in Gameconfigure.gateServer.GateInfoList)
        {
            // Parsing as ushort also refuses numbers above 65535; such a gate is logged and left
            // out, and the others still count.
            if (ushort.TryParse(gate.Port, out ushort port)) GateServerList.Add(new GateServerInfo(gate.IP, port));
            else Log.Fault($"The configuration's gate {gate.IP} has no valid port");
        }
    }

    public void CreateGateConnect(bool forceConnect)
    {
        if (!forceConnect && NetManager.IsConnect) return;

        _hasSoughtGate = true;
        (string address, int port) = ChooseGate();
        NetManager.Connect(address, port);
    }

    internal GateServerInfo ChooseGate()
    {
        if (GateServerList.Count == 0) SetDefaultGateList();
        if (UseSettledGate) return new GateServerInfo(ClientSettings.SettledGate, TCP_PORT_GATE_USER);
        // Reached with an empty list only if the configuration gave no valid gate either; the
        // caller then gets an empty address and port 0.
        if (GateServerList is not [var first, ..]) return new GateServerInfo("", 0);
        // On a LAN the listed port gives way to the standard user port, except in a release test.
        return IsLanNetwork && !IsReleaseTest ? first with { ServerPort = TCP_PORT_GATE_USER } : first;
    }

    /// <summary>Of "1.2.3", 10002 for the application or 3 for its resources. What is missing or no number counts as 0.</summary>
    internal static int GetVersion(string version, bool appVersion)
    {
        string[] parts = version.Split('.');
        return appVersion ? Number(0) * 10000 + Number(1) : Number(2);

        int Number(int index) => int.TryParse(parts.ElementAtOrDefault(index), out int number) ? number : 0;
    }

    // Any other kind of address would let a server point the client at files of this machine.
    private static bool IsWebAddress(string? address) =>
        Uri.TryCreate(address, UriKind.Absolute, out Uri? uri) && uri.Scheme is "http" or "https";

    /// <summary>
    /// Returns the document with its version trimmed, or null if it must not be applied.
    /// </summary>
    private static GameConfigure? Usable(GameConfigure? document)
    {
        if (document is null) return null;

        document.Version = document.Version?.Trim();
        bool namesVersion = AssetsCache.IsPlainName(document.Version) && document.Version.Contains('.');
        // An absent asset address is accepted, but one that is given must be http or https. "1.2"
        // passes as a version, and its resource number then counts as 0.
        if (namesVersion && (document.RUrl.Url is null || IsWebAddress(document.RUrl.Url))) return document;

        Log.Fault("The configuration names no usable version, or an asset server that is no web address");
        return null;
    }
}
