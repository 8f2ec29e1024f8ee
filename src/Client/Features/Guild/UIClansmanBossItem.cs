/*
 * Fills one card with a boss's name, stars, model, rewards and prices, and decides which of its
 * buttons show. SetItemInfo does all of it on each new list, and SetCallStatus picks the buttons
 * and labels by the boss's state. Clicks are handed to the pop-up above, which knows the boss by
 * the card's index.
 */
using com.proto;

namespace Kel;

/// <summary>One boss's card. Its clicks go to the pop-up.</summary>
public sealed class UIClansmanBossItem : UIController
{
    public const int IsUp = 2;

    private const int CanBeSummoned = 1;
    private const int Locked = 3;

    private Label lbNamelevel => field ??= Find<Label>("Name");
    private GridLayout tStarsGrid => field ??= Find<GridLayout>("Stars");
    private ModelView tBossModelRoot => field ??= Find<ModelView>("Stage/Size/Model");
    private GridLayout awardGrid => field ??= Find<GridLayout>("Drops");
    private SceneObject objJoinNowBtn => field ??= Find("Btn_JoinNow");
    private SceneObject objCallBossBtn => field ??= Find("Btn_CallBoss");
    private Label lbRemainCount => field ??= Find<Label>("Left");
    private Label lbLevelLinit => field ??= Find<Label>("Needs");

    public override void _OnClick(string name, SceneObject? obj) =>
        Object.GetAbove<UIClansmanBoss>()?._OnClick(name, obj);

    /// <param name="isOneUp">The hall has room for one boss at a time.</param>
    public void SetItemInfo(UnionBoss info, bool isOneUp)
    {
        TryInit();
        // A boss whose monster is not in the templates has no name or model to show, so its card
        // is hidden and the rest is skipped.
        if (MonsterTemplateData.FindTemplate(info.monsterId) is not { } monster)
        {
            Object.SetActive(false);
            return;
        }

        lbNamelevel.Text = $"lv.{monster.q_level} {LanguageTemplateData.GetString(monster.q_showname)}";
        // The first info.star children are switched on: with 5 children and 3 stars, 0 to 2 show
        // and 3 and 4 do not. Arrange comes after the loop, when the visible set is final.
        for (int i = 0; i < tStarsGrid.Object.ChildCount; i++) tStarsGrid.Object.Children[i].SetActive(i < info.star);
        tStarsGrid.Arrange();
        tBossModelRoot.Show(ModelTemplateData.GetModelName(monster.q_featureid), EModelUIType.EMUIT_ClansmanBoss);
        awardGrid.ShowKinds(RewardRows.GoodsIn(info.drop), withEffect: false, cellName: "Item_");
        Write("GuildCost/Value", CostOf(info.unionCost));
        Write("OwnCost/Value", CostOf(info.personCost));
        lbRemainCount.Text = GuildText.SummonsLeft.Format(info.num);
        lbLevelLinit.Text = GuildText.BossNeedsLevel.Format(info.unionLevel);
        SetCallStatus(info.bossType);
        objJoinNowBtn.Offer(static () => ClansmanManager.SettingOut);
        // The conditions run from the general to the particular: free to set out, no boss up,
        // summons left, then the guild's price and the player's own. The summons left and isOneUp
        // are those of this call, so a new list has to come through SetItemInfo to change them.
        objCallBossBtn.Offer(() => ClansmanManager.SettingOut
            .Then(Readiness.When(!isOneUp, GuildText.BossIsUp))
            .Then(Readiness.When(info.num > 0, NotReadyText.NoneLeftToday))
            .Then(Readiness.Holding(info.unionCost))
            .Then(Readiness.Holding(info.personCost)));
    }

    /// <summary>
    /// Shows the first goods of the price, as the name, an "x" and the count; a price with no goods
    /// gives an empty text.
    /// </summary>
    private static string CostOf(string price) => Amount.Of(price) is [var first, ..] ? $"{Helper.GoodsName(first.ItemId)}x{first.Count}" : "";

    /// <summary>
    /// State 1 shows the summon button and the summons left, 2 the join button and the summons
    /// left, 3 the level needed. Any other state hides all four.
    /// </summary>
    private void SetCallStatus(int bossType)
    {
        objCallBossBtn.SetActive(bossType == CanBeSummoned);
        objJoinNowBtn.SetActive(bossType == IsUp);
        lbRemainCount.Object.SetActive(bossType is CanBeSummoned or IsUp);
        lbLevelLinit.Object.SetActive(bossType == Locked);
    }
}
