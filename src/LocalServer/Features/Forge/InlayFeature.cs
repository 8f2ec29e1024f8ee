using com.proto;

namespace Kel.LocalServer;

public sealed partial class Item
{
    /// <summary>What is set into its holes, by hole. A bloodstone among them has stones of its own.</summary>
    public Dictionary<int, Item> Stones { get; init; } = [];
}

/// <summary>
/// These items have left the character: used up, thrown away, or for somebody else. What is in them stays behind.
/// </summary>
public sealed record GivenAway(Character Character, IReadOnlyList<Item> Items) : IHappening;

/// <summary>The holes of equipment, and the gems and bloodstones in them.</summary>
public sealed class InlayFeature : Feature
{
    internal const int AnyStoneHole = 706;
    internal const int GemType = 7;
    internal const int BloodstoneType = 11;

    private const int VipHole = 5;
    private const int GemInBloodstone = 3;
    private const int NestedAnswer = 2;

    private enum Operation { Inlay = 1, Remove = 2, Upgrade = 4 }

    /// <summary>As clients know them. Any other state is the id of a text.</summary>
    private enum Outcome { Done, NoEquipment, NoStone, Locked, BagFull, Misfit, Unpaid = -1 }

    public override void DescribeItem(Item item, ItemAttribute record)
    {
        if (Bag.RowOf(item.ModelId) is not { } row) return;

        foreach ((int hole, int kind) in HolesOf(row).Index())
        {
            Item? stone = item.Stones.GetValueOrDefault(hole);
            if (stone is null && !AllowsHole(row, hole)) continue;

            record.inlays.Add(new InlaysInfo { holeNum = hole, holetype = kind, modeID = stone?.ModelId ?? 0 });
            foreach ((int place, Item gem) in stone?.Stones ?? [])
                record.inlays.Add(new InlaysInfo { jewelType = GemInBloodstone, upHoleNum = hole, holeNum = place, modeID = gem.ModelId });
        }
    }

    public override void AddAttributes(Character character, Sheet sheet)
    {
        foreach (Item stone in character.Worn.Values.SelectMany(AllStones))
        {
            sheet.Add(Bag.RowOf(stone.ModelId)?.Text("s_attributeindex") ?? "");
        }
    }

    [On]
    private void ReturnStones(GivenAway given)
    {
        Item[] stones = [.. given.Items.SelectMany(item => item.Stones.Values)];
        foreach (Item item in given.Items) item.Stones.Clear();
        Bag.Give(given.Character, stones, Reason.Moved);
    }

    /// <summary>The kinds of an item's holes, by their number.</summary>
    internal int[] HolesOf(TableRow row) =>
        row.Int("s_type") == BloodstoneType ? row.Numbers("q_hole_set") : HoleRow(row)?.Numbers("q_holecolor") ?? [];

    internal bool Fits(Item stone, int holeKind) =>
        Bag.RowOf(stone.ModelId) is { } row && !stone.IsExpired(Server.Now) && row.Int("s_type") switch
        {
            GemType => holeKind == AnyStoneHole || holeKind == row.Int("s_subType"),
            BloodstoneType => holeKind == AnyStoneHole && stone.Stones.Count > 0,
            _ => false,
        };

    /// <summary>Whether one of these stones would fill or better an open hole of the item.</summary>
    internal bool CanImprove(Player player, Item item, List<Item> stones) => stones.Count > 0 && Bag.RowOf(item.ModelId) is { } row
        && HolesOf(row)
            .Index()
            .Any(hole => stones.Exists(stone => Fits(stone, hole.Item) && Beats(player, stone, item.Stones.GetValueOrDefault(hole.Index)))
                && IsOpen(player, row, hole.Index));

    private static IEnumerable<Item> AllStones(Item item) =>
        item.Stones.Values.SelectMany(stone => AllStones(stone).Prepend(stone));

    private static InlayOperate Content(int hole, int holeKind, Item? stone)
    {
        var answer = new InlayOperate { inlayPos = hole };
        if (holeKind != AnyStoneHole)
        {
            answer.inlay.Add(new Inlay { index = hole, modelId = stone?.ModelId ?? 0 });
            return answer;
        }

        // Emptying the hole first makes the client forget the gems of an earlier bloodstone. It drops the last entry.
        answer.inlayType = NestedAnswer;
        answer.inlay.Add(new Inlay { index = AnyStoneHole });
        answer.inlay.Add(new Inlay { index = AnyStoneHole, modelId = stone?.ModelId ?? 0 });
        foreach ((int place, Item gem) in stone?.Stones ?? [])
            answer.inlay.Add(new Inlay { index = place, modelId = gem.ModelId });
        answer.inlay.Add(new Inlay());
        return answer;
    }

    private int LevelOf(Item stone) => Bag.RowOf(stone.ModelId)?.Int("q_Goodlevel") ?? 0;

    /// <summary>As the client advises: a bloodstone's level is high, but it is worth only what is set into it.</summary>
    private bool Beats(Character character, Item stone, Item? inlaid)
    {
        if (inlaid is null) return true;

        int gain = PowerOf(character, stone) - PowerOf(character, inlaid);
        return stone.Stones.Count > 0 || inlaid.Stones.Count > 0 ? gain > 0 : gain >= 0 && LevelOf(stone) > LevelOf(inlaid);
    }

