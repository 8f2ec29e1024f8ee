using com.proto;

namespace Kel.LocalServer;

public sealed partial class Item
{
    /// <summary>What it was rolled within its row's ranges, as "type_value_value,…".</summary>
    public string Attributes { get; set; } = "";

    /// <summary>What good equipment has beside that, as "type_value,…".</summary>
    public string RandomAttributes { get; set; } = "";
}

/// <summary>Gives new items their attributes and their lifetime, and new roles their first things.</summary>
public sealed class ItemRollingFeature : Feature
{
    private const int EquipmentType = 3;
    private const int FirstSlot = 301;
    private const int Slots = 10;
    private const int LevelsPerStep = 10;
    private const int LastStep = 6;
    private const int FirstMedicine = 1211027;
    private const int FirstDoses = 10;

    private static readonly Stat[] RandomStats = [Stat.Hit, Stat.Dodge, Stat.Crit, Stat.Toughness, Stat.MaxHp];

    /// <summary>A piece for any of the ten slots that this occupation can wear at that level.</summary>
    public static int AnyEquipment(Random dice, int job, int level, int quality) =>
        EquipmentId(FirstSlot + dice.Next(Slots), job, level, quality);

    public override void DescribeItem(Item item, ItemAttribute record)
    {
        record.equipAttr = item.Attributes;
        record.upaddonattr = item.RandomAttributes;
    }

    /// <summary>
    /// Random attributes, of which each kind comes once: those that are given stay in their places, and
    /// the others are rolled.
    /// </summary>
    internal static string RollRandom(Random dice, TableRow row, string?[] kept)
    {
        Stat[] stats = [.. RandomStats.Except(kept.OfType<string>().Select(entry => (Stat)Fields(entry)[0]))];
        dice.Shuffle(stats);
        int most = BestRoll(row);
        int rolled = 0;
        return string.Join(',', kept.Select(entry => entry ?? Roll(stats[rolled++])));

        string Roll(Stat stat) => $"{(int)stat}_{dice.Next(most / 2, most + 1) * UnitOf(stat)}";
    }

    // The id says what a piece is; only weapons belong to an occupation.
    private static int EquipmentId(int slot, int job, int level, int quality) =>
        1_000_000 + slot * 1000
            + (slot == EquipmentFeature.WeaponSlot ? job * 100 : 0) + Math.Min(level / LevelsPerStep, LastStep) * 10 + quality;

    private static int[] Fields(string entry) => entry.Numbers('_');

    private static int BestRoll(TableRow row) => 2 + row.Int("s_level") / 5;

    private static int UnitOf(Stat stat) => stat == Stat.MaxHp ? 5 : 1;

    /// <summary>The worst roll is green, and the best has the item's own quality.</summary>
    internal static UpAddonRandom Graded(string entry, TableRow row)
    {
        int[] fields = Fields(entry);
        int best = BestRoll(row);
        int worst = best / 2;
        double luck = Math.Clamp((double)(fields[1] / UnitOf((Stat)fields[0]) - worst) / (best - worst), 0, 1);
        return new UpAddonRandom
        {
            type = fields[0],
            value = fields[1],
            quality = (int)Math.Round(double.Lerp(1, row.Int("s_quality"), luck)),
        };
    }

    private static string Between(string range, double luck)
    {
        int[] fields = Fields(range);
        int value = (int)Math.Round(double.Lerp(fields[1], fields[^1], luck));

        // The client's fight power weighs the third field, and the server's the second.
        return $"{fields[0]}_{value}_{value}";
    }

    [On(Order.First)]
    private void OnItemMade(ItemMade made)
    {
        (Item item, TableRow row) = made;
        if (row.Long("q_existtime") is > 0 and long seconds) item.ExpiresAt = Server.Now + seconds * Calendar.Second;
        if (row.Int("s_type") != EquipmentType) return;

        double luck = Dice.NextDouble();
        item.Attributes = string.Join(
            ',', row.Text("s_attributeindex").Split(',').Where(range => range.Contains('_')).Select(range => Between(range, luck)));
        if (row.Int("q_Equiptype") is < FirstSlot or >= FirstSlot + Slots) return;

        // As many as the tips of its kind promise: two for green, and one more for each quality above.
        int quality = row.Int("s_quality");
        item.RandomAttributes = RollRandom(
            Dice, row, new string?[quality == 0 ? 0 : Math.Min(quality + 1, RandomStats.Length)]);
    }

    [On]
    private void OnCreated(Created created)
    {
        Character character = created.Character;
        if (character.IsBot) return;

        Outfit(character, EquipmentId(EquipmentFeature.WeaponSlot, character.Job, level: 1, quality: 0));
        Bag.Give(character, [new Amount(FirstMedicine, FirstDoses)], Reason.Start, Showing.Quiet);
        character.QuickUseItem = FirstMedicine;
    }

    // For whoever looks at them.
    [On(Order.Late)]
    private void DressBots(Started _)
    {
        foreach (Character bot in Roster.Bots.Where(bot => bot.Worn.Count == 0))
        {
            if (Tables["srv_Bot"].Where(row => row.Text("name") == bot.Name).ToArray() is [var row])
                Outfit(bot, row.Int("weapon"));
            for (int slot = FirstSlot; slot < FirstSlot + Math.Min(Slots, 2 + bot.Level); slot++)
            {
                Outfit(bot, EquipmentId(slot, bot.Job, bot.Level, Dice.Next(4)));
            }
        }
    }

    private void Outfit(Character character, int itemId)
    {
        if (Bag.RowOf(itemId) is not null) Server.Get<EquipmentFeature>().Outfit(character, itemId);
    }
}
