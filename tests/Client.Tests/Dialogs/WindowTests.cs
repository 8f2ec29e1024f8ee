/*
 * Checks how windows open, close and sit in front of one another: who receives Escape, where a
 * link leads, and what the menus, the currency bar and the effects do. Links go through
 * CommonGotoConfig, which either asks the server for a shop or opens a window with arguments taken
 * from the link. To see those arguments, Record puts a Recorder in the place of the real window;
 * it has to be there before the link is followed. Windows may load over several frames, hence
 * RunUntil before an Instance is used.
 */
using com.proto;

namespace Kel.Tests;

public sealed class WindowTests : DialogTest
{
    [Fact]
    public void Escape_closes_the_windows_from_the_front_and_then_asks_to_leave()
    {
        Open<UIIntensify>(UI_ID_ENUM.UI_Intensify);
        Open<UICommonGoto>(UI_ID_ENUM.UICommonGoto, null, 1102001, 2);
        // The toast lies in front of both windows but must not use up an Escape. The first press
        // closes the front window, the second the one behind it, the third asks whether to leave
        // and the fourth withdraws that question.
        UINormalTips.ShowNormalTip("in front of all");

        Press(Key.Escape);
        Assert.Equal(
            (false, true), (Ui.isActiveWindow(UI_ID_ENUM.UICommonGoto), Ui.isActiveWindow(UI_ID_ENUM.UI_Intensify)));
        Press(Key.Escape);
        Assert.Null(Box.Current);
        Press(Key.Escape);
        Assert.NotNull(Box.Current);
        Press(Key.Escape);
        Assert.Null(Box.Current);
    }

    /// <summary>
    /// These windows are not the player's to dismiss. Escape stops at them: it closes neither the
    /// window itself nor the mail behind it, and it does not ask to leave.
    /// </summary>
    [Theory]
    [InlineData(UI_ID_ENUM.UIDeath)]
    [InlineData(UI_ID_ENUM.UIBattleGroundReady)]
    [InlineData(UI_ID_ENUM.UISelectDoubleCard)]
    [InlineData(UI_ID_ENUM.UI_FirstGame)]
    public void Escape_reaches_nothing_behind_a_window_that_has_come_by_itself(UI_ID_ENUM id)
    {
        Player.MainPlayer.MapModelID = 600;
        Open<UIMail>(UI_ID_ENUM.UIMail);
        Open<Window>(id);
        Seconds(0.5f);
        Press(Key.Escape);
        Assert.Equal((true, true, null), (Ui.isActiveWindow(UI_ID_ENUM.UIMail), Ui.isActiveWindow(id), Box.Current));
    }

    [Fact]
    public void Escape_asks_nothing_behind_the_loading_screen()
    {
        WindowLoading._Open();
        Press(Key.Escape);
        Assert.Null(Box.Current);
    }

    /// <summary>
    /// A link is the number of a window, then optionally a bar and a page. For these links the
    /// outcome is one request to the server, in which the page selects the shop and isSkip differs
    /// by target.
    /// </summary>
    [Theory]
    [InlineData("211", ShopType.Shop, false)]
    [InlineData("211|1", ShopType.NpcShop, false)]
    [InlineData("211|7", ShopType.Camp, true)]
    [InlineData("302", ShopType.MyShop, true)]
    [InlineData("13|5", ShopType.MyShop, true)]
    public void A_link_to_a_shop_asks_the_server(string link, ShopType shop, bool isSkip)
    {
        Assert.True(Ui.CommonGotoConfig(link));

        ReqShopDataMessage request = Assert.Single(Sent<ReqShopDataMessage>());
        Assert.Equal((shop, isSkip), (request.shopType, request.isSkip));
    }

    /// <summary>
    /// Without a page the window gets its defaults, as 520 gives PERSONAL 0. Colons and commas both
    /// separate the parts of a page. A page that can't be read falls back (585 with x gives INLAY),
    /// and 608 passes nothing on. Enum values show up by name because the Recorder joins them as
    /// text.
    /// </summary>
    [Theory]
    [InlineData("520", "PERSONAL 0")]
    [InlineData("520|3:41", "MATERIAL 41")]
    [InlineData("585|x", "INLAY")]
    [InlineData("591", "MARRIAGEOPTION")]
    [InlineData("602|1:302", "EFT_INLAY 302")]
    [InlineData("605|2:1:9", "2 1 9")]
    [InlineData("626", "0")]
    [InlineData("635|1,12", "1 12")]
    [InlineData("608|3", "")]
    public void A_link_gives_its_window_the_page(string link, string arguments)
    {
        Recorder recorder = Record(Enum.Parse<UI_ID_ENUM>(link.Split('|')[0]));
        Assert.True(Ui.CommonGotoConfig(link));
        Assert.Equal(arguments, recorder.Arguments);
    }

