using com.proto;

namespace Kel.LocalServer;

public sealed partial class Character
{
    /// <summary>The cards of its last win. They are saved, so that the free one survives the server.</summary>
    public CardDraw? Draw { get; set; }
}

/// <param name="Covered">The rewards that have not been drawn.</param>
public sealed record CardDraw(long Id, int Count, List<Amount> Covered)
{
    /// <summary>0 until the cards are asked for.</summary>
    public long EndsAt { get; set; }

    internal int Turned => Count - Covered.Count;
}

/// <summary>
/// The draw after a win. The first card is free, and is given unseen to whoever leaves without turning it.
/// </summary>
public sealed class CardFeature : Feature
{
    private const int Turn = 0;
    private const long Lasts = 15_000;

    // The client turns a card by itself in its last second.
    private const long Grace = 3000;
    private const int GemsMorePerCard = 10;
    private const int HighQuality = 3;

    /// <summary>Returns the id with which the client asks for the cards.</summary>
    public long Deal(Character character, IReadOnlyList<Amount> cards)
    {
        End(character);
        return (character.Draw = new CardDraw(Server.NextId(), cards.Count, [.. cards])).Id;
    }

    public void End(Character character)
    {
        if (character.Draw is not { } draw) return;

        character.Draw = null;
        if (draw.Turned == 0) Bag.Give(character, [Dice.Pick(draw.Covered)], Reason.Dungeon);
    }

    private static Amount PriceOfNext(CardDraw draw) => new(ItemIds.BoundGems, GemsMorePerCard * draw.Turned);

    [On]
    private void OnEntered(Entered entered) => End(entered.Player);

    [Handles(SessionState.Playing)]
    private void OnList(Player player, ReqCardsListMessage request)
    {
        // The client has hidden its result, and only a draw that ends brings it back.
        if (player.Character.Draw is not { } draw || draw.Id != request.id)
        {
            player.Send(new ResCardsListMessage { endTime = Server.Now });
            return;
        }

        if (draw.EndsAt == 0) draw.EndsAt = Server.Now + Lasts;
        var list = new ResCardsListMessage { cardCount = draw.Covered.Count, endTime = draw.EndsAt, cost = $"{PriceOfNext(draw)}" };
        list.rewards.AddRange(draw.Covered.Select(reward => $"{reward}"));
        player.Send(list);
    }

    [Handles(SessionState.Playing)]
    private void OnClick(Player player, ReqClickCardMessage request)
    {
        if (player.Character.Draw is not { EndsAt: > 0 } draw || draw.Id != request.id) return;

        if (request.act != Turn || Server.Now > draw.EndsAt + Grace)
        {
            End(player);
            return;
        }

        // A turn that is refused is answered too, without a reward: the client allows no other until then.
        var shown = new ResShowCardsMessage();
        if (draw.Covered.Count > 0
            && (draw.Turned == 0 || Server.Get<BoundGemFeature>().TryPay(player, PriceOfNext(draw), () => OnClick(player, request))))
        {
            Amount reward = Dice.Pick(draw.Covered);
            draw.Covered.Remove(reward);
            Bag.Give(player, [reward], Reason.Dungeon, Showing.Quiet);
            shown.gotReward = $"{reward}";
            shown.highQuality = Bag.RowOf(reward.ItemId)?.Int("s_quality") >= HighQuality;
        }

        shown.index = draw.Turned;
        shown.cost = $"{PriceOfNext(draw)}";
        player.Send(shown);
    }
}
