/*
 * Renders tiny pictures from text descriptions through the real build step and samples single
 * pixels, or checks the problem reported for a faulty line. Build writes two small models and the
 * picture into a temporary folder and runs the step; Paint also insists on success and takes the
 * JPEG out of the package. The folder is removed after each test.
 */
using Kel.ContentBuilder.KeyArt;
using SkiaSharp;

namespace Kel.ContentBuilder.Tests.KeyArt;

public sealed class TableauTests : IDisposable
{
    private const string View = "picture test 64x48\n  sky day\n  eye 0,1,4 at=0,1,0\n";

    private readonly TemporaryFolder _folder = new();

    public void Dispose() => _folder.Dispose();

    [Fact]
    public void What_stands_nearest_covers_the_rest_and_the_picture_is_the_same_each_time()
    {
        // The coal is listed last but stands two metres farther away and three times as large, so
        // it shows beside the ember and must not cover it.
        const string Row = View + "  model ember at=0,1,0\n  model coal at=0,1,-2 size=3\n";

        byte[] picture = Paint(Row);

        using var pixels = SKBitmap.Decode(picture);
        SKColor ember = pixels.GetPixel(32, 24), coal = pixels.GetPixel(22, 24), sky = pixels.GetPixel(2, 4);
        // Light and JPEG compression shift colours, so channels are compared with wide margins
        // instead of exact values.
        Assert.True(ember.Red > ember.Blue + 60, $"{ember}");
        Assert.True(coal.Red < 120 && coal.Blue < 140, $"{coal}");
        Assert.True(sky.Blue > sky.Red, $"{sky}");
        Assert.Equal(picture, Paint(Row));
    }

    [Fact]
    public void The_ground_hides_what_lies_below_it()
    {
        // The ember's centre lies half a metre below zero, so it is seen only as long as no ground
        // is drawn.
        const string Buried = View + "  model ember at=0,-.5,-4 size=2\n";

        SKColor without = PixelOf(Paint(Buried)), with = PixelOf(Paint(Buried + "  ground snow\n"));

        Assert.True(without.Red > without.Blue + 60, $"{without}");
        Assert.True(with.Red < with.Blue + 60, $"{with}");

        static SKColor PixelOf(byte[] picture)
        {
            using var pixels = SKBitmap.Decode(picture);
            return pixels.GetPixel(32, 41);
        }
    }

    [Theory]
    [InlineData("picture test 64", 1, "picture NAME WIDTHxHEIGHT")]
    [InlineData("picture test 64x48\n  sky day", 1, "an 'eye' line")]
    [InlineData(View + "  statue ember", 4, "'statue' is none of")]
    [InlineData(View + "  model nobody", 4, "there is no model 'nobody'")]
    [InlineData(View + "  prop throne", 4, "there is no prop 'throne'")]
    [InlineData(View + "  model ember trun=4", 4, "nothing reads 'trun'")]
    public void A_mistake_is_reported_with_its_line(string text, int line, string reason)
    {
        var problem = Assert.Single(Build(text).Problems);

        Assert.Equal(("content/Interface/Pictures/test.picture", line), (problem.File, problem.Line));
        Assert.Contains(reason, problem.Reason);
    }

    private byte[] Paint(string text)
    {
        // Without this, a second call could return the cached picture, and comparing two
        // renderings would prove nothing.
        if (Directory.Exists(_folder["cache"])) Directory.Delete(_folder["cache"], recursive: true);
        Assert.Empty(Build(text).Problems);
        return PackageFile.Open(_folder[$"out/{PackageFolder.FileName("test")}"]).Read("test.jpg")!;
    }

    private BuildReport Build(string text)
    {
        Write(
            "Models/test.model", "rigid ember\n  ball size=.4 color=ff4020\nrigid coal\n  ball size=.4 color=202020\n");
        Write("Interface/Pictures/test.picture", text);
        return new ContentBuild(_folder.Path, _folder["out"], new JobCache(_folder["cache"])).Run([new TableauStep()]);
    }

    private void Write(string file, string text) =>
        SafeFile.Write(_folder[$"content/{file}"], System.Text.Encoding.UTF8.GetBytes(text));
}
