namespace Kel;

/// <summary>Ends its object some time after it was made.</summary>
public sealed class Destroy : Component
{
    public float lifetime = 2;

    public override void OnCreate() => Object.Destroy(lifetime);
}