    [Fact]
    public void Links_that_lead_nowhere_are_refused_and_send_nothing()
    {
        // With the mall listed in CloseUI, 211|7 is refused, though it leads to the camp shop in
        // A_link_to_a_shop_asks_the_server. The other links fail by being empty, unreadable,
        // unknown or without a window to open.
        App.Gameconfigure.gameShowInfo.CloseUI.Add((int)UI_ID_ENUM.UI_Mall);
        foreach (string link in (string[])["", "x|1", "99999", "108", "211|7"])
            Assert.False(Ui.CommonGotoConfig(link), link);

        Assert.Contains(Logged.Lines, line => line.Contains(nameof(UI_ID_ENUM.UITrade)));
        Assert.Empty(Sent<ReqShopDataMessage>());
    }

    [Fact]
    public void The_menu_sends_the_choice_with_its_server_but_not_a_grey_or_locked_one()
    {
        // Choices are named by position from 0 while the ids start at 1, so Choice2 carries id 3.
        // Choice0 is grey from the message; Choice1 is locked by hand below and answers a click
        // with its tip instead of a request.
        GameObjectManager.Instance.OnResMenuChoices(new ResMenuChoicesMessage
        {
            server = 3,
            menuChoices =
            {
                new MenuChoice { id = 1, gray = true },
                new MenuChoice { id = 2 },
                new MenuChoice { id = 3, cost = "1102001,20" },
            },
        });
        RunUntil(() => UIConfirmMenu.Instance is not null);
        UIConfirmMenu menu = UIConfirmMenu.Instance!;
        Assert.False(IsOffered(menu, "Box/Choices/Grid/Choice0"));

        UIEventSend locked = menu.Find<UIEventSend>("Box/Choices/Grid/Choice1");
        locked.isOpen = false;
        locked.openTips = 727111;
        Click(menu, "Box/Choices/Grid/Choice1");
        Assert.Equal(["婉拒"], Toasts);
        Click(menu, "Box/Choices/Grid/Choice2");

        ReqMenuChoiceMessage choice = Assert.Single(Sent<ReqMenuChoiceMessage>());
        // The first 3 is the id of the choice, the second the server of the menu, which the client
        // has to send back along with it.
        Assert.Equal((3, 3), (choice.MenuChoice!.id, choice.server));
    }

    [Fact]
    public void The_enhancement_menu_lists_what_is_lit_and_follows_its_link()
    {
        RedPointTemplate lit = RedPointTemplateData.FindTemplate("Btn_Fabao")!;
        lit.functionId = 0;
        GameObjectManager.Instance.redPointDataCache[lit.serBtnId] = true;
        // The Recorder has to take over the weapon window before the click at the end, which would
        // otherwise open the real one.
        Recorder weapons = Record(UI_ID_ENUM.UI_Weapon);
        UIIntensify menu = Open<UIIntensify>(UI_ID_ENUM.UI_Intensify);
        Assert.Equal("喂养法宝", Assert.Single(menu.Find("Box/List").GetAllBelow<Label>()).Text);

        // Writing to the cache alone is not relied upon here; FollowRedPoints brings the open list
        // up to date. The round ends with true, so that the entry is there to be clicked.
        foreach (bool isLit in (bool[])[false, true])
        {
            GameObjectManager.Instance.redPointDataCache[lit.serBtnId] = isLit;
            UIIntensify.FollowRedPoints();
            Assert.Equal(isLit, menu.Find("Box/List/Grid/intensifyItemBtn").IsShown);
        }

        Click(menu, "Box/List/Grid/intensifyItemBtn");
        // The empty text proves that the weapon window was opened without arguments, as Arguments
        // would still be null if it had not been opened.
        Assert.Equal((false, ""), (menu.Object.ActiveSelf, weapons.Arguments));
    }

