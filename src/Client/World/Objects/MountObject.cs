/*
 * Puts a rider on a mount and takes it off again. Setting MountItem asks for the mount's model and
 * tries SetMan at once; OnModelLoadSuccess tries it again, and until the role, its model and the
 * seat are all there SetMan leaves without seating anybody. A successful try ends in
 * UpMountFinished, and DownMount undoes what the two have done.
 */
namespace Kel;

/// <summary>
/// The animal under a rider. It hangs under the rider's object, and the rider's model follows its seat.
/// </summary>
public sealed class MountObject : AnimalObject
{
    private const string JoinName = "join";
    private const string GetOnSound = "snd_mount";

    private static readonly string[] GetOnEffect = ["21"];
    private static readonly string[] GetOffEffect = ["22"];

    public HumanObject? Role { get; set; }

    /// <summary>The models of both are there, and the rider sits.</summary>
    public bool CarriesRider { get; private set; }

    /// <summary>Setting it loads the mount's model.</summary>
    public MountTemplate? MountItem
    {
        get;
        set
        {
            field = value;
            ModelName = value?.q_model ?? "";
            if (value is not null) Radius = value.radius;
            SetMan();
        }
    }

    public override void Init()
    {
        base.Init();
        statusBases[StatusType.Run] = Object.Add<StatusMountRun>();
    }

    public override void OnModelLoadSuccess(SceneObject? go)
    {
        base.OnModelLoadSuccess(go);
        // No scale for the rider's job, or one of 0, leaves the present scale alone.
        if (Role.Exists() && MountItem?.GetScale(Role.Job) is { } scale and not 0) LocalScale = scale;
        SetMan();
    }

    /// <summary>Seats the rider, as soon as both models are there.</summary>
    public void SetMan()
    {
        // Cleared first, so that each early return below leaves the mount without a seated rider.
        CarriesRider = false;
        if (!Role.Exists() || Role.MainModel is not { } rider) return;

        if (Role.IsBeHero) HideCurModel(true);
        // With no row or no seat point the rider is released, so that it doesn't stay tied to an
        // earlier seat.
        if (MountItem is not { } row || mainModel?.Find(row.seatpoint) is not { } seat)
        {
            rider.BreakJoint();
            return;
        }

        CameraHeight = row.q_cameraheight;
        LocalPosition = new Vector3(0, row.q_altitude, 0);
        // An existing join is used again, since SetMan can run several times for the same model.
        SceneObject join = seat.Find(JoinName) ?? new SceneObject(JoinName, seat);
        // A missing list, or one too short for the job, gives a zero offset; the rotation follows
        // the same rule.
        join.LocalPosition = row.qPos?.ElementAtOrDefault(Role.Job) ?? default;
        join.LocalEuler = row.qRotate?.ElementAtOrDefault(Role.Job) ?? default;
        rider.Position = join.Position;
        rider.Joint(join);
        CarriesRider = true;
        Role.SitDown();
        UpMountFinished();
        if (Role.IsInBehaviourType(BehaviourType.Run)) curStatusBase?.PlayRun();
    }

    public void UpMountFinished()
    {
        if (!Role.Exists()) return;

        Role.PlayEffect(GetOnEffect);
        ShadowManager.SetLowShadow(Role.MainModel, false, false);
        if (Role is not Player player) return;

        Play3DSound(GetOnSound);
        Object.GetOrAdd<Hoofbeats>();
        DelegateManager.DisableSkillButton?.Invoke(false);
        DelegateManager.OnMainPlayerUpMount?.Invoke();
        player.UpdateCameraLookAtHeight();
    }

    public void DownMount()
    {
        // Comes before the check of the role, so that the mount goes even when its rider is
        // already gone.
        Destroy();
        if (!Role.Exists()) return;

        Role.MainModel?.BreakJoint();
        Role.ScaleModel();
        Role.PlayEffect(GetOffEffect);
        Log.Info($"玩家{Role.ID}下坐骑了!");
        ShadowManager.SetLowShadow(Role.MainModel, true, false);
        if (Role is not Player player) return;

        DelegateManager.EnableSkillButton?.Invoke();
        DelegateManager.OnMainPlayerDownMount?.Invoke();
        player.UpdateCameraLookAtHeight();
    }
}
