/*
 * Runes are items with a RuneLevel above 0, either in the bag or in Character.Runes under their
 * hole's position. Requests to inlay or raise one go through their checks first, then change bag
 * and hole, answer the client and end in Changed, which refreshes what depends on inlaid runes.
 * Level data comes from a lookup that Start builds, so nothing that asks for a level may run
 * before it. The character's RuneFloor, which the tower raises, decides which holes and runes are
 * open.
 */
using com.proto;

namespace Kel.LocalServer;

public sealed partial class Item
{
    /// <summary>0 unless it is a rune.</summary>
    public int RuneLevel { get; set; }
}

public sealed partial class Character
{
    /// <summary>The inlaid ones, by the position of their holes.</summary>
    public Dictionary<int, Item> Runes { get; init; } = [];
}

/// <summary>A rune has been inlaid, or has gained a level.</summary>
public sealed record RuneSet(Character Character, int Rune, int Level) : IDeed
{
    public Deed Deed => new(Character, Goal.Rune, Rune, Level);
}

public enum RuneText
{
    HoleLocked = 1190151,
    DoesNotFit = 1190152,
    RuneLocked = 1190153,
    KindInlaid = 1190154,
    HoleEmpty = 1190155,
    TopLevel = 1190156,
    TopFloor = 1190157,
}

/// <summary>Inlaying, raising and resolving runes. The tower's floors unlock both holes and kinds.</summary>
public sealed class RuneFeature : Feature
{
    private const int RuneType = 12;
    private const int RedPoint = 170;
    private const int Experience = 1117001;

    /// <summary>
    /// Rows by the rune's item id, one for a level. An id without rows gives an empty sequence, so
    /// LevelOf answers null for items that are no runes instead of throwing.
    /// </summary>
    private ILookup<int, TableRow> _levels = null!;

    private PackedTable Holes => Tables["RuneHoleTemplate"];

    public override void Start() => _levels = Tables["RuneItemTemplate"].ToLookup(row => row.Int("runeitemid"));

    public override void DescribeItem(Item item, ItemAttribute record)
    {
        if (item.RuneLevel > 0) record.level = item.RuneLevel;
    }

    public override void AddAttributes(Character character, Sheet sheet)
    {
        foreach (Item rune in character.Runes.Values) sheet.Add(LevelOf(rune)?.Text("attribute") ?? "");
    }

    internal void LightRedPoint(Character character)
    {
        // Only empty holes count here, so a better rune for a filled hole doesn't light the dot.
        bool canInlay = Holes.Any(hole => !character.Runes.ContainsKey(hole.Int("runeOrder"))
            && character.Bag.Items.Exists(item => item.RuneLevel > 0 && Hindrance(character, hole, item) is null));
        // Otherwise the dot gets the highest number of raises payable for any single inlaid rune.
        // DefaultIfEmpty gives 0 when nothing is inlaid, where Max alone would throw.
        if (canInlay) character.SetRedPoint(RedPoint, true);
        else character.SetGrowthDot(RedPoint, character.Runes.Values
            .Select(rune => NextCost(rune) is { } cost ? Bag.TimesPayable(character, cost) : 0).DefaultIfEmpty().Max());
    }

    /// <summary>
    /// A composed rune takes the level that the experience of its sources reaches. Returns what is left of that.
    /// </summary>
    internal Amount[] Bequeath(IEnumerable<Item> sources, Item heir)
    {
        // A level's experience is a total, not a step, so the loop compares with the whole sum and
        // the subtraction comes once, after it. With levels worth 10, 25 and 45, three sources of
        // 10 make 30: an heir at level 1 rises to 2, and 5 are left.
        long left = sources.Sum(rune => ExperienceOf(LevelOf(rune)));
        while (LevelOf(heir, ahead: 1) is { } next && ExperienceOf(next) <= left) heir.RuneLevel++;
        left -= ExperienceOf(LevelOf(heir));
        return left > 0 ? [new Amount(Experience, left)] : [];
    }

    private static long ExperienceOf(TableRow? level) =>
        Amount.Parse(level?.Text("q_resolve_item") ?? "").Where(amount => amount.ItemId == Experience).Sum(amount => amount.Count);

    private static int[] KindsOf(TableRow hole) => hole.Numbers("runeType");

    private static Rune Describe(Item rune) => new() { modelId = rune.ModelId, level = rune.RuneLevel };

    private static RuneHole Describe(Character character, TableRow row)
    {
        var hole = new RuneHole
        {
            pos = row.Int("runeOrder"),
            runeLockCondi = row.Int("unlockRune"),
            unLock = character.RuneFloor >= row.Int("unlockRune"),
        };
        hole.runeTypes.AddRange(KindsOf(row));
        if (character.Runes.TryGetValue(hole.pos, out Item? rune)) hole.rune = Describe(rune);
        return hole;
    }

    /// <summary>
    /// The cast to a nullable matters: TableRow is a value type, and without it a missing level
    /// would come back as a default row instead of null.
    /// </summary>
    private TableRow? LevelOf(Item rune, int ahead = 0) =>
        _levels[rune.ModelId].Where(row => row.Int("level") == rune.RuneLevel + ahead).Select(row => (TableRow?)row).FirstOrDefault();

