/*
 * Plays a client against its server and checks what it suggests to the player: gear and goods in
 * the UI_ChangeEquip window, a new guardian, and more medicine. A test gives goods or changes the
 * role, lets game time run with Seconds, Frames or RunUntil, and then reads Store.quickEquipCache,
 * the role in Me, or the window itself. Time must pass between a gain and the look at the window.
 * A wait a little over 60 seconds outlasts one offer, and 130 seconds outlast two in a row.
 */
using com.proto;

namespace Kel.Tests;

// What the client offers to wear and to take.
public sealed partial class StoreTests
{
    /// <summary>
    /// Looked up by template, so the tests compare with whatever name the goods table holds and not
    /// with a copied text.
    /// </summary>
    private static string SwordName => GoodsTemplateData.FindTemplate(BlueSword)!.DisplayName;

    /// <summary>
    /// Expects the offer window to be active. Called after a wait, it tells which of several
    /// waiting offers is in front.
    /// </summary>
    private static string Offered() => TextOf(UIManager.Instance.GetActiveWindow(UI_ID_ENUM.UI_ChangeEquip)!, "goodsName");

    [Fact]
    public void Only_the_best_gain_for_a_slot_is_offered_and_after_a_minute_it_is_worn_but_not_in_a_fight()
    {
        Give(BlueSword);
        Give(PurpleSword);
        Give(1301101);
        // Three swords came in but one entry is left, because offers for the same slot compete and
        // the strongest gain wins.
        Assert.Equal(PurpleSword, Assert.Single(Store.quickEquipCache).Value.goodindex);
        // Sorting the bag while the offer waits must neither drop it nor start its minute anew, or
        // the sword would not be in hand at the end.
        Send(new ReqClearUpBackpackMessage());

        // 55 and 7 seconds make 62, so the minute ends during the fight and the plain sword stays
        // in hand. Two seconds after the fight the purple one is worn: the change was put off, not
        // cancelled.
        Seconds(55);
        Me.SetFightStatus(PersonBaseStatus.Fight);
        Seconds(7);
        Assert.Equal(PlainSword, Me.WeaponData!.q_id);
        Me.SetFightStatus(PersonBaseStatus.Nofight);
        Seconds(2);
        Assert.Equal(PurpleSword, Me.WeaponData!.q_id);
        Assert.False(IsOpen(UI_ID_ENUM.UI_ChangeEquip));
    }

    [Fact]
    public void A_better_piece_is_offered_as_soon_as_it_can_be_worn_with_what_it_really_adds()
    {
        const int laterSword = 1301130;
        Give(laterSword);
        // The sword is in the bag but can't be worn at the starting level, so it makes no entry.
        // Reaching level 30 brings the offer without any new gain.
        Assert.Empty(Store.quickEquipCache);

        Do("level 30");
        Seconds(1);
        Window offer = UIManager.Instance.GetActiveWindow(UI_ID_ENUM.UI_ChangeEquip)!;
        // Both the power and the text are read before the click, since wearing the sword changes
        // the first and ends the offer behind the second.
        int before = (int)Me.BaseAbility.Fight;
        string gain = TextOf(offer, "fight");
        Click(offer, "Btn_Equipment");
        Seconds(1);
        // The promised number must equal the measured rise: a power of 500 that becomes 530 needs
        // a text ending in " +30".
        Assert.EndsWith($" +{(int)Me.BaseAbility.Fight - before}", gain);

        // A lamp that brings experience makes nobody stronger.
        Give(Guardian);
        Seconds(2);
        Assert.Equal("", TextOf(offer, "fight"));
    }

    [Fact]
    public void A_further_gain_brings_no_waiting_offer_into_view()
    {
        Give(BlueSword);
        Seconds(1);
        Window offer = UIManager.Instance.GetActiveWindow(UI_ID_ENUM.UI_ChangeEquip)!;
        // Any open message will do here. It has to hide the offer, which stays the active window
        // but is no longer shown.
        WindowMessageTips.Instance!.ShowMessageTip("?");
        Seconds(1);
        Assert.False(offer.Object.IsShown);

        // Opens the window once more, as a further gain would, while the message is still up. The
        // offer must stay hidden until the message closes, and then come back by itself.
        UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_ChangeEquip);
        Assert.False(offer.Object.IsShown);

