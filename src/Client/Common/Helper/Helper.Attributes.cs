namespace Kel;

/// <summary>An attribute bonus, ready to be shown.</summary>
public struct AttributeStr
{
    public int type;
    public string name;
    public float value;

    /// <summary>What the value is divided by to be a share; 1 for a plain number.</summary>
    public int percent;
    public string displayValue;
    public float power;
}

public sealed partial class Helper
{
    /// <summary>The attribute's name and its value.</summary>
    public string GetAddionString(AddonInfo info, bool showtip = true) =>
        Text(info.type) + Back_Addinfor(info, showtip);

    /// <summary>"name + value".</summary>
    public static string BonusLine(AddonInfo info) => $"{Text(info.type)} + {Back_Addinfor(info)}";

    /// <summary>The value alone: a number, a percentage or a range of them.</summary>
    /// <param name="showtip">Begins with ":".</param>
    /// <param name="showAddFlag">Begins with "+".</param>
    public static string Back_Addinfor(AddonInfo info, bool showtip = false, bool showAddFlag = false)
    {
        int divisor = AttributeNameTemplateData.GetAttributePercent(info.type);
        string value = info.max == 0 || info.max == info.min ? Shown(info.min) : $"{Shown(info.min)}-{Shown(info.max)}";
        return $"{(showtip ? ":" : "")}{(showAddFlag ? "+" : "")}{value}";

        string Shown(int amount) => divisor <= 1 ? $"{amount}" : $"{amount / (decimal)divisor:#,0.0%}";
    }

    public AttributeStr GetAddionStruct(AddonInfo info, int occ = 0, bool showtip = false, bool showAddFlag = false) =>
        new()
        {
            type = info.type,
            name = AttributeNameTemplateData.GetAttributeName(info.type),
            value = info.min,
            percent = AttributeNameTemplateData.GetAttributePercent(info.type),
            displayValue = Back_Addinfor(info, showtip, showAddFlag),
            power = AddonInfo.GetAddonAtckValue(info, occ),
        };
}
