/*
 * Draws the item named by the treasure message kept in Global, and uses the player's own stack of
 * it on a click. Opening the window, a new message and a change in the amount of goods all lead to
 * SetTreasureGoods, which looks the item up afresh. The two delegates are static, so OnDisable has
 * to take off what OnEnable put on.
 */
using com.proto;

namespace Kel;

/// <summary>Shows what a treasure hunt has brought, and offers to use it.</summary>
public sealed class UIFindTreasure : Window
{
    private static Goods? TreasureGood => Global.Instance.TreasureGoodsMessage is { } find ? Player.MainPlayer.GetGoodsbyIndex(find.modelId) : null;

    public override void Open(params object?[] args)
    {
        base.Open(args);
        SetTreasureGoods();
    }

    public override void OnEnable()
    {
        DelegateManager.UpdateFinishFindTreasureMessage += UpdateFinishFindTreasureMessage;
        DelegateManager.UpdateGoodsNum += SetTreasureGoods;
    }

    public override void OnDisable()
    {
        DelegateManager.UpdateFinishFindTreasureMessage -= UpdateFinishFindTreasureMessage;
        DelegateManager.UpdateGoodsNum -= SetTreasureGoods;
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Btn_CloseCheck") Close();
        // When the item isn't held the click ends here, before the player's fight and walk are
        // broken off for nothing.
        if (name != "Btn_Equipment" || TreasureGood is not { } item) return;

        Player player = Player.MainPlayer;
        if (player.IsAutoFight) player.SetAutoFight(AutoState.None);
        player.Idle();
        UIManager.Instance.SetSelectObject(null);
        MsgManager.Instance.ReqUseGoodBackpack(item, GoodUseType.Use);
    }

    private void UpdateFinishFindTreasureMessage(ResShowItemMessage find) => SetTreasureGoods();

    private void SetTreasureGoods()
    {
        // Without a message the id is 0. An id that has no template leaves the window as it was
        // last drawn.
        if (GoodsTemplateData.FindTemplate(Global.Instance.TreasureGoodsMessage?.modelId ?? 0) is not { } row) return;

        Goods? held = TreasureGood;
        OfferCard.Draw(Find("goods"), row);
        Find<Label>("goods/NumLabel").Text = $"{held?.Amount ?? 0}";
        Find<Label>("name").ShowNameOf(row);
        Find<UIButtonEnabled>("Btn_Equipment").isEnabled = held is not null && row.q_use == 1;
    }
}
