namespace Kel;

/// <summary>Buttons to which a window answers, though its template doesn't draw them. The build takes any other unknown button for a misspelt one.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class UndrawnButtonsAttribute(params string[] names) : Attribute
{
    public IReadOnlyList<string> Names => names;
}
