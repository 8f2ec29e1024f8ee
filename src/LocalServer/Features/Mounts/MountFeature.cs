/*
 * Keeps a character's Stable in step with its attributes, the client's view and the red points.
 * Ownership has two sources: the entries of Collected, and the advanced forms up to the stage in
 * Advance. The egg, an activation and the console command all go through Grant, which records the
 * mount, unlocks equipment, recalculates, sends the stable and raises MountGained. Tick removes
 * timed mounts that have run out. Start has to fill _forms before ownership is asked, because
 * Owned takes the advanced forms from it.
 */
using com.proto;

namespace Kel.LocalServer;

/// <summary>Which mounts a character has, what they add to it, and the red points.</summary>
public sealed partial class MountFeature : Feature
{
    private const int EggSubType = 1102;
    private const int FirstMount = 10001;
    private const int AdvancedKind = 1;
    private const int ByItem = 10, ByQuest = 20;
    private const int AnyPage = 20, AdvancePage = 22, EquipmentPage = 23, CollectionPage = 24;
    private const int MillisecondsPerHour = 3_600_000;

    /// <summary>The advanced forms, by stage less one.</summary>
    private int[] _forms = [];

    /// <summary>
    /// The position in the sorted list stands for the stage, so the ids must rise with the stages:
    /// at stage 3 the first three forms are owned and _forms[2] is the current one.
    /// </summary>
    public override void Start() =>
        _forms = [.. Tables["MountTemplate"]
            .Where(row => row.Int("q_metamorphose") == AdvancedKind)
            .Select(row => row.Int("q_ID")).Order()];

    public bool Owns(Character character, int mount) => Owned(character.Stable).Contains(mount);

    public override void Describe(Player player, PlayerAttribute record)
    {
        Stable stable = player.Character.Stable;
        // Chosen may be 0, or a mount that is no longer owned. Then the last of Owned stands in:
        // the current advanced form, or 0 for a character without mounts.
        record.defaultHorseID = Owns(player, stable.Chosen) ? stable.Chosen : Owned(stable).LastOrDefault();
    }

    [Ranks(Measure.Mount)]
    private static Rank RankOf(Character character) => character.Stable.Advance is { } advance ? StepsOf(advance) : 0;

    public override void AddAttributes(Character character, Sheet sheet)
    {
        Stable stable = character.Stable;
        if (character.IsBot || stable.Advance is not { } advance) return;

        sheet.Add(GradeOf(advance).Text("q_cqproperty"));
        foreach (int mount in KnownMounts(stable)) sheet.Add(RowOf(mount).Text("q_shuxing"));
        foreach (Ascent piece in stable.Equipment.Values) sheet.Add(LevelOf(piece).Text("q_property"));
        foreach ((int soul, int count) in stable.Pills)
        {
            if (Tables["srv_MountSoul"].Find("id", soul) is { } row) sheet.Add(PillOf(row).Text("s_attributeindex"), count);
        }

        // A set counts only when all its mounts are owned, advanced forms included. Its text holds
        // entries by job, as in "1:a;2:b", where a character of job 2 gets "b"; a job without an
        // entry gets an empty text.
        foreach (TableRow set in Tables["MountCollectionTemplate"].Where(set => set.Numbers("q_needhorse").All(id => Owns(character, id))))
            sheet.Add(set.Text("q_shuxing").Split(';')
                .Select(entry => entry.Split(':'))
                .LastOrDefault(entry => entry[0] == $"{character.Job}")?[1] ?? "");
    }

    public override void Tick()
    {
        for (int i = 0; i < Server.Players.Count; i++) DropExpired(Server.Players[i]);
    }

    /// <summary>Gives a collectable mount, with the showcase. A timed one that is owned stays so much longer.</summary>
    public void Grant(Character character, int mount)
    {
        Stable stable = character.Stable;
        // A mount without a row in srv_Mount, or with 0 hours there, is given for good. 24 hours
        // make 86,400,000 milliseconds.
        long lasts = (Tables["srv_Mount"].Find("id", mount)?.Long("hours") ?? 0) * MillisecondsPerHour;
        // The new time counts from the later of now and the old end: a 24-hour mount with 5 hours
        // left then has 29. For one not yet collected the old end reads as 0, so now wins.
        stable.Collected[mount] = lasts == 0
            ? Stable.ForGood
            : Math.Max(Server.Now, stable.Collected.GetValueOrDefault(mount)) + lasts;
        // The first mount of any kind also starts the advanced one at stage 1. This has to precede
        // AfterGrowth, whose steps read Advance.
        stable.Advance ??= new Ascent { Level = 1 };
        if (stable.Chosen == 0) Choose(character, mount);
        character.Send(new ResActivateHorseMessage { MountInfomation = Describe(character, mount) });
        // Comes before SendStable, so that equipment unlocked by this mount is already in the
        // message.
        AfterGrowth(character);
        SendStable(character);
        Server.Raise(new MountGained(character, mount));
    }

