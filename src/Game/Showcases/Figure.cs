/*
 * Create puts an agent on a holder object and the animated model below it. Jump and Strike start
 * timers, and Update counts these down each frame and picks the pose from them and from the
 * agent's path. Neither a jump nor a strike can begin while one of the timers is running.
 */
namespace Kel.Game.Showcases;

/// <summary>A player's model that stands, runs wherever its agent takes it, jumps and strikes.</summary>
internal sealed class Figure : Component
{
    private const int Jobs = 5, Colors = 3;
    private const int StrikesInChain = 3;
    private const float Fade = 0.12f;
    private const float JumpSeconds = 0.75f, JumpHeight = 1.5f;
    private const string Hand = "Bip001_Prop1";

    private Animator _animator = null!; // bound in Create
    /// <summary>
    /// The timers run on below 0, so they are compared with 0 by order and not by equality.
    /// </summary>
    private float _jumpLeft;
    private float _strikeLeft;
    private int _strikes;

    public NavAgent Agent { get; private set; } = null!;

    /// <summary>The animation state that it was last told to show.</summary>
    public string Pose { get; private set; } = "stand";

    /// <summary>Begins to load all that a look is made of, so that <see cref="Create"/> need not wait for it.</summary>
    public static IWaitable Fetch(int look)
    {
        string body = PackageFolder.FileName(BodyOf(look));
        string[] packages = [.. Assets.Shipped.AllDependencies(body), body, WeaponOf(look)];
        // Packages for which OpenShipped gives null drop out here, so the wait covers only real
        // requests.
        AssetRequest[] requests = [.. packages.Select(name => Assets.OpenShipped(name)?.LoadAllAsync()).OfType<AssetRequest>()];
        return Wait.Until(() => requests.All(request => request.IsDone));
    }

    /// <param name="look">Counts through the occupations, then the colours, then the sexes.</param>
    public static Figure Create(int look, Vector3 position)
    {
        var holder = new SceneObject($"Figure {look}") { Position = position, Layer = Layers.Player };
        Figure figure = holder.Add<Figure>();
        figure.Agent = holder.Add<NavAgent>();
        SceneObject model = Model(BodyOf(look)).Clone(holder);
        figure._animator = model.GetOrAdd<Animator>();
        if (model.FindBelow(Hand) is { } hand) Model(WeaponOf(look)).Clone(hand);
        return figure;
    }

    public void Jump()
    {
        if (_jumpLeft <= 0 && _strikeLeft <= 0) _jumpLeft = JumpSeconds;
    }

    public void Strike()
    {
        if (_jumpLeft > 0 || _strikeLeft > 0) return;

        // Otherwise the agent would take up its old path again after the strike.
        Agent.ResetPath();
        // Counts attack1, attack2, attack3 and begins again, so two strikes in a row differ and
        // Show doesn't ignore the second.
        Show($"attack{_strikes++ % StrikesInChain + 1}");
        // Reads the length by Pose, which Show has just set. A clip of 1 second blocks for .88.
        _strikeLeft = _animator.LengthOf(Pose) * (1 - Fade);
    }

    public override void Update()
    {
        _strikeLeft -= Time.DeltaTime;
        _jumpLeft -= Time.DeltaTime;
        Agent.IsStopped = _strikeLeft > 0;
        _animator.Pace = Agent.Speed;

        float flight = Maths.Clamp01(_jumpLeft / JumpSeconds);
        // A parabola that is 0 at both ends and 4 * 1.5 * .5 * .5 = 1.5 halfway. Only the model
        // rises; the holder with the agent stays on its path.
        _animator.Object.LocalPosition = Vector3.UnitY * (4 * JumpHeight * flight * (1 - flight));
        if (_strikeLeft <= 0) Show(_jumpLeft > 0 ? "jump1" : Agent.HasPath ? "run" : "stand");
    }

    private static string BodyOf(int look)
    {
        int job = look % Jobs + 1;
        // Sexes alternate by job and swap after 15 looks: look 0 gives m_120, look 15 gives m_110.
        int sex = (job + look / (Jobs * Colors)) % 2 + 1;
        return $"m_{job}{sex}{look / Jobs % Colors}";
    }

    private static string WeaponOf(int look) => $"m_2{look % Jobs + 1}0{look / Jobs % Colors}";

    private static SceneObject Model(string name) => Assets.Load<SceneObject>(name) ?? ModelImporter.StandIn(name);

    private void Show(string pose)
    {
        // Update asks for a pose every frame, and without this check the fade would begin anew
        // each time.
        if (pose == Pose) return;

        Pose = pose;
        _animator.CrossFade(pose, Fade);
    }
}
