namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class UILDTRewardItem
{
    public void SetData(int goodsId)
    {
        _goods = GoodsTemplateData.FindTemplate(goodsId);
        SetActive(_goods is not null);
        if (_goods is null) return;

        Find<Sprite>("Sprite_icon").SpriteName = _goods.c_icon;
        Find<Sprite>("Sprite_quality").SpriteName = Helper.GetIconRimNameByQuality(_goods.s_quality);
        Find<Sprite>("Sprite_plate").SpriteName = Helper.GetIconBgNameByQuality(_goods.s_quality);
        Find<Label>("Label_title").Text = "";
    }
}
