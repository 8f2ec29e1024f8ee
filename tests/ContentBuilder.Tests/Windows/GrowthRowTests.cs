using Kel.ContentBuilder.Windows;
using Kel.Engine;

namespace Kel.ContentBuilder.Tests;

public sealed class GrowthRowTests
{
    [Theory]
    [InlineData("<Label/><Label/><Sprite sprite='arrow' rotation='90'/><Label/>", false)]
    [InlineData("<Label/><Label/><Label text='→'/><Label/>", false)]
    [InlineData("<Label/><Label/><Sprite sprite='arrow'/><Label/>", true)] // it unfolds something
    [InlineData("<Label/><Sprite sprite='arrow' rotation='90'/><Label/>", true)] // it leads from one to another
    public void Growth_is_left_to_its_shared_row(string row, bool isAllowed)
    {
        var library = new TemplateLibrary([("Windows/A.xml", $"<Window size='300,200'><Node name='Row'>{row}</Node></Window>")]);
        var atlas = new AtlasFile(1, [new AtlasEntry("arrow", 0, 0, 0, 14, 14, null)], new Dictionary<string, string>(), [[]]);
        var context = new TemplateContext(TemplateContext.SpritesOf([atlas]), static _ => null, static _ => true);
        SceneObject template = TemplateBuilder.Build(library.Expand("A"), context).Template;

        Assert.Equal(isAllowed, !GrowthRows.SignsIn(template).Any());
    }
}
