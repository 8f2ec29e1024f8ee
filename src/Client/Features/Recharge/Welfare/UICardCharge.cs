/*
 * Lists the cards, each with its price, its gains and a button to buy or to claim. Show passes the
 * server's entries to SetInfoList, which keeps them and has SetItemList draw one UICardChargeItem
 * for each. The items send nothing themselves: they put an id on their buttons, and the clicks
 * travel up to the window.
 */
using com.proto;

namespace Kel;

/// <summary>The cards, which are bought once and pay every day.</summary>
public sealed class UICardCharge : ChargePanel
{
    private List<BillingActivityInfo> CardChargeInfoList = [];

    public override void Show(List<BillingActivityInfo>? activityInfos, BillingActivityInfo? topInfo)
    {
        Open();
        SetInfoList(activityInfos);
    }

    public void SetInfoList(List<BillingActivityInfo>? cards)
    {
        // Null keeps the cards already known, while an empty list clears the rows.
        CardChargeInfoList = cards ?? CardChargeInfoList;
        SetItemList();
    }

    public void SetItemList() => Find<GridLayout>("ScrollView/Grid").ShowRows(CardChargeInfoList, static (row, card) =>
    {
        row.SetIndex(card.bid);
        row.Get<UICardChargeItem>()!.SetItemInfo(card);
    });
}

public sealed class UICardChargeItem : ChargeView
{
    public void SetItemInfo(BillingActivityInfo card)
    {
        TryInit();
        PackedParts texts = new(card.describe);
        PackedParts pictures = new(card.describeIcon);
        Find<Label>("Tex_TitleBg/Lb_Title").Text = texts[0];
        Find<Picture>("Tex_Pic").ShowPicture(pictures[0]);
        Find<Sprite>("Sp_Price").SpriteName = pictures[1];
        Find("Sp_Price").SetActive(pictures.Has(1));
        Find<Label>("Sp_Price/Lb_Price").Text = texts[1];
        // The same position is used in both packed strings: part 2 holds icon and amount of the
        // first gain, part 3 those of the daily one.
        ShowGain("Sp_InfoBg/NowGet", 2);
        ShowGain("Sp_InfoBg/DailyGet", 3);
        Find<Label>("Sp_InfoBg/Lb_Value").Text = texts.Has(4) ? RechargeText.Worth.Format(texts[4]) : "";
        Find<Label>("Lb_RemainDays").Text = RechargeText.DaysLeft.Format(card.endCondition);
        Find("Lb_RemainDays").SetActive(card.endCondition > 0);

        Find("Btn_Buy").SetActive(!card.done);
        // Buying needs the billingId, since the window opens the recharge with it, whereas the
        // claim below is sent with the bid. The two must not be swapped.
        Find<UICommonItem>("Btn_Buy").SetIndex(card.billingId);
        Find("Claim").SetActive(card.done);
        ShowReward(Find<RewardButton>("Claim"), card.bid, card.receive ? RewardState.Taken : RewardState.Due);

        void ShowGain(string path, int part)
        {
            Find<Sprite>($"{path}/Sp_Icon").ShowCoin(pictures[part], 0.8f);
            Find<Label>($"{path}/Sp_NumBg/Lb_Num").Text = texts[part];
        }
    }
}