    /// <summary>
    /// Does not check ownership; that is up to the caller. The choice is stored even when no player
    /// is attached. One who is riding changes to the new mount at once, while one on foot stays on
    /// foot.
    /// </summary>
    internal void Choose(Character character, int mount)
    {
        character.Stable.Chosen = mount;
        if (character.Player is not { } player) return;

        player.Send(player.Change(AttributeCode.DefaultMount, mount));
        if (player.Mount != 0) Server.Get<RidingFeature>().Seat(player, mount);
    }

    // The save may have one from a version with other tables.
    private IEnumerable<int> KnownMounts(Stable stable) => stable.Collected.Keys.Where(IsKnown);

    private bool IsKnown(int mount) => Tables["MountTemplate"].Find("q_ID", mount) is not null;

    /// <summary>
    /// Collected mounts come first, by id, then the advanced forms by stage. Describe relies on
    /// this order when it falls back on the last. Without Advance no form is taken.
    /// </summary>
    private IEnumerable<int> Owned(Stable stable) =>
        KnownMounts(stable).Concat(_forms.Take(stable.Advance?.Level ?? 0));

    /// <summary>
    /// The mount must be in the table, or this throws; ids from a save go through KnownMounts
    /// first.
    /// </summary>
    private TableRow RowOf(int mount) => Tables["MountTemplate"].Find("q_ID", mount)!.Value;

    /// <summary>What a mount of the collection asks for: "10|item_count", "20|quest", or a stage of the advanced mount.</summary>
    private static int[] ConditionOf(TableRow mount) =>
        Array.ConvertAll(mount.Text("q_condition").Split('|', '_', ','), int.Parse);

    /// <summary>
    /// "10|501_3" is read as [10, 501, 3] and costs 3 of item 501. Mounts earned by quest or stage
    /// have an empty price.
    /// </summary>
    private static Amount[] PriceOf(TableRow mount) =>
        ConditionOf(mount) is [ByItem, var item, var count, ..] ? [new Amount(item, count)] : [];

    /// <summary>
    /// A mount for items counts as earned at once, since its price is checked separately. "20|7"
    /// needs quest 7 finished, and a plain "3" needs stage 3, which is false while Advance is null.
    /// Advanced forms are ruled out before their condition is read, as they come with the stages.
    /// </summary>
    private static bool IsEarned(Character character, TableRow mount) =>
        mount.Int("q_metamorphose") != AdvancedKind && ConditionOf(mount) switch
        {
            [ByItem, ..] => true,
            [ByQuest, var quest] => character.FinishedQuests.Contains(quest),
            var stage => character.Stable.Advance?.Level >= stage[0],
        };

    /// <summary>
    /// Only for collected mounts: the lookup of the end time throws for any other.
    /// </summary>
    private MountInfomation Describe(Character character, int mount) =>
        new()
        {
            id = mount,
            modelID = mount,
            endTime = character.Stable.Collected[mount],
            fight = Attributes.PowerOf(character, RowOf(mount).Text("q_shuxing")),
        };

    private void SendStable(Character character)
    {
        Stable stable = character.Stable;
        var message = new ResMountInfoMessage();
        message.MountInfomation.AddRange(KnownMounts(stable).Select(mount => Describe(character, mount)));
        message.equips.AddRange(stable.Equipment.Select(piece => new MountEquipment
        {
            pos = piece.Key,
            modelId = piece.Value.Level,
            star = IsComplete(piece.Value) ? Stars : piece.Value.Star,
            progress = piece.Value.Progress,
            fight = Attributes.PowerOf(character, LevelOf(piece.Value).Text("q_property")),
        }));
        if (stable.Advance is { } advance)
        {
            // The advanced mount goes out as one entry. Its id stays that of the first form while
            // the model follows the stage: at stage 3 they are _forms[0] and _forms[2].
            message.MountInfomation.Add(new MountInfomation
            {
                id = _forms[0],
                modelID = _forms[advance.Level - 1],
                stage = advance.Level,
                star = advance.Star,
                progress = advance.Progress,
                endTime = Stable.ForGood,
                fight = Attributes.PowerOf(character, GradeOf(advance).Text("q_cqproperty")),
            });
        }

        // Quest mounts are listed whether earned or not, and the state tells which. ConditionOf
        // runs on every row here, so each row needs a condition that parses as numbers.
        message.taskInfo.AddRange(Tables["MountTemplate"].Where(row => ConditionOf(row)[0] == ByQuest).Select(row => new MonuntOtherInfo
        {
            horseId = row.Int("q_ID"),
            state = IsEarned(character, row) ? 1 : 0,
            msg = Server.Text(MountText.Quest, Tables["TaskTemplate"].Find("q_id", ConditionOf(row)[1])!.Value.Text("q_name")),
        }));
        character.Send(message);
    }