        WindowMessageTips.Instance.Close();
        Seconds(1);
        Assert.True(offer.Object.IsShown);
    }

    [Fact]
    public void A_bag_that_fills_up_is_told_once_while_there_is_room()
    {
        // Each staff takes a cell of its own, so this number leaves exactly five free, the count
        // named in the expected text.
        Give(Staff, Me.MaxPackegItem - Me.GetPackGoodsNum() - 5);
        Assert.Contains("行囊只剩5格，分解用不上的装备吧", UINormalTips.Instance!.Shown);
        Seconds(10);
        Give(Staff);
        // The tenth second is past and one more staff leaves four cells. The text for four must
        // not appear, or the player would be told again at each further item.
        Assert.DoesNotContain(GoodsText.LittleRoom.With(4), UINormalTips.Instance.Shown);
    }

    [Fact]
    public void An_offer_that_is_left_alone_spends_no_pile_opens_no_box_and_asks_nothing()
    {
        const int travellersBundle = 1230001;
        const int pill = 2500001;
        Give(travellersBundle);
        Give(pill, 30);
        // Two offers that lapse one after the other need about 120 seconds. Only after that does
        // an unchanged count of 1 and 30 show that running out uses nothing up, unlike equipment,
        // which is then put on.
        Seconds(130);
        Assert.Equal((1, 30), (Me.GetGoodsNum(travellersBundle), Me.GetGoodsNum(pill)));
        Assert.Empty(Store.quickEquipCache);
        Assert.False(IsOpen(UI_ID_ENUM.UI_Buy) || IsOpen(UI_ID_ENUM.UIShowGainGoods));
    }

    /// <summary>
    /// Runs once with a robe that has suits of its own and once with a plain one. Either would
    /// break the suit that is worn, so both must lead to the same behaviour.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Nobody_is_asked_about_a_suit_while_away_and_who_keeps_it_is_not_asked_again(bool canJoinOne)
    {
        const int plainRobe = 1306032;
        Do("level 30");
        // Robes with a suit that this job can wear at level 30, weakest first by step and then by
        // quality. The first is put on, and the last serves as the better one.
        List<GoodsTemplate> robes = [.. GoodsTemplateData.Rows.Where(row => row is { q_Equiptype: (int)EquipPos.CLOTHES, s_level: <= 30 }
            && (row.s_job == 0 || row.s_job == Me.Job) && row.suitTypeList.Count > 0).OrderBy(row => row.s_steps).ThenBy(row => row.s_quality)];
        int worn = robes[0].q_id;
        int better = canJoinOne ? robes[^1].q_id : plainRobe;
        Give(worn);
        Use(Held(worn), GoodUseType.EquipMent);
        Seconds(1);
        // Marks the worn robe as part of a suit on the client, where the question about breaking
        // it is asked.
        Me.GetEquip(EquipPos.CLOTHES)!.suitType = 1;
        Give(better);
        // The offer runs out after its minute. Wearing the robe would need an answer, so the
        // client neither asks nor changes anything.
        Seconds(63);
        Assert.Null(WindowMessageTips.Instance!.Current);
        Assert.Equal(worn, Me.GetEquip(EquipPos.CLOTHES)!.goodindex);

        Give(better);
        Seconds(1);
        // A click shows that the player is present, so now the question does come up. Escape
        // answers it with no.
        Click(UIManager.Instance.GetActiveWindow(UI_ID_ENUM.UI_ChangeEquip)!, "Btn_Equipment");
        Assert.NotNull(WindowMessageTips.Instance!.Current);
        Robot.Play("key Escape 0.1");
        // An unrelated gain gives the client a new occasion to look through the bag. The refused
        // robe must not come back with it.
        Give(Salve);
        Seconds(2);
        Assert.False(IsOpen(UI_ID_ENUM.UI_ChangeEquip));
    }

    /// <summary>
    /// The same two robes in both orders, so that the result can't depend on which offer came
    /// first.
    /// </summary>
    [Theory]
    [InlineData(1306034, 1306043)]
    [InlineData(1306043, 1306034)]
    public void A_piece_that_keeps_the_suit_is_worn_though_a_better_one_that_breaks_it_is_left_alone(int first, int second)
    {
        const int sameStep = 1306034;
        Do("level 40");
        Do("wear 1306033");
        // Set on both sides: the client judges by its own copy whether a suit would break, while
        // the server decides what the new piece carries on.
        OnServer.Worn[(int)EquipPos.CLOTHES].Suit = Me.GetEquip(EquipPos.CLOTHES)!.suitType = 1;
        Give(first);
        Give(second);
        // Time for both offers to lapse. The robe that keeps the suit is worn with suitType 1, and
        // the stronger one has left the cache unworn.
        Seconds(130);
        Assert.Equal((sameStep, 1), (Me.GetEquip(EquipPos.CLOTHES)!.goodindex, Me.GetEquip(EquipPos.CLOTHES)!.suitType));
        Assert.Empty(Store.quickEquipCache);
    }

    [Fact]
    public void The_mount_s_egg_is_offered_before_the_equipment_that_came_earlier()
    {
        Do("teleport 600");
        Robot.Play("wait map 600");
        Give(BlueSword);
        Seconds(2);
        Assert.Equal(SwordName, Offered());
        // Within a second the egg takes the front, although the sword's offer was already in view.
        Give(GoodsId.MountEgg);
        Seconds(1);
        Assert.NotEqual(SwordName, Offered());

        // Closes the egg's offer only. The sword was pushed back and not discarded, so it returns.
        Click(UIManager.Instance.GetActiveWindow(UI_ID_ENUM.UI_ChangeEquip)!, "Btn_CloseCheck");
        Seconds(2);
        Assert.Equal(SwordName, Offered());

        // The next map asks no second time.
        MsgManager.Instance.Raise(new MapReady());
        Seconds(2);
        Assert.Equal(SwordName, Offered());
    }

    [Fact]
    public void Better_equipment_does_not_wait_behind_a_pill_whose_count_rests()
    {
        const int pill = 2500001;
        Give(pill);
        Seconds(2);
        string pillName = Offered();
        Give(BlueSword);
        Seconds(1);
        // Equipment doesn't push a pill aside at once, as the egg does with equipment.
        Assert.Equal(pillName, Offered());

        // In the fight the pill's offer would hold the front beyond its minute. After 65 seconds
        // the sword has to be there instead.
        Me.SetFightStatus(PersonBaseStatus.Fight);
        Seconds(65);
        Assert.Equal(SwordName, Offered());

        Click(UIManager.Instance.GetActiveWindow(UI_ID_ENUM.UI_ChangeEquip)!, "Btn_Equipment");
        Seconds(2);
        // The pill had only stepped back: once the sword is dealt with, it is offered again.
        Assert.Equal(pillName, Offered());
    }

    [Fact]
    public void An_offer_that_runs_out_does_not_replace_something_better()
    {
        Give(BlueSword);
        Give(1301130);
        Do("level 30");
        // Worn by hand while the offer for the weaker blue sword may still be running.
        Use(Held(1301130), GoodUseType.EquipMent);

        // Outlasts the minute of the blue sword's offer. If its end were not checked against what
        // is worn now, it would replace the better weapon.
        Seconds(63);
        Assert.Equal(1301130, Me.WeaponData!.q_id);
    }

    [Fact]
    public void An_offer_says_what_is_gained_over_what_is_worn_now_and_ends_with_its_gain()
    {
        const int better = 1301130;
        Give(BlueSword);
        Give(PurpleSword);
        Seconds(1);
        Window offer = UIManager.Instance.GetActiveWindow(UI_ID_ENUM.UI_ChangeEquip)!;
        // The offer for the purple sword was made over the plain one. With the blue sword in hand
        // its gain is smaller, and the open window has to show the new number.
        Use(Held(BlueSword), GoodUseType.EquipMent);
        Seconds(1);
        Assert.EndsWith($" +{Held(PurpleSword).GetGainOver(Me.GetEquip(EquipPos.WEAPON))}", TextOf(offer, "fight"));

        Do("level 30");
        Give(better);
        Use(Held(better), GoodUseType.EquipMent);
        Seconds(3);
        // Over the still better sword the purple one gains nothing, so its offer closes without a
        // click.
        Assert.False(IsOpen(UI_ID_ENUM.UI_ChangeEquip));
    }

    [Fact]
    public void A_guardian_that_runs_out_is_offered_again_later_and_a_weapon_that_does_leaves_the_hand()
    {
        Give(Guardian);
        Use(Held(Guardian), GoodUseType.EquipMent);
        // The weapon gets 60,000 milliseconds to live, so the jump of an hour ends weapon and
        // guardian together and leaves the role with no equipment.
        OnServer.Worn[(int)EquipPos.WEAPON].ExpiresAt = Server.Now + 60_000;
        Do("clock +1h");
        RunUntil(() => IsOpen(UI_ID_ENUM.UIBuyProtect), seconds: 10);
        Seconds(3);
        Assert.False(IsOpen(UI_ID_ENUM.UIAutoBuy));
        Assert.Empty(Me.Equipment);
        Assert.Equal(0, Me.WeaponModelID);

        // Asking to buy leads to the mall, and Escape leaves it without a purchase. The question
        // must not return at once, only after the ten minutes added below.
        Robot.Play("click UIBuyProtect/buttom/buy_Btn", "wait shown UI_Mall/*/GoodsItem_21102001", "key Escape");
        Seconds(3);
        Assert.False(IsOpen(UI_ID_ENUM.UIAutoBuy));
        Do("clock +10m");
        RunUntil(() => IsOpen(UI_ID_ENUM.UIAutoBuy));
        // The bag takes the place of the offer while it is open. After Escape the offer is there
        // to be closed, and then it stays away.
        UIManager.Instance.OpenCharacterUI(Me, ECharaType.ECT_BACKPACKAGE);
        Seconds(3);
        Assert.False(IsOpen(UI_ID_ENUM.UIAutoBuy));
        Robot.Play("key Escape");
        Click(UIAutoBuyProtect.Instance!, "bg_buttom/close_Btn");
        Seconds(3);
        Assert.False(IsOpen(UI_ID_ENUM.UIAutoBuy));
    }

    // It is put on hours before its end, and the outage leaves the question open.
    [Fact]
    public void A_guardian_that_ends_in_the_course_of_the_evening_is_offered_again_also_after_an_outage()
    {
        const int weekLong = 21102001;
        Give(weekLong);
        Use(Held(weekLong), GoodUseType.EquipMent);
        // The guardian lasts 7 × 24 = 168 hours. 167 hours and a minute leave it alive, and the
        // next hour carries it past its end while the client is running.
        Do("clock +167h");
        Seconds(60);
        Do("clock +1h");
        RunUntil(() => IsOpen(UI_ID_ENUM.UIAutoBuy), seconds: 10);

        // The question was still unanswered when the connection broke, so it must come up again
        // after the return to the map. Escape then answers it for good.
        Do("drop");
        Seconds(6);
        WaitForMap(Ferry);
        RunUntil(() => IsOpen(UI_ID_ENUM.UIAutoBuy), seconds: 10);
        Robot.Play("key Escape");
        Seconds(3);
        Assert.False(IsOpen(UI_ID_ENUM.UIAutoBuy));
    }

    [Fact]
    public void The_role_takes_its_medicine_when_hurt_and_buys_more_when_it_may()
    {
        // Unhurt, though it is to take some at every scratch.
        Me.SetHotKey(HotKetType.AutoRecoverHp, 100);
        Me.SetHP(Me.MaxHP);
        Seconds(0.5f);
        // An attempt to heal at full health would bring up this text, so its absence shows that no
        // use was tried.
        Assert.DoesNotContain("生命已满", UINormalTips.Instance?.Shown ?? []);

        Me.SetHotKey(HotKetType.AutoRecoverHp, 60);
        // The first blow takes health below 60 and one of ten salves is used. The second comes
        // during the cooldown and must not cost another, so nine are left.
        Do("hurt 50");
        Do("hurt 1");
        Assert.Equal(9, Me.GetGoodsNum(Salve));
        // The cooldown belongs to the item and has to survive the sorting of the bag.
        Send(new ReqClearUpBackpackMessage());
        Assert.True(Held(Salve).IsCdTime);

        Send(new ReqUseGoodBackpackMessage { gID = Held(Salve).ID, count = 9 });
        // With the last nine gone, PrimerGoods still names the salve with an amount of 0, which
        // tells the offer what to buy.
        Assert.Equal((Salve, 0), (Me.PrimerGoods!.goodindex, Me.PrimerGoods.Amount));
        Do("hurt 30");
        Give(GoodsId.Money, 1000);
        Click(UIAutoBuyDrug.Instance!, "bg_buttom/buy_Btn");
        Frames(4);
        // Twenty salves cost 440, so 1000 becomes 560.
        Assert.Equal((20, 560), (Me.PrimerGoods.Amount, Me.pMoney));

        Send(new ReqUseGoodBackpackMessage { gID = Held(Salve).ID, count = 20 });
        // From here on no click is needed: the next blow buys another twenty and leaves 560 - 440
        // = 120.
        Me.SetHotKey(HotKetType.AutoBuyDrug, 1);
        Do("hurt 1");
        Seconds(9);
        Assert.Equal(120, Me.pMoney);

        // Nobody pays for what has been found meanwhile.
        Give(GoodsId.Money, 1000);
        Send(new ReqUseGoodBackpackMessage { gID = Held(Salve).ID, count = (int)Held(Salve).Amount });
        Do("hurt 1");
        // Five salves turn up before the purchase is made, so the money stays at 120 + 1000.
        Give(Salve, 5);
        Seconds(9);
        Assert.Equal(1120, Me.pMoney);
    }

    [Fact]
    public void While_one_of_two_medicines_is_used_up_or_cools_down_the_other_is_taken()
    {
        const int pill = 1210001;
        Me.SetHotKey(HotKetType.Fightautomed2, 40);
        Me.SetHotKey(HotKetType.Fightautomed2good, pill);
        // Health falls below both limits, but no pill is in the bag. The salve is taken instead of
        // nothing.
        Do("hurt 80");
        Assert.Equal(9, Me.GetGoodsNum(Salve));

        Give(pill, 2);
        // The salve is still cooling down, so this time one of the two pills goes and the nine
        // salves stay.
        Do("hurt 20");
        Seconds(2);
        Assert.Equal((9, 1), (Me.GetGoodsNum(Salve), Me.GetGoodsNum(pill)));

        // By now the salve can be used again: nine become eight and the last pill is kept.
        Seconds(12);
        Do("hurt 60");
        Seconds(1);
        Assert.Equal((8, 1), (Me.GetGoodsNum(Salve), Me.GetGoodsNum(pill)));
    }

    [Fact]
    public void Medicine_that_a_full_bag_has_no_room_for_or_that_cannot_be_paid_stays_on_offer()
    {
        // Uses up all ten salves before the bag is filled, so that the next wound finds no
        // medicine.
        Send(new ReqUseGoodBackpackMessage { gID = Held(Salve).ID, useType = 0, count = 10 });
        Give(Staff, Me.MaxPackegItem - Me.GetPackGoodsNum());
        Do("hurt 60");
        RunUntil(() => UIAutoBuyDrug.Instance!.Object.IsShown, seconds: 60);
        Click(UIAutoBuyDrug.Instance!, "bg_buttom/buy_Btn");
        Assert.Contains(TipsText.BagFull.Format(), UINormalTips.Instance!.Shown);

        // One staff less frees a cell. The click that follows fails for lack of money, and the
        // offer must still be there for the one after it.
        Send(new ReqUseGoodBackpackMessage { gID = Held(Staff).ID, useType = 0, count = 1 });
        Click(UIAutoBuyDrug.Instance!, "bg_buttom/buy_Btn");
        Give(GoodsId.Money, 1000);
        Click(UIAutoBuyDrug.Instance!, "bg_buttom/buy_Btn");
        Frames(4);
        Assert.Equal(20, Me.GetGoodsNum(Salve));
    }

    /// <summary>
    /// With and without buying by itself the outcome must be the same, since there is still
    /// medicine in the bag.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void The_medicine_of_its_level_is_taken_before_more_is_offered_or_bought(int buysByItself)
    {
        const int powder = 1211028;
        Do("level 31");
        Send(new ReqUseGoodBackpackMessage { gID = Held(Salve).ID, count = 10 });
        Give(powder, 5);
        Give(GoodsId.Money, 5000);
        Me.SetHotKey(HotKetType.AutoBuyDrug, buysByItself);
        Do("hurt 60");
        // As long as the purchase without a click is given elsewhere. One powder of five is used
        // and the 5000 are untouched.
        Seconds(9);

        Assert.Equal((4, 5000), (Me.GetGoodsNum(powder), Me.pMoney));
    }
}
