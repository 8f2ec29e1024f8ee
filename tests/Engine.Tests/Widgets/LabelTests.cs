/*
 * Puts text and markup on labels opened from small XML windows and checks the printed characters,
 * line breaks and sizes. Layout is read straight after a change; frames are run where drawing
 * itself is under test. The expected numbers rest on ideographs, which are as wide as the font
 * size, and on a line height of 1.25 times that size: at 20 a glyph takes 20 by 25.
 */
namespace Kel.Engine.Tests;

public sealed class LabelTests : WidgetTest
{
    [Theory]
    [InlineData("[FF0000]a[00FF0080]b[-][u]c[/u][-]d", "abcd")]
    [InlineData("[FF0000]open to the end", "open to the end")]
    [InlineData("[name] said [FF00 and [] or [sprite=nope]", "[name] said [FF00 and [] or [sprite=nope]")]
    [InlineData("a\0b\u0007c\td", "abc d")]
    public void Markup_is_read_and_other_brackets_are_text(string text, string printed) =>
        Assert.Equal(printed, Markup.Strip(text));

    [Fact]
    public void Sizes_are_right_in_the_call_that_changes_the_text()
    {
        Open("<Label name='L' box='0,0' fontSize='20'/>");
        Label label = At<Label>("L");
        label.Text = "[FF0000]灯火[-]通明";
        Assert.Equal(new Vector2(80, 25), label.Size);

        label.Text = "灯[sprite=plain]\n火";
        // The first line holds 20 for the ideograph and 50 for the sprite; two lines of 25 make
        // 50.
        Assert.Equal(new Vector2(70, 50), label.PrintedSize);

        label.Text = "灯 lamp";
        Assert.InRange(label.Width, 60, 80);
    }

    [Theory]
    [InlineData("一二三四五六七", "一二三四五|六七")]
    [InlineData("一二三四五，六", "一二三四|五，六")]
    [InlineData("一二三 lantern", "一二三 |lantern")]
    public void Lines_break_between_ideographs_and_words_but_not_before_punctuation(string text, string lines)
    {
        // Five ideographs fill the width of 100. A comma may not open a line, so it takes the
        // ideograph before it along, which gives 4 and 3 instead of 5 and 2.
        Open($"<Label name='L' box='0,0,100,0' fontSize='20' text='{text}'/>");
        Assert.Equal(lines, Printed());
        Assert.Equal(50, At<Label>("L").Height);
    }

    [Fact]
    public void A_fixed_label_shrinks_then_ends_in_an_ellipsis_and_recovers()
    {
        Open("<Label name='L' box='0,0,100,20' fontSize='20' text='一二三四五六'/>");
        // Six glyphs at 16 take 96; at 17 they would take 102 and no longer fit.
        Assert.Equal(("一二三四五六", 96), (Printed(), At<Label>("L").PrintedSize.X));

        At<Label>("L").Text = "一二三四五六七八九十";
        Assert.Equal("一二三四五六七…", Printed());
        // Widening alone brings the tail back, so the ellipsis must belong to the layout and not
        // be written into the text.
        At<Label>("L").Width = 200;
        Assert.Equal("一二三四五六七八九十", Printed());
    }

    [Fact]
    public void Hostile_text_is_cut_or_dropped_and_still_drawn()
    {
        Open("<Label name='L' box='0,0,300,0' effect='Outline'/><Label name='F' box='0,0,0,0' resize='Fixed' maxLines='1'/>");
        foreach (string text in new[]
        {
            new string('灯', 1 << 20),
            "\ud800a\udc00",
            "\n\n",
            "😀\u202E\uFFFC\U0010FFFF",
            new string('[', 9000),
        })
        {
            At<Label>("L").Text = At<Label>("F").Text = text;
            Frames();
            Assert.InRange(At<Label>("L").Layout.Glyphs.Length, 1, StyledText.MaxLength);
        }
    }

    [Fact]
    public void The_glyph_atlas_starts_over_when_it_is_full_and_shown_texts_come_back()
    {
        Open("<Label name='Kept' text='灯'/><Label name='Large' fontSize='500'/>");
        int version = GlyphAtlas.Version;
        for (char character = '一'; GlyphAtlas.Version == version; character++)
        {
            // Ends the test should the atlas never start over.
            Assert.True(character < '一' + 200);
            At<Label>("Large").Text = $"{character}";
            Frames();
        }

        Label kept = At<Label>("Kept");
        // The loop never touches this label, so its last quads must have been rebuilt for the
        // glyph's new place in the atlas.
        GlyphImage image = GlyphAtlas.Find(kept.Layout.Glyphs[0].Face, kept.Layout.Glyphs[0].Id, 16, 0, 0);
        Assert.Equal(image.Uv.Min, new Vector2(kept.LastQuads[0].U.X, kept.LastQuads[0].V.X));
    }

    private string Printed() => string.Join('|', At<Label>("L").Layout.Glyphs.ToArray().GroupBy(glyph => glyph.Line)
        .Select(line => string.Concat(line.Select(glyph => glyph.Character))));
}
