/*
 * Tests the windows in which a role grows: skills, the realm nodes and training tabs, fashion, and
 * the showcase for new things. The constructor gives the role its level, realm and functions and
 * marks the guides as done before a test opens its window. Server answers are either passed
 * straight to a manager's handler or left out on purpose, and the test then checks the window, the
 * requests sent or the toasts. Several tests also close the window, to see that its timers and
 * static delegates end with it.
 */
using com.proto;

namespace Kel.Tests;

public sealed class GrowthWindowTests : HudTest
{
    private const int Thrust = 10101;
    private const int Whirl = 10201;
    private const int Guard = 10301;

    public GrowthWindowTests()
    {
        var record = new PlayerAttribute
        {
            id = Me.ID,
            job = 1,
            sex = 1,
            modelId = 110,
            level = 20,
            realm = 33,
            functionValue = { 100, 101, 229 },
        };
        // The account and the player get the same record object, so a later change to Me.Attribute
        // and the selected role cannot drift apart through separate copies made here.
        Me.SetAttribute(GameApp.Account.SelectPlayer = record);
        NoviceGuideManager.Instance.DoneGroupIdList = [.. NoviceGuideTemplateData.Rows.Select(guide => guide.GroupId)];
    }

    [Fact]
    public void A_skill_that_is_not_learned_can_be_chosen_and_asked_for()
    {
        // Level 10 is the top level of this skill: the label for the maximum shows and the upgrade
        // button is disabled.
        Me.AddSkillInfo(Thrust, 10);
        UISkill window = Open<UISkill>(UI_ID_ENUM.UISkill);
        Assert.True(Shows(window, "Panel_active/Label_max"));
        Assert.False(window.Find<UIButtonEnabled>("Panel_active/Button_upgrade").isEnabled);
        Assert.Equal((false, 172), (Shows(window, "Skill_Toggle_0"), window.Find("Skill_Toggle_2").LocalPosition.Y));

        ClickOn(window.Find("Panel_active/Panel_skill/ScrollView_skill").Children[1]);
        Assert.Equal(
            ("未学会", "学习"), (TextOf(window, "Panel_active/Panel_msg/Label_lv"), TextOf(window, "Panel_active/Button_upgrade/Label")));
        // For a skill not yet learned the upgrade button reads 学习 (learn) and sends a learning
        // request instead.
        Click(window, "Panel_active/Button_upgrade");
        Assert.Equal(Whirl, Assert.Single(Sent<ReqLearnSkillMessage>()).skillId);
    }

    /// <summary>
    /// Requests are written as key=skill in the order sent. The button opened as "2" holds key 1,
    /// where Thrust already sits, so choosing Thrust sends nothing. Choosing Whirl first sends
    /// Thrust to key 2, where Whirl was, and then Whirl to key 1.
    /// </summary>
    [Theory]
    [InlineData(Thrust, "")]
    [InlineData(Whirl, "2=10101 1=10201")]
    [InlineData(Guard, "1=10301")] // it sits on a locked button, which gets nothing in exchange
    public void A_skill_goes_on_the_chosen_button_and_changes_places_with_an_open_one(int skill, string requests)
    {
        UserSkillManager book = UserSkillManager.Instance;
        foreach ((int index, int id) in ((int[])[Thrust, Whirl, Guard]).Index())
        {
            Me.AddSkillInfo(id, 1);
            book.AddNewHotKey(index + 1, id);
        }

        book.OpenUI("2");
        // The list is filled some time after OpenUI, and looking up the skill before that would
        // throw.
        RunUntil(() => book.skillDic.Count > 0);
        ClickOn(book.skillDic[skill].Object);
        Assert.Equal(
            requests,
            string.Join(' ', Sent<ReqPlayerHotkeyMessage>().Select(request => $"{request.hotKey[0].key}={request.hotKey[0].value}")));
        Assert.DoesNotContain('{', TextOf(Ui.GetActiveWindow(UI_ID_ENUM.UISkill)!, "Panel_hotkey/Panel_hotkey/label_describe"));
    }

    [Fact]
    public void The_nodes_follow_the_realm_and_the_last_one_leads_nowhere()
    {
        UIHoly window = Open<UIHoly>(UI_ID_ENUM.UIHoly);
        // The last character of each sprite name tells the state of its node. Realm 33 gives three
        // nodes in state 3, one in state 2 and five in state 1.
        Assert.Equal(
            "333211111",
            string.Concat(Enumerable.Range(0, 9).Select(node => window.Find<Sprite>($"HolyObj/HolyBt{node}/UnActive").SpriteName[^1])));
        Click(window, "HolyObj/HolyBt0");
        Assert.Equal(("生命上限+10", "法术防御+1"), (TextOf(window, "HolyObj/HolyBt0/Label"), TextOf(window, "HolyObj/HolyBt3/Label")));

        Me.Attribute.realm = 179;
        // The realm was written straight into the attributes, so the test asks for the redraw
        // itself. At realm 179 both buttons for going up are hidden and the name of the next step
        // is empty.
        window.UpdatePanel(true);
        Assert.Equal((false, false, ""), (Shows(window, "UpBt"), Shows(window, "BottomInfo/BtnUp/UpExpBt"), TextOf(window, "NameRightR")));
    }

