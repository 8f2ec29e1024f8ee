/*
 * Gives names to the language ids that the tips use, and ways to show them. Text, With and Format
 * return a string for a label, while Toast passes the bare id on and leaves the wording to the
 * toast.
 */
namespace Kel;

internal enum TipsText
{
    QuickUseSet = 691077,
    Expired = 700168,
    BindsOnWearing = 700219,
    Bound = 700409,
    Unbound = 700410,
    BagFull = 700423,
    Level = 700428,
    Strength = 700440,
    Pieces = 700488,
    RandomHint = 700756,
    ByStars = 700764,
    Full = 700805,
    BeadYield = 700806,
    BeadVipYield = 700807,
    UsedToday = 700808,
    BeadWasted = 700809,
    TimeLeft = 700169,
    Holes = 700950,
    VipHoleLocked = 700955,
    HoleLocked = 700956,
    VipHole = 700979,
    Ways = 782809,
    FirstGuardian = 793155,
    SecondGuardian = 793156,
    NotInBattle = 831401,
    ReplacesBoost = 50000007,
    Gone = 1150001,
}

internal static class TipsWording
{
    public static string Text(this TipsText id) => LanguageTemplateData.GetString((int)id);

    /// <summary>Fills its "%s" from left to right.</summary>
    public static string With(this TipsText id, params long[] values) =>
        LanguageTemplateData.GetString((int)id, [.. values.Select(value => $"{value}")]);

    /// <summary>
    /// For texts with a "{0}" mark. string.Format leaves a "%s" as it stands, so the choice between
    /// this and With has to follow the marks in the text itself.
    /// </summary>
    public static string Format(this TipsText id, object value) => string.Format(id.Text(), value);

    public static void Toast(this TipsText id) => UINormalTips.ShowNormalTip((int)id);
}