    /// <summary>
    /// The price of a raise stands in the row of the present level, but the next row must exist
    /// too. Null therefore means that the rune can't go higher.
    /// </summary>
    private Amount[]? NextCost(Item rune) =>
        LevelOf(rune, ahead: 1) is not null && LevelOf(rune) is { } level
            ? Amount.Parse(level.Text("levelupexp"))
            : null;

    private int KindOf(Item rune) => Bag.RowOf(rune.ModelId)?.Int("s_subType") ?? 0;

    /// <summary>
    /// Null means that the rune may go in; otherwise the first failed check names the reason. A
    /// rune without a floor limit passes the third, as comparing with null is false. The hole
    /// itself is left out of the last, so a rune may replace one of its own kind.
    /// </summary>
    private RuneText? Hindrance(Character character, TableRow hole, Item rune) =>
        character.RuneFloor < hole.Int("unlockRune") ? RuneText.HoleLocked
        : rune.RuneLevel == 0 || !KindsOf(hole).Contains(KindOf(rune)) ? RuneText.DoesNotFit
        : character.RuneFloor < Bag.RowOf(rune.ModelId)?.Int("q_floor") ? RuneText.RuneLocked
        : character.Runes.Any(other => other.Key != hole.Int("runeOrder") && KindOf(other.Value) == KindOf(rune)) ? RuneText.KindInlaid
        : null;

    /// <summary>
    /// Call it only when hole and level have their new values, since the attributes, the dot and
    /// RuneSet are all worked out from them.
    /// </summary>
    private void Changed(Character character, Item rune)
    {
        Attributes.Recalculate(character);
        LightRedPoint(character);
        Server.Raise(new RuneSet(character, rune.ModelId, rune.RuneLevel));
    }

    [Handles(SessionState.Playing)]
    private void OnList(Player player, ReqRuneHoleListMessage request)
    {
        var list = new ResRuneHoleListMessage();
        list.runeHole.AddRange(Holes.Select(hole => Describe(player, hole)));
        player.Send(list);
    }

    [Handles(SessionState.Playing)]
    private void OnInlay(Player player, ReqRuneInlayMessage request) =>
        Inlay(player, request.pos, player.Character.Bag.Find(request.runeId));

    [Handles(SessionState.Playing)]
    private void OnRaise(Player player, ReqRuneLevelUpMessage request) => Raise(player, request.pos);

    /// <summary>All or none.</summary>
    [Handles(SessionState.Playing)]
    private void OnResolve(Player player, ReqRuneDecomposeMessage request)
    {
        Item[] runes = [.. request.runeId
            .Distinct()
            .Select(player.Character.Bag.Find).OfType<Item>()
            .Where(item => LevelOf(item) is not null)];
        // A repeated id, one not in the bag or one without a level row makes the counts differ and
        // stops the whole request: ids 7, 7 and 9 leave at most two runes against three.
        bool isSound = runes.Length > 0 && runes.Length == request.runeId.Count;
        if (isSound)
        {
            // A stack yields for each rune in it: 3 runes worth 10 give 30.
            Amount[] yield = Amount.Sum(
                runes.SelectMany(rune => Amount.Parse(LevelOf(rune)!.Value.Text("q_resolve_item")).Select(amount => amount * rune.Count)));
            Bag.TakeAll(player, runes);
            Bag.Give(player, yield, Reason.Craft);
        }

        player.Send(new ResRuneDecomposeMessage { success = isSound });
    }

    /// <summary>The rune that was in the hole goes back to the bag, with its level.</summary>
    private bool Inlay(Player player, int position, Item? chosen)
    {
        Character character = player.Character;
        if (chosen is null) return player.Refuse(ItemText.Gone);
        if (Holes.Find("runeOrder", position) is not { } hole) return player.Refuse(RuneText.HoleLocked);
        if (Hindrance(character, hole, chosen) is { } hindrance) return player.Refuse(hindrance);

        // Read before the next line overwrites the hole, or the old rune would be lost.
        Item? replaced = character.Runes.GetValueOrDefault(position);
        character.Runes[position] = chosen;
        chosen.Bound = true;
        Bag.Take(character, chosen.Id, 1);
        if (replaced is not null) Bag.Give(character, [replaced], Reason.Moved);
        player.Send(new ResRuneInlayMessage { pos = position, runeHole = Describe(character, hole) });
        Changed(character, chosen);
        return true;
    }

    private bool Raise(Player player, int position)
    {
        if (!player.Character.Runes.TryGetValue(position, out Item? rune)) return player.Refuse(RuneText.HoleEmpty);
        if (NextCost(rune) is not { } cost) return player.Refuse(RuneText.TopLevel);
        // Paying comes last of the checks, so a refused raise costs nothing and a paid one always
        // goes through.
        if (!Bag.TryPay(player, cost)) return false;

        rune.RuneLevel++;
        player.Send(new ResRuneLevelUpMessage { pos = position, rune = Describe(rune) });
        Changed(player, rune);
        return true;
    }

    [On]
    private static void OnItemMade(ItemMade made)
    {
        // Level 1 is what marks the item as a rune: at 0, Hindrance would answer that it doesn't
        // fit.
        if (made.Row.Int("s_type") == RuneType) made.Item.RuneLevel = 1;
    }

    /// <summary>
    /// A change in the bag can bring a rune for an empty hole, or alter how many raises can be
    /// paid.
    /// </summary>
    [On]
    private void OnBagChanged(BagChanged changed) => LightRedPoint(changed.Character);
}
