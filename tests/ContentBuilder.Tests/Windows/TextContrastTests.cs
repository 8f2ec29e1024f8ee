/*
 * Checks when TextContrast reports a label as hard to read. Each case layers a light sheet, an
 * optional element and a label, then has the built template judged against colours taken from an
 * atlas painted in memory.
 */
using Kel.ContentBuilder.Windows;
using Kel.Engine;
using SkiaSharp;

namespace Kel.ContentBuilder.Tests;

public sealed class TextContrastTests
{
    private const int Side = 32;

    [Theory]
    [InlineData("33291F", "", true)]
    [InlineData("9A8868", "", false)]
    [InlineData("33291F", "<Sprite sprite='ink'/>", false)]
    [InlineData("33291F", "<Sprite sprite='ink' active='false'/>", true)]
    [InlineData("33291F", "<Sprite sprite='ink' click='true'/>", true)]
    [InlineData("33291F", "<Sprite sprite='ink' box='0,0,40,40'/>", true)]
    [InlineData("9A8868", "<Picture/>", true)]
    public void A_text_is_judged_by_what_lies_behind_it(string color, string between, bool isReadable)
    {
        // The element in between comes after the paper and before the label, so it can cover the
        // one and lie behind the other. An ink sprite that is inactive, clickable or just 40 by 40
        // must not count as the background.
        string content = $"<Sprite sprite='paper' inset='0'/>{between}<Label color='{color}' text='灯'/>";
        var library = new TemplateLibrary([("Windows/A.xml", $"<Window size='300,200'>{content}</Window>")]);
        AtlasFile[] atlases = [Atlas()];
        var context = new TemplateContext(TemplateContext.SpritesOf(atlases), _ => null, _ => true);
        SceneObject template = TemplateBuilder.Build(library.Expand("A"), context).Template;

        Assert.Equal(isReadable, TextContrast.ProblemsOf(template, new SpriteColors(atlases)).Count == 0);
    }

    private static AtlasFile Atlas()
    {
        using var page = new SKBitmap(2 * Side, Side);
        page.Erase(SKColor.Parse("F0E8D6"), SKRectI.Create(0, 0, Side, Side));
        page.Erase(SKColor.Parse("1D2F31"), SKRectI.Create(Side, 0, Side, Side));
        using SKData png = page.Encode(SKEncodedImageFormat.Png, 100);
        AtlasEntry[] sprites = [new("paper", 0, 0, 0, Side, Side, null), new("ink", 0, Side, 0, Side, Side, null)];
        // ToArray copies the bytes out, because the bitmap and the encoded data are disposed on
        // return.
        return new AtlasFile(1, sprites, new Dictionary<string, string>(), [png.ToArray()]);
    }
}
