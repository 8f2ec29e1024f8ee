/*
 * Lets characters unlock, wear and lose fashions, and raise a cabinet whose level gives
 * attributes. Start reads the looks from the tables; after that OnWish takes the client's
 * requests, and EverySecond ends lent looks whose time is up. Both change the character's
 * Fashions, FashionEnds and CabinetLevel and report the new state to the client. What is worn is
 * kept apart in WornLooks, which Wear changes through WornLooksFeature. The dot is worked out anew
 * after an unlock or a raise and when bag, level or realm change.
 */
using com.proto;

namespace Kel.LocalServer;

public sealed record FashionUnlocked(Character Character, int Fashion) : IDeed
{
    public Deed Deed => new(Character, Goal.Fashion, Fashion);
}

public enum FashionText
{
    NotEarned = 1171523,
    AlreadyOwned = 1171524,
    NotOwned = 1171525,
    TooLittleTreasure = 1171526,
    CabinetAtHighest = 1171527,
    Ended = 1171531,
}

public sealed partial class Character
{
    /// <summary>
    /// Holds lent fashions too; those also have an entry in FashionEnds, and End removes both
    /// together.
    /// </summary>
    public SortedSet<int> Fashions { get; init; } = [];

    /// <summary>When those of them that are only lent go back.</summary>
    public SortedDictionary<int, long> FashionEnds { get; init; } = [];

    public int CabinetLevel { get; set; }
}

/// <summary>
/// Fashions only change the look. Their treasure points let the cabinet rise, which gives attributes.
/// </summary>
public sealed class FashionFeature : Feature
{
    private const int WholeList = 0;
    private const int StateChanged = 1;

    private const int Attribute = 18;
    private const int Fragments = 41;
    private const int Purchase = 42;
    private const int LevelKey = 1;
    private const int RealmKey = 20;

    private const int WornWing = 1;
    private const int WornWeapon = 2;
    private const int WornClothes = 4;

    /// <summary>
    /// Filled in Start and only read afterwards. SendList goes through it in the order of the
    /// table's rows.
    /// </summary>
    private readonly OrderedDictionary<int, Look> _looks = [];

    /// <summary>
    /// Key is an item id for Fragments and Purchase; for Attribute it picks level or realm. Value
    /// is the amount to reach.
    /// </summary>
    private sealed record Condition(int Type, int Key, long Value);

    /// <param name="Place">The look's kind among the <see cref="Character.WornLooks"/>.</param>
    /// <param name="Lasts">In minutes; 0 for good.</param>
    private sealed record Look(int Id, int Name, int Avatar, int Place, int Treasure, int Lasts, Condition[] Conditions)
    {
        /// <summary>
        /// Only item conditions are paid. Level and realm are merely checked, in Unlock.
        /// </summary>
        public Amount[] Cost =>
            [.. Conditions.Where(part => part.Type is Fragments or Purchase).Select(part => new Amount(part.Key, part.Value))];
    }

    public override void Start()
    {
        foreach (TableRow row in Tables["FashionTemplate"])
        {
            int id = row.Int("q_id");
            // The artifact row gives the place where the look is worn, so a fashion without one
            // stops the start.
            TableRow artifact = Tables["ArtifactTemplate"].Find("q_id", id)
                ?? throw new InvalidDataException($"Fashion {id} has no row of ArtifactTemplate.");
            // Entries are type:key:value, parted by commas. "18:1:50,42:7:300" asks for level 50
            // and for 300 of item 7, and only the 300 become part of Cost. An entry with fewer
            // than three fields throws.
            Condition[] conditions = [.. row.Text("q_conditions").Split(',', StringSplitOptions.RemoveEmptyEntries)
                .Select(entry => entry.Split(':'))
                .Select(fields => new Condition(int.Parse(fields[0]), int.Parse(fields[1]), long.Parse(fields[2])))];
            // Add throws when an id comes twice. Only the first number of q_lasttime counts; a row
            // without one gives 0, a look for good.
            _looks.Add(id, new Look(
                id, row.Int("q_name"), row.Int("q_avatar"), artifact.Int("q_type"),
                row.Int("q_treasure"), row.Numbers("q_lasttime").FirstOrDefault(), conditions));
        }
    }

