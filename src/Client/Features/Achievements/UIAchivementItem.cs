/*
 * Fills one cell from a record, both in a type's list and among the overview's recent ones.
 * SetData keeps the record and the kind of list, then UpdateUI sets the parts of the cell anew,
 * since cells are reused. A click on its own button claims the reward of this one chain; other
 * clicks go on to UIAchievement.
 */
namespace Kel;

public enum SetItemType { ESIT_List = 0, ESIT_Recent = 1 }

/// <summary>One stage of a chain, in a type's list or among those reached lately.</summary>
public sealed partial class UIAchivementItem : UIController
{
    private const int OneReward = 1;
    private const int PlainNumbers = 1;

    public ServerAchievementInfo? achiveServerData;
    public SetItemType showtype;

    public void SetData(ServerAchievementInfo record, SetItemType type)
    {
        achiveServerData = record;
        showtype = type;
        UpdateUI();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name != "getBtn") UIAchievement.Instance?._OnClick(name, obj);
        else if (achiveServerData is { } record) MsgManager.Instance.ReqAchAwardMessage([record.subType], OneReward);
    }

    public void UpdateUI()
    {
        if (achiveServerData is not { achiveData: var row } record) return;

        Find<Sprite>("iconPlate/icon").ShowFitted(row.q_icon);
        Find<Label>("name").Text = LanguageTemplateData.GetString(row.q_name);
        Find<Label>("desc").Text = LanguageTemplateData.GetString(row.q_des);

        // A cell that is used again must not offer the reward of its last stage.
        PayGood? award = PayGood.ListOf(row.q_award).FirstOrDefault();
        Find("award").SetActive(award is not null);
        if (award is not null) Find<UIGoodsItem>("award").SetData(award.goodsData, award.nNumber);

        bool isRecent = showtype == SetItemType.ESIT_Recent;
        bool isClaimable = record.State == ServerAchievementInfo.Claimable;
        // In a type's list, a stage in progress shows its numbers in place of the claim button. A
        // recent cell keeps the button, as taken unless the reward is due.
        bool isUnderWay = !isRecent && record.State == ServerAchievementInfo.InProgress;
        Find("Claim").SetActive(!isUnderWay);
        Find<RewardButton>("Claim").Show(isClaimable ? RewardState.Due : RewardState.Taken);
        Find("progressLabel").SetActive(isUnderWay);
        Get<Sprite>()!.SpriteName = isRecent || isClaimable ? "Bar_chengjiu" : "Bar_chengjiu2";
        // A recent record may be the copy from AsLastClaimed, whose row is the earlier stage but
        // whose totals are the present one's. So the bar is simply full and the numbers come from
        // the row: a target of 50 reads "50/50".
        Find<Slider>("progress").Value = isRecent ? 1 : (float)record.CurValue / record.MaxValue;
        Find<Label>("progressLabel").Text = isRecent
            ? $"{record.MaxValueXml}/{record.MaxValueXml}"
            : $"{Short(record.CurValue)}/{Short(record.MaxValue)}";
        Find<Label>("starLabel").Text = isRecent ? $"{row.q_achieve}" : Short(row.q_achieve);
    }

    private static string Short(long number) => Helper.Instance.SetNummberFormat(number, PlainNumbers);
}
