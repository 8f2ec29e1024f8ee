namespace Kel.Engine;

/// <summary>
/// Has the models, particles and widgets on and below its object drawn right before or after a widget,
/// wherever they hang.
/// </summary>
public sealed class DrawBeside : Component
{
    public Widget? Target { get; set; }

    /// <summary>-2 or -1 is behind the target, 1 or 2 in front of it.</summary>
    public int Offset { get; set; } = 1;

    internal override void HandDown(ref OrderedItem inherited)
    {
        if (IsRunning) inherited.Beside = this;
    }
}
