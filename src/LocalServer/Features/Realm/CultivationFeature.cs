/*
 * Gives characters cultivation from two sources: a store that fills with time, and pills with a
 * daily limit. No timer fills the store. A Concentration records an amount and a moment, StoreOf
 * works out the present amount from it whenever it is needed, and a new record is written back
 * when the grade is raised or the store collected. OnConcentrate hands one such reckoning to
 * TryRaise or TryCollect, and SendStore then reckons again to show the outcome. The pill limit
 * depends on the character's realm, which RealmFeature supplies.
 */
using com.proto;

namespace Kel.LocalServer;

public enum CultivationText
{
    AtHighestGrade = 1171425,
    NotFull = 1171433,
    NoPillsLeft = 1171434,
}

/// <summary>
/// The store in which cultivation gathers: it held <paramref name="Stored"/> at <paramref name="Since"/>.
/// </summary>
public sealed record Concentration(int Grade, long Stored, long Since);

public sealed partial class Character
{
    /// <summary>Null until it is first changed: the store has then been filling since the character was made.</summary>
    public Concentration? Concentration { get; set; }

    public DailyCount PillsTaken { get; init; } = new();
}

/// <summary>Where cultivation comes from: a store that fills by itself, and pills.</summary>
public sealed class CultivationFeature : Feature
{
    private const int Pill = 1590;
    private const int RaiseGrade = 2;
    private const int Collect = 3;
    /// <summary>
    /// The rates in srv_Concentration are per period of this length.
    /// </summary>
    private const long Period = Calendar.Minute;

    /// <summary>The columns with the prices of collecting once and twice as much.</summary>
    private static readonly string[] Prices = ["single", "double"];

    /// <summary>
    /// Null for a grade that the table lacks, which is how the highest grade is recognised.
    /// </summary>
    private TableRow? Grade(int grade) => Tables["srv_Concentration"].Find("id", grade);

    /// <summary>
    /// The privilege is a percentage on top, and fractions are dropped: a rate of 25 with 10
    /// percent gives 27.
    /// </summary>
    private int RateOf(Character character, TableRow grade) =>
        grade.Int("rate") * (100 + Server.Get<VipFeature>().Privileges(character).Int("q_cultiProm")) / 100;

    /// <summary>As it stands now. The running period is not lost.</summary>
    private Concentration StoreOf(Character character)
    {
        // A character without a record has grade 1 and an empty store that began at its creation.
        Concentration store = character.Concentration ?? new Concentration(1, 0, character.CreatedAt);
        TableRow grade = Grade(store.Grade)!.Value;
        // Whole periods only, and none if the clock stands before Since.
        long periods = Math.Max(0, Server.Now - store.Since) / Period;
        long stored = store.Stored + periods * RateOf(character, grade);
        // Since moves on by the periods counted, not to now: after 3.5 minutes at a rate of 10, a
        // stored 100 becomes 130 and the half minute still counts. A full store takes the present
        // moment instead, so time spent full earns nothing once there is room again.
        return stored >= grade.Int("capacity")
            ? new(store.Grade, grade.Int("capacity"), Server.Now)
            : new(store.Grade, stored, store.Since + periods * Period);
    }

    /// <summary>Also a refusal is answered with the state, for which the client's panel waits.</summary>
    [Handles(SessionState.Playing)]
    private void OnConcentrate(Player player, ReqAttenOperMessage request)
    {
        Concentration store = StoreOf(player);
        if (request.type == RaiseGrade) TryRaise(player, store);
        // The callback repeats the whole request, so the store is reckoned anew then instead of
        // being reused from here.
        if (request.type == Collect) TryCollect(player, store, request.mul, () => OnConcentrate(player, request));
        SendStore(player);
    }

    private void TryRaise(Character character, Concentration store)
    {
        if (Grade(store.Grade + 1) is null) character.Tell(CultivationText.AtHighestGrade);
        else if (Bag.TryPay(character, Amount.Parse(Grade(store.Grade)!.Value.Text("raise"))))
        {
            // Saving the reckoned store settles the time so far at the old grade's rate. If just
            // the grade were changed, the minutes since the old record would count at the new one.
            character.Concentration = store with { Grade = store.Grade + 1 };
        }
    }

