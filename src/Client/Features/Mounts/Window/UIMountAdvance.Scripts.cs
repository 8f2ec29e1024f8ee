/*
 * Formats an attribute's value, and its gain at the next grade, as text with colour tags.
 */
namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class UIMountAdvance
{
    /// <summary>
    /// Attribute types whose values are kept in hundredths of a percent: 1250 is shown as 12.5%.
    /// </summary>
    private static readonly int[] Percentages = [420, 421, 424, 425];

    public static string TemplateCurValue(AddonInfo cur) => $"[863E08FF]{Shown(cur, cur.max)}{Unit(cur)}[-]";

    /// <summary>
    /// Without a current value the whole next one is the gain; otherwise the difference is, or the
    /// word for full.
    /// </summary>
    public static string TemplateValue(AddonInfo? cur, AddonInfo next, bool full) => cur is null && !full
        ? $"[33FF00FF](+{Shown(next, next.max)}{Unit(next)})[-]"
        : $"{TemplateCurValue(next)}{(Unit(next) == "" ? "" : " ")}[009944FF](+{(full ? MountTexts.Full.Format() : Shown(next, next.max - cur!.max))})[-]";

    private static string Unit(AddonInfo addon) => Percentages.Contains(addon.type) ? "%" : "";

    private static string Shown(AddonInfo addon, int value) => Unit(addon) == "" ? $"{value}" : $"{value / 100m}";
}
