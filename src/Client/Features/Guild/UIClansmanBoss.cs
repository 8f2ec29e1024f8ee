using com.proto;

namespace Kel;

/// <summary>The pop-up with a card for each boss that a guild can summon.</summary>
public sealed class UIClansmanBoss : UIController
{
    private const int Summon = 1;
    private const int Join = 2;

    private readonly OrderedDictionary<int, UnionBoss> AllBossDic = [];
    private GridLayout itemGrid = null!; // bound in Init

    public override bool Init()
    {
        itemGrid = Find<GridLayout>("Box/Scroll/Grid");
        return base.Init();
    }

    /// <summary>Really switched off, so that the models go back to their pools.</summary>
    public override void SetActive(bool active) => Object.SetActive(active);

    public override void Open(params object?[] args)
    {
        base.Open(args);
        SetActive(false);
        WindowWaitServer._Open();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Btn_Close") Close();
        if (GuildWidgets.CellOf(obj) is not { } card) return;

        if (name == "Btn_CallBoss" && !ClansmanManager.IsHeldByEscort()) SendReqSummonBossMessage(card.Index, Summon);
        if (name == "Btn_JoinNow") SendReqSummonBossMessage(card.Index, Join);
    }

    public void SendReqSummonBossMessage(int id, int type) => new ReqSummonBossMessage { id = id, type = type }.Send();

    public void SetBossInfo(ResUnionClickActivityMessage message)
    {
        WindowWaitServer.HideWaitUI();
        if (message.unionBoss.Count == 0)
        {
            Close();
            return;
        }

        AllBossDic.Clear();
        foreach (UnionBoss boss in message.unionBoss) AllBossDic[boss.id] = boss;
        SetActive(true);
        itemGrid.ShowRows([.. AllBossDic.Values], static (card, boss) =>
        {
            card.SetIndex(boss.id);
            card.Get<UIClansmanBossItem>()!.SetItemInfo(boss);
        });
    }
}

/// <summary>One boss's card. Its clicks go to the pop-up.</summary>
public sealed class UIClansmanBossItem : UIController
{
    private const int CanBeSummoned = 1;
    private const int IsUp = 2;
    private const int Locked = 3;

    public override void _OnClick(string name, SceneObject? obj) => Object.GetAbove<UIClansmanBoss>()?._OnClick(name, obj);

    public void SetItemInfo(UnionBoss info)
    {
        TryInit();
        if (MonsterTemplateData.FindTemplate(info.monsterId) is not { } monster)
        {
            Object.SetActive(false);
            return;
        }

        Object.Write("Name", $"lv.{monster.q_level} {LanguageTemplateData.GetString(monster.q_showname)}");
        GridLayout stars = Find<GridLayout>("Stars");
        for (int i = 0; i < stars.Object.ChildCount; i++) stars.Object.Children[i].SetActive(i < info.star);
        stars.Arrange();
        Find<ModelView>("Stage/Size/Model").Show(ModelTemplateData.GetModelName(monster.q_featureid), EModelUIType.EMUIT_ClansmanBoss);
        Find<GridLayout>("Drops").ShowItems(info.drop, withEffect: false);
        Object.Write("GuildCost/Value", CostLine(info.unionCost));
        Object.Write("OwnCost/Value", CostLine(info.personCost));
        Object.Write("Left", GuildText.SummonsLeft.Format(info.num));
        Object.Write("Needs", GuildText.BossNeedsLevel.Format(info.unionLevel));
        Find("Btn_CallBoss").SetActive(info.bossType == CanBeSummoned);
        Find("Btn_JoinNow").SetActive(info.bossType == IsUp);
        Find("Left").SetActive(info.bossType is CanBeSummoned or IsUp);
        Find("Needs").SetActive(info.bossType == Locked);
    }

    private static string CostLine(string cost) =>
        GuildWidgets.FirstCost(cost) is ({ } item, var count) ? $"{item.DisplayName}x{PackedText.IntOrZero(count)}" : "";
}