    /// <summary>
    /// Reads the level as it is now, so whoever changes CabinetLevel must have the sheet
    /// recalculated, as RaiseCabinet does.
    /// </summary>
    public override void AddAttributes(Character character, Sheet sheet) =>
        sheet.Add(Cabinet(character.CabinetLevel)?.Text("s_attributeindex") ?? "");

    public override void EverySecond()
    {
        foreach (Character character in Roster.All)
        {
            if (character.FashionEnds.Count == 0) continue;

            // Goes through the looks and not through FashionEnds, because End removes entries from
            // FashionEnds while this loop runs.
            foreach (Look look in _looks.Values
                .Where(look => character.FashionEnds.TryGetValue(look.Id, out long end) && end <= Server.Now))
            {
                End(character, look);
            }
        }
    }

    private TableRow? Cabinet(int level) => Tables["TreasurePavilionTemplate"].Find("q_level", level);

    /// <summary>
    /// An owned id that no longer has a look counts 0 points. Lent fashions count until they end.
    /// </summary>
    private int TreasureOf(Character character) =>
        character.Fashions.Sum(id => _looks.GetValueOrDefault(id)?.Treasure ?? 0);

    /// <summary>
    /// A condition of an unknown type or key yields 0, so it stays unmet if its value is above 0.
    /// </summary>
    private long Progress(Character character, Condition condition) => condition switch
    {
        { Type: Fragments or Purchase } => Bag.Count(character, condition.Key),
        { Type: Attribute, Key: LevelKey } => character.Level,
        { Type: Attribute, Key: RealmKey } => character.Realm,
        _ => 0,
    };

    [Handles(SessionState.Playing, Type = DataGroup.Fashion)]
    private void OnList(Player player, ReqLoadPlayerDataMessage request) => SendList(player, WholeList);

    [Handles(SessionState.Playing)]
    private void OnWish(Player player, ReqTreasurePavilionMessage request)
    {
        Character character = player.Character;
        // The looks' cases need a known modelID. An unknown id, an unknown wish, wearing what
        // isn't owned and taking off what isn't worn all end in NotOwned.
        switch ((FashionWish)request.type, _looks.GetValueOrDefault(request.modelID))
        {
            case (FashionWish.CabinetData, _): SendCabinet(character); break;
            case (FashionWish.RaiseCabinet, _): RaiseCabinet(character); break;
            case (FashionWish.Unlock or FashionWish.Buy, { } look): Unlock(character, look); break;
            case (FashionWish.Wear, { } look) when character.Fashions.Contains(look.Id):
                Wear(player, look.Place, look.Id);
                break;
            case (FashionWish.TakeOff, { } look) when character.WornLooks.GetValueOrDefault(look.Place) == look.Id:
                Wear(player, look.Place, 0);
                break;
            default: character.Tell(FashionText.NotOwned); break;
        }
    }

    /// <summary>
    /// The unpaid conditions are checked first, so nothing is taken from someone whose level or
    /// realm is too low. The look is added only once the payment succeeds.
    /// </summary>
    private void Unlock(Character character, Look look)
    {
        if (character.Fashions.Contains(look.Id)) character.Tell(FashionText.AlreadyOwned);
        else if (look.Conditions.Any(part => part.Type is not (Fragments or Purchase) && Progress(character, part) < part.Value))
        {
            character.Tell(FashionText.NotEarned);
        }
        else if (Bag.TryPay(character, look.Cost))
        {
            character.Fashions.Add(look.Id);
            // Lasts is in minutes: 1440 sets the end one day from now. A look for good gets no
            // entry, and EverySecond passes it over.
            if (look.Lasts > 0) character.FashionEnds[look.Id] = Server.Now + look.Lasts * Calendar.Minute;
            SendList(character, StateChanged);
            UpdateDot(character);
            Server.Raise(new FashionUnlocked(character, look.Id));
        }
    }

