/*
 * Names the shared colours as 0xRRGGBB numbers, which Monuments and Roof import with using static
 * and hand to PropModel.Use, as they are or scaled by Rgb; a change here recolours whatever uses
 * the name.
 */
namespace Kel.ContentBuilder.Maps;

/// <summary>The colours of all that people built: vermilion wood, jade tiles, white stone, a little gold.</summary>
internal static class Palette
{
    public const uint White = 0xffffff;
    public const uint Red = 0xb8402e;
    public const uint DarkRed = 0x7a2a26;
    /// <summary>
    /// Roof takes this for its tiles and Gold for its trim unless told otherwise.
    /// </summary>
    public const uint Jade = 0x4aa3a0;
    public const uint Slate = 0x66809c;
    public const uint Gold = 0xe2ac48;
    public const uint Stone = 0xd8d4c8;
    public const uint DarkStone = 0xa9aaa4;
    public const uint Marble = 0xece8dc;
    public const uint Whitewash = 0xf4ecdc;
    public const uint Wood = 0x9a6a48;
    public const uint PaleWood = 0xc49a68;
    public const uint DarkWood = 0x62423a;
    public const uint Straw = 0xd8b468;
    public const uint Bronze = 0x5f9484;
    public const uint Iron = 0x4a4c58;
    public const uint Indigo = 0x3f6aa8;
    public const uint Moss = 0x7fa05a;
    public const uint Flame = 0xffd080;
    public const uint Lamplight = 0xffb860;
}
