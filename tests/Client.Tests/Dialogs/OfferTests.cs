/*
 * Checks how buttons and red dots follow a Readiness question that is asked again and again
 * instead of being refreshed by events. Offer ties a button to such a question through
 * FollowsReadiness, and ShowDotWhile ties a dot to one through FollowsDot. The tests change the
 * state behind the question, let a moment pass and look at the grey plate, the toast or the dot.
 * They also hold the repeated asking to zero allocated bytes.
 */
namespace Kel.Tests;

public sealed class OfferTests : DialogTest
{
    [Fact]
    public void A_button_follows_whatever_its_question_reads_and_says_at_a_click_why_it_is_grey()
    {
        bool isOpen = false;
        SceneObject button = new("Button", WidgetScreen.Root);
        Sprite plate = button.Add<Sprite>();
        UIEventSend clicks = button.Add<UIEventSend>();
        // The lambda captures the local variable itself, so setting isOpen later changes the
        // answer without another Offer. Then adds the second condition, and the refusal given is
        // that of the first one that fails: locked before too poor.
        button.Offer(() => Readiness.When(isOpen, NotReadyText.Locked).Then(Readiness.Holding(GoodsId.BoundGem, 5)));
        clicks.OnClick();
        Assert.Equal((true, NotReadyText.Locked.Format()), (plate.Grey, Assert.Single(Toasts)));

        // Gems make up for bound gems, and only gems can be bought.
        isOpen = true;
        clicks.OnClick();
        Assert.Equal(RechargeText.AskToRecharge.Format(), Box.Current!.Text);
        Player.MainPlayer.PackegGoods.Add(new Goods { goodindex = GoodsId.BoundGem, Amount = 2 });
        // 2 bound gems and 3 gems make the 5 that are needed. Once paying with gems is refused,
        // only the 2 bound ones count and the button turns grey again.
        Player.MainPlayer.PackegGoods.Add(new Goods { goodindex = GoodsId.Gem, Amount = 3 });
        Seconds(0.2f);
        Assert.False(plate.Grey);

        // Whoever wants to be asked no more, and keeps his gems, can't pay with them.
        UIReplaceMoneyTips.SendReqBindGoldDifiMessage(remember: true, useGold: false);
        Seconds(0.2f);
        Assert.True(plate.Grey);

        // It is asked ten times a second in every open window.
        FollowsReadiness offer = button.Get<FollowsReadiness>()!;
        Player.MainPlayer.PackegGoods.Clear();
        // The first hundred rounds take up whatever is allocated only once, so that the second
        // hundred measure the asking alone.
        for (int i = 0; i < 100; i++) offer.Ask();
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 100; i++) offer.Ask();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Fact]
    public void Only_what_the_last_click_has_used_up_is_refused_in_silence()
    {
        bool isThere = true;
        SceneObject button = new("Button", WidgetScreen.Root);
        button.Add<Sprite>();
        UIEventSend clicks = button.Add<UIEventSend>();
        button.Offer(() => Readiness.When(isThere, NotReadyText.Locked));
        // AwaitAnswer puts the button in the state after a click whose answer is still on its way.
        // The condition that fails right after it is taken as the effect of that click, so a
        // second click gets no toast.
        button.Get<FollowsReadiness>()!.AwaitAnswer();
        isThere = false;
        clicks.OnClick();
        Assert.Empty(Toasts);

        // Then the player chooses something else, and asks for that.
        isThere = true;
        // Two seconds with the condition met again end the silence, and the next failure is
        // explained as usual.
        Seconds(2);
        isThere = false;
        clicks.OnClick();
        Assert.Single(Toasts);
    }

    /// <summary>The server refuses until then, however little is missing.</summary>
    [Fact]
    public void What_needs_a_rest_is_offered_only_when_the_last_second_is_over()
    {
        GameApp.ServerTime = 10_000;
        // With the clock at 10,000, an end at 10,900 leaves only 900 ms, and that must not be
        // rounded down to ready. Only the end that has been reached counts.
        Assert.Equal([false, false, true], new[] { 11_001L, 10_900, 10_000 }.Select(static end => Readiness.From(end).IsReady));
    }

    [Fact]
    public void A_dot_follows_its_question_without_a_refresh_and_makes_no_garbage()
    {
        SceneObject tab = new("Tab", WidgetScreen.Root);
        tab.ShowDotWhile(static () => Readiness.Holding(GoodsId.Money, 5).IsReady, Vector3.Zero);
        Assert.False(HasDot());

        Player.MainPlayer.PackegGoods.Add(new Goods { goodindex = GoodsId.Money, Amount = 5 });
        Seconds(0.5f);
        Assert.True(HasDot());
        AssertSilent();

        Player.MainPlayer.PackegGoods.Clear();
        Seconds(0.2f);
        Assert.False(HasDot());
        AssertSilent();

        // A dot that was never created and one that is switched off both count as no dot.
        bool HasDot() => tab.Find("redPoint") is { ActiveSelf: true };

        // Called with the dot lit and unlit, as both answers have to be free of garbage. The first
        // loop is the warm-up and is not measured.
        void AssertSilent()
        {
            FollowsDot dot = tab.Get<FollowsDot>()!;
            for (int i = 0; i < 100; i++) dot.AskNow();
            long before = GC.GetAllocatedBytesForCurrentThread();
            for (int i = 0; i < 100; i++) dot.AskNow();
            Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        }
    }
}
