/*
 * Keeps the rows of artifacts, turns what a character owns into attributes, and answers the
 * windows that list and wear them. Start fills _pieces, on which all lookups rest. State lives in
 * the character's Artifacts, Elixirs and WornLooks, and levels and stars are looked up in their
 * tables when needed. After a change to what is owned, Changed must be called, which recalculates
 * attributes and then the red points. Changes to the bag or the level refresh the points alone.
 */
using System.Globalization;
using com.proto;

namespace Kel.LocalServer;

/// <summary>
/// Wings, weapon and treasure, their illusions and elixirs, and the fashions. All that is owned adds its
/// attributes, worn or not.
/// </summary>
public sealed partial class ArtifactFeature : Feature
{
    /// <summary>
    /// Any other wearType takes the piece off.
    /// </summary>
    private const int PutOn = 1;

    // Each is followed by those of the kinds 1 to 3.
    private const int MainFunctions = 300, IllusionFunctions = 303;
    /// <summary>
    /// KindFlags is itself a point, lit if any kind has something to do. The other bases aren't
    /// points of their own: 164 is the treasure's KindFlags + 3, and 173 the treasure's
    /// IllusionFlags + 3.
    /// </summary>
    private const int KindFlags = 161, LevelFlags = 164, IllusionFlags = 170, ElixirFlags = 173;

    private const int FashionFlag = 31;

    /// <summary>Without the looks that are on no page here, which the character window sells.</summary>
    private ArtifactPiece[] _pieces = [];

    /// <summary>
    /// Dropping undefined pages here lets the other methods treat whatever is neither main nor
    /// illusion as a fashion.
    /// </summary>
    public override void Start() =>
        _pieces = [.. Tables["ArtifactTemplate"].Select(row => new ArtifactPiece(row)).Where(piece => Enum.IsDefined(piece.Page))];

    /// <summary>
    /// Runs whenever a sheet is built anew, so it must read the character and change nothing.
    /// </summary>
    public override void AddAttributes(Character character, Sheet sheet)
    {
        // Bots wear wings for show, given by DressBots, and gain no strength from them.
        if (character.IsBot) return;

        foreach (ArtifactPiece piece in _pieces)
        {
            if (!character.Artifacts.TryGetValue(piece.Id, out OwnedArtifact? owned)) continue;

            // A main artifact gives its level's attributes in full; a look gives its own row's
            // attributes, scaled by the percentage of its star. Without a row for the level or
            // star it adds nothing.
            if (piece.Page == ArtifactPage.Main) sheet.Add(LevelOf(piece, owned)?.Text("q_attribute") ?? "");
            else AddShare(sheet, piece.Row.Text("q_attribute"), StarOf(piece, owned)?.Float("q_attributePer") ?? 0);
        }

        foreach ((int id, int taken) in character.Elixirs)
        {
            // An elixir counts once for each time taken: "401_20" taken 3 times adds 60.
            sheet.Add(Tables["ArtifactdrugsTemplate"].Find("q_id", id)?.Text("q_attr") ?? "", taken);
        }
    }

    /// <summary>
    /// The value is the last field of an entry, where Sheet.Add reads the second. Fractions are cut
    /// off entry by entry: "401_25" at 50 percent adds 12.
    /// </summary>
    private static void AddShare(Sheet sheet, string attributes, float percent)
    {
        foreach (string[] fields in attributes.Split(',', StringSplitOptions.RemoveEmptyEntries).Select(entry => entry.Split('_')))
            sheet.Add(
                (Stat)int.Parse(fields[0], CultureInfo.InvariantCulture),
                (int)(int.Parse(fields[^1], CultureInfo.InvariantCulture) * percent / 100));
    }

    /// <summary>Level and star are 0 for what isn't owned.</summary>
    private static Artifact Describe(Character character, ArtifactPiece piece)
    {
        OwnedArtifact? owned = character.Artifacts.GetValueOrDefault(piece.Id);
        return new Artifact
        {
            id = piece.Id,
            artifactType = piece.Kind,
            level = owned?.Level ?? 0,
            exp = owned?.Exp ?? 0,
            star = owned?.Star ?? 0,
            on = character.WornLooks.ContainsValue(piece.Id),
        };
    }

