/*
 * Shows the item of the latest find, which it reads from Global and not from its arguments.
 * SetTreasureGoods draws it on opening, on a new find and whenever goods change, so the number
 * held stays current. The main button uses an item whose q_use is 1 and merely closes the window
 * for others.
 */
using com.proto;

namespace Kel;

/// <summary>Shows what a treasure hunt has brought, and offers to use it.</summary>
public sealed partial class UIFindTreasure : Window
{
    private static Goods? TreasureGood =>
        Global.Instance.TreasureGoodsMessage is { } find ? Player.MainPlayer.GetGoodsbyIndex(find.modelId) : null;

    private static GoodsTemplate? Found => GoodsTemplateData.FindTemplate(Global.Instance.TreasureGoodsMessage?.modelId ?? 0);

    public override void Open(params object?[] args)
    {
        base.Open(args);
        SetTreasureGoods();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        // For an item that can't be used, a click on whatever button closes the window.
        if (name == "Btn_CloseCheck" || Found is { q_use: not 1 }) Close();
        else if (name == "Btn_Equipment") Use();
    }

    private static void Use()
    {
        // Null when there is no find or the player no longer holds the item, so nothing is sent.
        if (TreasureGood is not { } item) return;

        Player player = Player.MainPlayer;
        if (player.IsAutoFight) player.SetAutoFight(AutoState.None);
        player.Idle();
        UIManager.Instance.SetSelectObject(null);
        MsgManager.Instance.ReqUseGoodBackpack(item, GoodUseType.Use);
    }

    [Hears(nameof(DelegateManager.UpdateFinishFindTreasureMessage))]
    private void UpdateFinishFindTreasureMessage(ResShowItemMessage find) => SetTreasureGoods();

    [Hears(nameof(DelegateManager.UpdateGoodsNum))]
    private void SetTreasureGoods()
    {
        if (Found is not { } row) return;

        Goods? held = TreasureGood;
        OfferCard.Draw(Find("goods"), row);
        Find<Label>("goods/NumLabel").Text = $"{held?.Amount ?? 0}";
        Find<Label>("name").ShowNameOf(row);

        // Many a find helps only where it is needed, and is no less welcome.
        bool isForUse = row.q_use == 1;
        // A usable item needs one in the bag; otherwise the button only closes the window and is
        // always ready.
        Find("Btn_Equipment").Offer(() => isForUse ? Readiness.Holding(row.q_id, 1) : Readiness.Ready);
        Find<Label>("Btn_Equipment/Label").Text = (isForUse ? GoodsText.Use : GoodsText.Keep).Format();
    }
}
