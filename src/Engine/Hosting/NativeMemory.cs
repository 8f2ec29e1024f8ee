using System.Runtime.InteropServices;

namespace Kel.Engine;

/// <summary>
/// The C library's heap, in which pictures and sounds are decoded. By itself it keeps a heap for each thread, and in
/// each of them the room of the largest picture that was ever decoded there: 20 MB a thread, for good.
/// </summary>
internal static partial class NativeMemory
{
    // From malloc.h.
    private const int SmallestOwnMapping = -3;
    private const int MostHeaps = -8;

    private const int LargeBlock = 256 * 1024;
    private const int Heaps = 2;

    /// <summary>
    /// Gives large blocks back to the system as soon as they are freed. Called before there are many threads.
    /// </summary>
    public static void ReturnWhatIsFreed()
    {
        if (!OperatingSystem.IsLinux()) return;

        try
        {
            SetOption(SmallestOwnMapping, LargeBlock);
            SetOption(MostHeaps, Heaps);
        }
        catch (EntryPointNotFoundException)
        {
            // Other C libraries than the usual one have no such options.
        }
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);
}