    /// <summary>
    /// Null unless exactly one row has the id. Array.Find wouldn't do, as it returns an empty
    /// struct, not null, when nothing matches.
    /// </summary>
    private ArtifactPiece? Find(int id) =>
        Array.FindAll(_pieces, piece => piece.Id == id) is [var found] ? found : null;

    private IEnumerable<ArtifactPiece> PiecesOf(ArtifactPage page, int kind) =>
        _pieces.Where(piece => piece.Page == page && piece.Kind == kind);

    /// <summary>
    /// Levels belong to the kind: a weapon at level 12 reads row 2012. Null when the table has no
    /// such row.
    /// </summary>
    private TableRow? LevelOf(ArtifactPiece piece, OwnedArtifact owned) =>
        Tables["ArtifactLevelTemplate"].Find("q_id", piece.KeyOf(owned.Level));

    /// <summary>
    /// Pieces of one kind share their star rows, so star 3 of any fashion of kind 4 is row 4003;
    /// the highest star and the item to pay with come from the piece's own row.
    /// </summary>
    private TableRow? StarOf(ArtifactPiece piece, OwnedArtifact owned) =>
        Tables["ArtifactStarTemplate"].Find("q_id", piece.KeyOf(owned.Star));

    private bool OwnsMain(Character character, int kind) =>
        PiecesOf(ArtifactPage.Main, kind).Any(main => character.Artifacts.ContainsKey(main.Id));

    /// <summary>The main line opens a function at about its level, but may be there a little sooner.</summary>
    private bool IsOpen(Character character, int function) =>
        character.OpenedFunctions.Contains(function) || character.Level >= Server.OpeningLevel(function);

    /// <summary>
    /// Call it after the character has been changed, since both steps read its present state.
    /// </summary>
    private void Changed(Character character)
    {
        Attributes.Recalculate(character);
        LightRedPoints(character);
    }

    /// <summary>
    /// Sets each point outright, so it also puts out those that no longer apply. Kinds whose main
    /// artifact isn't owned are passed over, and their points stay as they were.
    /// </summary>
    private void LightRedPoints(Character character)
    {
        bool anyKind = false;
        foreach (ArtifactPiece main in _pieces.Where(piece => piece.Page == ArtifactPage.Main && character.Artifacts.ContainsKey(piece.Id)))
        {
            // Passes on how many usable foods the bag holds, which is 0 at the top level, where
            // FoodsOf is empty.
            bool levels = character.SetGrowthDot(
                LevelFlags + main.Kind, FoodsOf(main, character.Artifacts[main.Id]).Sum(food => Bag.Count(character, food.ItemId)));
            // Waits until the function has really been opened, whereas Activate also accepts a
            // sufficient level through IsOpen.
            bool illusions = character.OpenedFunctions.Contains(IllusionFunctions + main.Kind)
                && PiecesOf(ArtifactPage.Illusion, main.Kind).Any(CanGrow);
            bool elixirs = Tables["ArtifactdrugsTemplate"].Any(row =>
                row.Int("q_type") == main.Kind
                    && ElixirHindrance(character, row) is null
                    && Bag.CanPay(character, Amount.Parse(row.Text("q_cost"))));
            character.SetRedPoint(IllusionFlags + main.Kind, illusions);
            character.SetRedPoint(ElixirFlags + main.Kind, elixirs);
            character.SetRedPoint(KindFlags + main.Kind, levels || illusions || elixirs);
            anyKind |= levels || illusions || elixirs;
        }

        character.SetRedPoint(KindFlags, anyKind);
        character.SetRedPoint(FashionFlag, PiecesOf(ArtifactPage.Fashion, ArtifactKind.Fashion).Any(CanGrow));

        // Covers both activation and the next star, as NextCost chooses between them; at the
        // highest star it is null and no point is lit.
        bool CanGrow(ArtifactPiece piece) => NextCost(character, piece) is { } cost && Bag.CanPay(character, cost);
    }

