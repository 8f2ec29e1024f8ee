namespace Kel;

/// <summary>Logs when its object is switched.</summary>
public sealed class Test : Component
{
    public override void OnEnable()
    {
        Log.Error($"{Name}:OnEnable");
        Log.Error($"前方点坐标为：{Object.Position + Object.Forward}");
    }

    public override void OnDisable() => Log.Error($"{Name}:OnDisable");

    public void PrintLog() => Log.Error("调用了PrintLog方法");
}

/// <summary>Drives a model's "Speed" with the keys.</summary>
public sealed class TestAvatar : Component
{
    private Animator? _animator;

    public override void Start() => _animator = Get<Animator>();

    public override void Update() => _animator?.SetFloat("Speed", Input.Vertical);
}
