/*
 * Checks the character window with its pages and the small displays around it: the count of a
 * risen strength, floating gains, the panel of bonuses, model views and the button that repeats
 * while held. Show opens the window for a role on a given page, and the later tests build their
 * widgets directly as scene objects. Much of it turns on time, so calls made without a pause stand
 * for one burst, while Seconds and Frames let loading, fading and repeating go on.
 */
using com.proto;

namespace Kel.Tests;

public sealed class CharacterWindowTests : HudTest
{
    private const string Information = "UI_002CharactercDetail";

    /// <summary>
    /// The account's selected player must carry the same id as Me, or the two would be different
    /// people to code that compares them.
    /// </summary>
    public CharacterWindowTests() => GameApp.Account.SelectPlayer = new PlayerAttribute { id = Me.ID };

    [Fact]
    public void One_page_is_open_at_a_time_and_none_outlives_the_window()
    {
        // Counts the subscribers to the static delegate, with 0 for none. Comparing the count
        // before and after shows whether a closed page has left its handler behind.
        int Listeners() => DelegateManager.UpdatePlayerData?.GetInvocationList().Length ?? 0;
        int before = Listeners();
        UICharacter window = Show(Me, ECharaType.ECT_Inventory);
        // The bag is a window of its own that loads later, so its opening is awaited before the
        // pages are compared.
        RunUntil(() => Ui.isActiveWindow(UI_ID_ENUM.UIPackage));
        Assert.Equal(
            (true, false, BagMode.Warehouse),
            (Shows(window, "UI_Inventory"), Shows(window, "UI_CharacterEquip"), GameObjectManager.Instance.packagecurtype));

        Click(window, "ChangePanelBtns/character");
        Assert.Equal(
            (false, true, false), (Shows(window, "UI_Inventory"), Shows(window, Information), Ui.isActiveWindow(UI_ID_ENUM.UIPackage)));

        window.OpenInventoryUI();
        Press(Key.Escape);
        // ActiveSelf is an object's own flag. A page that was left switched on inside the closed
        // window would look hidden there, yet be found here.
        Assert.False(window.Object.ActiveSelf || window.Find("UI_Inventory").ActiveSelf || Ui.isActiveWindow(UI_ID_ENUM.UIPackage));
        Assert.Equal(before, Listeners());
    }

    [Fact]
    public void The_first_level_of_the_peak_brings_its_tab_to_the_open_window()
    {
        Me.SetLevel(MapObject.MaxLevel);
        UICharacter window = Show(Me, ECharaType.ECT_CHARACTER);
        // The highest ordinary level isn't enough. One level more must show the tab without the
        // window being opened again.
        Assert.False(Shows(window, "ChangePanelBtns/peakedness"));

        Me.SetLevel(MapObject.MaxLevel + 1);
        Assert.True(Shows(window, "ChangePanelBtns/peakedness"));
    }

    /// <summary>What is worn in the title window changes the strength, and that window hides this one.</summary>
    [Fact]
    public void A_strength_that_has_changed_behind_the_title_window_is_shown_on_the_return()
    {
        UICharacter window = Show(Me, ECharaType.ECT_CHARACTER);
        Click(window, "UI_CharacterEquip/title");
        RunUntil(() => Ui.isActiveWindow(UI_ID_ENUM.UI_Title));
        Assert.False(window.Object.IsShown);

        // Arrives while the character window is hidden, so its texts must be brought up to date
        // when it is shown again.
        GameObjectManager.Instance.OnRoleFightInfo(new ResPlayerAttributeMessage { reason = 2, ability = new() { fight = 4321, defence = 765 } });
        Ui.CloseWindow(UI_ID_ENUM.UI_Title);
        Frames();
        Assert.Equal("4321", TextOf(window, "UI_CharacterEquip/fight/fightValue"));
        Assert.Contains("765", ShownTexts(window));
    }

    [Fact]
    public void The_open_page_follows_a_strength_that_falls_without_a_word_as_when_a_title_runs_out()
    {
        UICharacter window = Show(Me, ECharaType.ECT_CHARACTER);
        // No reason is given in this message. The texts are read at once, with no frame between,
        // so the page has to follow within the call.
        GameObjectManager.Instance.OnRoleFightInfo(new ResPlayerAttributeMessage { ability = new() { fight = 4321, defence = 765 } });
        Assert.Equal("4321", TextOf(window, "UI_CharacterEquip/fight/fightValue"));
        Assert.Contains("765", ShownTexts(window));
    }

