namespace Kel.Engine;

/// <summary>Instances of a part of a mesh, a run of quads, or (with neither) the order to clear depth.</summary>
internal sealed class DrawCall
{
    public Material? Material;
    public Mesh? Mesh;
    public int Part;
    public QuadMesh? Quads;
    public Matrix4x4 ToWorld;
    public ShaderVariant Variant;
    public Vector4 Clip;

    /// <summary>The first instance or quad, and how many.</summary>
    public int First;
    public int Count;

    /// <summary>The call's place in the camera's one order.</summary>
    public int Queue;

    /// <summary>Whether <paramref name="next"/> only carries on where this call ends.</summary>
    public bool IsContinuedBy(DrawCall next) =>
        Material is not null && Material.BatchKey == next.Material?.BatchKey
        && Mesh == next.Mesh && Part == next.Part && Quads == next.Quads && Variant == next.Variant && Clip == next.Clip
        && First + Count == next.First && (Variant & ShaderVariant.Fade) == 0
        && (Quads is null || ToWorld == next.ToWorld);

    /// <summary>Lets go of what was drawn, so that a spare call keeps nothing alive.</summary>
    public void Forget()
    {
        Material = null;
        Mesh = null;
        Quads = null;
        Part = 0;
        First = 0;
        Count = 0;
        Variant = ShaderVariant.None;
    }
}

internal readonly record struct DrawOrder(int Queue, int InnerQueue, float Distance, int Index) : IComparable<DrawOrder>
{
    public int CompareTo(DrawOrder other)
    {
        if (Queue != other.Queue) return Queue.CompareTo(other.Queue);
        if (InnerQueue != other.InnerQueue) return InnerQueue.CompareTo(other.InnerQueue);
        return Distance != other.Distance ? other.Distance.CompareTo(Distance) : Index.CompareTo(other.Index);
    }
}
