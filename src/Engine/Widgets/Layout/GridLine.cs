namespace Kel.Engine;

/// <summary>
/// Has a child of a <see cref="GridLayout"/> begin no earlier than that line, whatever is missing in those before it.
/// </summary>
public sealed class GridLine : Component
{
    /// <summary>From 1.</summary>
    public int Number { get; set; } = 1;
}
