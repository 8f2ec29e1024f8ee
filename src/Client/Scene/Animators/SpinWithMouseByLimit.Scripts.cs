namespace Kel;

/// <summary>Holds the limits within which a drag may turn a model. It turns nothing itself.</summary>
public sealed class SpinWithMouseByLimit : Component
{
    public SceneObject? target;
    public float speed = 0.1f;
    public float LeftRotationLimit = 12;
    public float RightRotationLimit = 12;
    public Quaternion oldTarget = new(-1, -1, -1, -1);
    public Vector3 oldTargetV3;
    public SceneObject? mTrans;

    public override void Start() => mTrans = Object;
}
