/*
 * Drives the skill book and the peak page of the character window through clicks, level changes
 * and goods, and checks what the widgets show and what is sent. A test first gives the player
 * skills, a level or goods, opens the window and then reads widgets by their path in the scene.
 * Changes made while the window stays open must reach widgets that already exist, so several tests
 * compare the same object before and after. UserSkillManager is asked directly where the rule
 * behind the widgets matters, not their look.
 */
using com.proto;

namespace Kel.Tests;

public sealed class SkillWindowTests : GrowthTest
{
    private const int Thrust = 10101;
    private const int Whirl = 10201;
    private const int Guard = 10301;
    private const int ActiveTab = 227;

    [Fact]
    public void A_skill_that_is_not_learned_can_be_chosen_and_asked_for()
    {
        Me.AddSkillInfo(Thrust, 10);
        UISkill window = Open<UISkill>(UI_ID_ENUM.UISkill);
        Assert.True(Shows(window, "Panel_active/Label_max"));
        Assert.False(IsOffered(window, "Panel_active/Button_upgrade"));
        Assert.Equal((false, 172), (Shows(window, "Skill_Toggle_0"), window.Find("Skill_Toggle_2").LocalPosition.Y));

        // The second row belongs to Whirl, which the player was never given, so the labels speak
        // of learning instead of upgrading.
        ClickOn(window.Find("Panel_active/Panel_skill/ScrollView_skill").Children[1]);
        Assert.Equal(
            ("未学会", "学习"), (TextOf(window, "Panel_active/Panel_msg/Label_lv"), TextOf(window, "Panel_active/Button_upgrade/Label")));
        Click(window, "Panel_active/Button_upgrade");
        // Assert.Single also fails if one click sends the request twice.
        Assert.Equal(Whirl, Assert.Single(Sent<ReqLearnSkillMessage>()).skillId);
    }

    [Fact]
    public void Money_that_comes_while_the_book_is_open_lights_its_dots_and_settles_the_price()
    {
        GameApp.Account.SelectPlayer!.functionValue.Add(ActiveTab);
        Me.AddSkillInfo(Thrust, 1);
        // Cultivation alone is not enough: with 20 of it and no money both dots stay off, and the
        // 200 money added later turns them on.
        Me.PackegGoods.Add(new Goods { goodindex = GoodsId.Cultivation, Amount = 20 });
        UISkill window = Open<UISkill>(UI_ID_ENUM.UISkill);
        SceneObject row = window.Find("Panel_active/Panel_skill/ScrollView_skill").Children[0].Find("Sprite_icon")!;
        Label price = window.Find<Label>("Panel_active/GoldCost/consumeMoney/num");
        string lacking = price.Text;
        Assert.Equal((false, false), (HasDot(window.Find("Skill_Toggle_0")), HasDot(row)));

        Me.PackegGoods.Add(new Goods { goodindex = GoodsId.Money, Amount = 200 });
        DelegateManager.UpdateMoney?.Invoke();
        // At ten checks a second, 0.3 seconds leaves room for about three of them.
        Seconds(0.3f);
        Assert.Equal((true, true), (HasDot(window.Find("Skill_Toggle_0")), HasDot(row)));
        Assert.NotEqual(lacking, price.Text);

        // The buttons ask ten times a second.
        UserSkillManager book = UserSkillManager.Instance;
        // The manager is fetched before the first reading, so creating it cannot count as an
        // allocation of the two properties.
        long allocated = GC.GetAllocatedBytesForCurrentThread();
        _ = book.RaiseAny;
        _ = book.RaisePassive(0);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - allocated);

