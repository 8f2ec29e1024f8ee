/*
 * Keeps what the server reports about bosses and redraws the views that show it. A whole list
 * replaces BossInfoDic, an update is merged into the groups already there, and smaller messages
 * change single counts or return times. Handlers write to the store before they call
 * RefreshBossViews, so that the views draw the new state. BossCache is a separate list, announced
 * through DelegateManager instead. ForgetBosses empties both and drops the chosen boss.
 */
using com.proto;

namespace Kel;

public sealed partial class GameObjectManager
{
    public const int WholeBossList = 1;
    public const int BossUpdate = 2;

    private const int BossPage = 2;

    /// <summary>By kind of boss.</summary>
    public readonly Dictionary<int, GroupInfo> BossInfoDic = [];

    /// <summary>
    /// By kind of boss, then by model id. The values are this namespace's own BossInfo; the
    /// server's class of the same name is written out as com.proto.BossInfo.
    /// </summary>
    public readonly Dictionary<int, BossInfo> BossCache = [];

    /// <summary>The row of the boss that the player is after; 0 for none.</summary>
    public int BossId;

    /// <summary>
    /// A kind the server hasn't sent counts as 0, so BossVisits sees no entries used up.
    /// </summary>
    public int GetBossEnterCount(int type) => BossInfoDic.GetValueOrDefault(type)?.enterCount ?? 0;

    public int GetBossFatigueValue(int type) => BossInfoDic.GetValueOrDefault(type)?.fatiguevalue ?? 0;

    public int GetBossAngerValue(int type) => BossInfoDic.GetValueOrDefault(type)?.qangervalue ?? 0;

    public BossInfos? GetBossInfo(int id, int type) =>
        BossInfoDic.GetValueOrDefault(type)?.infos.Find(boss => boss.id == id);

    public void SetBossInfoFocus(int id, int type, int focus)
    {
        foreach (BossInfos boss in BossInfoDic.GetValueOrDefault(type)?.infos ?? [])
        {
            if (boss.id == id) boss.isFocus = focus;
        }
    }

    [MessageHandler]
    public void ResBossInofsAllMessage(ResBossInofsAllMessage msg)
    {
        SetBossData(msg);
        RefreshBossViews(msg.type1);
        WindowWaitServer.HideWaitUI();
    }

    public void SetBossData(ResBossInofsAllMessage msg)
    {
        // Cleared before the loop, so kinds missing from the new list are gone, and an empty list
        // leaves nothing.
        if (msg.type1 == WholeBossList) BossInfoDic.Clear();
        foreach (GroupInfo group in msg.infos)
        {
            if (msg.type1 == WholeBossList) BossInfoDic[group.type] = group;
            else if (msg.type1 == BossUpdate) UpdateBossGroup(group);
        }
    }

    [MessageHandler]
    public void ResChangeGroupInfoMessage(ResChangeGroupInfoMessage msg)
    {
        if (BossInfoDic.TryGetValue(msg.type, out GroupInfo? group))
        {
            // A negative number means unchanged: -1 keeps the stored count, while 0 sets it to 0.
            if (msg.enterCount >= 0) group.enterCount = msg.enterCount;
            if (msg.fatiguevalue >= 0) group.fatiguevalue = msg.fatiguevalue;
            if (msg.qangervalue >= 0) group.qangervalue = msg.qangervalue;
        }

        RefreshBossViews(BossUpdate);
        CountDownToExit(msg.countDown);
    }

    [MessageHandler]
    public void ResRevivedMonsterMessage(ResRevivedMonsterMessage msg)
    {
        // The boss is looked for by id in all groups. BossClock takes a reviveTime of 0 to mean
        // that it is there.
        foreach (BossInfos boss in BossInfoDic.Values.SelectMany(group => group.infos).Where(boss => boss.id == msg.bossId))
        {
            boss.reviveTime = 0;
        }

        RefreshBossViews(BossUpdate);
    }

    [MessageHandler]
    public void ResGotoMessage(ResGotoMessage msg)
    {
        BossId = msg.bossId;

        // The next boss may live on the same map.
        WindowMain.Instance?.uiLeft?.mainBossUI.EndVisit();
        WindowEffectCenter.Instance?.ShowExitDungeonTime(0);

        UIManager.Instance.ClearTheWay();
    }

    [MessageHandler]
    public void ResFocusBossNoticeMessage(ResFocusBossNoticeMessage msg)
    {
        if (BossTemplateData.GetBossTemplate(msg.boosId) is not { MonsterData: { } monster } boss) return;

        string text = BossText.Notice.Format(
            LanguageTemplateData.GetString(boss.q_typeName), monster.q_level, LanguageTemplateData.GetString(monster.q_showname));
        WindowMessageTips.Instance?.ShowMessageTip(text, EMessageBtnType.BTN_OK_CANEL, answer =>
        {
            // The button for having a look is the cancel button, so it is cancelling that opens
            // the boss's page.
            if (answer == EMessageBtnClickType.Click_Canel)
            {
                UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_ActivityNew, BossPage, 0, boss.q_id);
            }
        }, megOk: BossText.Noted.Format(), megCanel: BossText.HaveALook.Format(), togType: $"{BossText.Notice}{boss.q_id}", isUnasked: true);
    }

    [MessageHandler]
    public void ResBossListInfoMessage(ResBossListInfoMessage msg)
    {
        foreach (com.proto.BossInfo boss in msg.bossInfo)
        {
            // Only the first boss of a kind creates its group. Later messages replace bosses by
            // model id but remove none.
            BossCache.TryAdd(boss.type, new BossInfo(boss.type, boss.typeName));
            BossCache[boss.type].BossItemCache[boss.modelID] = boss;
        }

        DelegateManager.UpdateBossList?.Invoke();
        Log.Error($"收到Boss列表消息{msg.bossInfo.Count}");
    }

    private static void CountDownToExit(long moment)
    {
        // A moment of 0 leaves a running countdown alone here, whereas ResGotoMessage passes 0
        // straight to the overlay.
        if (moment != 0) WindowEffectCenter.Instance?.ShowExitDungeonTime(moment);
    }

    private static void RefreshBossViews(int kind)
    {
        if (UIBossActive.Instance is { Object.IsShown: true } page) page.UpdateUI(kind);
        if (WindowMain.Instance?.uiLeft?.mainBossUI is { IsOpen: true } list) list.UpdateUI();
        if (WindowMain.Instance?.uiRight is { } right && right.Object.IsActiveSelf()) right.UpdateAngryUI();
    }

    private void UpdateBossGroup(GroupInfo update)
    {
        if (BossInfoDic.TryGetValue(update.type, out GroupInfo? stored))
        {
            stored.enterCount = update.enterCount;
            stored.fatiguevalue = update.fatiguevalue;
            stored.qangervalue = update.qangervalue;
            for (int i = 0; i < stored.infos.Count; i++)
            {
                // Swaps in the new record with the same id, the last one if there are several, and
                // keeps the old where there is none. Bosses not yet stored aren't added: with 1, 2
                // and 3 stored, an update of 2 and 4 changes only 2.
                stored.infos[i] = update.infos.FindLast(boss => boss.id == stored.infos[i].id) ?? stored.infos[i];
            }
        }

        CountDownToExit(update.countDown);
    }

    [Clears]
    private void ForgetBosses()
    {
        BossInfoDic.Clear();
        BossCache.Clear();
        BossId = 0;
    }
}
