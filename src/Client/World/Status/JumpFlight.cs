namespace Kel;

/// <summary>The path of a body through the air. Unless it is free, it glides along the edges of walkable ground, so it can always land.</summary>
internal sealed class JumpFlight
{
    private static readonly JumpTemplate Usual = new()
    {
        maxnum = 4,
        gravity = 16,
        upspeed1 = 10,
        upspeed2 = 12,
        upspeed3 = 14,
        upspeed4 = 10,
        dirspeed = 8,
        spurtspeed = 20,
    };

    private float _climb;

    public JumpTemplate Row { get; private set; } = Usual;

    /// <summary>Over the ground, of length 1 or zero.</summary>
    public Vector3 Direction { get; set; }

    /// <summary>It shoots forward for as long as it rises.</summary>
    public bool Spurts { get; set; }

    /// <summary>It crosses water and whatever else can't be walked on, as it does between two jump points.</summary>
    public bool IsFree { get; set; }

    public bool IsFalling => _climb < 0;

    public void UseJob(int job) => Row = JumpTemplateData.FindTemplate(job) ?? Usual;

    public void Leap(JumpState stage) => _climb = stage switch
    {
        JumpState.JUMP1 => Row.upspeed1,
        JumpState.JUMP2 => Row.upspeed2,
        JumpState.JUMP3 => Row.upspeed3,
        JumpState.JUMP4 => Row.upspeed4,
        _ => 0,
    };

    /// <summary>The effect-play ids of a stage.</summary>
    public string[] EffectsOf(JumpState stage) => (stage switch
    {
        JumpState.JUMP1 => Row.jump1Effect,
        JumpState.JUMP2 => Row.jump2Effect,
        JumpState.JUMP3 => Row.jump3Effect,
        JumpState.JUMP4 => Row.jump4Effect,
        JumpState.JUMPDOWN => Row.jumpDownEffect,
        _ => Row.jumpEndEffect,
    }).Split(',');

    /// <summary>Moves the body on, and tells whether it has come down.</summary>
    public bool Step(SceneObject body, float seconds)
    {
        Vector3 from = body.Position;
        Vector3 drift = Direction * Row.dirspeed + (Spurts && !IsFalling ? body.Forward * Row.spurtspeed : default);
        float height = from.Y + (_climb - Row.gravity * seconds / 2) * seconds;
        _climb -= Row.gravity * seconds;

        Vector3 to = from + drift * seconds;
        float ground = 0;
        if (Navigation.Mesh is { } mesh)
        {
            if (!IsFree && mesh.IsWalkable(from)) to = mesh.Slide(from, to);
            ground = mesh.HeightAt(to);
        }

        body.Position = to with { Y = Math.Max(height, ground) };
        return IsFalling && height <= ground;
    }
}
