namespace Kel;

/// <summary>One currency in the list of the character window.</summary>
public sealed class CurrencyItemUI : UIController
{
    private const float IconScale = 0.6f;
    private const float IconSide = 36; // as it is seen, whatever its scale

    private CurrencyTemplate? _data;

    /// <param name="role">Whom the window shows; the main player unless given.</param>
    public void SetData(CurrencyTemplate data, int index, RoleObject? role = null)
    {
        _data = data;
        role ??= Player.MainPlayer;
        GoodsTemplate? goods = GoodsTemplateData.GetTemplate(data.goodsid);
        Get<Sprite>()!.SpriteName = index % 2 == 0 ? "row" : "row_alt";
        Find<Label>("Name").Text = goods?.DisplayName ?? "";
        Sprite icon = Find<Sprite>("Icon");
        icon.SpriteName = goods?.c_icon ?? "";
        icon.Size = new Vector2(data.goodsid == GoodsId.Exploit ? IconSide : IconSide / IconScale);
        icon.Object.LocalScale = new Vector3(data.goodsid == GoodsId.Exploit ? 1 : IconScale);
        Find<Label>("Amount").Text = NumberTexts.Plain(role.GetGoodsNum(data.goodsid));
        Find("Btn_Use").SetActive(role == Player.MainPlayer);
        SetActive(true);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (_data is not null) UIManager.TellIfRefused(UIManager.Instance.CommonGotoConfig(_data.interface_ID));
    }
}
