using System.Diagnostics.CodeAnalysis;

namespace Kel.Engine;

/// <summary>
/// Something that can be destroyed while others still hold it: test with <see cref="EngineObjects.Exists"/>.
/// </summary>
public abstract class EngineObject
{
    public virtual string Name { get; set; } = "";

    public bool IsDestroyed { get; private protected set; }

    /// <summary>Destroys it at the end of this frame.</summary>
    public virtual void Destroy() => Stage.DestroyLater(this, 0);

    /// <summary>Destroys it after that many seconds of game time.</summary>
    public void Destroy(float delay)
    {
        if (delay > 0) Stage.DestroyLater(this, delay);
        else Destroy();
    }

    /// <summary>Destroys it inside this call.</summary>
    public virtual void DestroyNow()
    {
        if (IsDestroyed) return;

        IsDestroyed = true;
        Release();
    }

    public override string ToString() => $"{Name} ({GetType().Name})";

    /// <summary>Lets an asset give back what it holds.</summary>
    protected virtual void Release()
    {
    }
}

public static class EngineObjects
{
    /// <summary>Neither null nor destroyed.</summary>
    public static bool Exists([NotNullWhen(true)] this EngineObject? target) => target is { IsDestroyed: false };
}
