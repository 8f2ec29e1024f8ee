/*
 * Follows the script assembly from the server to its store and into the running game, and back out
 * again. The built sample ends in a 64-byte signature, and the tests serve it whole or with one
 * flaw. ScriptLines shows whether its code ran, because the sample logs what it is told, and the
 * package folder shows whether it was stored.
 */
using System.Runtime.CompilerServices;
using System.Security.Cryptography;
using kel.core;

namespace Kel.Tests;

public sealed class ScriptTests : CheckTest
{
    private static readonly byte[] Sample =
        File.ReadAllBytes(Path.Combine(Repository.Root!, "artifacts", "scripts", ScriptRtInit.AssemblyFile));

    private string Stored => Folder[$"packages/{PackageFolder.Platform}/{ScriptRtInit.AssemblyFile}.1.0"];

    private IEnumerable<string> ScriptLines =>
        Logged.Lines.Where(line => line.StartsWith("Script: ", StringComparison.Ordinal));

    [Fact]
    public void A_signed_assembly_is_stored_backs_a_window_hears_broadcasts_and_is_cleared()
    {
        Logged.Allow("(Persistent) is not signed");
        SafeFile.Write(Served.PathOf(ScriptRtInit.AssemblyFile), Sample);
        // A stored copy with a broken signature must be refused and then replaced by the served
        // one, which the comparison with Sample proves.
        SafeFile.Write(Stored, Tampered());
        StartToLogin();

        SingletonManager.onBroadcastScriptSingleton!("OnNotice", "dawn");
        SingletonManager.Clear();

        Assert.Equal(Sample, File.ReadAllBytes(Stored));
        // Repeated lines count once. The last is left out here and checked by its ending, since
        // the rest of it is not fixed.
        Assert.Equal(
            ["started", "UILogin opened with Login", "notice dawn", "notices cleared"],
            ScriptLines.Select(line => line["Script: ".Length..]).Distinct().SkipLast(1));
        Assert.EndsWith("visits cleared", ScriptLines.Last());
    }

    [Theory]
    [InlineData("unsigned")]
    [InlineData("tampered")]
    [InlineData("foreign key")]
    [InlineData("version is a path")]
    public void An_assembly_that_is_not_to_be_trusted_neither_runs_nor_is_stored(string flaw)
    {
        Logged.Allow("HotFix_Project.dll");
        using var foreign = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        SafeFile.Write(Served.PathOf(ScriptRtInit.AssemblyFile), flaw switch
        {
            "unsigned" => Sample[..^64],
            "tampered" => Tampered(),
            "foreign key" => ScriptSignature.Sign(Sample[..^64], foreign),
            _ => Sample,
        });
        // The assembly itself is sound here; only the version, which becomes part of the stored
        // file's name, would lead out of the folder.
        if (flaw == "version is a path") Server.Execute("config DllVersion /../../1.0");

        StartToLogin();
        SingletonManager.onBroadcastScriptSingleton!("OnNotice", "dawn");

        Assert.Empty(ScriptLines);
        // The start leaves one file in the store, so an assembly saved beside it would make two.
        Assert.Single(Directory.GetFiles(GameAssetConfig.MobilePersistentDataPath, "*", SearchOption.AllDirectories));
    }

    [Fact]
    public void The_assembly_can_be_unloaded()
    {
        WeakReference assembly = LoadAndUnload();
        // Unloading finishes only when the collector finds nothing left in use, which can take
        // several rounds; ten bound the wait.
        for (int i = 0; i < 10 && assembly.IsAlive; i++)
        {
            GC.Collect();
            GC.WaitForPendingFinalizers();
        }

        Assert.False(assembly.IsAlive);
    }

    /// <summary>
    /// Inlined, its locals could live on in the caller's frame and keep the assembly from being
    /// collected.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static WeakReference LoadAndUnload()
    {
        var domain = new ScriptDomain();
        domain.LoadAssembly(Sample);
        var assembly = new WeakReference(domain.FindType(ScriptRtInit.MainClass)!.Assembly);
        domain.Unload();
        return assembly;
    }

    private static byte[] Tampered()
    {
        // In the stub at the file's start, where the runtime would never notice.
        byte[] bytes = [.. Sample];
        // Flips one bit in a copy, so the signature no longer fits while the shared Sample stays
        // whole for other tests.
        bytes[80] ^= 1;
        return bytes;
    }
}
