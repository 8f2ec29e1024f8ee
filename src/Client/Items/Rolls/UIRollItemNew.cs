/*
 * Shows one offer and counts it down. UIRollNew looks for an entry whose myRollGoods is null and
 * gives it the next offer through SetData; an answer or the end of the time leads to Hide, which
 * frees the entry again.
 */
namespace Kel;

/// <summary>One offer of the roll window. It is answered at most once; left alone, it just goes.</summary>
public sealed class UIRollItemNew : UIController
{
    private Slider countDownSlider => field ??= Find<Slider>("refTime");

    /// <summary>Null while the entry is free.</summary>
    public RollGoodsInfo? myRollGoods { get; private set; }

    public void SetData(RollGoodsInfo rollGoods)
    {
        // Without a table row the entry stays as it was, and myRollGoods isn't touched.
        if (rollGoods.good?.GoodsBaseInfo is not { } row) return;

        myRollGoods = rollGoods;
        Sprite icon = Find<Sprite>("icon/icon");
        icon.SpriteName = row.c_icon;
        Find<Sprite>("icon/icon_kuang").SpriteName = GoodsManager.GetLevelIconName(row.s_quality);
        Find<Sprite>("icon/bg").SpriteName = Helper.GetIconBgNameByQuality(row.s_quality);
        UIGoodsItem.SetStarsAndTraits(icon.Object, row.s_stars, row.s_steps);

        string occupation = row.s_job != 0 ? $"({Helper.Instance.GetOccNameByOcc(row.s_job)})" : "";
        Find<Label>("label_name").Text = $"{DataManager.Instance.GetNameColor(row.s_quality)}{row.DisplayName}[-]{occupation}";
        countDownSlider.Value = 1;
        SetActive(true);
    }

    public override void Hide(bool showLastWindow = true, bool hideBySelf = true)
    {
        // UIRollNew gives an entry its next offer only once this is null.
        myRollGoods = null;
        base.Hide(showLastWindow, hideBySelf);
    }

    public override void Update()
    {
        // A duration of 0 is left out, as it would be the divisor below; such an offer doesn't run
        // down.
        if (myRollGoods is not { maxRefTime: not 0 } offer) return;

        // The cast comes before the division, since whole numbers would give 0: 15000 of 60000
        // milliseconds is 0.25.
        countDownSlider.Value = (float)offer.rollsRefTime / offer.maxRefTime;
        if (offer.rollsRefTime <= 0) Hide();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (myRollGoods is not { good: { } item } offer) return;

        if (name == "icon") UIManager.Instance.ShowGoodsTips(item, ShowType.SHOW_STRENGHTHEN);
        // A tap on the icon ends here, so looking at the tips leaves the offer open.
        if (name is not ("btn_roll" or "btn_canel")) return;

        // Both buttons send an answer and differ only in giveUp. Hide then clears the offer, so a
        // second click finds nothing to answer.
        MsgManager.Instance.SendReqRollMessage(offer.rollsID, item.ID, giveUp: name == "btn_canel");
        Hide();
    }
}
