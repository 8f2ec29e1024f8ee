namespace Kel;

/// <summary>Tells the reader that a method is called by its name. Nothing evaluates it.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class InvokeMethAttribute : Attribute;
