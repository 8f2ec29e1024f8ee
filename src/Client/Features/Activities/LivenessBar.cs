/*
 * Draws the liveness total, a bar and one chest per reward tier, and handles a click on a chest.
 * Draw remembers the liveness, puts the tiers in order and lets SetAwardUI dress each chest. The
 * threshold is written into the chest's name, from which UIActivityNew reads it back to call
 * Choose. Choose then compares it with the liveness of the last Draw, so a Draw has to come first.
 */
using com.proto;

namespace Kel;

/// <summary>The day's liveness, and the chests along its bar.</summary>
public sealed class LivenessBar : Component
{
    public const string ChestName = "gift";

    private static readonly Vector3 DotPlace = new(20, 20, 0);

    private float curLiveness;

    public void Draw(ResActivityActiveMessage msg)
    {
        curLiveness = msg.curActive;
        Find<Label>("value").Text = $"{msg.curActive}";
        List<ActivityRewards> tiers = msg.activityRewards;
        // This reorders the message's own list, which is the stored one when the message is
        // GameObjectManager's livenessAwardMsg.
        SortList(tiers);
        var grid = Find<GridLayout>("Grid");
        grid.ShowRows(tiers, (chest, tier) => SetAwardUI(chest.Object, tier));

        var bar = Find<Slider>("bar");
        // The bar is one cell wide per tier, so that it spans the row of chests: 5 tiers in cells
        // of 90 make 450.
        bar.Get<Sprite>()!.Width = bar.Foreground!.Width = tiers.Count * (int)grid.CellWidth;
        // The fill is a share of the highest threshold: 50 of 100 gives 0.5. Without tiers, or
        // with a last threshold of 0, it is 0, which avoids the division.
        bar.Value = tiers is [.., { active: > 0 } last] ? curLiveness / last.active : 0;
    }

    /// <summary>Claims the chest of that threshold, or else shows what it holds.</summary>
    public void Choose(int threshold)
    {
        foreach (ActivityRewards tier in GameObjectManager.Instance.livenessAwardMsg.activityRewards.FindAll(
            tier => tier.active == threshold))
        {
            if (curLiveness >= threshold && !tier.hasGot) MsgManager.Instance.ReqGetActivityRewardMessage(threshold);
            else if (ItemOf(tier) is { } item) UIManager.Instance.ShowGoodsTips(item, ShowType.SHOW_STRENGHTHEN);
        }
    }

    /// <summary>
    /// The reward text needs at least two parts around a colon, and the first is the item's id:
    /// "1001:5" looks up 1001. Text without a colon gives null, and the chest then shows no icon or
    /// frame.
    /// </summary>
    private static GoodsTemplate? ItemOf(ActivityRewards tier) =>
        tier.rewards.Split(':') is [var id, _, ..] ? GoodsTemplateData.FindTemplate(PackedText.IntOrZero(id)) : null;

    /// <summary>Of tiers with one threshold, the last stays.</summary>
    private static void SortList(List<ActivityRewards> tiers)
    {
        ActivityRewards[] sorted = [.. tiers.GroupBy(tier => tier.active).Select(same => same.Last()).OrderBy(tier => tier.active)];
        tiers.Clear();
        tiers.AddRange(sorted);
    }

    private void SetAwardUI(SceneObject chest, ActivityRewards tier)
    {
        chest.Name = $"{ChestName}{tier.active}";
        Sprite icon = chest.Part<Sprite>("icon");
        // An effect from an earlier draw has to go first, since only a chest that is due gets one
        // again below.
        WidgetEffects.Clear(icon.Object);
        GoodsTemplate? item = ItemOf(tier);
        icon.SpriteName = item?.c_icon ?? "";
        chest.Part<Sprite>("frame").SpriteName = item is null ? "" : "Icon_03";

        bool isReached = curLiveness >= tier.active;
        // With a liveness of 50, a tier of 50 is taken or due depending on hasGot, while a tier of
        // 80 is neither and shows its threshold in red.
        bool isTaken = isReached && tier.hasGot;
        bool isDue = isReached && !tier.hasGot;
        Label caption = chest.Part<Label>("Label");
        caption.Text = isReached ? ActivityText.Claim.Format() : $"[c92e2e]{tier.active}[-]";
        caption.Object.SetActive(!isTaken);
        chest.Find("tick")!.SetActive(isTaken);
        chest.Part<Sprite>("node").SpriteName = isReached ? "node_on" : "node";
        Helper.Instance.SetRedPointShow(chest, DotPlace, isDue);

        // It is always of use: what can't be claimed is shown.
        chest.Offer(static () => Readiness.Ready);
        if (isDue) icon.PlayerUIEffect(GlobalConfigTemplateData.GetStr("livenessEffect"), clearAll: true);
    }
}
