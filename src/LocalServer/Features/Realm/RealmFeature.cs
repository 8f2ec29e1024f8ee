/*
 * Moves characters up the rows of RealmUpTemplate, one at a time, and hands out a daily gift of
 * cultivation. On ordinary rows OnWish leads to TryRaise, which takes the price and calls Ascend.
 * On a row of type LastRow it enters a dungeon and holds the price as a stake: OnWon then ascends,
 * while OnMapLoaded gives the stake back to whoever turns up outside the trial. Changes of realm
 * pass through SetRealm, which tells others, recalculates the attributes and refreshes the red
 * points.
 */
using com.proto;

namespace Kel.LocalServer;

/// <summary>
/// The level is counted from FirstRealm, as OnMeasuring does it, and the two must agree: row 36 is
/// level 6.
/// </summary>
public sealed record RealmRaised(Character Character) : IDeed
{
    public Deed Deed =>
        new(Character, Goal.Realm, Level: Character.Realm - RealmFeature.FirstRealm) { IsMeasure = true };
}

/// <summary>How a wish has ended, by the numbers that the client has words for.</summary>
public enum RealmAnswer
{
    TrialBegins = -1,
    Done = 0,
    LacksCultivation = 1,
    LacksItem = 2,
    LevelTooLow = 3,
    AtHighest = 5,
    AlreadyCollected = 10,
}

public sealed partial class Character
{
    /// <summary>The character's row of <c>RealmUpTemplate</c>.</summary>
    public int Realm { get; set; } = RealmFeature.FirstRealm;

    public DailyCount CultivationGifts { get; init; } = new();

    /// <summary>The price of leaving the present row is held for the trial, so that it can't be spent in there.</summary>
    public bool HasStakedRealmPrice { get; set; }
}

/// <summary>
/// The realms: nodes are lit with cultivation, one after another, and a trial leads from one realm to the next.
/// </summary>
public sealed class RealmFeature : Feature
{
    public const int FirstRealm = 30;
    public const int Raise = 1;
    public const int Collect = 2;

    /// <summary>
    /// The q_type of a row that is left through a trial, not by paying alone.
    /// </summary>
    private const int LastRow = 2;
    private const int Flag = 10;
    private const int GiftFlag = 11;
    private const int RaiseFlag = 12;

    /// <summary>
    /// For callers that can't go on without a row; Row returns null instead, which serves to test
    /// whether one exists.
    /// </summary>
    public TableRow RowOf(Character character) =>
        Row(character.Realm) ?? throw new InvalidDataException($"{character}: there is no realm {character.Realm}.");

    /// <summary>A bot has the strength that is expected at its level anyway, and only shows a realm to match.</summary>
    public int ShownRealm(Character character) => character.IsBot
        ? Tables["srv_Realm"]
            .Where(row => character.Level >= row.Int("botLevel"))
            .Select(row => row.Int("group") * FirstRealm + 1)
            .DefaultIfEmpty(FirstRealm).Last()
        : character.Realm;

    /// <summary>
    /// For a bot, the last row of srv_Realm whose botLevel it has reached decides, so those rows
    /// must ascend. Group 2 is shown as 2 * 30 + 1 = 61.
    /// </summary>
    public override void AddLooks(Role role, PlayerAttribute record) => record.realm = ShownRealm(role.Character);

    /// <summary>
    /// There is no lead, so characters on the same row are ordered by power.
    /// </summary>
    [Ranks(Measure.Realm)]
    private Rank RankOf(Character character) => ShownRealm(character);

    /// <summary>
    /// Goes by the stored realm, not the shown one, so the realm a bot displays adds nothing to its
    /// strength.
    /// </summary>
    public override void AddAttributes(Character character, Sheet sheet)
    {
        TableRow row = RowOf(character);
        sheet.Add(row.Text("jjproperty"));
        sheet.AddRates(row.Text("q_percent_ability"));
    }

    /// <summary>
    /// Cultivation and items as one price, used alike for checking, paying and returning.
    /// </summary>
    private static Amount[] CostOf(TableRow row) =>
        [.. Amount.Parse(row.Text("jjexp")), .. Amount.Parse(row.Text("jjadvance"))];

    /// <summary>
    /// Reads the realm and power as they are now, so after a raise it must come last.
    /// </summary>
    private static void Answer(Character character, int type, RealmAnswer answer) =>
        character.Send(new ResRealmUpMessage { type = type, state = (int)answer, realmId = character.Realm, fightNum = character.Power });

    private TableRow? Row(int id) => Tables["RealmUpTemplate"].Find("q_id", id);

    /// <summary>
    /// Null if nothing stands in the way. The order matters: cultivation is checked alone first, so
    /// if the full price then fails, it is an item that is lacking.
    /// </summary>
    private RealmAnswer? Obstacle(Character character)
    {
        TableRow row = RowOf(character);
        // Rows must be numbered without gaps, since a missing next number counts as the top.
        if (Row(character.Realm + 1) is null) return RealmAnswer.AtHighest;
        if (character.Level < row.Int("q_plevel")) return RealmAnswer.LevelTooLow;
        if (!Bag.CanPay(character, Amount.Parse(row.Text("jjexp")))) return RealmAnswer.LacksCultivation;

        return Bag.CanPay(character, CostOf(row)) ? null : RealmAnswer.LacksItem;
    }

