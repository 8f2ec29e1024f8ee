/*
 * Checks how LanguageTemplateData fills the markers of a stored text, from one string cut at
 * spaces or from a list, and how WordsTemplateData masks banned words. The two forms of arguments
 * differ in the markers they support and in how they treat bad input.
 */
namespace Kel.Tests.Tables;

public sealed class TextTableTests : TableTest
{
    /// <summary>
    /// Inserted text isn't searched for markers again, %p appends a percent sign, and %d looks up a
    /// text id, giving nothing for "abc". An unsupported %l leaves the whole text unfilled. What
    /// follows the first @ isn't shown.
    /// </summary>
    [Theory]
    [InlineData("%s and %s", "x y z", "x and y")]
    [InlineData("%s hit %s", "100%s you", "100%s hit you")]
    [InlineData("%p then %s", "50 x", "50% then x")]
    [InlineData("%d!%d!", "12 abc", "twelve!!")]
    [InlineData("%l %s", "12 x", "%l %s")]
    [InlineData("%s 100%", "a b", "a 100%")]
    [InlineData("a\\n%s@task@", "b", "a\nb")]
    public void Markers_are_filled_from_left_to_right(string stored, string arguments, string shown)
    {
        Load(Table<LanguageTemplate>("id,value", $"1,{stored}", "12,twelve"));
        Assert.Equal(shown, LanguageTemplateData.GetString(1, arguments));
    }

    [Fact]
    public void A_list_of_arguments_also_fills_ids_and_realms()
    {
        Load(Table<LanguageTemplate>("id,value", "1,%g%l of %f@a@b@c", "12,twelve"), Table<RealmUpTemplate>("q_id,jjname", "30,\"12,1\""));

        // %g takes 7 and shows nothing, %l turns id 12 into its text, and %f goes from realm 30 to
        // the first number of jjname, again 12.
        Assert.Equal("twelve of twelve", LanguageTemplateData.GetString(1, ["7", "12", "30"]));
        Assert.Throws<FormatException>(() => LanguageTemplateData.GetString(1, ["7", "x"]));
        Assert.Equal("ab", LanguageTemplateData.GetTaskName(1));
        Assert.Equal("", LanguageTemplateData.GetTaskName(12));
    }

    [Fact]
    public void Banned_words_are_masked_in_order_and_empty_ones_do_no_harm()
    {
        Load(Table<WordsTemplate>("type,values", "0,", "1,x", "3,ab;;b"));

        Assert.True(WordsTemplateData.CheckWords("abcb", out string masked));
        // "ab" is masked before "b"; the other way round would leave "a*c*".
        Assert.Equal("**c*", masked);
        Assert.False(WordsTemplateData.CheckWords("c"));
        Assert.Equal("x", WordsTemplateData.GetRandomName(1));
        Assert.Equal("Erorr", WordsTemplateData.GetLastName(2));
    }
}
