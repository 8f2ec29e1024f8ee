namespace Kel.Engine;

/// <summary>
/// Names that hang in the world fade where they would be read through this widget or panel of the screen.
/// </summary>
public sealed class CoversNames : Component
{
    internal static readonly HashSet<CoversNames> Shown = [];

    public override void OnEnable() => Shown.Add(this);

    public override void OnDisable() => Shown.Remove(this);
}
