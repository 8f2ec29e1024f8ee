/*
 * Trails a player's role with a floating model. SetData binds the object to a player and asks for
 * the model; from then on LateUpdate looks for the role while it is missing, shows or hides the
 * model, and lets Follow ease position and angles towards the role. DestroyFW gives the object
 * back to the pool, so SetData has to reset what an earlier use left behind.
 */
namespace Kel;

/// <summary>Floats above and behind its master, and is unseen while that isn't there.</summary>
public sealed class FollowWeapon : Component
{
    private const float RidingLift = 1;

    /// <summary>Beyond this its master has not walked but been moved, and it is moved too.</summary>
    private const float FarthestBehind = 20;

    public long playerId;
    public float smoothPositionTime = 0.3f;
    public float smoothAngleTime = 1.5f;

    /// <summary>In the world's axes.</summary>
    public Vector3 posOffSet = new(0, 2, -2);

    private RoleObject? master;
    private Vector3 _velocity;
    private Vector2 _turning;
    private int _modelId;
    /// <summary>
    /// The number of the latest model request. It only grows and is not reset on reuse, so a model
    /// asked for in an earlier use can't pass for the current one.
    /// </summary>
    private int _modelRequest;

    private SceneObject ModelHolder => field ??= Find("Panel_model");

    public void SetData(long playerId, int modelId)
    {
        if (playerId == 0) return;

        this.playerId = playerId;
        master = null;
        // RemoveModel ignores the id it already holds; zeroing it first makes the request go
        // through.
        _modelId = 0;
        Object.SetActiveScale(true);
        Object.SetParentWithLayer(PoolManager.Instance.RootObject);
        Object.SetLayerRecursively(Object.Layer);
        FindMaster();
        RemoveModel(modelId);
    }

    /// <summary>Shows another model; none for 0.</summary>
    public void RemoveModel(int newModelId)
    {
        if (newModelId == _modelId) return;

        _modelId = newModelId;
        // Raised for 0 as well, so that a load under way is disowned. If request 1 is still
        // loading when 0 is asked for, the count becomes 2 and the late model goes back to the
        // pool.
        int request = ++_modelRequest;
        while (ModelHolder.ChildCount > 0) ModelHolder.Children[0].BackPool();
        if (newModelId == 0) return;

        ModelManager.Instance.CreateModel(newModelId, model =>
        {
            if (IsDestroyed || request != _modelRequest)
            {
                model.BackPool();
                return;
            }

            model.SetParentWithLayer(ModelHolder);
            model.SetLayerRecursively(ModelHolder.Layer);
        });
    }

    public void DestroyFW()
    {
        // Before the object itself goes back, so that the model returns to the pool on its own and
        // a pending one is refused.
        RemoveModel(0);
        playerId = 0;
        master = null;
        Object.BackPool();
    }

    public override void LateUpdate()
    {
        // The role may be built after its companion or be replaced later, so the search repeats
        // until it succeeds.
        if (!master.Exists()) FindMaster();

        bool isThere = master.Exists() && master is { GoesUnseen: false, Object.ActiveInHierarchy: true };
        // Only the holder is switched, not this object, which has to go on watching for its
        // master.
        ModelHolder.SetActive(isThere);
        if (isThere) Follow(master!);
    }

    private void FindMaster()
    {
        master = playerId == 0 ? null : GameObjectManager.Instance.GetRoleObject(playerId);
        if (master.Exists()) Join(master.Object);
    }

    private void Join(SceneObject followed)
    {
        Object.Position = followed.Position;
        Object.LocalRotation = followed.LocalRotation;
        // Speed left from before the jump would carry the companion past its place.
        _velocity = default;
        _turning = default;
    }

    private void Follow(RoleObject role)
    {
        SceneObject followed = role.Object;
        if (Vector3.Distance(Object.Position, followed.Position) > FarthestBehind) Join(followed);

        // For a role at height 10 the perch is at 12 on foot and at 13 when riding.
        Vector3 perch = followed.Position + posOffSet + Vector3.UnitY * (role.IsRide ? RidingLift : 0);
        Vector3 place = Object.Position;
        Vector3 angles = Object.LocalEuler;
        Vector3 facing = followed.LocalEuler;
        Object.Position = new Vector3(
            Glide(place.X, perch.X, ref _velocity.X), Glide(place.Y, perch.Y, ref _velocity.Y), Glide(place.Z, perch.Z, ref _velocity.Z));
        Object.LocalEuler = new Vector3(Turn(angles.X, facing.X, ref _turning.X), Turn(angles.Y, facing.Y, ref _turning.Y), 0);
    }

    private float Glide(float from, float to, ref float velocity) =>
        Maths.SmoothDamp(from, to, ref velocity, smoothPositionTime, Time.DeltaTime);

    /// <summary>
    /// Aims along the shorter way round: from 350 to 10 the difference is 20, so the target is 370
    /// and not 340 degrees back.
    /// </summary>
    private float Turn(float from, float to, ref float velocity) =>
        Maths.SmoothDamp(from, from + Maths.DeltaAngle(from, to), ref velocity, smoothAngleTime, Time.DeltaTime);
}
