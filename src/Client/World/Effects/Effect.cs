namespace Kel;

/// <summary>
/// One visible effect: a holder whose body comes from a pool. <see cref="ModelManager"/> makes it, the caller sets it
/// up and plays it, and unless it loops it ends by itself.
/// </summary>
public partial class Effect : GameBaseObject
{
    public const int MAXTIME = 60;

    private const float ShortestDerivedTime = 3;
    private const float SmallestScale = 0.001f;
    private const float SameMoment = 1e-5f;
    private const float ArrivedWithin = 0.2f;

    /// <summary>The two halves of a missile that bursts where it lands.</summary>
    private const string FlightPart = "Flight";
    private const string LandingPart = "Landing";
    private const float LandingSeconds = 1.2f;

    /// <summary>The one effect whose <see cref="Dir"/> is a direction, not angles.</summary>
    public const string AimedByVector = "E_m_leitingfengbao_B";

    /// <summary>All effects on active objects.</summary>
    internal static readonly HashSet<Effect> Active = [];

    private readonly SkillHurt skillHurt = new();
    private Vector3 endPos;
    private Vector3 skillEffectPosition;
    private Phase phase;
    private double showsAt;
    private int steppedIn;

    private enum Phase { Resting, Delayed, Running }

    public int EffectID { get; set; }

    public int SkillID { get; set; }

    public MapObject? Owner { get; set; }

    public MapObject? Target { get; set; }

    public EffectPointType EffectPointType { get; set; }

    public SkillEffectType SkillEffectType { get; set; }

    /// <summary>The seconds that are left; with 0 they are taken from the body.</summary>
    public float LastTime { get; private set; }

    public bool Loop { get; set; }

    /// <summary>Milliseconds from playing it to seeing it.</summary>
    public float DelayTime { get; set; }

    public float Speed { get; set; }

    public float MaxDistance { get; set; }

    /// <summary>Euler angles, of which only the yaw counts.</summary>
    public Vector3 Dir { get; set; }

    public string? Sound { get; set; }

    public bool CanPlaySound { get; set; }

    public Action? EndCallback { get; set; }

    /// <summary>Where a flight ends. One that is set is level with the effect.</summary>
    public Vector3 EndPos
    {
        get
        {
            if (Target.Exists() && SkillEffectType == SkillEffectType.Follow)
                endPos = Target.GetBindPos(BindPoints.Medium).Position;
            else if (Target.Exists() && endPos == Vector3.Zero) endPos = Target.Position;
            return endPos;
        }
        set => endPos = value with { Y = Position.Y };
    }

    public override float LocalScale
    {
        get => base.LocalScale;
        set => base.LocalScale = value < 0 ? SmallestScale : value;
    }

    public override Vector3 LocalPosition
    {
        get => Object.LocalPosition;
        set => Object.LocalPosition = value;
    }

    /// <summary>Nobody keeps a reference to it, so its holder may serve the next effect.</summary>
    internal bool IsReusable { get; set; }

    private bool Flies => SkillEffectType is SkillEffectType.Ballistic or SkillEffectType.Follow;

    private bool IsLive => LastTime > 0 && MainModel.Exists() && MainModel.ActiveSelf;

    /// <summary>Ends what the last blows have left in the air, as where another scene begins.</summary>
    /// <param name="of">Only the marks and strokes of this one, whose missiles fly on; none for all of
    /// everybody's.</param>
    internal static void EndBlows(MapObject? of = null)
    {
        Effect[] blows = [.. Active.Where(effect => effect.SkillID != 0 && (of is null || (effect.Owner == of && !effect.Flies)))];
        foreach (Effect effect in blows) effect.Destroy();
    }

    public override void OnEnable() => Active.Add(this);

    public override void OnDisable() => Active.Remove(this);

    public void Init(SceneObject model)
    {
        mainModel = model;
        model.ResetLocal();
        Object.ResetLocal();
        Name = model.Name;
        ShowLanding(false);
        using var sheets = Scratch<UV>.Rent();
        model.GetAllBelow(sheets.Items, includeInactive: true);
        foreach (UV sheet in sheets.Items) sheet.ReStart();
        DelayTime = 0;
        Speed = 0;
        Owner = null;
        Target = null;
        SkillID = 0;
        MaxDistance = 0;
        LastTime = 0;
        Loop = false;
        skillHurt.Clear();
        phase = Phase.Resting;
    }

    // PERF: stepped from here, since a routine for each of a fight's effects would make garbage.
    public override void Update()
    {
        if (phase == Phase.Resting || steppedIn == Time.FrameCount) return;

        Step();
    }

    public void SetSkillEffect(MapObject? attacker, SkillTemplate skillInfo, SkilleffectTemplate se, Vector3 pos)
    {
        SkillID = skillInfo.q_skillID;
        skillEffectPosition = pos;
        DelayTime = se.DelayTime;
        SkillEffectType = se.Effect_type == 0 ? skillInfo.SkillEffectType : SkillEffectType.Normal;
        skillHurt.Clear();
        if (se.Effect_type == 0 && attacker is Player) skillHurt.Init(attacker, skillInfo, this);
    }

    /// <param name="time">Milliseconds; a negative time makes it loop, any other ends that.</param>
    public void SetLastTime(int time)
    {
        LastTime = time / 1000f;
        Loop = time < 0;
    }

    /// <param name="clear">Whether it moves onto the parent.</param>
    public void SetParent(SceneObject? parent, bool clear)
    {
        Object.SetParent(parent);
        if (clear) Object.ResetLocal();
        LocalRotation = Dir;
    }

    public override void LookAt(Vector3 target) => Object.LookAt(target);

    /// <param name="resetPos">Whether it starts exactly on what it hangs under.</param>
    public void PlayEffect(bool resetPos = true)
    {
        Object.SetActive(true);
        InitData(resetPos);
        Object.LocalScale = Vector3.One;
        using var trails = Scratch<TrailRendererHelper>.Rent();
        Object.GetAllBelow(trails.Items);
        foreach (TrailRendererHelper trail in trails.Items) trail.Clear();
        phase = Phase.Delayed;
        showsAt = Time.Now + DelayTime / 1000;
        Step();
    }

    public override void Destroy()
    {
        if (IsDestroyed || (IsReusable && mainModel is null)) return;

        Action? ended = EndCallback;
        EndCallback = null;
        ended?.Invoke();
        SceneObject? body = mainModel;
        mainModel = null;
        phase = Phase.Resting;
        StopAllRoutines();
        CancelAllTimers();
        body.BackPool();
        if (IsReusable && EffectManager.Instance.Exists()) Retire();
        else if (body != Object) Object.Destroy();
    }

    /// <summary>Hangs the holder under the parent, and the body under the holder.</summary>
    internal void Take(SceneObject body, SceneObject? parent)
    {
        Object.SetParentWithLayer(parent);
        if (Object != body) body.SetParentWithLayer(Object);

        // Also the inactive parts: the body last played under another camera, perhaps.
        body.SetLayerBelow(Object.Layer);
        Init(body);
    }

    private void Retire()
    {
        EffectID = 0;
        ID = 0;
        Owner = null;
        Target = null;
        Sound = null;
        localScale = 1;
        Dir = default;
        endPos = default;
        EffectPointType = default;
        SkillEffectType = default;
        Object.Layer = 0;
        EffectManager.Instance.KeepHolder(this);
    }
}
