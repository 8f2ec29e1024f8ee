/*
 * Keeps the tally of a dungeon run and writes it to the five lines under tips, beside the list of
 * the stage's drops. Counts, read from the instance's template, decides whether experience, gold
 * or kills are shown; updates of another kind leave the lines alone. BindCounters must run before
 * anything is written, because it fills _lines. ResetCounters blanks the lines and SetUpCounter
 * starts the chosen counter; while _isResumed is set, the totals and purchases so far are kept.
 */
using com.proto;

namespace Kel;

// What a material dungeon counts, and the stage's drops.
public sealed partial class UIDungeonLeft
{
    private const int InfoLines = 5;
    private const int ExpDungeonDelay = 10;

    /// <summary>Inspirations bought in this dungeon, and how many of them with money.</summary>
    public static int expInspireNum, expCoinInspireNum;

    private readonly List<string> CurrentDropItems = [];
    private Label[] _lines = [];
    private int deathMonsterNum;
    private long maxNum;
    private long curNum;

    private enum Counter { Exp = 1, Gold = 2, Kills = 3 }

    public long TotalGoldNum { get; private set; }

    public ulong TotalExpNum { get; private set; }

    /// <summary>
    /// Null without a template. A number outside 1 to 3 matches no case, so nothing is counted.
    /// </summary>
    private Counter? Counts => (Counter?)CurrentInstanceTemplate?.q_type1;

    public void SetTotalExp(long addNum)
    {
        if (Counts != Counter.Exp) return;

        // A negative amount counts as 0, since the cast to ulong would turn it into a huge number.
        // Adding 0 just redraws the line.
        TotalExpNum += (ulong)Math.Max(0, addNum);
        Write(0, "", DungeonUiText.ExpGained.Format(Helper.Instance.GetStringByModelAndNum(0, (long)TotalExpNum)));
    }

    public void SetTotalGold(long addNum)
    {
        if (Counts != Counter.Gold) return;

        TotalGoldNum += addNum;
        Write(0, "", "", "", "", DungeonUiText.GoldGained.Format(Helper.Instance.GetStringByModelAndNum(GoodsId.Money, TotalGoldNum)));
    }

    public void UpdateDeathMountUI()
    {
        deathMonsterNum++;
        ShowKills();
    }

    /// <summary>
    /// Does nothing while an unexpired guardian is worn. On confirmation, the shop's data is
    /// requested if the slot holds nothing; otherwise the backpack opens.
    /// </summary>
    private static void OfferGuardian()
    {
        Player player = Player.MainPlayer;
        if (player.GetEquip(EquipPos.EXP_Baby) is { IsExpired: false }) return;

        WindowMessageTips.ConfirmHere((int)DungeonUiText.NoGuardian, () =>
        {
            if (player.GetGoodByEquipPos((int)EquipPos.EXP_Baby) is null) new ReqShopDataMessage { shopType = ShopType.Shop }.Send();
            else UIManager.Instance.OpenCharacterUI(player, ECharaType.ECT_BACKPACKAGE);
        });
    }

    private void BindCounters()
    {
        _lines = [.. Enumerable.Range(0, InfoLines).Select(line => Find<Label>($"tips/label{line}"))];
        Find("AwardeItemList").SetActiveScale(false);
    }

    private void ResetCounters()
    {
        if (!_isResumed)
        {
            TotalGoldNum = 0;
            TotalExpNum = 0;
        }

        ShowButtons(false);
        Write(0, "", "", "", "", "");
    }

