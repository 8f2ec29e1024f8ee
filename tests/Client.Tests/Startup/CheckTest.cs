using System.Collections.Concurrent;
using Kel.LocalServer;

namespace Kel.Tests;

/// <summary>
/// A start against a server whose packages the test can change. It has no copy of the unchanged ones to hand out.
/// </summary>
public abstract class CheckTest : ClientTest
{
    protected CheckTest()
    {
        Served = new PackageSet(Folder["served"], Assets.Shipped.Packages).WriteManifest();
        Server.Get<DocumentsFeature>().FileServed += path => Fetched.Enqueue(Path.GetFileName(path));
        ClientSettings.ConfigServer = Server.Web.Address;
    }

    protected static WindowCheckData? Check => Stage.FindAll<WindowCheckData>().SingleOrDefault();

    protected ConcurrentQueue<string> Fetched { get; } = [];

    private protected PackageSet Served { get; }

    protected static void AwaitPrompt(string prompt) => RunUntil(() => Check?.Find(prompt).IsShown ?? false);

    protected override ServerOptions AdjustServer(ServerOptions options) => options with { PackageRoot = Served.Root };
}
