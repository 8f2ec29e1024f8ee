/*
 * Fills the details beside the boss list from selectBossTemplate and its record. UpdateBossInfoUI
 * is the way in: it writes the captions, then lets ShowMap, ShowCounter, ShowDrops and
 * SetRefreshTime add what depends on the map, the counter kind, the player's job and the clock. It
 * runs on each selection and again on each boss update, so it must be repeatable for the same
 * boss; _dropsOf is what tells the two cases apart.
 */
namespace Kel;

// What the page says of the chosen boss.
public sealed partial class UIBossActive
{
    private const int NoCounter = 0;
    private const int FatigueCounter = 1;
    private const int EntryCounter = 2;
    private const int PersonalBosses = 2;

    private SceneObject SureDrops => field ??= Find("right/top/drop/Panel/Grid");
    private SceneObject RareDrops => field ??= Find("right/bottom/dropGoods/Panel/Grid");
    private SceneObject Facts => field ??= Find("right/top/facts");
    private Label RefreshTime => field ??= Find<Label>("right/top/facts/time/Value");
    /// <summary>
    /// The boss whose drops were shown last; it decides whether the drop lists scroll back to their
    /// start.
    /// </summary>
    private BossTemplate? _dropsOf;

    public void UpdateBossInfoUI()
    {
        // With no boss chosen the details stay as they are.
        if (selectBossTemplate is not { } boss) return;

        // Level and place get only their captions here; ShowMap writes their values, since both
        // come from the map's template.
        Write("level", BossText.LevelCaption);
        Write("power", BossText.Power, $"{boss.q_recommend_force}");
        Write("time", BossText.RefreshTime);
        Write("place", BossText.RefreshPlace);
        SetRefreshTime();

        // The name is a player's own, and the label takes no markup.
        Facts.Part<Label>("killer/Value").Text = selectBossInfo is { upHitKillName: not "" and string killer }
            ? killer
            : BossText.Nobody.Format();
        if (MapTemplateData.FindTemplate(boss.q_sceneid) is { } map) ShowMap(map);
        ShowCounter(boss);
        // A personal boss that costs tickets shows their number in place of its usual tip.
        Find<Label>("middle/tips").Text = boss.q_type == PersonalBosses && TicketsFor(boss) is { } tickets
            ? BossText.TicketTip.Format(tickets)
            : LanguageTemplateData.GetString(boss.q_tips);
        // The name and the model are set only while the page is shown; the other details are
        // written regardless.
        if (boss.MonsterData is { } monster && Object.IsShown)
        {
            Find<Label>("middle/bossName").Text = LanguageTemplateData.GetString(monster.q_showname);
            Find<ModelView>("middle/Stage/Model").Show(ModelTemplateData.GetModelName(monster.q_featureid), EModelUIType.EMUIT_Boss);
        }

        // The tip appears once the player has outgrown the drops: with a q_maxdroplevel of 60 it
        // is hidden at level 60 and shown at 61.
        Find("right/bottom/dropGoods/tile/droptips").SetActive(boss.q_maxdroplevel < Player.MainPlayer.Level);
        ShowDrops(RareDrops, boss.q_rare_drops, isNew: boss != _dropsOf);
        ShowDrops(SureDrops, boss.q_must_drops, isNew: boss != _dropsOf);
        // Set only after both lists are shown, since both calls compare against the previous boss.
        // An update of the same boss thus keeps the player's scroll position.
        _dropsOf = boss;
        Find("right/top/drop").SetActive(boss.q_must_drops != "");
        Find("right/bottom/gotoDirect").Offer(() => BossVisits.WayTo(boss));
        Find<Label>("right/bottom/gotoDirect/Label").Text = boss.q_vip < 1
            ? BossText.Go.Format()
            : BossText.GoAsVip.Format(boss.q_vip);
    }

    private static void ShowDrops(SceneObject grid, string drops, bool isNew)
    {
        ScrollArea scroll = grid.GetAbove<ScrollArea>()!;
        if (isNew) scroll.ResetToStart();

        int job = Player.MainPlayer.Job;
        // Occupation 0 fits every job; other drops are kept only for the player's own.
        List<PayGood> shown = PayGood.ListOf(drops).FindAll(drop => drop.nOccupation == 0 || drop.nOccupation == job);
        for (int i = 0; i < shown.Count; i++) Helper.Instance.SetConsumeItemUI(grid, i, shown[i].index, scroll: scroll);
        // Cells from the count onward are left over from a longer list and go before the grid is
        // arranged.
        Helper.Instance.ClearGridChild(grid, shown.Count);
        grid.Arrange();
    }

    private void Write(string row, BossText caption, string? value = null)
    {
        Facts.Write($"{row}/Name", caption.Format());
        if (value is not null) Facts.Write($"{row}/Value", value);
    }

    /// <summary>
    /// Also the callback that it hands to both clocks, so the label and the seal are settled anew
    /// together.
    /// </summary>
    private void SetRefreshTime()
    {
        bool isAway = BossClock.Follow(RefreshTime, selectBossInfo, SetRefreshTime, "[FF5858]{0}[-]");
        if (!isAway) RefreshTime.Text = BossText.Present.Format();

        // The seal runs out by itself: a boss for one shows no time, and what is hidden doesn't count.
        BossClock.Follow(Find<Label>("middle/state/Label"), selectBossInfo, SetRefreshTime, BossText.Fallen.Format());
        Find("middle/state").SetActive(isAway);
    }

    private void ShowMap(MapTemplate map)
    {
        // Levels above MaxLevel are shown as the surplus with the peak mark. If MaxLevel were 300,
        // a map for level 320 would read 20 with the mark, and one for 280 would read 280 without
        // it.
        int beyond = map.s_min_level - MapObject.MaxLevel;
        Write("place", BossText.RefreshPlace, LanguageTemplateData.GetString(map.c_nameid));
        Write("level", BossText.LevelCaption, BossText.MapLevel.Format(beyond > 0 ? beyond : map.s_min_level));
        Find("right/top/facts/level/peak").SetActive(beyond > 0);

        // A boss for one is there whenever its player comes, so nobody could be told of its return.
        ReadOnlySpan<SceneObject?> shared = [Facts.Find("place"), Facts.Find("time"), Facts.Find("killer"), FollowToggle.Object];
        foreach (SceneObject? part in shared) part?.SetActive(map.s_type != (int)MapType.PersonBoss);
    }

    private void ShowCounter(BossTemplate boss)
    {
        GameObjectManager store = GameObjectManager.Instance;
        if (boss.q_tip_type == EntryCounter)
        {
            // The allowance is taken at the boss's VIP level or the player's, whichever is higher:
            // a VIP 1 player at a boss for VIP 3 sees the count for 3.
            int most = boss.GetMaxTimes(Math.Max(boss.q_vip, Player.MainPlayer.VipLevel));
            // Entries left never fall below zero: 3 entries against an allowance of 2 read "0/2".
            Write(
                "counter", BossText.EntriesLeft, $"{Math.Max(0, most - store.GetBossEnterCount(boss.q_type))}/{most}");
        }
        else if (boss.q_tip_type == FatigueCounter)
        {
            // Counts up, unlike the entries: this is the fatigue gathered so far against its
            // limit.
            Write("counter", BossText.Fatigue, $"{store.GetBossFatigueValue(boss.q_type)}/{boss.q_max_fatigue}");
        }

        if (boss.q_tip_type is NoCounter or FatigueCounter or EntryCounter)
            Find("right/top/facts/counter").SetActive(boss.q_tip_type != NoCounter);
    }
}
