/*
 * Grows a player's mount, its equipment and its soul pills, all kept in the character's Stable.
 * OnRise sends a request to Advance or Improve, which check it and let Fill take the items and add
 * progress; only a full star moves the star or level on. The Outcome they return goes back to the
 * client as a number. Pills take their own way through OnPill, but their limit hangs on the
 * mount's stage, so a new stage sends the pill list again.
 */
using com.proto;

namespace Kel.LocalServer;

// Advancing, equipment and soul pills.
public sealed partial class MountFeature
{
    /// <summary>
    /// The request's type2 for paying until the star is full or the bag runs short. Any other value
    /// buys a single step.
    /// </summary>
    private const int Automatic = 2;
    private const int Stars = 10;
    /// <summary>
    /// A grade's id is 1,000,000 + level * 100 + star, so level 3 with 7 stars is 1,000,307.
    /// GradeOf builds the id and Advance takes it apart again.
    /// </summary>
    private const int FirstGrade = 1_000_000;
    private const int GradesPerStage = 100;

    /// <summary>
    /// The client has words for <see cref="Short"/> and <see cref="AtTheTop"/>, on the advance page only.
    /// </summary>
    private enum Outcome { Risen, Short, AtTheTop, Told }

    private static Amount[] CostOf(TableRow row) => Amount.Parse(row.Text("q_consume"));

    private TableRow GradeOf(Ascent advance) =>
        Tables["MountGradeTemplate"].Find("q_gradeID", FirstGrade + advance.Level * GradesPerStage + advance.Star)!.Value;

    private TableRow LevelOf(Ascent piece) => Tables["MountEquipTemplate"].Find("q_saddleid", piece.Level)!.Value;

    /// <summary>The last level has nothing above it for which stars could be raised.</summary>
    private bool IsComplete(Ascent piece) =>
        Tables["MountEquipTemplate"].Find("q_saddleid", piece.Level + 1)?.Int("q_equipPos") != LevelOf(piece).Int("q_equipPos");

    private TableRow PillOf(TableRow soul) => Bag.RowOf(soul.Int("item"))!.Value;

    /// <summary>
    /// Grows with the stage: at 5 per stage, a mount of stage 3 takes 15. Without a mount it is
    /// counted as stage 1.
    /// </summary>
    private static int PillLimit(Character character, TableRow soul) =>
        soul.Int("perStage") * (character.Stable.Advance?.Level ?? 1);

    /// <summary>
    /// Null means that the mount may advance. A nextID of 0 marks the last grade, and is tested
    /// first so that the top is reported whatever the realm.
    /// </summary>
    private MountText? ObstacleToAdvance(Character character, Ascent advance) =>
        GradeOf(advance).Int("nextID") == 0 ? MountText.AtTheTop
            : character.Realm < GradeOf(advance).Int("q_jingjie") ? MountText.RealmTooLow
            : null;

    // The client waits behind its wait window, so every request is answered.
    [Handles(SessionState.Playing)]
    private void OnRise(Player player, ReqMountQHMessage request)
    {
        bool toNextStar = request.type2 == Automatic;
        Outcome outcome = request.type1 switch
        {
            MountGrowth.Mount => Advance(player, toNextStar),
            MountGrowth.Equipment => Improve(player, request.pos, toNextStar),
            _ => Told(player, MountText.NotOwned),
        };
        // Risen means that progress was paid for, even if no star was filled by it.
        if (outcome == Outcome.Risen) Review(player);
        // The state is the enum's number, counted from 0 in the order of declaration, so
        // reordering Outcome would change what the client is told.
        player.Send(new ResMountQHMessage { type1 = request.type1, type2 = request.type2, pos = request.pos, state = (int)outcome });
    }

    private static Outcome Told(Player player, MountText text)
    {
        player.Tell(text);
        return Outcome.Told;
    }

    private Outcome Advance(Player player, bool toNextStar)
    {
        if (player.Character.Stable is not { Advance: { } advance } stable) return Told(player, MountText.NoMountYet);
        if (ObstacleToAdvance(player, advance) is { } obstacle)
            return obstacle == MountText.AtTheTop ? Outcome.AtTheTop : Told(player, obstacle);

        TableRow grade = GradeOf(advance);
        // Checked ahead of Fill, whose false would otherwise be taken for a star not yet full and
        // reported as Risen.
        if (!Bag.CanPay(player, CostOf(grade))) return Outcome.Short;
        if (!Fill(player, advance, grade, toNextStar)) return Outcome.Risen;

        // The old form must be read before the next line changes the level. Stages count from 1
        // and _forms from 0. A nextID of 1,000,400 leaves 400, which divides into level 4 and star
        // 0.
        int form = _forms[advance.Level - 1];
        (advance.Level, advance.Star) = Math.DivRem(grade.Int("nextID") - FirstGrade, GradesPerStage);
        // The new stage's form is put on only if the old stage's was in use; any other choice of
        // the player stays.
        if (stable.Chosen == form && advance.Star == 0) Choose(player, _forms[advance.Level - 1]);
        AfterGrowth(player);

        // A new stage takes more pills.
        if (advance.Star == 0) SendSouls(player);
        // Counted from the new grade. A stage spans stars 0 to 10, which is 11 steps, so level 3
        // with 4 stars gives 2 * 11 + 4 = 26.
        Server.Raise(new MountAdvanced(player, StepsOf(advance)));
        return Outcome.Risen;
    }

