namespace Kel;

/// <summary>Rewards that are no items. The amount of a formula kind is multiplied by a level.</summary>
public enum PayType
{
    PAY_TYPE_EXP = 1,
    PAY_TYPE_GOLD = 2,
    PAY_TYPE_LILIAN = 3,
    PAY_TYPE_PRESTIGE = 4,
    PAY_TYPE_STONE = 5,
    PAY_TYPE_EXPLOIT = 10,
    PAY_TYPE_EXP_FORMULA = 101,
    PAY_TYPE_GOLD_FORMULA = 102,
    PAY_TYPE_LILIAN_FORMULA = 103,
    PAY_TYPE_PRESTIGE_FORMULA = 104,
    PAY_TYPE_STONE_FORMULA = 105,
    PAY_TYPE_EXPLOIT_FORMULA = 110,
}

/// <summary>One item of a quest's reward. A click opens its tips.</summary>
public sealed partial class ItemQuestRewardGoods : Component, IClickHandler
{
    private GoodsTemplate? goodsdata;

    /// <param name="num">-1 to -3 stand for words in place of a number.</param>
    public void Init(int goodsId, int num, bool pixelPerfect, float scaleRate)
    {
        Init(goodsId, num switch
        {
            -1 => QuestText.FewCount.Format(),
            -2 => QuestText.SomeCount.Format(),
            -3 => QuestText.ManyCount.Format(),
            _ => Helper.Instance.SetNummberFormat(num, 1),
        });
        if (goodsdata is null) return;

        Find<Sprite>("Sprite_plate").SpriteName = GoodsManager.GetPlateIconName(goodsdata.s_quality);
        foreach (Sprite part in new[] { Find<Sprite>("Sprite_icon"), Find<Sprite>("Sprite_plate") })
        {
            if (pixelPerfect) part.FitToPicture();
            part.Object.LocalScale = new Vector3(scaleRate);
        }
    }

    public void Init(int goodsId, string text)
    {
        goodsdata = GoodsTemplateData.FindTemplate(goodsId);
        Find<Sprite>("Sprite_icon").SpriteName = goodsdata?.c_icon ?? "";
        Find<Label>("Label_num").Text = goodsdata is null ? "" : text;
    }

    public void OnClick()
    {
        if (goodsdata is not null) UIManager.Instance.ShowGoodsTips(goodsdata, ShowType.SHOW_OTHER);
    }
}
