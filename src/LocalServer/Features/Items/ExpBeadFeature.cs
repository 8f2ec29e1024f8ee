/*
 * Lets a worn bead store part of the experience from kills and pay it out on demand. OnExpGained
 * fills StoredExp up to the limit in the bead's row; using the item and EmptyWorn both lead to
 * Empty, which pays it out and counts the use for the day. Each change is reported to the client,
 * whose counters depend on it.
 */
using com.proto;

namespace Kel.LocalServer;

public sealed partial class Item
{
    /// <summary>Of a bead.</summary>
    public long StoredExp { get; set; }
}

public sealed partial class Character
{
    public DailyCount BeadsEmptied { get; init; } = new();
}

/// <summary>
/// A worn bead gathers experience from kills, beside the role's own, and gives it up a few times a day.
/// </summary>
public sealed class ExpBeadFeature : Feature
{
    // The bead's sub-type too.
    private const int BeadSlot = 801;
    private const int TimesADay = 3;
    private const int GatheredPercent = 50;

    public override void DescribeItem(Item item, ItemAttribute record) => record.exp += item.StoredExp;

    public override void Describe(Player player, PlayerAttribute record) =>
        record.dayCount.Add(
            new DayCount { goodsSubType = BeadSlot, useCount = player.Character.BeadsEmptied.Today(Calendar), useMaxCount = TimesADay });

    internal void EmptyWorn(Player player)
    {
        if (player.Character.Worn.TryGetValue(BeadSlot, out Item? bead)) Empty(player, bead);
        else player.Tell(ItemText.Gone);
    }

    private static void Report(Character character, AttributeCode code, long value) => character.Send(
        new ResPersonAttributeChangeMessage
        {
            personId = character.Id,
            isPlayer = true,
            ability = { new AttributeChanged { type = (int)code, value1 = value } },
        });

    // The bead itself stays.
    [UsesItem(BeadSlot)]
    private bool OnUse(ItemUse use)
    {
        Empty(use.Player, use.Item);
        return false;
    }

    [On]
    private void OnExpGained(ExpGained gained)
    {
        if (gained.Reason != Reason.Kill || !gained.Character.Worn.TryGetValue(BeadSlot, out Item? bead)) return;

        // Half of the gain, rounded down, up to the limit: 900 stored and a kill worth 300 make
        // 1000 if that is the limit. A bead without a row has a limit of 0 and gathers nothing.
        long stored = Math.Min(
            bead.StoredExp + gained.Amount * GatheredPercent / 100, Bag.RowOf(bead.ModelId)?.Int("q_heroexp") ?? 0);
        // A full bead, or a gain too small to add a whole point, causes no message.
        if (stored <= bead.StoredExp) return;

        bead.StoredExp = stored;
        Report(gained.Character, AttributeCode.ExpBead, stored);
    }

    [On]
    private void OnDayBegan(DayBegan _)
    {
        // Only the display is set to 0 here; the count itself is read per day through Today.
        foreach (Player player in Server.Players) Report(player, AttributeCode.ExpBeadsUsed, 0);
    }

    private void Empty(Player player, Item bead)
    {
        long exp = bead.StoredExp;
        // Looked at before TryUse, so an empty bead doesn't cost one of the day's uses.
        if (exp == 0) player.Tell(ItemText.BeadEmpty);
        else if (!player.Character.BeadsEmptied.TryUse(Calendar, TimesADay)) player.Tell(ItemText.EnoughForToday);
        else
        {
            bool isFull = exp >= Bag.RowOf(bead.ModelId)?.Int("q_heroexp");
            // Only a full bead earns the privilege's extra, a fraction of the content: 0.2 turns
            // 1000 into 1200.
            if (isFull) exp += (long)(exp * Server.Get<VipFeature>().Privileges(player).Float("q_extraexp"));
            bead.StoredExp = 0;
            Bag.Give(player, [Amount.Exp(exp)], Reason.ItemUse);
            player.Send(new ResUpdateGoodsMessage { equip = { Bag.Describe(bead) } });
            // Without a cell the bead is worn, and only then does the role's own counter show its
            // content.
            if (bead.Cell == Item.NoCell) Report(player, AttributeCode.ExpBead, 0);
            Report(player, AttributeCode.ExpBeadsUsed, player.Character.BeadsEmptied.Today(Calendar));
        }
    }
}
