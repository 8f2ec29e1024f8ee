namespace Kel;

/// <summary>
/// A small thing that flies along with the player, from map to map, and hovers about it when it has caught up.
/// </summary>
public sealed class FlySprite : Component
{
    private const float NearShare = 0.3f;
    private const float HoverSeconds = 0.5f;
    private const float TurnSpeed = 5;

    public int Id;
    public int Uplv;

    /// <summary>Beyond this distance it hurries.</summary>
    public float MoveArea = 2;

    public Vector3 PosOffset = new(-0.22f, -0.15f, 0);

    /// <summary>The seconds that it takes to close a gap: a wide one, and a middling one.</summary>
    public float tt1 = 0.45f, tt2 = 0.8f;

    private SceneObject? targetTran;
    private SceneObject? tp;
    private Vector3 vel;
    private bool bInit;

    public void Init(Player player, SceneObject target, int id, int level = 0)
    {
        bInit = true;
        Id = id;
        Uplv = level;
        targetTran = target;
        tp = player.Object;
        Object.SetParent(null);
        Object.SurvivesSceneChange = true;
        Object.Rotation = Quaternion.Identity;
        Object.Position = target.Position;
        Object.SetActive(true);
    }

    public void Setpos(Vector3 position) => Object.Position = position;

    public void PoolBack()
    {
        bInit = false;
        Object.BackPool();
    }

    public void IsShowSprite(bool show) => Object.SetActive(show);

    public override void Update()
    {
        if (!bInit || !targetTran.Exists() || !tp.Exists()) return;

        // By angle: a blend of two opposite directions would never turn.
        float yaw = Rotations.YawOf(Object.Forward);
        Object.Rotation =
            Rotations.Yaw(yaw + Maths.DeltaAngle(yaw, Rotations.YawOf(tp.Forward)) * Maths.Clamp01(Time.DeltaTime * TurnSpeed));

        Vector3 pos = targetTran.Position + PosOffset;
        float dis = Vector3.Distance(pos, Object.Position);
        if (dis > MoveArea * NearShare) Approach(pos, dis > MoveArea ? tt1 : tt2);
        else Approach(pos + new Vector3(Chance.Range(-1f, 1f), 0, Chance.Range(-1f, 1f)), HoverSeconds);
    }

    // A critically damped spring.
    private void Approach(Vector3 goal, float seconds)
    {
        float stiffness = 2 / seconds;
        float decay = MathF.Exp(-stiffness * Time.DeltaTime);
        Vector3 gap = Object.Position - goal;
        Vector3 push = (vel + stiffness * gap) * Time.DeltaTime;
        vel = (vel - stiffness * push) * decay;
        Object.Position = goal + (gap + push) * decay;
    }
}