    /// <summary>
    /// In an experience dungeon the larger of the remembered count and the server's bonus divided
    /// by Share wins: if Share were 0.1, a value2 of 0.3 would make a remembered 2 into 3. Rounding
    /// absorbs the float's error.
    /// </summary>
    private void SetUpCounter(ResInstanceInfoMessage msg)
    {
        switch (Counts)
        {
            case Counter.Kills:
                Objective.SetActiveScale(false);
                deathMonsterNum = 0;
                break;
            case Counter.Gold:
                SetTotalGold(0);
                break;
            case Counter.Exp:
                CountDownToStart(ExpDungeonDelay);

                // After a reconnect the server goes on counting, and charges by its count. What was asked has been answered.
                if (!_isResumed) expInspireNum = expCoinInspireNum = 0;

                // The answer to the last purchase may have been lost with the connection.
                expInspireNum = Math.Max(expInspireNum, (int)MathF.Round(msg.value2 / Inspiration.Share));
                ShowButtons(true);
                SetTotalExp(0);
                ShowBonuses(inspire: msg.value2, incense: msg.value1);
                if (!_isResumed) OfferGuardian();
                break;
        }
    }

    private void ShowButtons(bool shown)
    {
        Find("Grid").SetActiveScale(shown);
        Find<GridLayout>("Grid").Arrange();
    }

    private void SetCounts(TaskCondition? condition)
    {
        maxNum = condition?.value ?? 0;
        curNum = condition?.curValue ?? 0;
        ShowKills();
    }

    /// <summary>
    /// With maxNum 30, curNum 10 and 4 deaths, 20 are yet to come and 6 still stand. Deaths can run
    /// ahead of curNum until the next SetCounts, hence the floor of 0.
    /// </summary>
    private void ShowKills()
    {
        if (Counts != Counter.Kills) return;

        Write(
            0,
            DungeonUiText.YetToCome.Format(maxNum - curNum),
            DungeonUiText.StillStanding.Format(Math.Max(0, curNum - deathMonsterNum)),
            "",
            "",
            "");
    }

    private void ShowBonuses(float inspire, float incense) =>
        Write(2, DungeonUiText.InspireBonus.Format($"{inspire:0%}"), DungeonUiText.IncenseBonus.Format($"{incense:0%}"), "");

    // An empty line takes no room.
    private void Write(int firstLine, params ReadOnlySpan<string> texts)
    {
        // Lines outside the given range keep their text. The range must end within the five lines,
        // or the index throws.
        for (int i = 0; i < texts.Length; i++)
        {
            _lines[firstLine + i].Text = texts[i];
            _lines[firstLine + i].SetActiveScale(texts[i] != "");
        }

        Find("tips").SetActiveScale(Array.Exists(_lines, static line => line.Text != ""));
        Find<TableLayout>("tips").Arrange();
        Get<TableLayout>()!.ArrangeNextFrame = true;
    }

    private void ShowDrops(List<string> entries)
    {
        SceneObject list = Find("AwardeItemList");
        Find<Label>("AwardeItemList/Title").Text = DungeonUiText.StageDrops.Format(count + 1);
        // The same entries in another order don't rebuild the cells. The title is set before this
        // check, so it changes even when the drops repeat.
        if (entries.Count > 0 && entries.Count == CurrentDropItems.Count && CurrentDropItems.TrueForAll(entries.Contains)) return;

        CurrentDropItems.Clear();
        CurrentDropItems.AddRange(entries);
        // An entry reads "id:count", and one with fewer than two fields is left out. A field that
        // is no number, as in "101:x", hides the whole list, and the return below then keeps
        // int.Parse from throwing on it.
        string[][] drops = [.. entries.Select(static entry => entry.Split(':')).Where(static fields => fields.Length >= 2)];
        list.SetActiveScale(entries.Count > 0
            && Array.TrueForAll(drops, static fields => int.TryParse(fields[0], out _) && long.TryParse(fields[1], out _)));
        if (!list.IsActiveSelf()) return;

        list.Part<GridLayout>("ScrollView/Grid").ShowCells(list.Find("AwardedItemModel")!, drops, static (cell, fields) =>
        {
            cell.Name = $"AwardItem_{fields[0]}";
            cell.Find("Item")!.ShowItem(int.Parse(fields[0]), long.Parse(fields[1]));
        });
    }
}
