namespace Kel;

/// <summary>
/// Names that a window is ready for, though its template doesn't draw them, or that a helper looks for in the world.
/// The build takes any other unknown name for a misspelt one, and says so too when one of these is drawn after all.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class UndrawnAttribute(params string[] names) : Attribute
{
    public IReadOnlyList<string> Names => names;
}
