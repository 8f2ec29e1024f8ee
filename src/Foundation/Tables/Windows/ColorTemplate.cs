/*
 * Looks up a colour by its id, as a Color scaled for drawing or as the hex text that the row
 * holds.
 */
namespace Kel;

/// <summary>A colour, each channel from 0 to 255.</summary>
[ConfigStructAttr]
public sealed class ColorTemplate : ITemplate<int>
{
    public int id;
    public float R;
    public float G;
    public float B;
    public float A;
    public string HexColor = "";

    public int GetKey() => id;
}

public sealed class ColorTemplateData : TemplateDict<int, ColorTemplate>
{
    private const float FullChannel = 255;

    /// <summary>
    /// A channel of 51 becomes 0.2. An unknown id gives opaque white.
    /// </summary>
    public static Color GetColorById(int _id) => GetTemplate(_id) is { } row
        ? new Color(row.R / FullChannel, row.G / FullChannel, row.B / FullChannel, row.A / FullChannel)
        : Color.White;

    public static string GetHexColorById(int _id) => GetTemplate(_id)?.HexColor ?? "FFFFFFFF";
}
