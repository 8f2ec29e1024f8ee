using System.Collections;

namespace kel.core;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class AssetsCache
{
    private readonly Queue<FileData> queue = [];

    public enum AssetState
    {
        STOP = 0,
        WORKING = 1,
    }

    public AssetState WorkState { get; private set; }

    /// <summary>Like <see cref="SaveAssetbundleSync"/>, but later, one file a frame.</summary>
    public void StartSaveAssetbundle(string filename, byte[] bytes)
    {
        Log.Info($"LocalPath {PathOf(filename)}");
        if (queue.Any(waiting => waiting.filename == filename)) return;

        queue.Enqueue(new FileData(filename, bytes));
        if (WorkState == AssetState.STOP) StartRoutine(WriteQueue());
    }

    private IEnumerator WriteQueue()
    {
        WorkState = AssetState.WORKING;
        while (queue.TryDequeue(out FileData next))
        {
            yield return null;
            SaveAssetbundleSync(next.filename, next.bytes);
        }

        WorkState = AssetState.STOP;
    }

    public readonly record struct FileData(string filename, byte[] bytes);
}
