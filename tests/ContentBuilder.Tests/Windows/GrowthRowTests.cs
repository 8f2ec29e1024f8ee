/*
 * Builds a small window from XML in memory for each case, adds one sign to a row of three labels,
 * and checks whether GrowthRows.SignsIn reports that sign.
 */
using Kel.ContentBuilder.Windows;
using Kel.Engine;

namespace Kel.ContentBuilder.Tests;

public sealed class GrowthRowTests
{
    [Theory]
    [InlineData("<Sprite sprite='arrow' box='160,0,20,20' rotation='90'/>", false)]
    [InlineData("<Label text='→' box='160,0,20,20'/>", false)]
    [InlineData("<Sprite sprite='arrow' box='160,0,20,20'/>", true)] // it unfolds something
    [InlineData("<Sprite sprite='arrow' box='60,0,20,20' rotation='90'/>", true)] // it leads from one to another
    [InlineData("<Sprite sprite='arrow' box='260,0,20,20' rotation='90'/>", true)] // it leads to another page
    [InlineData("<Sprite sprite='arrow' box='160,40,20,20' rotation='90'/>", true)] // it belongs to another line
    public void Growth_is_left_to_its_shared_row(string sign, bool isAllowed)
    {
        // The labels cover x 0-60, 80-140 and 200-260. A sign at 160 thus stands between the
        // second and third, one at 60 fills the first gap, and one at 260 follows the last label.
        // The case with y 40 lies below all three.
        const string texts = "<Label box='0,0,60,20'/><Label box='80,0,60,20'/><Label box='200,0,60,20'/>";
        var library = new TemplateLibrary([("Windows/A.xml", $"<Window size='300,200'><Node name='Row' size='300,60'>{texts}{sign}</Node></Window>")]);
        var atlas = new AtlasFile(1, [new AtlasEntry("arrow", 0, 0, 0, 14, 14, null)], new Dictionary<string, string>(), [[]]);
        var context = new TemplateContext(TemplateContext.SpritesOf([atlas]), static _ => null, static _ => true);
        SceneObject template = TemplateBuilder.Build(library.Expand("A"), context).Template;

        Assert.Equal(isAllowed, !GrowthRows.SignsIn(template).Any());
    }
}