        // A widget without a redPoint child counts as having no dot, because the pattern fails on
        // null as well.
        static bool HasDot(SceneObject marked) => marked.Find("redPoint") is { ActiveSelf: true };
    }

    [Fact]
    public void A_level_unlocks_a_skill_in_the_open_book()
    {
        // Level 7 is the last one at which Guard is blocked; level 8 opens it.
        Me.SetLevel(7);
        UISkill window = Open<UISkill>(UI_ID_ENUM.UISkill);
        SceneObject guard = window.Object.GetAllBelow<Item_CheckSkill>().Single(cell => cell.GetSkillID() == Guard).Object;
        Assert.True(guard.Find("DeBlock").IsActiveSelf());

        Me.SetLevel(8);
        Assert.False(guard.Find("DeBlock").IsActiveSelf());
    }

    [Fact]
    public void A_level_is_seen_on_the_other_pages_of_the_open_book_too()
    {
        Me.SetLevel(7);
        Me.AddSkillInfo(Guard, 1);
        UserSkillManager.Instance.OpenUI("2");
        RunUntil(() => Ui.isActiveWindow(UI_ID_ENUM.UISkill));
        SceneObject guard = UserSkillManager.Instance.skillDic[Guard].Object;
        Assert.True(guard.Find("DeBlock").IsActiveSelf());

        Me.SetLevel(8);
        Assert.False(guard.Find("DeBlock").IsActiveSelf());

        Window window = Ui.GetActiveWindow(UI_ID_ENUM.UISkill)!;
        ClickOn(window.Find("Skill_Toggle_1"));
        // Only a change of the text is checked, so its wording and the needed level can vary
        // without breaking the test.
        string lacking = TextOf(window, "Panel_passive/Label_need");
        Me.SetLevel(17);
        Assert.NotEqual(lacking, TextOf(window, "Panel_passive/Label_need"));
    }

    [Fact]
    public void A_level_unlocks_a_skill_on_the_open_page_of_the_peak()
    {
        const int FromPeakLevelThree = 79014;
        // Levels above MaxLevel count as peak levels, so MaxLevel + 2 is peak level 2, one short
        // of what this skill needs.
        Me.SetLevel(MapObject.MaxLevel + 2);
        UICharacter window = Open<UICharacter>(UI_ID_ENUM.UICharacter, Me, ECharaType.ECT_Peakedness);
        UICommonItem row = window.Find("UI_Peakedness").GetAllBelow<UICommonItem>().Single(static cell => cell.Index == FromPeakLevelThree);
        Assert.NotEqual("", TextOf(row, "NeedLevel"));

        Me.SetLevel(MapObject.MaxLevel + 3);
        Assert.Equal("", TextOf(row, "NeedLevel"));

        // It stays chosen when the points are taken back.
        ClickOn(row.Object);
        // The answer is handed straight to the page, so no reset has to be requested first.
        window.Find<UIPeakedness>("UI_Peakedness").OnResPeakResetMessage(new ResPeakResetMessage { success = true });
        Assert.True(row.Find("selected").ActiveSelf);

        // And behind another window.
        Me.PackegGoods.Add(new Goods { goodindex = GoodsId.PeakPoints, Amount = 1 });
        Open<UITitle>(UI_ID_ENUM.UI_Title).Close();
        Click(window, "UI_Peakedness/Skills/SkillInfo/Btn_Upgrade");
        Assert.Equal(FromPeakLevelThree, Assert.Single(Sent<ReqLearnSkillMessage>()).skillId);

        // Closing the window ends the choice, unlike the reset and the other window above.
        window.Close();
        window = Open<UICharacter>(UI_ID_ENUM.UICharacter, Me, ECharaType.ECT_Peakedness);
        Assert.False(row.Find("selected").ActiveSelf);
    }

    [Fact]
    public void A_level_without_a_price_is_not_for_sale()
    {
        Me.AddSkillInfo(Thrust, 1);
        Me.PackegGoods.Add(new Goods { goodindex = GoodsId.Cultivation, Amount = 20 });
        Me.PackegGoods.Add(new Goods { goodindex = GoodsId.Money, Amount = 200 });
        // Everything needed is in place here, so the later refusal can come only from the missing
        // price.
        Assert.True(UserSkillManager.Instance.RaiseAny.IsReady);

        SkillTemplate next = UserSkillManager.Instance.GetSkillNextLevelByID(Thrust)!;
        string price = next.q_goodxiaohao;
        // The template is changed in place, so the price is put back before the assertion; a
        // failure would otherwise leave it empty for whatever reads it next.
        next.q_goodxiaohao = "";
        bool isForSale = UserSkillManager.Instance.RaiseAny.IsReady;
        next.q_goodxiaohao = price;
        Assert.False(isForSale);
    }

    /// <summary>
    /// Buttons 1, 2 and 3 start with Thrust, Whirl and Guard, and button 1 is the chosen one.
    /// Thrust is already there, so nothing is sent. Whirl takes button 1 and Thrust moves to
    /// Whirl's old button 2, which makes two requests. Guard takes button 1 in a single request.
    /// </summary>
    [Theory]
    [InlineData(Thrust, "")]
    [InlineData(Whirl, "2=10101 1=10201")]
    [InlineData(Guard, "1=10301")] // it sits on a locked button, which gets nothing in exchange
    public void A_skill_goes_on_the_chosen_button_and_changes_places_with_an_open_one(int skill, string requests)
    {
        UserSkillManager book = UserSkillManager.Instance;
        // Index() counts from 0 and the buttons from 1, hence the index + 1 below.
        foreach ((int index, int id) in ((int[])[Thrust, Whirl, Guard]).Index())
        {
            Me.AddSkillInfo(id, 1);
            book.AddNewHotKey(index + 1, id);
        }

        book.OpenUI("2");
        RunUntil(() => book.skillDic.Count > 0);
        ClickOn(book.skillDic[skill].Object);
        Assert.Equal(
            requests,
            string.Join(' ', Sent<ReqPlayerHotkeyMessage>().Select(request => $"{request.hotKey[0].key}={request.hotKey[0].value}")));
        // A brace in the text would be a format placeholder that nobody filled in.
        Assert.DoesNotContain(
            '{', TextOf(Ui.GetActiveWindow(UI_ID_ENUM.UISkill)!, "Panel_hotkey/Panel_hotkey/label_describe"));
    }
}