    /// <summary>
    /// Takes the look off only if it is the one worn in its place. The treasure points go with it,
    /// but the cabinet keeps the level it has reached.
    /// </summary>
    private void End(Character character, Look look)
    {
        character.FashionEnds.Remove(look.Id);
        character.Fashions.Remove(look.Id);
        if (character.WornLooks.GetValueOrDefault(look.Place) == look.Id) Wear(character, look.Place, 0);
        SendList(character, StateChanged);
        character.Tell(FashionText.Ended, Server.Text(look.Name));
    }

    private void Wear(Character character, int place, int id)
    {
        // Must come before the message, which reads the places from the same WornLooks; an empty
        // place is sent as 0.
        Server.Get<WornLooksFeature>().Wear(character, place, id);
        SortedDictionary<int, int> worn = character.WornLooks;
        character.Role?.SendToViewers(new ResOnFashionPosMessage
        {
            id = character.Id,
            fashion = worn.GetValueOrDefault(WornClothes),
            wing = worn.GetValueOrDefault(WornWing),
            weapon = worn.GetValueOrDefault(WornWeapon),
        });
    }

    /// <summary>
    /// Treasure points are a threshold and aren't spent; only q_costs is paid. At level 3 the row
    /// of level 4 decides both, and without such a row the cabinet is at its highest.
    /// </summary>
    private void RaiseCabinet(Character character)
    {
        if (Cabinet(character.CabinetLevel + 1) is not { } next) character.Tell(FashionText.CabinetAtHighest);
        else if (TreasureOf(character) < next.Int("q_treasure")) character.Tell(FashionText.TooLittleTreasure);
        else if (Bag.TryPay(character, Amount.Parse(next.Text("q_costs"))))
        {
            character.CabinetLevel++;
            SendCabinet(character);
            // Needs the raised level, from which AddAttributes picks its row.
            Attributes.Recalculate(character, SheetReason.Cabinet);
            UpdateDot(character);
        }
    }

    private void SendCabinet(Character character) =>
        character.Send(new ResTreasurePavilionMessage
        {
            treLevel = character.CabinetLevel,
            cost = Cabinet(character.CabinetLevel + 1)?.Text("q_costs") ?? "0",
        });

    // Always all of them: what was paid for one may have been counted for another.
    private void SendList(Character character, int type)
    {
        var message = new ResFashionListMessage { type = type, treasure = TreasureOf(character), treLevel = character.CabinetLevel };
        foreach (Look look in _looks.Values)
        {
            var record = new Fashion
            {
                modelID = look.Id,
                avatar = look.Avatar,
                unlock = character.Fashions.Contains(look.Id),
                endTime = character.FashionEnds.GetValueOrDefault(look.Id),
            };
            // An owned look shows its conditions as met, since the items paid for it are gone from
            // the bag and would count as missing.
            record.conditions.AddRange(look.Conditions.Select(part => new AchCondition
            {
                type = part.Type,
                key = part.Key,
                value = part.Value,
                curValue = record.unlock ? part.Value : Progress(character, part),
            }));
            message.fashions.Add(record);
        }

        character.Send(message);
    }

    // What is only for sale lights no dot.
    private void UpdateDot(Character character)
    {
        // One Purchase condition keeps a look from lighting the dot, even when it could be paid. A
        // look without conditions lights it until it is owned.
        bool canUnlock = _looks.Values.Any(look => !character.Fashions.Contains(look.Id)
            && look.Conditions.All(part => part.Type != Purchase && Progress(character, part) >= part.Value));
        bool canRaise = Cabinet(character.CabinetLevel + 1) is { } next && TreasureOf(character) >= next.Int("q_treasure")
            && Bag.CanPay(character, Amount.Parse(next.Text("q_costs")));
        character.SetCharacterDot(CharacterDot.Fashion, canUnlock || canRaise);
    }

    /// <summary>
    /// Fragments and the cabinet's costs are counted in the bag, so a change there can turn the dot
    /// on or off.
    /// </summary>
    [On]
    private void OnBagChanged(BagChanged changed) => UpdateDot(changed.Character);

    [On]
    private void OnLevelGained(LevelGained gained) => UpdateDot(gained.Character);

    [On]
    private void OnRealmRaised(RealmRaised raised) => UpdateDot(raised.Character);
}
