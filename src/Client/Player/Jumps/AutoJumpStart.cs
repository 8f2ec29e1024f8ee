namespace Kel;

/// <summary>
/// One end of a pair of jump points. Whoever walks into it is carried to the other, in as many jumps as that takes.
/// </summary>
public sealed class AutoJumpStart : Component, ITriggerListener
{
    private const float FarEndRestSeconds = 3;
    private const float AimedAtWithin = 2;
    private const float SecondsBeforeHint = 1;

    /// <summary>The other end.</summary>
    public AutoJumpStart target = null!; // set by the template

    public bool isActivated = true;

    private Player? jumpPlayer;
    private bool isAutoJumping;
    private bool isReadyShowMainUI;
    private Vector3 TargetDir;

    /// <summary>Stands here and isn't carried, since he rides, fights or is a hero.</summary>
    private Player? _refused;
    private float _refusedSeconds;

    public int Id { get; private set; }

    public int TriggerType { get; private set; } = 1;

    public bool IsDefaultDisplay { get; private set; }

    public bool IsTwoWay { get; private set; } = true;

    public bool IsAckPopup { get; private set; }

    private Vector3 FarEnd => target.Object.Position;

    public void Init(int id, bool isTarget)
    {
        if (TriggerTransmitTemplateData.GetTemplate(Id = id) is not { } row) return;

        TriggerType = row.q_type;
        IsDefaultDisplay = row.q_default_display == 1;
        IsTwoWay = row.q_two_way == 1;
        IsAckPopup = row.q_ack_popup == 1;
        (string position, string rotation, string zoom, int name, int effect) = isTarget
            ? (row.q_target_position, row.q_target_rotation, row.q_target_zoom, row.q_target_nameid, row.q_target_effectplayid)
            : (row.q_initial_position, row.q_initial_rotation, row.q_initial_zoom, row.q_initia_nameid, row.q_initial_effectplayid);
        Object.Position = Helper.ConvertVector3(position).OnGround();
        Object.LocalEuler = Helper.ConvertVector3(rotation);
        Object.LocalScale = Helper.ConvertVector3(zoom);
        Find("Title").GetBelow<Label>(includeInactive: true)!.Text = name == 0
            ? ""
            : LanguageTemplateData.GetString(name);
        if (isTarget) isActivated = IsTwoWay;
        SetEffect(effect);
        Object.Parent!.SetActive(IsDefaultDisplay);
    }

    /// <summary>Shown at every picture quality, since nothing else marks the place.</summary>
    public void SetEffect(int effectPlayId)
    {
        if (EffectPlayTemplateData.FindTemplate(effectPlayId) is not { } row) return;

        AssetLoader.LoadAsset<SceneObject>(EffectTemplateData.GetEffect(row.EffectID), template =>
        {
            if (!IsDestroyed && template is not null) template.Clone(Object).LocalScale = new Vector3(row.Scale);
        });
    }

    public void OnTriggerEnter(Collider other)
    {
        // Nor while another point carries the player across this one.
        if (!isActivated || isAutoJumping || other.Object.GetAbove<Player>() is not { isDisableDirController: false } player) return;

        if (!player.CanAutoJump)
        {
            _refused = player;
            _refusedSeconds = 0;
            return;
        }

        if (LeadsAstray(player)) return;

        if (!IsAckPopup)
        {
            DoAutoJump(player);
            return;
        }

        // A walk that went on behind the question would leave the point.
        QuestManager.Instance.LeadOnAfterwards();
        player.AiTaskContainer.StopAllAI();
        player.StopMove();
        if (!UIManager.Instance.isActiveWindow(UI_ID_ENUM.UIMessageTip))
        {
            // Whoever is struck or has fallen is soon somewhere else.
            WindowMessageTips.ConfirmWhile(
                () => IsRunning && player is { IsDestroyed: false, CanAutoJump: true },
                TravelText.JumpQuestion.Format(),
                () => DoAutoJump(player));
        }
    }

    public void OnTriggerExit(Collider other) => _refused = null;

    public override void Update()
    {
        if (_refused.Exists()) TellWhy(_refused);
        if (!jumpPlayer.Exists()) return;

        bool isPastEnd = Vector3.Dot(FarEnd - jumpPlayer.Position, TargetDir) <= 0;
        if (isAutoJumping && (isPastEnd || (!jumpPlayer.IsJump && !TryJump(jumpPlayer)))) OnFinishAutoJump();
        if (isReadyShowMainUI && !jumpPlayer.IsJump) GiveControlsBack();
    }

    // Hidden by a quest, or gone with its map, in the middle of a jump.
    public override void OnDisable()
    {
        if (isAutoJumping) OnFinishAutoJump();
        if (isReadyShowMainUI) GiveControlsBack();
    }

    /// <summary>Only whoever stays here wants to be carried; others ride by.</summary>
    private void TellWhy(Player player)
    {
        if (player.IsUnderWay) _refusedSeconds = 0;
        else _refusedSeconds += Time.DeltaTime;
        if (_refusedSeconds < SecondsBeforeHint) return;

        _refused = null;
        if (player is { IsAlive: true, CanAutoJump: false }) TravelText.TooHeavyForWind.Toast();
    }

    private static float LengthOfWay(Vector3 from, Vector3 to)
    {
        List<Vector3> corners = [];
        if (Navigation.FindPath(from, to, corners) != PathStatus.Complete) return float.PositiveInfinity;

        return corners.Prepend(from).Zip(corners, (start, end) => start.DistanceXZ(end)).Sum();
    }

    /// <summary>An automatic walk that is carried back would come by here again, for ever.</summary>
    private bool LeadsAstray(Player player)
    {
        if (player is not { IsOnHook: true, Agent: { HasPath: true } agent }) return false;

        Vector3 goal = (player.AiTaskContainer.Waypoint ?? agent.Destination).OnGround();
        return goal.DistanceXZ(Object.Position) > AimedAtWithin
            && LengthOfWay(player.Position, goal) < LengthOfWay(FarEnd, goal);
    }

    private void DoAutoJump(Player player)
    {
        if (!IsRunning || !player.Exists() || !TryJump(player)) return;

        jumpPlayer = player;
        isAutoJumping = true;
        target.isActivated = false;
        UIManager.Instance.CloseWindow(UI_ID_ENUM.UIMain, showLastWindow: true, hideBySelf: false);
    }

    private bool TryJump(Player player)
    {
        TargetDir = (FarEnd - player.Position).Flat().Normalized();
        return !player.IsRide && player.IsAlive && player.AutoJumpTo(FarEnd);
    }

    /// <summary>The player drops straight down from here.</summary>
    private void OnFinishAutoJump()
    {
        isReadyShowMainUI = true;
        isAutoJumping = false;
        jumpPlayer?.IsAutoJump = false;
        if (IsTwoWay && !IsDestroyed) StartTimer(nameof(WakeFarEnd), WakeFarEnd, FarEndRestSeconds);
    }

    private void WakeFarEnd() => target.isActivated = true;

    private void GiveControlsBack()
    {
        isReadyShowMainUI = false;
        jumpPlayer?.EndAutoJump();
        jumpPlayer = null;

        // An arrival opens it by itself.
        if (SceneManager.Instance is { IsDestroyed: false, IsMainScene: true, IsLoadingScene: false })
            UIManager.Instance.OpenMainWindow();
    }
}
