namespace Kel;

/// <summary>Texts by the names that a feature's enum gives their ids.</summary>
internal static class NamedTexts
{
    /// <summary>The text, with {0}, {1} and so on filled in.</summary>
    public static string Format<T>(this T id, params ReadOnlySpan<object?> values) where T : struct, Enum
    {
        string text = LanguageTemplateData.GetString((int)(object)id);
        return values.IsEmpty ? text : string.Format(text, values);
    }

    public static void Toast<T>(this T id, params ReadOnlySpan<object?> values) where T : struct, Enum =>
        UINormalTips.ShowNormalTip(id.Format(values));

    /// <summary>The text, with each "%s" filled in from left to right.</summary>
    public static string With<T>(this T id, params object[] values) where T : struct, Enum =>
        LanguageTemplateData.GetString((int)(object)id, Array.ConvertAll(values, static value => $"{value}"));

    public static void ToastWith<T>(this T id, params object[] values) where T : struct, Enum =>
        UINormalTips.ShowNormalTip(id.With(values));
}
