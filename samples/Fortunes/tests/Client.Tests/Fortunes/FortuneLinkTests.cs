/*
 * Follows quick link 100, which the best stick's news carries, and waits for the fortune window.
 */
namespace Kel.Tests;

public sealed class FortuneLinkTests : ClientTest
{
    [Fact]
    public void A_click_on_the_news_of_the_best_stick_opens_the_window()
    {
        EnterWorld();
        QuickLinks.UserQuickJump(100, "");
        RunUntil(() => UIManager.Instance.GetActiveWindow((UI_ID_ENUM)1000) is UIFortune);
    }
}