    private int PowerOf(Character character, Item stone) => AllStones(stone).Prepend(stone)
        .Sum(part => Attributes.PowerOf(character, Bag.RowOf(part.ModelId)?.Text("s_attributeindex") ?? ""));

    private TableRow? HoleRow(TableRow row) => Tables["InlaidholeTemplate"].Find("q_type", row.Int("q_Equiptype"));

    private bool IsOpen(Character character, TableRow row, int hole) => AllowsHole(row, hole)
        && (hole != VipHole || character.VipLevel >= Server.Get<VipFeature>().Privileges(character).Int("q_gemstone1"));

    /// <summary>What a piece's step leaves shut never opens, so nobody is told of it.</summary>
    private bool AllowsHole(TableRow row, int hole) =>
        hole == VipHole || HoleRow(row) is not { } holes || row.Int("s_steps") >= holes.Numbers("q_jieshu")[hole];

    // The stones stand only in the text.
    [Handles(SessionState.Playing)]
    private void OnOperate(Player player, ReqInlayOperateMessage request)
    {
        var answer = new ResInlayOperateMessage { type = request.type, equipid = request.equipid };
        var operation = (Operation)request.type;
        InlayOrder[]? orders = InlayOrder.Parse(request.inlayPosAndGams);
        List<Item?> results = [];
        if (Bag.FindEquipment(player, request.equipid) is not var (item, row)) Refuse((int)Outcome.NoEquipment);
        else if (orders is null || !Enum.IsDefined(operation) || orders[^1].Hole >= HolesOf(row).Length)
            Refuse((int)Outcome.Misfit);
        else
        {
            foreach ((int hole, long stoneId) in orders)
            {
                Outcome outcome = operation switch
                {
                    Operation.Remove => Remove(player, item, hole),
                    _ when !IsOpen(player, row, hole) => Outcome.Locked,
                    Operation.Upgrade => Upgrade(player, item, hole, request.modelID),
                    _ => Set(player, item, hole, HolesOf(row)[hole], stoneId),
                };
                if (outcome == Outcome.Done)
                {
                    results.Add(item.Stones.GetValueOrDefault(hole));
                    answer.inlayOperate.Add(Content(hole, HolesOf(row)[hole], results[^1]));
                }

                // Filling all holes at once also names the locked ones, which is no news once something is set.
                else if (outcome != Outcome.Unpaid && (outcome != Outcome.Locked || results.Count == 0))
                    Refuse((int)outcome, hole);
            }
        }

        player.Send(answer);
        if (results.Count == 0) return;

        Attributes.Recalculate(player, SheetReason.Inlay);
        Server.Get<ForgeRedPointFeature>().Refresh(player);
        foreach (Item stone in results.OfType<Item>())
            Server.Raise(new StoneInlaid(player, stone.ModelId, LevelOf(stone)));

        void Refuse(int state, int hole = 0)
        {
            if (!answer.inlayOperate.Exists(earlier => earlier.state == state))
            {
                answer.inlayOperate.Add(new InlayOperate { state = state, inlayPos = hole });
            }
        }
    }

    private Outcome Set(Character character, Item item, int hole, int holeKind, long stoneId)
    {
        if (character.Bag.Find(stoneId) is not { } stack) return Outcome.NoStone;
        if (!Fits(stack, holeKind)) return Outcome.Misfit;

        // The last of a stack leaves its cell to the stone that comes out.
        if (item.Stones.TryGetValue(hole, out Item? old) && stack.Count > 1 && !Bag.Fits(character.Bag, [old]))
            return Outcome.BagFull;

        Exchange(character, item, hole, Bag.Take(character, stoneId, 1)!);
        return Outcome.Done;
    }

    private Outcome Remove(Character character, Item item, int hole)
    {
        if (!item.Stones.TryGetValue(hole, out Item? stone)) return (Outcome)ForgeText.EmptyHole;
        if (!Bag.Fits(character.Bag, [stone])) return Outcome.BagFull;

        item.Stones.Remove(hole);
        Bag.TryPut(character, stone, character.Bag);
        return Outcome.Done;
    }

    /// <summary>
    /// The client asks the player for the whole recipe out of the bag, so the gem that was in the hole comes back.
    /// </summary>
    private Outcome Upgrade(Character character, Item item, int hole, int shownGem)
    {
        if (!item.Stones.TryGetValue(hole, out Item? gem)) return (Outcome)ForgeText.EmptyHole;
        if (gem.ModelId != shownGem) return (Outcome)ForgeText.Outdated;
        if (Server.Get<ComposeFeature>().UpgradeOf(character, gem.ModelId) is not var (cost, better))
            return (Outcome)ForgeText.NoBetterGem;

        bool isBound = character.BoundAmong(1, cost) > 0;
        if (!Bag.TryPay(character, cost)) return Outcome.Unpaid;

        Exchange(character, item, hole, Bag.Make(new Amount(better, 1, isBound))[0]);
        return Outcome.Done;
    }

    private void Exchange(Character character, Item item, int hole, Item stone)
    {
        item.Stones.Remove(hole, out Item? old);
        item.Stones[hole] = stone;
        if (old is not null) Bag.Give(character, [old], Reason.Moved);
    }

    [On]
    private static void OnMeasuring(Measuring measuring)
    {
        if (measuring.Objective.Goal == Goal.Inlay)
        {
            measuring.Objective.Reached = measuring.Character.Worn.Values.Sum(item => item.Stones.Count);
        }
    }
}