    [Fact]
    public void Without_an_answer_the_training_tabs_give_the_screen_back_and_a_closed_one_stops_asking()
    {
        UIHoly window = Open<UIHoly>(UI_ID_ENUM.UIHoly);
        Click(window, "BottomInfo/AddBt");
        Assert.True(WindowWaitServer.Instance!.Object.ActiveSelf);
        // Just over three seconds without an answer must be enough for the waiting window to close
        // and leave one toast.
        Seconds(3.2f);
        Assert.False(WindowWaitServer.Instance.Object.ActiveSelf);
        Assert.Single(Toasts);

        Click(window, "UIQualityPanel/BtnList/Btn_elixir");
        window.Close();
        // Six seconds is well beyond the wait seen above, so a timer that outlived the closed
        // window would have shown its toast by now.
        Seconds(6);
        Assert.Empty(Toasts);
    }

    [Fact]
    public void Trying_on_dresses_the_figure_across_the_tabs_and_not_the_player()
    {
        UICharacter window = Open<UICharacter>(UI_ID_ENUM.UICharacter, Me, ECharaType.ECT_FASHION);
        // 3411 and 3412 share the avatar 3411 and so appear as two colours of one fashion. The
        // entry 9 has no avatar, and the showcase test below uses the same id as an unknown
        // fashion.
        GameObjectManager.Instance.ResFashionListMessage(new ResFashionListMessage
        {
            fashions =
            {
                new Fashion { modelID = 3411, avatar = 3411 },
                new Fashion { modelID = 3412, avatar = 3411 },
                new Fashion { modelID = 3111, avatar = 3111 },
                new Fashion { modelID = 9 },
            },
        });
        UIFashion page = window.Find<UIFashion>("UI_CharacterFashion");
        ModelView stage = page.Find<ModelView>("fashionModel");
        Assert.Equal(115, stage.Figure!.FashionModelID);

        ClickOn(page.Find("UI_Fashion/colorRoot/colorTable").Children[1]);
        Click(page, "UI_Fashion/sortBtn/fashionBack");
        // The second colour changes the figure from 115 to 116, and going to the back tab adds
        // wing 3120 without undoing it. The player's own FashionID stays 0 throughout.
        Assert.Equal((116, 3120, 0), (stage.Figure!.FashionModelID, stage.Figure.WingModelID, Me.FashionID));

        window.Close();
        // The delegate is static, so a handler left behind would keep calling into a closed page.
        Assert.Null(DelegateManager.FashionDataUpdate);
    }

    [Fact]
    public void A_page_is_made_when_it_is_first_shown_and_a_timed_fashion_counts_down_on_it()
    {
        UICharacter window = Open<UICharacter>(UI_ID_ENUM.UICharacter, Me, ECharaType.ECT_CHARACTER);
        // Inactive objects are searched too, which shows that the page has not been made yet and
        // is not merely hidden.
        Assert.Empty(window.Object.GetAllBelow<UIFashion>(includeInactive: true));

        Click(window, "ChangePanelBtns/fashion");
        GameObjectManager.Instance.ResFashionListMessage(new ResFashionListMessage
        {
            fashions = { new Fashion { modelID = 3411, avatar = 3411, unlock = true, endTime = GameApp.ServerTime + 15_000 } },
        });
        Assert.True(Shows(window, "UI_CharacterFashion/lastTime"));
        // The end lies 15,000 ms ahead, so 21 s of play run clearly past it.
        Seconds(21);
        Assert.False(Shows(window, "UI_CharacterFashion/lastTime"));
    }

    [Fact]
    public void The_showcase_shows_the_last_thing_and_closes_on_an_unknown_one()
    {
        UIExhibition window = Open<UIExhibition>(UI_ID_ENUM.UI_Exhibition, EEXhibitionType.EET_Hero, 1008);
        // Asked for right after the hero, so two models may be loading. The extra half second
        // gives a late one time to arrive, and the single child then proves that only the mount
        // was kept.
        Ui.OpenExhibitionUI(EEXhibitionType.EET_Mount, 10001);
        RunUntil(() => window.Find<ModelView>("Panel_model").Model is not null);
        Seconds(0.5f);
        Assert.StartsWith("m_12001", Assert.Single(window.Find("Panel_model/ModelPos").Children).Name);
        Assert.Equal(("", false), (TextOf(window, "Label_show"), Shows(window, "Panel_quality/Sprite_quality")));

        Ui.OpenExhibitionUI(EEXhibitionType.EET_Fashion, 9);
        Assert.False(window.Object.ActiveSelf);
    }

    /// <summary>
    /// Calls the cell's handler directly and not through a touch, so nothing that covers the cell
    /// can catch the click. A cell without UIEventSend throws.
    /// </summary>
    private static void ClickOn(SceneObject cell) => cell.Get<UIEventSend>()!.OnClick();
}
