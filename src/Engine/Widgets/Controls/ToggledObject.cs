namespace Kel.Engine;

/// <summary>
/// Keeps an object active while the <see cref="Toggle"/> beside it is on: tab pages without any code.
/// </summary>
public sealed class ToggledObject : Component
{
    public SceneObject? Target { get; set; }

    public override void LateUpdate()
    {
        if (Target.Exists() && Get<Toggle>() is { } toggle) Target.SetActive(toggle.Value);
    }
}
