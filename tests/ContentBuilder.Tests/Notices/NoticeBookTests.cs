/*
 * Fails with a list of the libraries among the published game's assets for which the notice book
 * has no notice.
 */
using Kel.ContentBuilder.Notices;

namespace Kel.ContentBuilder.Tests;

public sealed class NoticeBookTests
{
    [Fact]
    public void A_published_game_tells_whose_work_each_of_its_libraries_is()
    {
        IReadOnlyList<string> missing = new NoticeBook(NoticeBook.AssetsOf("Game")).Missing;
        Assert.True(missing is [], string.Join('\n', missing));
    }
}