    private void TryCollect(Player player, Concentration store, int times, Action again)
    {
        Character character = player.Character;
        TableRow grade = Grade(store.Grade)!.Value;
        // Checked before times picks a column below: 1 is single, 2 is double.
        if (times < 1 || times > Prices.Length) character.Tell(BagText.BadCount);
        else if (store.Stored < grade.Int("capacity")) character.Tell(CultivationText.NotFull);
        else if (Server.Get<BoundGemFeature>().TryPay(player, Amount.Parse(grade.Text(Prices[times - 1])), again))
        {
            // The store is emptied before the bag is filled. The amount given comes from the
            // record passed in, which this doesn't change: a full 1000 collected double gives
            // 2000.
            character.Concentration = new Concentration(store.Grade, 0, Server.Now);
            Bag.Give(character, [new Amount(ItemIds.Cultivation, store.Stored * times)], Reason.Welfare);
        }
    }

    private void SendStore(Character character)
    {
        // Reckoned again, because the request just handled may have raised the grade or emptied
        // the store.
        Concentration store = StoreOf(character);
        TableRow grade = Grade(store.Grade)!.Value;
        TableRow? next = Grade(store.Grade + 1);
        var message = new ResAttenInfoMessage
        {
            atteLevel = store.Grade,
            preCultivation = store.Stored,
            fullCultivation = grade.Int("capacity"),
            atteCultivation = RateOf(character, grade),
            nextAtteLevel = next?.Int("id") ?? 0,
            nextAtteCultivation = next is null ? 0 : RateOf(character, next.Value),
            frequency = (int)(Period / Calendar.Second),
            upAtteLevelCost = grade.Text("raise"),
        };
        message.attenBtn.AddRange(Prices.Select((column, index) => new AttenBtn { mul = index + 1, cost = grade.Text(column) }));
        character.Send(message);
    }

    /// <summary>
    /// Goes by the group of the character's realm, so srv_Realm must have a row for each group in
    /// use.
    /// </summary>
    private int PillsADay(Character character) =>
        Tables["srv_Realm"].Find("group", Server.Get<RealmFeature>().RowOf(character).Int("q_group"))!.Value.Int("pills");

    /// <summary>
    /// Not below 0, even if the character has taken more today than its present realm allows.
    /// </summary>
    private void SendPillsLeft(Character character) =>
        character.Send(new ResCultivationNumMessage
        {
            cultivationTimes = (int)Math.Max(0, PillsADay(character) - character.PillsTaken.Today(Calendar)),
        });

    [Handles(SessionState.Playing, Type = DataGroup.Pills)]
    private void OnPillsLeft(Player player, ReqLoadPlayerDataMessage request) => SendPillsLeft(player);

    /// <summary>The panel, if it is open, would go on refusing the new day's pills.</summary>
    [On]
    private void OnDayBegan(DayBegan _)
    {
        foreach (Player player in Server.Players) SendPillsLeft(player);
    }

    [UsesItem(Pill)]
    private bool OnPill(ItemUse use)
    {
        Character character = use.Player;
        string values = Server.Setting("xiuweidanConfig");
        // A pill that the setting doesn't list is found as an empty amount with a count of 0, and
        // is refused below before any of the day's allowance is used.
        long value = Array.Find(Amount.Parse(values), pill => pill.ItemId == use.Item.ModelId).Count;
        if (value == 0) return use.Player.Refuse(ItemText.NotUsable);
        // The whole count is asked for at once, and before anything is given.
        if (!character.PillsTaken.TryUse(Calendar, PillsADay(character), use.Count))
            return use.Player.Refuse(CultivationText.NoPillsLeft);

        Bag.Give(character, [new Amount(ItemIds.Cultivation, value) * use.Count], Reason.ItemUse);
        SendPillsLeft(character);
        return true;
    }
}
