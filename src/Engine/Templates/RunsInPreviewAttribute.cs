namespace Kel.Engine;

/// <summary>
/// Marks a component of the game that <c>--window</c> doesn't leave out: it makes up its own data, or waits for some.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class RunsInPreviewAttribute : Attribute;