    [Handles(SessionState.InWorld)]
    private void OnWish(Player player, ReqRealmUpMessage request)
    {
        TableRow row = RowOf(player);
        if (request.type == Collect) GiveDailyCultivation(player, row);
        else if (request.type != Raise) return;
        else if (row.Int("q_type") != LastRow || Obstacle(player) is not null) TryRaise(player);
        else if (Server.Get<DungeonFeature>().Enter(row.Int("instanceID"), [player]) is not null)
        {
            // From the result of a lost trial the next may begin.
            ReturnStake(player);
            // Remembers whether the price was really taken. If it wasn't, OnWon falls back to
            // TryRaise, which checks and charges then. An older stake has to be returned before
            // this, or its record would be overwritten.
            player.Character.HasStakedRealmPrice = Bag.TryPay(player, CostOf(row));
            Answer(player, Raise, RealmAnswer.TrialBegins);
        }
    }

    [Handles(SessionState.Playing)]
    private static void OnRealmWanted(Player player, ReqRealmInfoMessage request) =>
        player.Send(player.Change(AttributeCode.Realm, player.Character.Realm));

    private void GiveDailyCultivation(Character character, TableRow row)
    {
        // TryUse both checks and counts, so the gift is already marked as used when it is given.
        bool isDue = character.CultivationGifts.TryUse(Calendar, limit: 1);
        if (isDue) Bag.Give(character, [new Amount(ItemIds.Cultivation, row.Int("daynum"))], Reason.Welfare);
        Answer(character, Collect, isDue ? RealmAnswer.Done : RealmAnswer.AlreadyCollected);
    }

    private void TryRaise(Character character)
    {
        if (Obstacle(character) is { } obstacle)
        {
            Answer(character, Raise, obstacle);
            return;
        }

        // The result needs no check, as Obstacle has just found this same price payable.
        Bag.TryPay(character, CostOf(RowOf(character)));
        Ascend(character);
    }

    private void Ascend(Character character)
    {
        // The next row exists, since both ways here begin with Obstacle finding none.
        SetRealm(character, character.Realm + 1);
        // The reward is that of the row just reached, while the price was that of the row left:
        // from 34 to 35, row 34 costs and row 35 pays. An empty reward is skipped.
        if (Amount.Parse(RowOf(character).Text("jjreward")) is [_, ..] reward)
            Bag.Give(character, reward, Reason.Level);
        Answer(character, Raise, RealmAnswer.Done);
        Server.Raise(new RealmRaised(character));
    }

    /// <summary>
    /// The realm is set first, because the recalculation and the red points read it. It takes no
    /// price and gives no reward. The role may be null, and then nothing is announced.
    /// </summary>
    private void SetRealm(Character character, int realm)
    {
        character.Realm = realm;
        character.Role?.Announce((AttributeCode.Realm, realm));
        Attributes.Recalculate(character, SheetReason.Realm);
        UpdateDot(character);
    }

    private void UpdateDot(Character character)
    {
        if (character.IsBot) return;

        bool hasGift = character.CultivationGifts.Today(Calendar) == 0;
        bool canRaise = Obstacle(character) is null;
        character.SetRedPoint(GiftFlag, hasGift);
        character.SetRedPoint(RaiseFlag, canRaise);
        // The dot over the other two: lit if either of them is.
        character.SetRedPoint(Flag, hasGift || canRaise);
    }

    [On]
    private void OnWon(DungeonWon won)
    {
        Character character = won.Character;
        // The dungeon must be that of the row the character stands on now.
        if (won.Run is null || won.Id != RowOf(character).Int("instanceID")) return;

        if (character.HasStakedRealmPrice)
        {
            // Cleared before the realm changes. Otherwise the next map loaded would return a stake
            // already spent, and at the price of the new row.
            character.HasStakedRealmPrice = false;
            Ascend(character);
        }
        else TryRaise(character);
    }

    /// <summary>Only a win is paid for. Whoever is anywhere else has lost the trial, or left it.</summary>
    [On]
    private void OnMapLoaded(MapLoaded loaded)
    {
        Character character = loaded.Player.Character;
        // Any other map counts as outside, as does having no line.
        bool isInTrial = loaded.Player.Line?.Rules is DungeonRun run && run.DungeonId == RowOf(character).Int("instanceID");
        if (!isInTrial) ReturnStake(character);
    }

    private void ReturnStake(Character character)
    {
        if (!character.HasStakedRealmPrice) return;

        // Cleared before giving, so that the stake can't be returned twice.
        character.HasStakedRealmPrice = false;
        // Worked out from the present row, so it matches what was taken as long as the realm
        // hasn't changed while the stake was held.
        Bag.Give(character, CostOf(RowOf(character)), Reason.Moved);
    }

    [On]
    private void OnMeasuring(Measuring measuring)
    {
        if (measuring.Objective.Goal == Goal.Realm)
            measuring.Objective.Reached = measuring.Character.Realm - FirstRealm;
    }

    [On]
    private void OnEntering(Entering entering) => UpdateDot(entering.Player);

    /// <summary>
    /// What is gained or spent can change whether the next row is affordable.
    /// </summary>
    [On]
    private void OnBagChanged(BagChanged changed) => UpdateDot(changed.Character);

    [On]
    private void OnLevelGained(LevelGained gained) => UpdateDot(gained.Character);

    [On]
    private void OnDayBegan(DayBegan _)
    {
        foreach (Player player in Server.Players) UpdateDot(player);
    }

    /// <summary>
    /// An unknown row throws before anything is changed. As Ascend is passed by, there is no price,
    /// reward or RealmRaised.
    /// </summary>
    [ConsoleCommand("realm", "puts a player on a row of the realms")]
    private void ChooseRealm(Player player, int realm) =>
        SetRealm(player, Row(realm) is null ? throw new ConsoleException($"There is no realm {realm}.") : realm);
}
