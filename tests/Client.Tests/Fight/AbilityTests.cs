/*
 * Checks how BaseAbility reads its text form and how the operators +, - and * combine two records.
 * Of parses a text and Listed prints the result as "type:min-max", so the order of the list is
 * compared too.
 */
namespace Kel.Tests;

public sealed class AbilityTests
{
    /// <summary>
    /// Commas part the entries and underscores the fields: type, minimum, maximum, occupation. An
    /// entry for occupation 2 is skipped for 1, one for 0 is kept, and a maximum below the minimum
    /// is raised to it, as in 402_100_50. Malformed and negative entries drop out.
    /// </summary>
    [Theory]
    [InlineData("401_100,402_100_50", 0, "401:100-100 402:100-100")]
    [InlineData("403_10,403_20,411_3,400_7,458_2,469_1", 0, "400:0-7 403:0-20 411:0-3 458:0-2 469:0-1")]
    [InlineData("401_100_150_2,403_5_0_0", 1, "403:0-5")]
    [InlineData("401_100_150_2", 2, "401:100-150")]
    [InlineData("403_9,5,x,403,abc_5,414_3,407_-5", 0, "403:0-9")]
    public void A_text_is_read_for_an_occupation(string text, int job, string listed) =>
        Assert.Equal(listed, Listed(Of(text, job)));

    [Fact]
    public void Sums_leave_the_hit_points_out_and_a_loss_counts_as_nothing()
    {
        BaseAbility now = Of("400_9,401_5_8,403_50,405_3,420_4");
        BaseAbility before = Of("400_1,401_1_2,403_80,420_1");
        Assert.Equal("401:6-10 403:0-130 405:0-3 420:0-5", Listed(now + before));
        Assert.Equal("401:4-6 405:0-3 420:0-3", Listed(now - before));
        // Products are cut to whole numbers: 5 times 1.5 gives 7, and 3 times 1.5 gives 4.
        Assert.Equal("401:7-12 403:0-75 405:0-4 420:0-6", Listed(now * 1.5f));
        Assert.Equal(["9", "5", "", "4"], new[] { 400, 401, 414, 420 }.Select(type => now.GetValueByType(type)));
    }

    private static BaseAbility Of(string text, int job = 0)
    {
        BaseAbility record = default;
        record.Parse(text, job);
        return record;
    }

    private static string Listed(BaseAbility record) =>
        string.Join(' ', record.ToList().Select(addon => $"{addon.type}:{addon.min}-{addon.max}"));
}
