namespace Kel.Engine;

/// <summary>
/// Marks a component of the game that <c>--window</c> doesn't leave out, since it makes up its own data.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class RunsInPreviewAttribute : Attribute;