    private void AfterGrowth(Character character)
    {
        Stable stable = character.Stable;
        // Positions are gathered from all owned mounts: "1,2" on one and "2,3" on another open 1,
        // 2 and 3.
        HashSet<string> unlocked = [.. Owned(stable).SelectMany(mount => RowOf(mount).Text("q_EqiupPos").Split(','))];
        foreach (TableRow first in Tables["MountEquipTemplate"]
            .Where(row => row.Int("q_saddlelv") == 0 && unlocked.Contains($"{row.Int("q_equipPos")}")))
        {
            // TryAdd leaves a piece that is already there as it is, so calling this again does not
            // undo its progress.
            stable.Equipment.TryAdd(first.Int("q_equipPos"), new Ascent { Level = first.Int("q_saddleid") });
        }

        Attributes.Recalculate(character);
        Review(character);
    }

    /// <summary>
    /// Works out the red points anew from stages, equipment, bag and quests. Without Advance it
    /// returns early and leaves them as they were.
    /// </summary>
    private void Review(Character character)
    {
        if (character.Stable is not { Advance: { } advance } stable) return;

        bool advances = character.SetGrowthDot(
            AdvancePage, ObstacleToAdvance(character, advance) is null ? Bag.TimesPayable(character, CostOf(GradeOf(advance))) : 0);
        // The piece that can be paid for most often decides. DefaultIfEmpty yields 0 when all
        // pieces are complete or none exists, where Max alone would throw.
        bool equips = character.SetGrowthDot(EquipmentPage, stable.Equipment.Values
            .Where(piece => !IsComplete(piece)).Select(piece => Bag.TimesPayable(character, CostOf(LevelOf(piece)))).DefaultIfEmpty().Max());
        bool collects = Tables["MountTemplate"]
            .Any(row => !Owns(character, row.Int("q_ID")) && IsEarned(character, row) && Bag.CanPay(character, PriceOf(row)));
        character.SetRedPoint(CollectionPage, collects);
        character.SetRedPoint(AnyPage, advances || equips || collects);
    }

    private void DropExpired(Character character)
    {
        Stable stable = character.Stable;
        if (stable.Collected.Count == 0) return;

        int gone = 0;
        // The loop only notes a mount, because removing an entry ends the enumeration. If several
        // have run out, the one with the highest id goes now and the next on a later tick. Unknown
        // mounts are kept, since RowOf would throw on them below.
        foreach ((int mount, long end) in stable.Collected)
        {
            if (end != Stable.ForGood && end <= Server.Now && IsKnown(mount)) gone = mount;
        }

        if (gone == 0) return;

        stable.Collected.Remove(gone);
        // The current advanced form takes the place of the lost choice. Advance is there because
        // Grant creates it along with any collected mount.
        if (stable.Chosen == gone) Choose(character, _forms[stable.Advance!.Level - 1]);
        character.Tell(MountText.Expired, Server.Text(RowOf(gone).Int("q_name")));
        Attributes.Recalculate(character, SheetReason.Silent);
        SendStable(character);
        Review(character);
    }

    [UsesItem(EggSubType)]
    private bool OnEgg(ItemUse use)
    {
        if (Owns(use.Player, FirstMount)) return use.Player.Refuse(MountText.AlreadyHatched);

        Grant(use.Player, FirstMount);
        return true;
    }

    [Handles(SessionState.Playing)]
    private void OnActivate(Player player, ReqActivateHorseMessage request)
    {
        // A mount held for good is ignored before any payment, so a repeated request costs
        // nothing. A timed one passes and can be paid for again to prolong it.
        if (player.Character.Stable.Collected.GetValueOrDefault(request.heroId) == Stable.ForGood) return;

        if (Tables["MountTemplate"].Find("q_ID", request.heroId) is not { } row || !IsEarned(player, row))
            player.Tell(MountText.NotOwned);
        else if (Bag.TryPay(player, PriceOf(row))) Grant(player, request.heroId);
    }

    [Handles(SessionState.Playing)]
    private void OnStableWanted(Player player, ReqMountInfoMessage request) => SendStable(player);

    // The collection page needs the advanced mount before its window has asked.
    [On]
    private void OnEntered(Entered entered)
    {
        if (entered.Player.Character.Stable.Advance is not null) SendStable(entered.Player);
    }

    [On]
    private void OnBagChanged(BagChanged changed) => Review(changed.Character);

    [On]
    private void OnDeed(Deed deed)
    {
        if (deed.Goal is Goal.Realm or Goal.Quests) Review(deed.Character);
    }

    /// <summary>
    /// Unknown ids and advanced forms are refused while the argument is evaluated, so Grant does
    /// not run for them.
    /// </summary>
    [ConsoleCommand("mount", "gives a player a collectable mount")]
    private void GrantByHand(Player player, int mount) => Grant(player,
        Tables["MountTemplate"].Find("q_ID", mount) is null || _forms.Contains(mount)
            ? throw new ConsoleException($"{mount} cannot be collected.")
            : mount);
}
