using System.Collections.Concurrent;
using System.Xml.Linq;

namespace Kel.LocalServer;

/// <summary>What a starting client asks for over HTTP: its configuration, the gate list, packages, and where it is.</summary>
public sealed class DocumentsFeature : Feature
{
    private const string ConfigurationPrefix = "/game/GameConfig_";
    private const string GatesPath = "/gates.txt";
    private const string PackagesPrefix = "/packages/";
    private const string DownloadPath = "/download";

    private readonly ConcurrentDictionary<ConfigField, string> _chosen = [];
    private volatile WebHealth _health;

    /// <summary>What an operator can change in the configuration.</summary>
    public enum ConfigField { AppVersion, DllVersion, UpdateAssetNames, UpdateOff, HideSensitiveUI, CloseUI }

    public enum WebHealth
    {
        Up,
        Down,

        /// <summary>Packages lose their second half.</summary>
        CutShort,
    }

    /// <summary>Raised, on a pool thread, with the path of each file that is handed out.</summary>
    public event Action<string>? FileServed;

    /// <summary>Clients show nothing that is paid for.</summary>
    internal bool HidesSensitiveUI => Chosen(ConfigField.HideSensitiveUI, "false") == "true";

    public override void Start()
    {
        Serve(ConfigurationPrefix, Configuration);
        Serve(PackagesPrefix, PackageOrFile);

        // Listed gates all use one fixed port; ours is a free one, which only the configuration can name.
        Serve(GatesPath, static _ => WebReply.Text(""));
        Serve("/location/ip", static _ => WebReply.Text("""{"content":{"address_detail":{"province":"本机"}}}""", "application/json"));
        Serve(DownloadPath, static _ => WebReply.Text("请向这台服务器的主人索取新版本的客户端。"));
    }

    [ConsoleCommand("config", "sets AppVersion, DllVersion, UpdateAssetNames, UpdateOff, HideSensitiveUI or CloseUI; no value resets it")]
    private void Choose(ConfigField field, string value = "")
    {
        if (value == "") _chosen.TryRemove(field, out _);
        else _chosen[field] = value;
    }

    [ConsoleCommand("web", "Up, Down or CutShort: how documents and packages are served")]
    private void SetHealth(WebHealth health) => _health = health;

    private void Serve(string prefix, Func<WebQuery, WebReply?> answer) =>
        Server.Web.Map(prefix, query => _health == WebHealth.Down ? null : answer(query));

    private WebReply? Configuration(WebQuery query)
    {
        if (query.Rest.Split('/') is not [var folder, _, var file] || !file.StartsWith("gameconfigure", StringComparison.Ordinal))
            return null;

        // Any application may play here, unless the operator asks for a certain one.
        string appVersion = _chosen.GetValueOrDefault(ConfigField.AppVersion, folder.Split('_')[0]);
        byte[] manifest = File.ReadAllBytes(Path.Combine(Server.Options.PackageRoot, PackageFolder.Platform, PackageFolder.Platform));
        string root = $"http://{query.Host}:{Server.Web.Port}";
        string refreshed = Chosen(ConfigField.UpdateAssetNames, "");
        var document = new XElement("Root",
            new XElement("GateServer",
                new XAttribute("GateURL", root + GatesPath),
                new XElement("GateInfo", new XAttribute("IP", query.Host), new XAttribute("Port", Server.GameEndPoint.Port))),
            new XElement("GameShowInfo",
                new XAttribute("UpdateOff", Chosen(ConfigField.UpdateOff, "false")),
                new XAttribute("HideSensitiveUI", Chosen(ConfigField.HideSensitiveUI, "false")),
                Split(Chosen(ConfigField.CloseUI, "")).Select(id => new XElement("CloseUI", id))),
            new XElement(
                "Resource", new XAttribute("Url", root + PackagesPrefix.TrimEnd('/')), new XAttribute("DownApp", root + DownloadPath)),
            new XElement("Version", $"{appVersion}.{ResourceVersion(manifest)}"),
            new XElement("DllVersion", Chosen(ConfigField.DllVersion, "1.0")),
            new XElement("ZoneMinutes", (int)Server.Options.ZoneOffset.TotalMinutes),
            new XElement("ForceUpdateByte", SizeOf(Split(refreshed), PackageManifest.Parse(manifest))),
            new XElement("UpdateAssetNames", refreshed));
        return WebReply.Text(document.ToString(), "text/xml");
    }

    private WebReply? PackageOrFile(WebQuery query)
    {
        if (WebReply.File(Server.Options.PackageRoot, PackageFolder.OnThisPlatform(query.Rest)) is not { } reply) return null;

        FileServed?.Invoke(query.Rest);
        if (_health != WebHealth.CutShort || !query.Rest.EndsWith(PackageFolder.Suffix, StringComparison.Ordinal)) return reply;

        using Stream whole = reply.Body;
        var half = new byte[whole.Length / 2];
        whole.ReadExactly(half);
        return reply with { Body = new MemoryStream(half) };
    }

    private string Chosen(ConfigField field, string otherwise) => _chosen.GetValueOrDefault(field, otherwise);

    private static string[] Split(string list) => list.Split(',', StringSplitOptions.RemoveEmptyEntries);

    // Clients keep the manifest of a version and never ask for it again, so the number must change with the content.
    private static int ResourceVersion(byte[] manifest) => (int)(PackageHash.Of(manifest).Value % 100_000);

    // In whole kilobytes, as the player is shown every decimal.
    private static long SizeOf(string[] names, PackageManifest manifest) =>
        Math.Min(names.Sum(name => manifest.Find(PackageFolder.FileName(name))?.Size ?? 0) + 1023, int.MaxValue) / 1024 * 1024;
}
