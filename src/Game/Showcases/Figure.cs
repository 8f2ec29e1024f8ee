namespace Kel.Game.Showcases;

/// <summary>A player's model that stands, runs wherever its agent takes it, jumps and strikes.</summary>
internal sealed class Figure : Component
{
    private const int Jobs = 5;
    private const int StrikesInChain = 3;
    private const float Fade = 0.12f;
    private const float JumpSeconds = 0.75f, JumpHeight = 1.5f;
    private const string Hand = "Bip001_Prop1";

    private SceneObject _model = null!; // bound in Create
    private Animator _animator = null!;
    private float _jumpLeft;
    private float _strikeLeft;
    private int _strikes;

    public NavAgent Agent { get; private set; } = null!;

    /// <summary>The animation state that it was last told to show.</summary>
    public string Pose { get; private set; } = "stand";

    /// <param name="look">Counts through the occupations, then the sexes, then the colours.</param>
    public static Figure Create(int look, Vector3 position)
    {
        int job = look % Jobs + 1, sex = 2 - look % 2, colors = look / (Jobs * 2) % 3;
        var holder = new SceneObject($"Figure {look}") { Position = position, Layer = Layers.Player };
        Figure figure = holder.Add<Figure>();
        figure.Agent = holder.Add<NavAgent>();
        figure._model = Model(job * 100 + sex * 10 + colors).Clone(holder);
        figure._animator = figure._model.GetOrAdd<Animator>();
        if (figure._model.FindBelow(Hand) is { } hand) Model(2000 + job * 100 + colors).Clone(hand);
        return figure;
    }

    public void Jump()
    {
        if (_jumpLeft <= 0 && _strikeLeft <= 0) _jumpLeft = JumpSeconds;
    }

    public void Strike()
    {
        if (_jumpLeft > 0 || _strikeLeft > 0) return;

        Agent.ResetPath();
        Show($"attack{_strikes++ % StrikesInChain + 1}");
        _strikeLeft = _animator.LengthOf(Pose) * (1 - Fade);
    }

    public override void Update()
    {
        _strikeLeft -= Time.DeltaTime;
        _jumpLeft -= Time.DeltaTime;
        Agent.IsStopped = _strikeLeft > 0;

        float flight = Maths.Clamp01(_jumpLeft / JumpSeconds);
        _model.LocalPosition = Vector3.UnitY * (4 * JumpHeight * flight * (1 - flight));
        if (_strikeLeft <= 0) Show(_jumpLeft > 0 ? "jump1" : Agent.HasPath ? "run" : "stand");
    }

    private static SceneObject Model(int id) => Assets.Load<SceneObject>($"m_{id}") ?? ModelImporter.StandIn($"m_{id}");

    private void Show(string pose)
    {
        if (pose == Pose) return;

        Pose = pose;
        _animator.CrossFade(pose, Fade);
    }
}
