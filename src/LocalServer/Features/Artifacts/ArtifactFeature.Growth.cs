/*
 * Handles a player's requests to grow artifacts. OnOperate and OnOperateLook look the row up and
 * hand it to Activate, Feed, RaiseStar or TakeElixir. Each of these checks, then pays, then
 * changes the character, so that a refusal costs nothing. The client is answered, and Changed
 * brings attributes and red points up to date. Activations and gained levels are also raised as
 * events for other features.
 */
using com.proto;

namespace Kel.LocalServer;

// Activating, levels, stars and elixirs.
public sealed partial class ArtifactFeature
{
    /// <summary>
    /// Both messages share this number, but 2 and 3 mean something else in each, so a type must be
    /// read together with its message.
    /// </summary>
    private const int Activation = 1;
    private const int FeedOnce = 2, FeedForALevel = 3;
    private const int NextStar = 2, Elixir = 3;

    /// <summary>What the main artifact's level takes; nothing at the top.</summary>
    private Amount[] FoodsOf(ArtifactPiece main, OwnedArtifact owned) =>
        LevelOf(main, owned) is { } level && level.Int("q_exp") > 0 ? Amount.Parse(level.Text("q_cosume")) : [];

    /// <summary>Of an illusion's or a fashion's activation, or else of its next star; null at the highest.</summary>
    private Amount[]? NextCost(Character character, ArtifactPiece piece) =>
        !character.Artifacts.TryGetValue(piece.Id, out OwnedArtifact? owned) ? Amount.Parse(piece.Row.Text("q_cosume"))
        : owned.Star < piece.Row.Int("q_maxStar")
            && StarOf(piece, owned) is { } star ? [new Amount(piece.Row.Int("q_starUpCost"), star.Int("q_costNum"))]
        : null;

    /// <summary>
    /// The first reason that applies is the one the player sees. A cost item without a row or a
    /// level requirement compares with null, which is false, and so doesn't hinder. Whether the
    /// character can pay is left to the caller.
    /// </summary>
    private Enum? ElixirHindrance(Character character, TableRow elixir) =>
        !OwnsMain(character, elixir.Int("q_type")) ? ArtifactText.NotOwned
        : character.Elixirs.Of(elixir.Int("q_id")) >= elixir.Int("q_num") ? ArtifactText.ElixirLimit
        : Amount.Parse(elixir.Text("q_cost")).Any(cost => character.Level < Bag.RowOf(cost.ItemId)?.Int("s_level")) ? ItemText.LevelTooLow
        : null;

    [Handles(SessionState.Playing)]
    private void OnOperate(Player player, ReqArtifactOperMessage request)
    {
        // Feeding fits main artifacts alone. An id without a row gives null and ends in the
        // default, as does a look sent with a feeding type.
        switch (Find(request.id), request.type)
        {
            case ({ } piece, Activation): Activate(player, piece); break;
            case ({ Page: ArtifactPage.Main } main, FeedOnce or FeedForALevel):
                Feed(player, main, request.cost, request.type == FeedOnce);
                break;
            default: player.Tell(ArtifactText.Unknown); break;
        }
    }

    [Handles(SessionState.Playing)]
    private void OnOperateLook(Player player, ReqArtifactMetaOperMessage request)
    {
        switch (Find(request.id), request.type)
        {
            // Here the id is that of an elixir's row, so what Find made of it is ignored.
            case (_, Elixir) when Tables["ArtifactdrugsTemplate"].Find("q_id", request.id) is { } elixir: TakeElixir(player, elixir); break;
            case ({ } piece, Activation): Activate(player, piece); break;
            case ({ Page: not ArtifactPage.Main } look, NextStar): RaiseStar(player, look); break;
            default: player.Tell(ArtifactText.Unknown); break;
        }
    }

    private bool Activate(Player player, ArtifactPiece piece)
    {
        Character character = player.Character;
        if (character.Artifacts.ContainsKey(piece.Id)) return player.Refuse(ArtifactText.AlreadyOwned);

        // The function's number is the base plus the kind: the main weapon needs 302, its
        // illusions 305 and the main weapon itself. The last arm means fashions, since Start keeps
        // no other pages.
        bool isOpen = piece.Page switch
        {
            ArtifactPage.Main => IsOpen(character, MainFunctions + piece.Kind),
            ArtifactPage.Illusion => OwnsMain(character, piece.Kind) && IsOpen(character, IllusionFunctions + piece.Kind),
            _ => true,
        };
        if (!isOpen) return player.Refuse(ArtifactText.Locked);
        if (!Bag.TryPay(character, Amount.Parse(piece.Row.Text("q_cosume")))) return false;

        Gain(character, piece);
        Answer(character, piece);
        return true;
    }

