/*
 * Follows two couples through one round of the carnival's intimacy contest, from before their
 * weddings to the titles after its end. Intimacy is added directly to the friend feature, while
 * the standings are read as the groom's client sees them and the rewards from mails and titles.
 */
using com.proto;

namespace Kel.LocalServer.Tests;

public sealed class CouplesEventTests : CoupleTest
{
    private const int Title = 170031;

    [Fact]
    public void Only_what_spouses_gain_counts_for_one_gift_and_for_the_title_at_the_end()
    {
        (HeadlessClient rival, HeadlessClient his) = Sweethearts("阿甲", "阿乙");
        // Read before either wedding, so it holds just the couples already competing, whose lines
        // are expected around the new ones.
        string[] rivals = Ranking();

        Marry(Groom, Bride);
        Marry(rival, his);
        Court(Groom, Bride, 98);
        // 98 is still short of the gift; the later 1 and 5 bring the sum to 104, whichever spouse
        // is named first, and earn exactly one each.
        Assert.Equal(0, Gifts(Groom));

        Court(rival, his, 300);
        Court(Bride, Groom, 1);
        Court(Groom, Bride, 5);
        Assert.Equal(["阿甲与阿乙　亲密 +300", rivals[0], rivals[1], "阿郎与阿妹　亲密 +104", .. rivals[2..]], Ranking());
        Assert.Equal((1, 1, false), (Gifts(Groom), Gifts(Bride), Of(Bride).Titles.ContainsKey(Title)));

        // The rivals go on gaining: by the last day two have passed the first couple, and more the second.
        Skip("+6d");
        Assert.Equal([true, true, false, false], new[] { rival, his, Groom, Bride }.Select(client => Of(client).Titles.ContainsKey(Title)));
        // The mail names the place: third, behind the two who passed them.
        Assert.Equal(
            "3", Assert.Single(Of(his).Mails, mail => mail.BodyId == (int)EventText.CouplesTitleBody).Values[0]);
        // The next round starts without the old gains, so neither couple is listed.
        Assert.DoesNotContain(Ranking(), line => line.Contains('阿'));
    }

    private void Court(HeadlessClient one, HeadlessClient other, int intimacy) =>
        Server.Get<FriendFeature>().AddIntimacy(Of(one), Of(other), intimacy);

    private int Gifts(HeadlessClient client) =>
        Of(client).Mails.Count(mail => mail.BodyId == (int)EventText.CouplesGiftBody);

    private string[] Ranking()
    {
        Groom.Send(new ReqKaifuKHAllMessage { moduleType = (int)EventModule.Carnival });
        return [.. Groom.Take<ResKaifuKHAllMessage>()[^1].infos[1].datas.Select(couple => couple.svalue1)];
    }
}