    [Fact]
    public void The_currency_bar_hangs_in_its_window_and_follows_the_money()
    {
        UIIntensify host = Open<UIIntensify>(UI_ID_ENUM.UI_Intensify);
        Ui.SetCurrencyUI(host.Object, new Vector3(0, 300, 0), [1102001, 1106001]);
        RunUntil(() => UIMoney.Instance is not null);
        // Currency1 is the second id of the list, counted from 0. The amount is written out in
        // full, neither shortened nor grouped.
        Player.MainPlayer.PackegGoods.Add(new Goods { goodindex = 1106001, Amount = 28_650 });
        DelegateManager.UpdateMoney!();

        Assert.Equal("28650", TextOf(host, "UI_Money/Grid/Currency1/Label"));
        Click(host, "UI_Money/Grid/Currency1/Btn_Add");
        RunUntil(() => Ui.isActiveWindow(UI_ID_ENUM.UICommonGoto));
    }

    [Fact]
    public void A_framed_window_takes_the_currencies_into_its_header_and_sends_toasts_above_it()
    {
        UIMail host = Open<UIMail>(UI_ID_ENUM.UIMail);
        Ui.SetCurrencyUI(host.Object, new Vector3(0, 346, 0), [1102001, 1106001]);
        UINormalTips.ShowNormalTip("行囊满了");
        RunUntil(() => UIMoney.Instance is not null);
        Seconds(0.5f);

        // Y grows upwards here, so Min.Y is a lower edge and Max.Y an upper one. The last currency
        // has to end 40 to 100 units left of the close button and start within its height.
        Bounds2 close = BoundsOf(host, "Box/Frame/Button_close");
        Bounds2 last = BoundsOf(host, "UI_Money/Grid/Currency1");
        Assert.InRange(close.Min.X - last.Max.X, 40, 100);
        Assert.InRange(last.Min.Y, close.Min.Y, close.Max.Y);
        // The toast may overlap the top of the frame by one unit at most. When the framed window
        // closes, it has to come down again, so it must still be alive by then.
        Assert.True(BoundsOf(UINormalTips.Instance!, "Toast").Min.Y >= BoundsOf(host, "Box/Frame/Bg").Max.Y - 1);

        host.Close();
        Seconds(0.1f);
        Assert.True(BoundsOf(UINormalTips.Instance!, "Toast").Max.Y < 200);

        static Bounds2 BoundsOf(Window window, string path) => window.Find(path).Get<Area>()!.WorldBounds;
    }

    [Fact]
    public void An_effect_plays_where_it_is_put_and_reports_its_end_also_when_effects_are_off()
    {
        int ended = 0;
        Effect? effect = null;
        Ui.PlayUIEffect(
            2085, Ui.GetUIRoot(), null, new Vector3(5, 6, 0), null, true, () => ended++, 1, loadFinish: loaded => effect = loaded);
        // The effect arrives by callback once it is loaded, and its second of playing is measured
        // from there: not over at 0.9 s, over at 1.1 s.
        RunUntil(() => effect is not null);
        Seconds(0.9f);
        Assert.Equal((new Vector3(5, 6, 0), Layers.UI, 0), (effect!.Position, effect.Object.Layer, ended));
        Seconds(0.2f);
        Assert.Equal(1, ended);

        LocalSetting.SysSetting.QualityLevel = (byte)QualityLevel.Fast;
        // At the lowest setting used here nothing plays, yet the end is reported within the call
        // itself, without any time passing. A caller that waits for the end would otherwise hang.
        Ui.PlayUIEffect(2085, Ui.GetUIRoot(), onEffectFinished: () => ended++);
        Assert.Equal(2, ended);
    }

    /// <summary>The feature's own window gives way to one that only notes how it is opened.</summary>
    private static Recorder Record(UI_ID_ENUM id)
    {
        var template = SceneObject.CreateTemplate("Recorder");
        template.Add<Recorder>();
        return (Recorder)Ui.Adopt(id, template);
    }

    private sealed class Recorder : Window
    {
        /// <summary>
        /// Null until the window is opened, so an empty text means opened without arguments.
        /// </summary>
        public string? Arguments { get; private set; }

        /// <summary>
        /// Open doesn't call the base method: the window notes its arguments and does nothing else.
        /// </summary>
        public override void Open(params object?[] args) => Arguments = string.Join(' ', args);
    }
}