    /// <summary>
    /// Also called by OnList, which takes no payment. It overwrites what is there, so callers must
    /// first check that the piece isn't owned. Attributes are recalculated before the event, so
    /// listeners find the new strength.
    /// </summary>
    private void Gain(Character character, ArtifactPiece piece)
    {
        character.Artifacts[piece.Id] = new OwnedArtifact();
        Changed(character);
        if (piece.Page == ArtifactPage.Main) Server.Raise(new ArtifactRaised(character, piece.Id, 1));
        else Server.Raise(new LookGained(character, piece.Id));
    }

    // The client takes the first of these answers for main artifacts alone.
    private static void Answer(Character character, ArtifactPiece piece)
    {
        if (piece.Page == ArtifactPage.Main)
            character.Send(new ResArtifactOperMessage { artifact = Describe(character, piece) });
        else character.Send(new ResArtifactMetaOperMessage { artifactMeta = Describe(character, piece) });
    }

    private bool Feed(Player player, ArtifactPiece main, int foodId, bool once)
    {
        if (!player.Character.Artifacts.TryGetValue(main.Id, out OwnedArtifact? owned))
            return player.Refuse(ArtifactText.NotOwned);

        Amount[] foods = FoodsOf(main, owned);
        if (foods.Length == 0) return player.Refuse(ArtifactText.TopLevel);
        // The level's row may accept several foods; the entry for the chosen item also says how
        // many make up one portion.
        if (foods.Where(food => food.ItemId == foodId).ToArray() is not [var portion, ..])
            return player.Refuse(ArtifactText.WrongFood);

        // What one portion yields: an item counts for at least 1, so exp is above 0 for a positive
        // portion and can be divided by below.
        long exp = portion.Count * Math.Max(1, Bag.RowOf(foodId)!.Value.Long("q_heroexp"));
        long lacking = LevelOf(main, owned)!.Value.Int("q_exp") - owned.Exp;
        // Rounds up to the portions that reach the next level, limited by the bag. With 250
        // lacking, 100 a portion and 7 items in portions of 2, it is min(3, 3) = 3. The minimum of
        // 1 leaves it to TryPay to refuse a bag without a full portion.
        long times = once
            ? 1
            : Math.Max(1, Math.Min((lacking + exp - 1) / exp, Bag.Count(player, foodId) / portion.Count));
        if (!Bag.TryPay(player, portion * times)) return false;

        int levelBefore = owned.Level;
        owned.Exp += exp * times;
        // Surplus carries over, and one feeding may gain several levels: with 230 of 100 needed,
        // the level rises and 130 remain towards the next. A missing row or a need of 0 marks the
        // top and ends the loop.
        while (LevelOf(main, owned)?.Int("q_exp") is > 0 and int needed && owned.Exp >= needed)
        {
            owned.Level++;
            owned.Exp -= needed;
        }

        Answer(player, main);
        // Attributes come from the level's row, so experience alone needs the answer but no
        // recalculation.
        if (owned.Level == levelBefore) return true;

        Changed(player);
        Server.Raise(new ArtifactRaised(player, main.Id, owned.Level));
        return true;
    }

    private bool RaiseStar(Player player, ArtifactPiece look)
    {
        // This must come before NextCost, which for a piece that isn't owned returns the price of
        // activation.
        if (!player.Character.Artifacts.TryGetValue(look.Id, out OwnedArtifact? owned))
            return player.Refuse(ArtifactText.NotOwned);
        if (NextCost(player, look) is not { } cost) return player.Refuse(ArtifactText.TopStar);
        if (!Bag.TryPay(player, cost)) return false;

        owned.Star++;
        Answer(player, look);
        Changed(player);
        return true;
    }

    private bool TakeElixir(Player player, TableRow elixir)
    {
        Character character = player.Character;
        // Asked again here, whatever the red point showed, since the request may come at any time.
        if (ElixirHindrance(character, elixir) is { } hindrance) return player.Refuse(hindrance);
        if (!Bag.TryPay(character, Amount.Parse(elixir.Text("q_cost")))) return false;

        int id = elixir.Int("q_id");
        character.Elixirs.Raise(id);
        // Sent after the count was raised, so the client gets the new total and not the step.
        player.Send(new ResArtifactMetaOperMessage { artifactDrugs = new ArtifactDrugs { id = id, useNum = character.Elixirs[id] } });
        Changed(character);
        return true;
    }
}
