/*
 * Checks what the client keeps and what it drops when it connects again as the same role or enters
 * as another. Both tests first fill the bag, the warehouse, the equipment, the cooldowns and the
 * rolls. They then change things on the server without running frames, so that the client cannot
 * follow, and compare its state once it is back in the world.
 */
using Kel.Game;
using Kel.LocalServer;

namespace Kel.Tests;

/// <summary>What becomes of a filled bag when the connection or the role changes.</summary>
public sealed class ReturningTests : GoodsTest
{
    [Fact]
    public void A_reconnect_brings_what_changed_meanwhile_and_loses_no_roll()
    {
        const int chime = 1301313;
        Give(PurpleSword);
        Use(Held(PurpleSword), GoodUseType.EquipMent);
        Give(Stone, 5);
        Send(Move(Held(Stone), intoWarehouse: true));
        Give(1210001, 2);
        Do("hurt 10");
        Use(Held(1210001));
        Do($"roll {chime}");
        int randomAttributes = Me.GetEquip(EquipPos.WEAPON)!.recastInfoData.curAtt.Count;

        Server.Execute("drop");
        BagFeature bag = Server.Get<BagFeature>();
        // Called on the server directly, since Do would run frames in between. The client's copy
        // of the warehouse is out of date from here on, but its item id still fits.
        bag.Give(OnServer, [new Amount(Staff, 2), Amount.Money(77)], Reason.Console);
        bag.Take(OnServer, Held(Salve).ID, 10);
        bag.Take(OnServer, Me.InventoryGoods[0].ID, 2, OnServer.Warehouse);
        Seconds(6);
        WaitForMap(Ferry);

        UIRollItemNew offer = Assert.Single(
            UIManager.Instance.GetActiveWindow(UI_ID_ENUM.UI_Roll)!.Object.GetAllBelow<UIRollItemNew>(), static entry => entry.myRollGoods is not null);
        Click(offer, "btn_roll");
        RunUntil(() => Me.GetGoodsNum(chime) > 0);

        // Two staffs and 77 coins came in, all ten salves went, and of the five stones two were
        // taken, which leaves three.
        Assert.Equal(
            (2, 77, 0, 3), (Me.GetGoodsNum(Staff), Me.pMoney, Me.PrimerGoods!.Amount, Me.InventoryGoods[0].Amount));
        Assert.Equal(1, Me.GetGoodsNum(chime));
        Assert.True(Held(1210001).IsCdTime);
        Goods sword = Me.GetEquip(EquipPos.WEAPON)!;
        // The worn sword must come back bound and with as many random attributes as before.
        Assert.Equal((PurpleSword, true, randomAttributes), (Me.WeaponData!.q_id, sword.bBind, sword.recastInfoData.curAtt.Count));
    }

    [Fact]
    public void The_next_role_inherits_nothing_not_even_a_gain_that_crossed_the_logout()
    {
        Give(Stone, 5);
        Send(Move(Held(Stone), intoWarehouse: true));
        Give(Guardian);
        Use(Held(Guardian), GoodUseType.EquipMent);
        Give(Staff, 45);
        Give(BlueSword);
        Do("hurt 10");
        Use(Held(Salve));
        Do($"roll {Staff} 5");
        Click(OpenBag(), "Equip_P/Btn_ClearUp");

        // No frames run before the logout, so this gain and this roll are still on their way when
        // the role is left.
        Server.Execute($"give {Bundle}");
        Server.Execute($"roll {Staff}");
        App.ReturnLogin(selectRole: false, sendLoginOutMsg: true, CallSdkLoginOut: false);
        Seconds(2);
        Assert.False(IsOpen(UI_ID_ENUM.UI_ChangeEquip) || IsOpen(UI_ID_ENUM.UI_Roll) || IsOpen(UI_ID_ENUM.UIShowHitTip));

        DirectEntry.Begin("归来");
        RunUntil(() => DirectEntry.IsInWorld);
        Seconds(1.5f);
        // The new role has just its own salves, without the cooldown the last one started.
        Assert.Equal((Salve, false), (Assert.Single(Me.PackegGoods).goodindex, Held(Salve).IsCdTime));
        Assert.Equal(PlainSword, Assert.Single(Me.Equipment).Value.goodindex);
        Assert.Equal(
            (0, 0, 0), (Me.InventoryGoods.Count, Store.goodsList.Count, Global.Instance.ShowGoodsToPackQueue.Count));
        Assert.False(IsOpen(UI_ID_ENUM.UI_ChangeEquip) || Global.Instance.isRoll);
        UIPackage bag = OpenBag();
        Frames();
        // The sorting pause begun by the last role must not show on the button either.
        Assert.Equal(("1/70", "整理"), (TextOf(bag, "Label_Capacity"), TextOf(bag, "Equip_P/Btn_ClearUp/Label")));
    }
}
