namespace Kel.Engine;

/// <summary>Assets that are being loaded. It is never done in the frame in which it was made.</summary>
public sealed class AssetRequest : IWaitable
{
    private readonly EngineObject?[] _results;
    private int _arrived;

    internal AssetRequest(int count)
    {
        _results = new EngineObject?[count];
        if (count == 0) Background.NextFrame(Finish);
    }

    public event Action<AssetRequest>? Completed;

    public bool IsDone { get; private set; }

    public float Progress => IsDone ? 1 : _arrived / (float)Math.Max(_results.Length, 1);

    /// <summary>The first asset; none when it is missing or broken.</summary>
    public EngineObject? Asset => All.FirstOrDefault();

    /// <summary>All that could be loaded, in the package's order.</summary>
    public IReadOnlyList<EngineObject> All { get; private set; } = [];

    internal void Arrive(int index, EngineObject? asset)
    {
        _results[index] = asset;
        if (++_arrived == _results.Length) Finish();
    }

    private void Finish()
    {
        All = [.. _results.OfType<EngineObject>()];
        IsDone = true;
        Completed?.Invoke(this);
    }
}
