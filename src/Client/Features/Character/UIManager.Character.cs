/*
 * Opens the character and attribute windows for callers and links. UICharacter.Open reads its
 * arguments by position, so their order must stay role, page, goodstype, goodsid.
 */
using com.proto;

namespace Kel;

public sealed partial class UIManager
{
    public bool OpenCharacterUI(
        RoleObject playerData, ECharaType openType = ECharaType.ECT_CHARACTER, int goodstype = 0, int goodsid = 0) =>
        OpenWindow(UI_ID_ENUM.UICharacter, playerData, openType, goodstype, goodsid);

    public bool OpenAllAttPanel(List<AddonInfo>? addons, string head, string tips, List<AddonInfo>? moreAddons = null)
    {
        if (addons is not null) return OpenWindow(UI_ID_ENUM.UIAllAttributePanel, addons, head, tips, moreAddons);

        Log.Error("总属性加成界面数据错误");
        return false;
    }

    /// <summary>
    /// A shop link goes to AskForShop instead of opening the window here; for other pages a missing
    /// third value falls back to link.Goods.
    /// </summary>
    [OpensLink(UI_ID_ENUM.UICharacter)]
    private bool OpenCharacterLink(Link link) => link[0] == (int)ECharaType.ECT_SHOP
        ? AskForShop(ShopType.MyShop, isSkip: true)
        : OpenCharacterUI(Player.MainPlayer, (ECharaType)(link[0] ?? 0), link[1] ?? 0, link[2] ?? link.Goods);
}
