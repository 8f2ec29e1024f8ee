namespace Kel;

/// <summary>A barrier that the server puts in the way. The first point of its path is its size.</summary>
public sealed class Block : MonsterObject
{
    private static readonly Vector3 PlainSize = new(1, 1, 0.3f);

    /// <summary>A block needs nothing of what lets the others move.</summary>
    public override void Init()
    {
    }

    // On the object, not on the model: that goes back to a pool, and would carry the obstacle to its next user.
    public override void SetMapObjectData(Snapshot _data)
    {
        base.SetMapObjectData(_data);
        Object.GetOrAdd<NavObstacle>().Size = PlainSize;
    }

    public override void OnModelLoadSuccess(SceneObject? go)
    {
        base.OnModelLoadSuccess(go);
        if (!go.Exists() || Data.absInfo is not { } place) return;

        Position = Helper.ConvertVector3(place.position);
        LocalRotation = new Vector3(0, place.direction, 0);
        if (place.targetPosition is [var size, ..]) Object.LocalScale = size.ToVector3();
        Object.Find("Bind")?.SetActive(false);
    }
}
