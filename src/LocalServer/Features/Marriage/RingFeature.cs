/*
 * Wakes a player's wedding ring for a price and raises it along the rows of RinggradeTemplate.
 * OnWake and OnRaise check the request, and Raise turns items into progress. Both end in Changed
 * when the grade is new, which hands out the matching item, refreshes the spouse and raises
 * RingRaised, on which MarriageFeature grants love titles. Each request is answered through Send,
 * also when it was refused.
 */
using com.proto;

namespace Kel.LocalServer;

/// <summary>A ring has been woken, or has reached a new grade.</summary>
public sealed record RingRaised(Character Character, int Level) : IDeed
{
    public Deed Deed => new(Character, Goal.Ring, Level: Level);
}

public sealed class WeddingRing
{
    public long Id { get; init; }

    /// <summary>The ring's row of <c>RinggradeTemplate</c>, which is also the item that is worn for it.</summary>
    public int Grade { get; set; }

    /// <summary>
    /// Points gathered towards the next grade. What exceeds the need of one grade is carried into
    /// the next.
    /// </summary>
    public int Progress { get; set; }
}

public sealed partial class Character
{
    /// <summary>Null until it is woken. It outlasts a divorce.</summary>
    public WeddingRing? Ring { get; set; }
}

/// <summary>The wedding ring, which strengthens its wearer and the wearer's spouse.</summary>
public sealed class RingFeature : Feature
{
    public const int Slot = 315;

    /// <summary>
    /// The two request types that OnRaise takes: a single step, or as many as the bag and the grade
    /// allow.
    /// </summary>
    private const int Once = 1;
    private const int ToNextGrade = 2;
    private const int Awake = 1;
    private const int MenuFlag = 370;
    private const int TabFlag = 371;

    private TableRow FirstRing => Tables["RingTemplate"][0];

    /// <summary>
    /// Null for no character, for a ring not yet woken and for a grade without a row, so callers
    /// can treat all three as having no ring.
    /// </summary>
    public TableRow? GradeOf(Character? wearer) =>
        wearer?.Ring is { } ring ? Tables["RinggradeTemplate"].Find("q_gradeID", ring.Grade) : null;

    /// <summary>
    /// The spouse's ring; one's own counts as equipment. A bot gathers nothing, and is taken to keep step
    /// with its spouse.
    /// </summary>
    public override void AddAttributes(Character character, Sheet sheet) =>
        sheet.Add(GradeOf(character.Spouse is { IsBot: true } ? character : character.Spouse)?.Text("q_marriage") ?? "");

    private static Amount[] CostOf(TableRow grade) => Amount.Parse(grade.Text("q_consume"));

    [Handles(SessionState.Playing)]
    private void OnInfo(Player player, ReqMarryRingInfoMessage request) => Send(player);

    [Handles(SessionState.Playing)]
    private void OnWake(Player player, ReqActivateMarryRingMessage request)
    {
        if (player.Character.Ring is not null) player.Tell(MarriageText.RingAwakeAlready);
        else if (request.modelID != FirstRing.Int("q_ID")) player.Tell(MarriageText.NoRing);
        else if (Bag.TryPay(player, Amount.Parse(FirstRing.Text("q_condition"))))
        {
            // The id of the first ring also serves as its first grade, so RinggradeTemplate must
            // have a row under that id; Changed reads it without a check.
            player.Character.Ring = new WeddingRing { Id = Server.NextId(), Grade = request.modelID };
            Changed(player);
        }

        Send(player);
    }

    [Handles(SessionState.Playing)]
    private void OnRaise(Player player, ReqUpGradeMarryRingMessage request)
    {
        if (player.Character.Ring is not { } ring
            || ring.Id != request.id
            || request.type is not (Once or ToNextGrade)
            || GradeOf(player) is not { } grade)
        {
            player.Tell(MarriageText.NoRing);
        }
        else if (grade.Int("nextID") == 0) player.Tell(MarriageText.FinestRing);
        else Raise(player, ring, grade, request.type == ToNextGrade);

        Send(player);
    }

    private void Raise(Player player, WeddingRing ring, TableRow grade, bool toNextGrade)
    {
        int needed = (int)grade.Float("q_starnumber");
        int step = (int)grade.Float("q_progressbar");
        Amount[] cost = CostOf(grade);
        // Rounded up: with 100 needed, 35 reached and 10 a step, (65 + 9) / 10 gives 7 steps. The
        // step must not be zero.
        long lacking = (needed - ring.Progress + step - 1) / step;
        // The scarcest item sets the limit: at 3 apiece, 14 in the bag pay for 4 steps. At least
        // one step is tried, so an empty bag fails in TryPay instead of passing as a free purchase
        // of nothing.
        long steps = toNextGrade
            ? Math.Max(1, cost.Select(each => Bag.Count(player, each.ItemId) / each.Count).Append(lacking).Min())
            : 1;
        if (!Bag.TryPay(player, [.. cost.Select(each => each * steps)])) return;

        ring.Progress += (int)steps * step;
        if (ring.Progress < needed) return;

        ring.Grade = grade.Int("nextID");
        // Seven steps of 10 on top of 35 make 105, so 5 remain for the new grade. One request
        // raises by one grade at most.
        ring.Progress -= needed;
        Changed(player);
    }

    /// <summary>
    /// Call it only after the ring holds its new grade, because the item, the spouse's attributes
    /// and the event are all taken from that.
    /// </summary>
    private void Changed(Player wearer)
    {
        TableRow grade = GradeOf(wearer)!.Value;
        Server.Get<EquipmentFeature>().Bestow(wearer, Bag.Make(new Amount(grade.Int("q_gradeID"), 1, Bound: true))[0]);
        // AddAttributes gives the spouse a share of this ring, which would otherwise stay at the
        // old grade.
        if (wearer.Character.Spouse is { } spouse) Attributes.Recalculate(spouse);
        // The price of the next step has changed with the grade, after the payment was made.
        LightDots(wearer);
        Server.Raise(new RingRaised(wearer, grade.Int("q_lv")));
    }

    /// <summary>Always with a record: without one the client closes its window.</summary>
    private void Send(Player player)
    {
        var record = new MarryRingInfomation();
        if (player.Character.Ring is { } ring && GradeOf(player) is { } grade)
        {
            record.id = ring.Id;
            record.modelID = ring.Grade;
            record.progress = ring.Progress;
            record.status = Awake;
            record.stage = grade.Int("q_jingjie");
            record.fight = Attributes.PowerOf(player, grade.Text("q_cqproperty"));
        }

        player.Send(new ResMarryRingInfoMessage { marryRingInfomation = record });
    }

    /// <summary>
    /// Lit when the bag covers one more step, not a whole grade, or the price of waking if there is
    /// no ring yet. A ring of the finest grade leaves both dots dark.
    /// </summary>
    private void LightDots(Character character)
    {
        bool canGrow = GradeOf(character) is { } grade
            ? grade.Int("nextID") != 0 && Bag.CanPay(character, CostOf(grade))
            : Bag.CanPay(character, Amount.Parse(FirstRing.Text("q_condition")));
        character.SetRedPoint(MenuFlag, canGrow);
        character.SetRedPoint(TabFlag, canGrow);
    }

    [On]
    private void OnBagChanged(BagChanged changed) => LightDots(changed.Character);
}
