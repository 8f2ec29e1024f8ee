namespace Kel.Engine;

/// <summary>
/// Marks a static <c>void (string value)</c> method that is run in place of the game when its option is given, such as
/// <c>--scene map600</c>. It sets the stage; the host then runs frames as usual.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class ShowcaseAttribute(string option) : Attribute
{
    public string Option => option;
}
