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

/// <summary>How a <see cref="PayType"/> is shown: as an item or as an icon.</summary>
internal readonly record struct PayLook(int Item, string? Icon, bool IsFormula)
{
    private const int FormulaOffset = 100;

    public static PayLook Of(int kind)
    {
        bool isFormula = kind > FormulaOffset;
        return (PayType)(isFormula ? kind - FormulaOffset : kind) switch
        {
            PayType.PAY_TYPE_EXP => new(33016, "Icon_0033", isFormula),
            PayType.PAY_TYPE_GOLD => new(33000, "Icon_0032", isFormula),
            PayType.PAY_TYPE_LILIAN => new(33040, "Icon_0034", isFormula),
            PayType.PAY_TYPE_PRESTIGE => new(33042, "Icon_0071", isFormula),
            PayType.PAY_TYPE_STONE => new(33001, null, isFormula),
            PayType.PAY_TYPE_EXPLOIT => new(33041, "Icon_0085", isFormula),
            _ => default,
        };
    }
}

/// <summary>One item of a quest's reward. A click opens its tips.</summary>
public sealed class ItemQuestRewardGoods : Component, IClickHandler
{
    private string goodName = "";
    private GoodsTemplate? goodsdata;

    public string GetName() => goodName;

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

    public void Init(string itemName, int num)
    {
        goodName = itemName;
        if (GoodsTemplateData.GetTemplate(itemName) is { } row) Init(row.q_id, num, pixelPerfect: false, 1);
    }

    public void Init(int goodsId, string text)
    {
        goodsdata = GoodsTemplateData.FindTemplate(goodsId);
        Find<Sprite>("Sprite_icon").SpriteName = goodsdata?.c_icon ?? "";
        Find<Label>("Label_num").Text = goodsdata is null ? "" : text;
    }

    public void _Init(int value, int kind)
    {
        var look = PayLook.Of(kind);
        Init(look.Item, look.IsFormula ? value * Player.MainPlayer.Level : value, pixelPerfect: false, 1);
    }

    public void OnClick()
    {
        if (goodsdata is not null) UIManager.Instance.ShowGoodsTips(goodsdata, ShowType.SHOW_OTHER);
    }
}

/// <summary>A reward that is an icon and a number. A kind without an icon leaves the one that is there.</summary>
public sealed class ItemQuestRewardOther : UIController
{
    public void SetData(int kind, int value, int level)
    {
        var look = PayLook.Of(kind);
        Draw(look.Icon, $"{(look is { IsFormula: true, Icon: not null } ? (long)value * level : value)}");
    }

    public void SetData(int kind, string text) =>
        Draw(kind == (int)PayType.PAY_TYPE_STONE ? "Icon_0070" : PayLook.Of(kind) is { IsFormula: false } look ? look.Icon : null, text);

    private void Draw(string? icon, string text)
    {
        if (icon is not null) Find<Sprite>("Sprit_Icon").SpriteName = icon;
        Find<Label>("Label_Reward").Text = text;
    }
}
