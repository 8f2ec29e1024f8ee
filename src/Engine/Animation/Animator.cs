namespace Kel.Engine;

/// <summary>
/// Plays the named states of a model. Times are normalised: 1 is one run of a state, and they go on counting past it.
/// Deactivating the object puts it back into its default state.
/// </summary>
public sealed partial class Animator : Component
{
    /// <summary>
    /// The seconds of the fades that nobody gave a length: into a state's follower, or on a parameter.
    /// </summary>
    private const float OwnFadeSeconds = 0.15f;

    private static readonly RunningSet<Animator> Running = new();

    private readonly Dictionary<string, float> _parameters = [];
    private Playing _current;
    private Playing _next;
    private float _fadeSeconds;
    private float _fadedSeconds;

    static Animator() => FrameLoop.Add(FramePhase.Animation, AdvanceAll);

    /// <summary>The skeleton and the states; give them before the first is played.</summary>
    public AnimationSet Set { get; set; } = AnimationSet.Empty;

    /// <summary>The scene object of each of the skeleton's sockets.</summary>
    public SceneObject[] Sockets { get; set; } = [];

    public float Speed { get; set; } = 1;

    /// <summary>
    /// The metres a second at which the body goes over the ground, measured with a model of scale 1. States that are a
    /// gait keep step with it; at 0 they run at their own speed, as all others always do.
    /// </summary>
    public float Pace { get; set; }

    /// <summary>During a fade still the state that is being left.</summary>
    public string CurrentState => Current.State!.Name;

    /// <summary>The state that is being faded to, or null.</summary>
    public string? NextState => _next.State?.Name;

    /// <summary>Of <see cref="CurrentState"/>.</summary>
    public float NormalizedTime => (float)Current.Time;

    public bool IsInTransition => _next.State is not null;

    private ref Playing Current
    {
        get
        {
            _current.State ??= Set.Find(Set.DefaultState);
            return ref _current;
        }
    }

    public bool HasState(string state) => Set.States.ContainsKey(state);

    /// <summary>The seconds of one run at speed 1; 0 for an unknown state.</summary>
    public float LengthOf(string state) => HasState(state) ? Set.Find(state).Length : 0;

    /// <summary>Cuts to a state, also to the one that is playing.</summary>
    public void Play(string state, float normalizedTime = 0) => Cut(new Playing(Set.Find(state), normalizedTime));

    /// <summary>Fades to a state from whatever is shown now, also in the middle of another fade.</summary>
    /// <param name="fraction">The fade's length, as a fraction of the target state's.</param>
    public void CrossFade(string state, float fraction, float normalizedTime = 0)
    {
        AnimationState target = Set.Find(state);
        Fade(new Playing(target, normalizedTime), fraction * target.Length);
    }

    public int GetInteger(string parameter) => (int)GetFloat(parameter);

    /// <summary>A new value fades to the state that the model ties to it, if any.</summary>
    public void SetInteger(string parameter, int value)
    {
        bool isNew = GetInteger(parameter) != value;
        SetFloat(parameter, value);
        if (isNew && Set.Triggers.TryGetValue((parameter, value), out string? state))
            Fade(new Playing(Set.Find(state), 0), OwnFadeSeconds);
    }

    public float GetFloat(string parameter) => _parameters.GetValueOrDefault(parameter);

    public void SetFloat(string parameter, float value) => _parameters[parameter] = value;

    /// <summary>
    /// Moves on by that many seconds and places the sockets. Each frame does it; 0 shows a new state at once.
    /// </summary>
    public void Advance(float seconds)
    {
        seconds *= Speed;
        Current.Advance(seconds, Pace);
        if (IsInTransition)
        {
            _next.Advance(seconds, Pace);
            _fadedSeconds += Math.Abs(seconds);
            if (_fadedSeconds >= _fadeSeconds) Cut(_next);
        }
        else if (_current.Time >= 1 && _current.State!.Definition.Next is { } follower)
        {
            Fade(new Playing(Set.Find(follower), 0), OwnFadeSeconds);
        }

        PlaceSockets();
    }

    public override void OnCreate() => ReserveFrozenPose();

    public override void OnEnable() => Running.Add(this);

    public override void OnDisable()
    {
        Running.Remove(this);
        if (Object.ActiveInHierarchy) return;

        Cut(default);
        Pace = 0;
        _parameters.Clear();
    }

    private static void AdvanceAll()
    {
        foreach (Animator animator in Running.Items) animator.Advance(Time.DeltaTime);
    }

    private void Cut(Playing target)
    {
        _current = target;
        _next = default;
        _leavesFrozenPose = false;
    }

    private void Fade(Playing target, float seconds)
    {
        if (!(seconds > 0))
        {
            Cut(target);
            return;
        }

        if (IsInTransition)
        {
            Freeze();
            _current = _next;
        }

        _next = target;
        _fadeSeconds = seconds;
        _fadedSeconds = 0;
    }

    // A float would stand still after a day or two.
    private record struct Playing(AnimationState? State, double Time)
    {
        public readonly float Frame => State!.FrameAt(Time);

        public void Advance(float seconds, float pace) => Time += State!.ShareOf(seconds, pace);
    }
}