    /// <summary>The stars and stages that it has climbed in all.</summary>
    internal static int StepsOf(Ascent advance) => (advance.Level - 1) * (Stars + 1) + advance.Star;

    private Outcome Improve(Player player, int position, bool toNextStar)
    {
        if (!player.Character.Stable.Equipment.TryGetValue(position, out Ascent? piece))
            return Told(player, MountText.NoMountYet);
        // If there is no row for the next level, the comparison is with null and differs from any
        // position, so such a piece is complete as well.
        if (IsComplete(piece)) return Told(player, MountText.AtTheTop);

        TableRow level = LevelOf(piece);
        if (!Bag.CanPay(player, CostOf(level)))
        {
            // Names the first item that the bag cannot cover.
            player.Tell(BagText.NotEnough, Bag.NameOf(CostOf(level).First(cost => !Bag.CanPay(player, cost)).ItemId));
            return Outcome.Short;
        }

        // The star is counted up only if Fill returned true. The tenth is never kept: 9 becomes
        // 10, and at once the next level with 0 stars.
        if (Fill(player, piece, level, toNextStar) && ++piece.Star == Stars)
        {
            // The next level is simply the next id, which IsComplete has found to be a row for the
            // same position.
            piece.Level++;
            piece.Star = 0;
            AfterGrowth(player);
        }

        return Outcome.Risen;
    }

    /// <summary>
    /// Pays for progress: once, or for as long as the bag allows. True when that has filled the star.
    /// </summary>
    private bool Fill(Player player, Ascent ascent, TableRow row, bool toNextStar)
    {
        Amount[] cost = CostOf(row);
        int step = row.Int("q_progressbar");
        // Rounded up: with 100 needed, 30 reached and 20 a step, (70 + 19) / 20 gives 4.
        int wanted = toNextStar ? (row.Int("q_starnumber") - ascent.Progress + step - 1) / step : 1;
        // The scarcest item may lower that: at 2 apiece, 7 in the bag pay for 3 steps, and
        // progress stops at 90. Both callers have made sure with CanPay that one step is
        // affordable.
        int times = (int)cost.Select(amount => Bag.Count(player, amount.ItemId) / amount.Count).Append(wanted).Min();
        if (!Bag.TryPay(player, [.. cost.Select(amount => amount * times)])) return false;

        ascent.Progress += step * times;
        if (ascent.Progress < row.Int("q_starnumber")) return false;

        // The surplus is dropped, unlike a ring's: 30 + 80 makes 110, and the next star still
        // starts from 0.
        ascent.Progress = 0;
        return true;
    }

    [Handles(SessionState.Playing, Type = DataGroup.MountCollections)]
    private void OnSoulsWanted(Player player, ReqLoadPlayerDataMessage request) => SendSouls(player);

    [Handles(SessionState.Playing)]
    private void OnPill(Player player, ReqMountSoulmonMessage request)
    {
        Stable stable = player.Character.Stable;
        int fed = stable.Pills.GetValueOrDefault(request.modelId);
        // An unknown soul is answered in the same way as a missing mount. Past this test, soul is
        // set for the branches below.
        if (stable.Advance is null || Tables["srv_MountSoul"].Find("id", request.modelId) is not { } soul)
        {
            player.Tell(MountText.NoMountYet);
        }
        else if (player.Level < PillOf(soul).Int("s_level")) player.Tell(ItemText.LevelTooLow);
        else if (fed >= PillLimit(player, soul)) player.Tell(MountText.NoMorePills);
        else if (Bag.TryPay(player, new Amount(soul.Int("item"), 1)))
        {
            // Counted only once the pill is paid for, and before the list is sent, so that the
            // client sees the new number.
            stable.Pills[request.modelId] = fed + 1;
            SendSouls(player);
            AfterGrowth(player);
        }
    }

    /// <summary>
    /// Sends each soul in the table, with 0 for those never fed, together with the limit at the
    /// present stage.
    /// </summary>
    private void SendSouls(Character character)
    {
        var message = new ResMountSoulmonInfoListMessage();
        message.info.AddRange(Tables["srv_MountSoul"].Select(soul => new MountSoulmonInfo
        {
            modelId = soul.Int("id"),
            goodsId = soul.Int("item"),
            useNum = character.Stable.Pills.GetValueOrDefault(soul.Int("id")),
            totalNum = PillLimit(character, soul),
        }));
        character.Send(message);
    }
}
