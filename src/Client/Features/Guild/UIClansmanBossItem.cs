using com.proto;

namespace Kel;

/// <summary>One boss's card. Its clicks go to the pop-up.</summary>
public sealed class UIClansmanBossItem : UIController
{
    private const int CanBeSummoned = 1;
    private const int IsUp = 2;
    private const int Locked = 3;

    private Label lbNamelevel = null!; // bound in Init
    private GridLayout tStarsGrid = null!;
    private ModelView tBossModelRoot = null!;
    private GridLayout awardGrid = null!;
    private Label lbCostInfoA = null!;
    private Label lbCostInfoB = null!;
    private SceneObject objJoinNowBtn = null!;
    private SceneObject objCallBossBtn = null!;
    private Label lbRemainCount = null!;
    private Label lbLevelLinit = null!;

    public override bool Init()
    {
        lbNamelevel = Find<Label>("Name");
        tStarsGrid = Find<GridLayout>("Stars");
        tBossModelRoot = Find<ModelView>("Stage/Size/Model");
        awardGrid = Find<GridLayout>("Drops");
        lbCostInfoA = Find<Label>("GuildCost/Value");
        lbCostInfoB = Find<Label>("OwnCost/Value");
        objJoinNowBtn = Find("Btn_JoinNow");
        objCallBossBtn = Find("Btn_CallBoss");
        lbRemainCount = Find<Label>("Left");
        lbLevelLinit = Find<Label>("Needs");
        return base.Init();
    }

    public override void _OnClick(string name, SceneObject? obj) => Object.GetAbove<UIClansmanBoss>()?._OnClick(name, obj);

    public void SetItemInfo(UnionBoss info)
    {
        TryInit();
        if (MonsterTemplateData.FindTemplate(info.monsterId) is not { } monster)
        {
            Object.SetActive(false);
            return;
        }

        lbNamelevel.Text = $"lv.{monster.q_level} {LanguageTemplateData.GetString(monster.q_showname)}";
        for (int i = 0; i < tStarsGrid.Object.ChildCount; i++) tStarsGrid.Object.Children[i].SetActive(i < info.star);
        tStarsGrid.Arrange();
        tBossModelRoot.Show(ModelTemplateData.GetModelName(monster.q_featureid), EModelUIType.EMUIT_ClansmanBoss);
        awardGrid.ShowKinds(RewardRows.GoodsIn(info.drop), withEffect: false, cellName: "Item_");
        (lbCostInfoA.Text, lbCostInfoB.Text) = (CostLine(info.unionCost), CostLine(info.personCost));
        lbRemainCount.Text = GuildText.SummonsLeft.Format(info.num);
        lbLevelLinit.Text = GuildText.BossNeedsLevel.Format(info.unionLevel);
        SetCallStatus(info.bossType);
    }

    private static string CostLine(string cost) =>
        GuildWidgets.FirstCost(cost) is ({ } item, var count) ? $"{item.DisplayName}x{PackedText.IntOrZero(count)}" : "";

    private void SetCallStatus(int bossType)
    {
        objCallBossBtn.SetActive(bossType == CanBeSummoned);
        objJoinNowBtn.SetActive(bossType == IsUp);
        lbRemainCount.Object.SetActive(bossType is CanBeSummoned or IsUp);
        lbLevelLinit.Object.SetActive(bossType == Locked);
    }
}
