/*
 * Lists the guild's bosses and sends the request to summon or join one. Open hides the pop-up
 * behind the waiting sign, and SetBossInfo, which must follow it, ends the wait and shows the
 * cards. A card passes its clicks up to _OnClick here, where its index serves as the boss's id.
 */
using com.proto;

namespace Kel;

/// <summary>The pop-up with a card for each boss that a guild can summon.</summary>
public sealed class UIClansmanBoss : UIController
{
    private const int Summon = 1;
    private const int Join = 2;

    /// <summary>
    /// Keeps the server's order; an id that comes twice keeps its first place with the later data.
    /// </summary>
    private readonly OrderedDictionary<int, UnionBoss> AllBossDic = [];
    private GridLayout itemGrid => field ??= Find<GridLayout>("Box/Scroll/Grid");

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
        if (obj.Row() is not { } card) return;

        if (name == "Btn_CallBoss" && !ClansmanManager.IsHeldByEscort()) SendReqSummonBossMessage(card.Index, Summon);
        if (name == "Btn_JoinNow") SendReqSummonBossMessage(card.Index, Join);
    }

    public void SendReqSummonBossMessage(int id, int type) => new ReqSummonBossMessage { id = id, type = type }.Send();

    public void SetBossInfo(ResUnionClickActivityMessage message)
    {
        WindowWaitServer.HideWaitUI();
        // With no bosses there is nothing to show, so the pop-up closes instead of appearing
        // empty.
        if (message.unionBoss.Count == 0)
        {
            Close();
            return;
        }

        AllBossDic.Clear();
        foreach (UnionBoss boss in message.unionBoss) AllBossDic[boss.id] = boss;
        SetActive(true);
        // Worked out over the whole list before any card is filled, since one boss that is up bars
        // summoning on the other cards too.
        bool isOneUp = message.unionBoss.Exists(static boss => boss.bossType == UIClansmanBossItem.IsUp);
        itemGrid.ShowRows([.. AllBossDic.Values], (card, boss) =>
        {
            card.SetIndex(boss.id);
            card.Get<UIClansmanBossItem>()!.SetItemInfo(boss, isOneUp);
        });
    }
}
