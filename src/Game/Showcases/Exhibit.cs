/*
 * Loads the models named in a text, joins the extras to the first and measures the whole, then
 * goes through a list of animation states by a countdown. The constructor does all the loading and
 * starts the first state; after that the owner calls Stand to place it and Advance once a frame.
 * The models hang below one stand, so moving or destroying that takes them along.
 */
namespace Kel.Game.Showcases;

/// <summary>
/// A model on show, written <c>NAME[+NAME…][:STATE[@SECONDS]]</c>: with weapon, wings or mount; playing all its states
/// in turn, or one over and over, or held at one moment.
/// </summary>
internal sealed class Exhibit
{
    private const string Hand = "Bip001/Bip001_Prop1", Seat = "Bip001/Body/Seat", Back = "wings";
    private const float Fade = .1f, Pause = .4f, LoopSeconds = 2.5f;

    private readonly SceneObject _stand = new("Exhibit");
    private readonly Animator? _animator;
    private readonly Animator? _mount;
    private readonly string[] _programme;
    private int _number;
    private float _secondsLeft = float.PositiveInfinity;

    public Exhibit(string text)
    {
        string[] parts = text.Split(':', '@');
        string[] names = parts[0].Split('+');
        var model = Load(names[0]);
        _animator = model.Get<Animator>();
        Enclose(model, 0);
        foreach (var extra in names.Skip(1).Select(Load))
        {
            if (extra.Find(Seat) is not null) _mount = extra.Get<Animator>();
            Attach(model, extra);
        }

        // Has to follow the loop, because Suits reads the _mount found there. False sorts before
        // true, which puts "stand" first.
        var states = _animator?.Set.States.Keys.Where(Suits).OrderBy(state => state != "stand").ToArray();
        _programme = parts.Length > 1 ? [parts[1]] : states ?? [];
        if (_programme.Length == 0) return;
        // A missing animator fails this comparison too, so Begin can rely on having one.
        if (_animator?.HasState(_programme[0]) != true)
            throw new RobotException($"{names[0]} has no state '{_programme[0]}'");

        Begin();
        _animator.Play(_programme[0]);
        if (parts.Length > 2)
        {
            Hold(float.TryParse(parts[2], out float seconds) ? seconds : throw new RobotException($"'{parts[2]}' is no time"));
        }
    }

    public float Width { get; private set; }
    public float Height { get; private set; }
    /// <summary>
    /// During a cross-fade the state being faded to counts, not the one on its way out.
    /// </summary>
    public string? State => _animator?.NextState ?? _animator?.CurrentState;

    private float Lift { get; set; }

    public void Stand(float x, float yaw)
    {
        _stand.LocalPosition = new(x, Lift, 0);
        _stand.LocalEuler = new(0, yaw, 0);
    }

    public void Advance(bool skip)
    {
        // Infinity stays infinity here, so an exhibit without an end goes on only by skip.
        _secondsLeft -= Time.DeltaTime;
        if (_programme.Length == 0 || (_secondsLeft > 0 && !skip)) return;

        _number = (_number + 1) % _programme.Length;
        Begin();
    }

    public void Remove() => _stand.DestroyNow();

    private static bool IsRiding(string state) => state.StartsWith("mstand") || state.StartsWith("mrun");

    /// <summary>
    /// Riding states suit only with a mount and the others only without one; "mup" and "mdown" are
    /// left out either way.
    /// </summary>
    private bool Suits(string state) => IsRiding(state) == (_mount is not null) && state is not ("mup" or "mdown");

    private SceneObject Load(string name) =>
        (Assets.Load<SceneObject>(name) ?? throw new RobotException($"there is no model '{name}'")).Clone(_stand);

    private void Attach(SceneObject model, SceneObject extra)
    {
        if (extra.Find(Seat) is { } seat)
        {
            Enclose(extra, 0);
            // Measures the rider again at the height of the seat, as the first measure had it on
            // the ground.
            Enclose(model, seat.Position.Y - .7f);
            model.SetParent(seat, keepWorld: false);
            // Cancels the scale that the rider would take over from the seat.
            model.LocalScale = Vector3.One / seat.WorldScale;
            return;
        }

        // An extra with an animator is taken for wings; any other goes to the hand and adds a flat
        // .25 to the height instead of being measured.
        bool wings = extra.Get<Animator>() is not null;
        if (wings) Enclose(extra, 1.3f);
        Height += wings ? 0 : .25f;
        var point = wings ? model.FindBelow(Back) : model.Find(Hand);
        extra.SetParent(point ?? throw new RobotException($"{model.Name} can't wear {extra.Name}"), keepWorld: false);
    }

    private void Enclose(SceneObject model, float above)
    {
        if (model.GetBelow<ModelRenderer>()?.Mesh is not { } mesh) return;

        float scale = model.Find("Bip001")?.LocalScale.Y ?? 1;
        // Lift raises a model whose mesh reaches below its origin. Extents of 1 round a centre at
        // .9 give 1 - .9 - .03 = .07 at scale 1. It is set only while Height is 0, so extras
        // measured later don't change it.
        if (Height == 0) Lift = MathF.Max(0, (mesh.Extents.Y - mesh.Centre.Y) * scale - .03f);
        Width = MathF.Max(Width, MathF.Max(mesh.Extents.X, mesh.Extents.Z * .85f) * 2.3f * scale);
        Height = MathF.Max(Height, (mesh.Centre.Y + mesh.Extents.Y) * scale + above + Lift);
    }

    private void Begin()
    {
        string state = _programme[_number];
        bool loops = _animator!.Set.States[state].Loops;
        _animator.CrossFade(state, Fade);
        _mount?.CrossFade(state.StartsWith("mrun") ? "run" : "stand", Fade);
        // A clip that doesn't loop gets its length and a pause, so 1.2 seconds become 1.6; a loop
        // gives way after 2.5 seconds, or never if it is the only state.
        _secondsLeft = !loops ? _animator.LengthOf(state) + Pause : _programme.Length > 1 ? LoopSeconds : float.PositiveInfinity;
    }

    private void Hold(float seconds)
    {
        _secondsLeft = float.PositiveInfinity;
        foreach (var animator in _stand.GetAllBelow<Animator>())
        {
            string state = animator.NextState ?? animator.CurrentState;
            // Play takes the moment as a share of the clip: .5 seconds into one of 2 seconds is
            // .25.
            animator.Play(state, seconds / animator.LengthOf(state));
            animator.Speed = 0;
        }
    }
}