    [Handles(SessionState.Playing)]
    private void OnList(Player player, ReqArtifactMessage request)
    {
        Character character = player.Character;
        var list = new ResArtifactMessage();
        // Main artifacts are listed once owned, so a free one must be gained before it is
        // described.
        foreach (ArtifactPiece main in PiecesOf(ArtifactPage.Main, request.type))
        {
            // The window has no button for it, and the client asks only once, which a lost connection may swallow.
            if (!character.Artifacts.ContainsKey(main.Id)
                && character.OpenedFunctions.Contains(MainFunctions + main.Kind))
            {
                Gain(character, main);
            }

            if (character.Artifacts.ContainsKey(main.Id)) list.artifact.Add(Describe(character, main));
        }

        // Fashions are listed owned or not, with level and star 0 for those still to be had.
        list.artifact.AddRange(PiecesOf(ArtifactPage.Fashion, request.type).Select(fashion => Describe(character, fashion)));
        player.Send(list);
    }

    [Handles(SessionState.Playing)]
    private void OnListIllusions(Player player, ReqArtifactMetaMessage request)
    {
        var list = new ResArtifactMetaMessage { artType = request.artType };
        list.artifactMeta.AddRange(PiecesOf(ArtifactPage.Illusion, request.artType).Select(illusion => Describe(player, illusion)));
        player.Send(list);
    }

    [Handles(SessionState.Playing)]
    private void OnListElixirs(Player player, ReqArtifactDrugsMessage request)
    {
        var list = new ResArtifactDrugsMessage { arType = request.artType };
        list.artifactDrugs.AddRange(Tables["ArtifactdrugsTemplate"].Where(row => row.Int("q_type") == request.artType)
            .Select(row => new ArtifactDrugs { id = row.Int("q_id"), useNum = player.Character.Elixirs.Of(row.Int("q_id")) }));
        player.Send(list);
    }

    [Handles(SessionState.Playing)]
    private void OnWear(Player player, ReqArtifactWearMessage request)
    {
        Character character = player.Character;
        // An unknown id and a piece that isn't owned get the same answer.
        if (Find(request.otherId) is not { } piece || !character.Artifacts.ContainsKey(piece.Id))
        {
            player.Tell(ArtifactText.NotOwned);
            return;
        }

        bool putsOn = request.wearType == PutOn;
        // Taking off requires that this very piece is worn; otherwise a late request could remove
        // another of the same kind.
        if (putsOn || character.WornLooks.ContainsValue(piece.Id))
        {
            Server.Get<WornLooksFeature>().Wear(character, piece.Kind, putsOn ? piece.Id : 0);
        }
    }

    [On]
    private void OnBagChanged(BagChanged changed) => LightRedPoints(changed.Character);

    /// <summary>
    /// Some foods and elixirs ask for a level, so a point may light up without any change to the
    /// bag.
    /// </summary>
    [On]
    private void OnLevelGained(LevelGained gained) => LightRedPoints(gained.Character);

    // For whoever meets them.
    [On(Order.Late)]
    private void DressBots(Started _)
    {
        // Filtered by kind alone, so main wings and their illusions are both in the draw.
        ArtifactPiece[] wings = [.. _pieces.Where(piece => piece.Kind == ArtifactKind.Wings)];
        // A bot that already has an artifact keeps its look. Function 304, the illusions of wings,
        // decides who is far enough.
        foreach (Character bot in Roster.Bots.Where(bot => bot.Artifacts.Count == 0 && IsOpen(bot, IllusionFunctions + ArtifactKind.Wings)))
        {
            int id = Dice.Pick(wings).Id;
            // No call to Changed is needed, because AddAttributes skips bots.
            bot.Artifacts[id] = new OwnedArtifact();
            bot.WornLooks[ArtifactKind.Wings] = id;
        }
    }
}