    [Fact]
    public void A_stranger_of_the_same_look_is_not_oneself_and_its_leaving_is_told()
    {
        UICharacter window = Show(Me, ECharaType.ECT_CHARACTER);
        // Leaves the window on the currency page, which must not be shown for the stranger but be
        // there again for oneself.
        Click(window, $"{Information}/switchBtns/currencyBtn");
        window.Close();

        // Job and model are those of Me and only the id differs, so a comparison by look would
        // take the stranger for the player.
        var record = new PlayerAttribute
        {
            id = 8,
            name = "客",
            job = 1,
            modelId = Me.ModelID,
            fight = 900,
            strengThen = { new Strengthen { posid = 301 } },
        };
        Ui.openTipsType = EOpenBtnListType.EOBLT_Friend;
        MsgManager.Instance.ReqSelectPlayerAttributeMessage(8, 0);
        Answer(online: true);
        // This tells a new strength of the player himself, 5, and the stranger's page must go on
        // showing 900.
        DelegateManager.UpdateCharacterUIFightValue!(5);
        Assert.Equal("900", TextOf(window, "UI_CharacterEquip/fight/fightValue"));
        Assert.Equal(
            (true, false, false),
            (Shows(window, $"{Information}/characterInfo"), Shows(window, $"{Information}/switchBtns"), Shows(window, "ChangePanelBtns")));
        Assert.Contains(EquipPos.WEAPON, window.role!.WeaponStrongData.Keys);

        Answer(online: false);
        Assert.True(Shows(window, "UI_CharacterEquip/Offline"));

        // The same word opens nothing once the window is closed.
        window.Close();
        Answer(online: false);
        Assert.False(window.Object.ActiveSelf);

        // Whoever looks at himself in a ranking sees himself, with his bag, and on the page that he has left.
        record.id = Me.ID;
        Answer(online: true);
        // The window has to hold the live role, not one built from the record, although the answer
        // had the same form as for a stranger.
        Assert.Same(Me, window.role);
        Assert.True(Shows(window, $"{Information}/currency"));

        // Reads record at the time of the call, so the id changed further down goes out with the
        // next answer.
        void Answer(bool online) =>
            GameObjectManager.Instance.ResSelectPlayerAttributeMessage(
                new ResSelectPlayerAttributeMessage { online = online, playerAttribute = record });
    }

    [Fact]
    public void The_count_of_a_rise_keeps_to_the_title_bar_while_a_window_is_open()
    {
        UIFightValue popup = Open<UIFightValue>(UI_ID_ENUM.UIFightValue, 1250L, 1000L);
        Vector3 place = popup.Object.LocalPosition;
        var window = Open<UIMountMain>(UI_ID_ENUM.UIMount);
        Seconds(0.1f);
        // The popup's lower edge must lie above the upper edge of the button, which keeps the
        // button free to see.
        Assert.True(popup.Get<Area>()!.WorldBounds.Min.Y > window.Find<Area>("BtnList/Btn_advance").WorldBounds.Max.Y);
        window.Close();
        Seconds(0.1f);
        // Place and scale were taken from the popup before the window opened, and both must be
        // restored once it closes.
        Assert.Equal((place, Vector3.One), (popup.Object.LocalPosition, popup.Object.LocalScale));
    }

    [Fact]
    public void A_burst_is_one_rise_and_a_later_one_replaces_it_and_a_loss_shows_nothing()
    {
        UIFightValue popup = Open<UIFightValue>(UI_ID_ENUM.UIFightValue, 1200L, 1000L);
        // Follows at once, so the rises of 200 and 50 become one of 250.
        popup.Open(1250L, 1200L);
        Assert.Equal("250", TextOf(popup, "add/upValue"));
        Seconds(1);
        // A second later it counts as a new rise: 2000 less 1250 gives 750, not 1000 from the
        // start of the burst.
        popup.Open(2000L, 1250L);
        Seconds(2.5f);
        Assert.Equal(
            ("2000", "750", true), (TextOf(popup, "value"), TextOf(popup, "add/upValue"), popup.Object.ActiveSelf));
        // Makes 3.1 seconds since the last opening. The popup still stood at 2.5, so its time
        // starts anew with each rise.
        Seconds(0.6f);
        Assert.False(popup.Object.ActiveSelf);

        popup.Open(900L, 2000L);
        Assert.False(popup.Object.ActiveSelf);
    }

    [Fact]
    public void Gains_float_one_after_another_and_those_that_wait_are_added_up()
    {
        UIAttributeTips tips = Open<UIAttributeTips>(UI_ID_ENUM.UI_AttributeTips);
        // All eight come within one frame: a twice, e three times, the others once. They wait as
        // five entries, and repeats raise the entry of their name.
        foreach (char gain in "abcdeaee") AttributeGain.Announce($"{gain}", 1);
        // Leaves out labels that have half faded, and sorts the rest, so the result doesn't depend
        // on their order on the screen.
        string Shown() => string.Concat(tips.Object.GetAllBelow<Label>()
            .Where(label => label is { Object.IsShown: true, Alpha: > 0.5f })
            .Select(label => label.Text).Order());

        Seconds(0.8f);
        Assert.Equal("a+2b+1", Shown());
        Seconds(1.5f);
        // By 2.3 seconds a, b and c have come and gone, and e has gathered its three.
        Assert.Equal("d+1e+3", Shown());
        Seconds(2);
        Assert.Equal("", Shown());
    }

