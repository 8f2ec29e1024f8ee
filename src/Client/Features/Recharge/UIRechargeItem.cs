/*
 * Fills one cell of the catalogue from a BillingInfo, whose qtype decides between the look of a
 * pack and that of a card. SetItemInfo writes or hides each part on every call, so nothing of an
 * earlier entry stays visible in a cell that is filled again. The icon and describe strings are
 * packed, and their parts are read by position.
 */
using com.proto;

namespace Kel;

/// <summary>A cell of the catalogue. It has the parts of a pack and those of a card.</summary>
public sealed class UIRechargeItem : UIController
{
    public const int Pack = 0, WeekCard = 1, MonthCard = 2;

    private const int ForFirstPurchase = 1;

    /// <summary>Empty for what is no card.</summary>
    public static string CardName(BillingInfo entry) => entry.qtype switch
    {
        WeekCard => RechargeText.WeekCard.Format(),
        MonthCard => RechargeText.MonthCard.Format(),
        _ => "",
    };

    public void SetItemInfo(BillingInfo entry)
    {
        TryInit();
        PackedParts pictures = new(entry.icon);
        PackedParts texts = new(entry.describe);
        bool isCard = entry.qtype != Pack;
        Find<Sprite>("Price/TypeIcon").SpriteName = entry.moneyType;
        Find<Label>("Price").Text = $"{entry.money}";
        Find<Picture>("BillingPic").ShowPicture(pictures[0]);
        Find("BillingPic").LocalScale = new Vector3(isCard ? 0.7f : 1);

        Find("NowGet").SetActive(entry.info1.Count > 0);
        if (entry.info1 is [var gain, ..])
        {
            Find<Label>("NowGet").Text = $"{gain.count}";
            Find<Sprite>("NowGet/MoneyIcon").ShowCoin(gain.goodsid, 0.8f);
        }

        Find<Label>("Lb_CardName").Text = CardName(entry);
        Find("DailyGet").SetActive(isCard);
        Find<Label>("DailyGet").Text = texts[0];
        Find<Sprite>("DailyGet/MoneyIcon").ShowCoin(pictures[1], 0.8f);
        Find<Label>("Lb_AllValue").Text = isCard && texts.Has(1) ? RechargeText.Worth.Format(texts[1]) : "";

        // A rate of 1 means no multiplier, so the flag is hidden although its text is still
        // written.
        Find("DoubleFlag").SetActive(entry.rate != 1);
        Find<Label>("DoubleFlag/Text").Text =
            (entry.rateType == ForFirstPurchase ? RechargeText.FirstPurchaseRate : RechargeText.Rate).Format(entry.rate);

        // The bonus gives way to the multiplier: with a rate of 2 it is null even if info2 has
        // entries, and the award is hidden.
        com.proto.RewardInfo? bonus = entry.rate == 1 ? entry.info2.FirstOrDefault() : null;
        Find("AwardInfo").SetActive(bonus is not null && !GameApp.HidesSensitiveUI);
        if (bonus is null) return;

        Find<Sprite>("AwardInfo/MoneyIcon").ShowCoin(bonus.goodsid, 0.6f);
        Find<Label>("AwardInfo/Num").Text = $"{bonus.count}";
    }
}
