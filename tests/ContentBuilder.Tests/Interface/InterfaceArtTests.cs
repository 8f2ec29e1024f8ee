/*
 * Checks two ends of the interface art: the packing of drawn sprites into atlas pages, and the
 * reporting of mistakes in recipe files. The packing test draws plain coloured sprites, writes and
 * rereads the atlas, and looks at its pixels. The recipe test adds one faulty file to the
 * repository's real recipes and expects exactly one problem, at the right line.
 */
using Kel.ContentBuilder.Interface;
using Kel.Engine;
using SkiaSharp;

namespace Kel.ContentBuilder.Tests;

public sealed class InterfaceArtTests
{
    [Fact]
    public void Packed_sprites_keep_their_pixels_and_never_touch_a_neighbour()
    {
        // Every index gives its own colour, and 59 * 4 = 236 still fits into a byte, so a pixel
        // tells which sprite it belongs to.
        static SKColor ColorOf(int index) => new((byte)(index * 4), (byte)(255 - index), 7);
        // Widths run from 90 to 289 and heights from 60 to 229, mixed so that the packer has to
        // deal with uneven shapes.
        SpriteDrawing[] drawings = [.. Enumerable.Range(0, 60).Select(index =>
            new SpriteDrawing(
                $"{index}", 90 + index * 37 % 200, 60 + index * 53 % 170, new(1, 2, 3, 4), canvas => canvas.Clear(ColorOf(index))))];

        var atlas = AtlasFile.Read(AtlasPacker.Pack(drawings).ToBytes());

        Assert.True(atlas.Pages.Count > 1);
        Assert.Equal(drawings.Length, atlas.Sprites.Count);
        SKBitmap[] pages = [.. atlas.Pages.Select(page => SKBitmap.Decode(page))];
        foreach (AtlasEntry sprite in atlas.Sprites)
        {
            const int Margin = AtlasPacker.Margin;
            int index = int.Parse(sprite.Name);
            // The atlas holds sprites at twice the drawn size: 90 by 60 becomes 180 by 120, and
            // the borders 1, 2, 3, 4 double as well.
            Assert.Equal((drawings[index].Width * 2, drawings[index].Height * 2), (sprite.Width, sprite.Height));
            Assert.Equal([2, 4, 6, 8], sprite.Border!);
            // The outermost corners of the margin must carry the sprite's own colour; a neighbour
            // reaching into it would show another.
            Assert.Equal(ColorOf(index), pages[sprite.Page].GetPixel(sprite.X - Margin, sprite.Y - Margin));
            Assert.Equal(
                ColorOf(index), pages[sprite.Page].GetPixel(sprite.X + sprite.Width + Margin - 1, sprite.Y + sprite.Height + Margin - 1));
        }
    }

    [Theory]
    [InlineData("items", "ic_new,Nonesuch:gold,FFFFFF,,", "no outline 'Nonesuch'")]
    [InlineData("items", "ic_new,Fish:tin,FFFFFF,,", "no material 'tin'")]
    [InlineData("items", "ic_new,Fish:gold,red,,", "not a colour")]
    [InlineData("items", "ic_new,Fish:gold", "2 values")]
    [InlineData("items", "ic_new,Fish:gold|jade,FFFFFF,,", "already a sprite 'ic_new'")]
    [InlineData("skills", "item_sword_2,Fish,FFFFFF", "already a sprite 'item_sword_2'")]
    [InlineData("skills", "skill_fire,Fish,FFFFFF", "already stands")]
    [InlineData("words", "word_new,brush,鱼,FFFFFF", "has no '鱼'")]
    [InlineData("aliases", "old,nonesuch", "no sprite 'nonesuch'")]
    [InlineData("aliases", "btn_jade,btn_red", "already a sprite 'btn_jade'")]
    public void A_mistake_in_a_recipe_is_reported_at_its_line(string kind, string line, string reason)
    {
        using var folder = new TemporaryFolder();
        var sources = new ContentSources(Repository.Root!, new PackageManifest([]));
        var added = new SourceFile($"{kind}.test.csv", folder["added"]);
        File.WriteAllLines(added.FullPath, [sources.File($"Interface/{kind}.csv").ReadLines()[0], "# A comment", line]);
        // The added file comes last, so a name used twice is blamed on it and not on the
        // repository's recipe.
        var book = new RecipeBook([.. RecipeBook.Open(sources).Files, added]);

        ContentProblem problem = Assert.Single(Assert.Throws<ContentException>(() => AtlasStep.ListAliases(book)).Problems);

        Assert.Equal((added.Path, 3), (problem.File, problem.Line));
        Assert.Contains(reason, problem.Reason);
    }
}