    [Fact]
    public void Bonuses_of_one_kind_are_added_up_and_the_callers_list_stays()
    {
        List<AddonInfo> flat = [new(400, 5), new(403, 1), new(400, 7)];
        UIAllAttributePanel panel =
            Open<UIAllAttributePanel>(
                UI_ID_ENUM.UIAllAttributePanel, flat, "", "", new List<AddonInfo> { new(401, 250) });
        // 5 and 7 of kind 400 make one row of 12, and 250 of kind 401 from the second list comes
        // out as +2%.
        Assert.Equal(["+12", "+1", "+2%"], panel.Find("Box/Panel/Grid").Children.Select(row => row.Find("Value")!.Get<Label>()!.Text));
        // Adding up inside the caller's first entry would have turned its 5 into 12.
        Assert.Equal(5, flat[0].max);
    }

    [Fact]
    public void Of_models_that_load_late_only_the_last_is_shown()
    {
        ModelView view = new SceneObject("View", Ui.GetUIRoot()).Add<ModelView>();
        // Four requests without a pause, so their loads overlap and may end in another order. Just
        // the last may be put into the view.
        foreach (string model in (string[])["m_1008", "m_1002", "m_1008", "m_1040"])
            view.Show(model, EModelUIType.EMUIT_Hero);
        RunUntil(() => view.Model is not null);
        // Gives loads that are overtaken the time to end and wrongly add a second child.
        Seconds(0.5f);
        Assert.Equal("m_1040", Assert.Single(view.Find("ModelPos").Children).Name);

        view.Show("m_1002", EModelUIType.EMUIT_Hero);
        // Hidden while the model loads, so the model must not be put in when it is ready.
        view.Object.SetActive(false);
        Seconds(0.5f);
        Assert.Equal(0, view.Find("ModelPos").ChildCount);
    }

    [Fact]
    public void Who_stands_in_a_row_is_drawn_in_one_scale()
    {
        Window window = StandIn(UI_ID_ENUM.UICharacter);
        window.Open();
        ModelView[] views = [.. Enumerable.Range(0, 2).Select(_ => new SceneObject("View", window.Object).Add<ModelView>())];
        foreach (ModelView view in views) view.ownFigure = true;
        views[0].Show("m_10036", EModelUIType.EMUIT_ClansmanBoss);
        views[1].Show("m_10003", EModelUIType.EMUIT_ClansmanBoss);
        RunUntil(() => views.All(static view => view.Model is not null));
        // The two models differ, and fitting each to its own view would give the figures different
        // scales.
        Assert.Equal(views[0].Find("ModelPos").LocalScale, views[1].Find("ModelPos").LocalScale);
    }

    [Fact]
    public void A_held_button_repeats_ever_faster_until_it_is_let_go_or_hidden()
    {
        int acts = 0;
        HoldButton button = new SceneObject("Button", Ui.GetUIRoot()).Add<HoldButton>();
        button.Act = () => acts++;

        // At 0, 1, 1.98, 2.94 and 3.88 seconds.
        button.OnPress(true);
        // Each pause is 0.02 shorter than the one before, so the sixth act would come at 4.8
        // seconds and five are counted. The two seconds after letting go add none.
        Seconds(3.95f);
        button.OnPress(false);
        Seconds(2);
        Assert.Equal(5, acts);

        button.OnPress(true);
        // Hiding the button while it is pressed must end the repeats just as letting go does, so
        // one act is added and the total is 6.
        button.Object.SetActiveScale(false);
        Seconds(2);
        Assert.Equal(6, acts);
    }

    [Fact]
    public void A_click_acts_once_however_long_the_frame_was_that_brings_it()
    {
        int acts = 0;
        Sprite button = new SceneObject("Button", Ui.GetUIRoot()).Add<Sprite>();
        button.Size = new Vector2(40);
        button.Object.Add<HitArea>();
        HoldButton held = button.Object.Add<HoldButton>();
        // With so short a pause, a hold that also counted the long step of the frame bringing the
        // press could repeat before the release is seen.
        held.FirstPause = 0.3f;
        held.Act = () => acts++;
        Frames();

        Vector2 place = WidgetScreen.ToPointer(button.Object.Position);
        Input.Post(InputEvent.Press(place, PointerButton.Left));
        FrameLoop.Step(Time.LongestStep);
        Input.Post(InputEvent.Release(place, PointerButton.Left));
        FrameLoop.Step(Time.LongestStep);
        Assert.Equal(1, acts);
    }

    /// <summary>
    /// With 0 stars no tier is reached and just the next is shown. 5 stars lie between two tiers,
    /// and 9999 are past the last, so there is no next.
    /// </summary>
    [Theory]
    [InlineData(0, "NextStarInfo")]
    [InlineData(5, "CurStarInfo", "NextStarInfo")]
    [InlineData(9999, "CurStarInfo")]
    public void The_star_popup_shows_the_tier_reached_and_the_next(int stars, params string[] tiers)
    {
        Me.Attribute.equiStars = stars;
        UICharacter window = Show(Me, ECharaType.ECT_CHARACTER);
        Click(window, "UI_CharacterEquip/Btn_StarInfo");
        Assert.Equal(tiers, window.Find("UI_StarInlayBuf/Panel/table").Children.Where(tier => tier.IsShown).Select(tier => tier.Name));
    }

    private static UICharacter Show(RoleObject role, ECharaType page) =>
        Open<UICharacter>(UI_ID_ENUM.UICharacter, role, page, 0, 0);
}
