namespace Kel;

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

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class ItemQuestRewardGoods
{
    private string goodName = "";

    public string GetName() => goodName;

    public void Init(string itemName, int num)
    {
        goodName = itemName;
        if (GoodsTemplateData.GetTemplate(itemName) is { } row) Init(row.q_id, num, pixelPerfect: false, 1);
    }

    public void _Init(int value, int kind)
    {
        var look = PayLook.Of(kind);
        Init(look.Item, look.IsFormula ? value * Player.MainPlayer.Level : value, pixelPerfect: false, 1);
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
