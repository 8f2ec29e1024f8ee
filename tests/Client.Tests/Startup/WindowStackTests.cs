/*
 * Pins down how UIManager stacks windows: which lies in front, what an opening hides, and what a
 * closing brings back. Make builds a window from a template with the given id, layer and settings
 * and opens it at once, so the order of the Make calls is the order in which the player, or the
 * server, opened things. Probe counts Init and Show, which tells a window that came back from one
 * that never left.
 */
namespace Kel.Tests;

public sealed class WindowStackTests : ClientTest
{
    private const UI_ID_ENUM Bag = UI_ID_ENUM.UIPackage;
    private const UI_ID_ENUM Mail = UI_ID_ENUM.UIMail;

    public WindowStackTests() => StartClient();

    private static UIManager Windows => UIManager.Instance;

    [Fact]
    public void A_window_is_loaded_once_and_closing_it_while_it_loads_keeps_it_shut()
    {
        Assert.False(Windows.OpenWindow(UI_ID_ENUM.None));
        // Preloading, opening and closing all fall within one load. The last request wins, so the
        // window stays shut when the load ends.
        Windows.OpenWindow(UI_ID_ENUM.UILogin, preload: true, []);
        Windows.OpenWindow(UI_ID_ENUM.UILogin, LoginWindow.Login);
        Windows.CloseWindow(UI_ID_ENUM.UILogin);
        RunUntil(() => !Windows.IsLoadingWindows);
        Assert.False(Windows.isActiveWindow(UI_ID_ENUM.UILogin));

        Windows.OpenWindow(UI_ID_ENUM.UILogin, LoginWindow.Login);

        // Inactive windows are searched too, so a second copy left hidden by the earlier requests
        // would be found.
        Assert.Same(Assert.Single(Stage.FindAll<WindowLogin>(includeInactive: true)), Windows.GetActiveWindow(UI_ID_ENUM.UILogin));
    }

    [Fact]
    public void What_the_player_opens_lies_before_what_has_led_there_which_comes_back_afterwards()
    {
        // A result that demands a decision must stay active through everything below, so InView
        // leaves it out.
        Probe result = Make(UI_ID_ENUM.UIDungeonFinsh, UILayer.Third, data => data.Urgency = Urgency.Decision);
        Probe friends = Open(UI_ID_ENUM.UI_Social, UILayer.Second);
        Probe flowers = Open(UI_ID_ENUM.UI_SocialPresentFlowers, UILayer.Third);
        Probe shop = Open(UI_ID_ENUM.UI_Mall, UILayer.Second);
        Probe purchase = Open(UI_ID_ENUM.UI_Buy, UILayer.Tip);
        Probe recharge = Open(UI_ID_ENUM.UIRecharge, UILayer.Second);

        recharge.Close();
        // From front to back. Flowers, on the higher layer Third, stay hidden because the shop
        // that was opened after them is still open.
        Assert.Equal([purchase, shop, friends], InView());
        purchase.Close();
        shop.Close();
        Assert.Equal([flowers, friends], InView());

        Probe bag = Open(UI_ID_ENUM.UICharacter, UILayer.Second);
        // Hides the bag by its list and closes at once, so the bag must return, but not the
        // flowers, which the open bag still keeps away.
        Make(UI_ID_ENUM.UI_Title, UILayer.Second, data => data.HideWindows = [UI_ID_ENUM.UICharacter]).Close();
        Assert.Equal([bag, friends], InView());
        Assert.True(result.Object.ActiveSelf);

        Probe Open(UI_ID_ENUM id, UILayer layer)
        {
            Probe window = Make(id, layer);
            Assert.Same(window, InView()[0]);
            return window;
        }

        // Later siblings lie in front, so the reversed order starts with the foremost window.
        Probe[] InView() => [.. Windows.GetUIRoot().GetAllBelow<Probe>().Where(window => window != result).Reverse()];
    }

    // A late answer opens the shop a second time.
    [Fact]
    public void What_was_opened_from_a_window_that_opens_again_does_not_come_back_after_it()
    {
        Probe shop = Make(UI_ID_ENUM.UI_Mall, UILayer.Second);
        Probe tips = Make(UI_ID_ENUM.UI_Buy, UILayer.Third);
        // The tips were opened from the shop, so its second opening ends them for good, and
        // closing it has nothing to restore.
        shop.Open();
        Assert.False(tips.Object.IsShown);
        shop.Close();
        Assert.False(tips.Object.IsShown);
    }

    // The way to the honour that a purchase lacks leads back to the calendar.
    [Fact]
    public void What_was_opened_from_another_window_comes_back_after_one_that_has_opened_again()
    {
        Probe calendar = Make(UI_ID_ENUM.UI_Social, UILayer.Second);
        Make(UI_ID_ENUM.UI_Mall, UILayer.Second);
        Probe purchase = Make(UI_ID_ENUM.UI_Buy, UILayer.Tip);
        // The purchase was opened from the mall, not from the calendar, so it is only set aside
        // and returns when the calendar closes.
        calendar.Open();
        Assert.False(purchase.Object.IsShown);
        calendar.Close();
        Assert.True(purchase.Object.IsShown);
    }

