namespace Kel;

/// <summary>Floats above and behind the role whose id it bears, and is unseen while that isn't there.</summary>
public sealed class FollowWeapon : GameBaseObject
{
    private const float CatchUpSeconds = 1;
    private const float FarthestBehind = 10;

    private static readonly Vector3 Perch = new(-0.6f, 1.9f, -0.5f);

    protected override bool HasBody => false;

    public override void LateUpdate()
    {
        SceneObject? master = GameObjectManager.Instance.FindMapObject<MapObject>(ID)?.Object;
        HideCurModel(master is not { ActiveInHierarchy: true });
        if (master is null) return;

        Vector3 perch = master.ToWorld(Perch);
        bool isLost = Position.DistanceXZ(perch) > FarthestBehind;
        Position = Vector3.Lerp(Position, perch, isLost ? 1 : Maths.Damp(CatchUpSeconds, Time.DeltaTime));
    }
}
