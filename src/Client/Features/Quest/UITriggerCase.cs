namespace Kel;

public sealed class UITriggerCase : WindowSingleton<UITriggerCase>
{
    /// <summary>The group of lines that the next opening plays.</summary>
    public static int id { get; set; }
}
