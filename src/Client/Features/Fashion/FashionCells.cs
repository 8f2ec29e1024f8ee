/*
 * Draws the cells of the fashion window: looks, their colours, the fragments they take and their
 * prices. A caller hands each cell its data through SetData, which may be called again with other
 * data. The look and colour cells keep that data in a field, which their dot conditions read, and
 * the price cell keeps its fashion for the later click. Lock state and readiness come from
 * FashionInfo and FashionManager.
 */
using com.proto;

namespace Kel;

/// <summary>
/// Ids of texts. Some are used here for prices, others by FashionManager as reasons why something
/// isn't ready.
/// </summary>
internal enum FashionText
{
    Treasure = 700702,
    NotInTheAir = 700791,
    CabinetLevel = 700928,
    ItemPrice = 780009,
    MoneyPrice = 780010,
    ConditionsUnmet = 1171523,
    TreasureNeeded = 1171532,
}

/// <summary>One look in the list, with all its colours.</summary>
public sealed class UIFashionItem : ReportingCell
{
    public FashionGroup fashionData = [];

    /// <param name="locking">The look has just been unlocked, which is celebrated.</param>
    public void SetData(FashionGroup data, bool locking)
    {
        fashionData = data;
        // Nothing is drawn for an empty look or one whose default colour has no template. The
        // default is the colour without a colour icon, or else the first.
        if (FashionManager.GetDefaultFashion(data) is not { fashionGoodsData: { } row } fashion) return;

        Sprite icon = Find<Sprite>("Icon");
        icon.SpriteName = row.q_icon;
        Find<Sprite>("iconPlate").SpriteName = GoodsManager.GetPlateIconName(row.q_quality);
        Find("lock").SetActive(!fashion.serverFashionInfo.unlock);
        Find("equiped").SetActive(fashion.isEquip);
        // Reads the field and not the parameter, so after another SetData the condition follows
        // the new look.
        this.ShowDotWhile(() => FashionManager.CanUnlockAny(fashionData), new Vector3(32, 32, 0));
        // Everything below is the celebration and must not run on an ordinary redraw.
        if (!locking) return;

        icon.PlayerUIEffect("L_UI_waiguanjiesuo", null, clearAll: true);
        UIManager.Instance.OpenExhibitionUI(EEXhibitionType.EET_Fashion, row.q_id);
    }
}

public sealed class UIColorBtnItem : ReportingCell
{
    public FashionInfo? fashionData;

    public void SetData(FashionInfo data)
    {
        fashionData = data;
        // Needs a fashion with a template. FashionManager.SetData leaves out those without one, so
        // entries of its cache qualify.
        Get<Sprite>()!.SpriteName = data.fashionGoodsData!.q_colrIcon;
        Find("lock").SetActive(!data.serverFashionInfo.unlock);
        // On for this very colour alone, whereas the look cell's mark is on for any worn colour of
        // the look.
        Get<Toggle>()!.SetSilently(data.isColor);
        this.ShowDotWhile(() => fashionData is { CanUnlock: true }, new Vector3(15, 15, 0));
    }
}

/// <summary>The fragments that a fashion takes.</summary>
public sealed class UIFashionDebrisItem : UIController
{
    public void SetData(AchCondition data)
    {
        // Unknown goods leave the cell as it was.
        if (GoodsTemplateData.GetTemplate(data.key) is not { } gData) return;

        Find<Sprite>("iconBg").SpriteName = GoodsManager.GetPlateIconName(gData.s_quality);
        Find<Sprite>("icon").ShowFitted(gData.c_icon);
        Find<Label>("name").Text = gData.DisplayName;
        // The count is the one last stored in the condition, by the server or by
        // FashionInfo.Recount. It isn't counted anew here.
        Find<Label>("num").Text = $"{data.curValue}/{data.value}";
    }
}

/// <summary>A price of a fashion, in a currency or in items.</summary>
public sealed class UIBuyFashionItem : UIController
{
    /// <summary>
    /// Null until SetData has run, and a click does nothing until then.
    /// </summary>
    private FashionInfo? selectFashion;

    public void SetData(AchCondition condition, FashionInfo fashion)
    {
        selectFashion = fashion;
        if (fashion.fashionGoodsData is not { } gData
            || GoodsTemplateData.GetTemplate(condition.key) is not { } paidWith) return;

        // With a currency the cell pictures the fashion being bought, and otherwise the item that
        // pays for it. Only the lowest byte of the fashion's quality is used, so 0x0203 gives 3.
        bool isCurrency = paidWith.Type == GoodsKind.Currency;
        (int quality, string icon, int name) = isCurrency
            ? (gData.q_quality & 0xFF, gData.q_icon, gData.q_name)
            : (paidWith.s_quality, paidWith.c_icon, paidWith.c_displayname);
        Find("buyBtn").SetActive(false);
        Find<Sprite>("iconBg").SpriteName = GoodsManager.GetPlateIconName(quality);
        Find<Sprite>("icon").SpriteName = icon;
        Find<Sprite>("Cost/moneyIcon").SpriteName = paidWith.c_icon;
        // An item is already the main picture, so the small icon beside the price is for
        // currencies.
        Find("Cost/moneyIcon").SetActive(isCurrency);

        Label nameLabel = Find<Label>("name");
        nameLabel.Text = LanguageTemplateData.GetString(name);
        nameLabel.Color = Helper.Instance.GetNameColorByQuality(quality);
        nameLabel.EffectColor = Helper.Instance.GetNameOutLineColorByQuality(quality);

        FashionText text = isCurrency ? FashionText.MoneyPrice : FashionText.ItemPrice;
        // The colour is part of the text: a price of 300 becomes "[00ff00]300[-]" if the player
        // holds enough, and starts with "[ff0000]" if not.
        Find<Label>("Cost/price").ShowPrice(condition.key, condition.value, (goods, price) =>
            text.Format($"{(Readiness.Holding(goods, price).IsReady ? "[00ff00]" : "[ff0000]")}{price}[-]"));
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "buyBtn" && selectFashion is not null)
        {
            // Names the fashion by its modelID, the same id that finds its template.
            MsgManager.Instance.ReqTreasurePavilionMessage(
                selectFashion.serverFashionInfo.modelID, (int)FashionWish.Buy);
        }
    }
}