    // The hero dies behind the recharge, and the player goes there again for the gems that revive him.
    [Fact]
    public void What_the_server_has_opened_comes_back_after_a_window_that_hides_it_has_opened_again()
    {
        Probe recharge = Make(UI_ID_ENUM.UIRecharge, UILayer.Second, data => data.HideWindows = [UI_ID_ENUM.UIDeath]);
        // Opened while the recharge is open, yet its urgency marks it as no child of that window.
        // That is why it comes back where the tips in the test above do not.
        Probe death = Make(UI_ID_ENUM.UIDeath, UILayer.Third, data => data.Urgency = Urgency.Decision);
        recharge.Open();
        Assert.False(death.Object.IsShown);
        recharge.Close();
        Assert.True(death.Object.IsShown);
    }

    [Fact]
    public void Closing_brings_back_what_was_hidden_unless_another_window_still_hides_it()
    {
        Probe ground = Make(Bag, UILayer.Bottom);
        Probe talk = Make(UI_ID_ENUM.UI_QuestTalk, UILayer.Second, data => data.HideWindows = [Bag]);
        Probe above = Make(UI_ID_ENUM.UIMap, UILayer.Third, data => data.HideWindows = [Bag]);
        // Two open windows now hide the bag, and it may return only when the last of them has
        // closed.
        Assert.False(Windows.isActiveWindow(Bag));

        talk.Close();
        // Open does not call Show, so a count of 0 means that the window has not been brought
        // back.
        Assert.Equal((0, 0), (ground.Shows, above.Shows));

        above.Close();
        Assert.Equal((1, true), (ground.Shows, Windows.isActiveWindow(Bag)));
    }

    [Fact]
    public void A_window_that_is_put_aside_stays_listed_and_returns_as_the_last_one()
    {
        Probe ground = Make(Bag, UILayer.Bottom);
        // Put aside this way, the window is still found by GetActiveWindow but no longer counts as
        // active.
        ground.Close(showLastWindow: true, hideBySelf: false);
        Assert.Same(ground, Windows.GetActiveWindow(Bag));
        Assert.False(Windows.isActiveWindow(Bag));

        Probe once = Make(Mail, UILayer.Second, data => data.HideDelete = true);
        once.Close();
        // HideDelete destroys the window on closing, which takes effect at the end of the frame.
        Frames();

        Assert.Equal((true, false), (Windows.isActiveWindow(Bag), once.Exists()));
    }

    [Fact]
    public void Opening_again_resets_the_place_and_comes_to_the_front_of_its_depth()
    {
        Probe first = Make(Bag, UILayer.Second);
        Probe front = Make(UI_ID_ENUM.UIMap, UILayer.Second, data => data.Depth = 1);
        Probe second = Make(Mail, UILayer.Second);
        first.Object.LocalPosition = Vector3.One;
        first.Object.LocalScale = Vector3.Zero;

        first.Open();

        // The first passes the second, which has the same depth, but stays behind the one with
        // depth 1. Init ran once only, although the window was opened twice.
        Assert.Equal([second, first, front], Windows.GetLayerRoot(UILayer.Second).GetAllBelow<Probe>());
        Assert.Equal((1, Vector3.Zero, true), (first.Inits, first.Object.LocalPosition, first.Object.IsShown));
    }

    [Fact]
    public void A_hidden_panel_goes_on_with_its_routines_and_a_closed_window_does_not()
    {
        Probe window = Make(Bag, UILayer.Second);
        UIController panel = new SceneObject("Panel", window.Object).Add<UIController>();
        // Fires after one second if it is still running; the two seconds at the end would bring
        // the failure out.
        Routine waiting = panel.StartRoutine(Helper.DelayToInvokeDo(() => Assert.Fail("The window was closed."), 1));

        panel.Close();
        // Hidden, but its routine still waits. Closing the window that holds the panel is what
        // must stop it.
        Assert.False(panel.Object.IsShown || waiting.IsDone);

        window.Close();
        Seconds(2);
    }

    /// <summary>
    /// The settings go on the template before it is instantiated, so the window has its id, layer
    /// and hide list when it opens.
    /// </summary>
    private static Probe Make(UI_ID_ENUM id, UILayer layer, Action<UIData>? prepare = null)
    {
        var template = SceneObject.CreateTemplate($"{id}");
        UIData data = template.Add<UIData>();
        data.ID = id;
        data.Layer = layer;
        prepare?.Invoke(data);
        template.Add<Probe>();

        Probe window = Windows.Instantiate(template).Get<Probe>()!;
        window.Open();
        return window;
    }

    private sealed class Probe : Window
    {
        public int Inits { get; private set; }

        public int Shows { get; private set; }

        public override bool Init()
        {
            Inits++;
            return base.Init();
        }

        public override void Show(params object?[] args)
        {
            Shows++;
            base.Show(args);
        }
    }
}
