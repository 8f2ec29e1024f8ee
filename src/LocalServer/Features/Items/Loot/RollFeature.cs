using com.proto;

namespace Kel.LocalServer;

/// <summary>
/// Loot that several roles throw dice for. The highest throw takes an item; one that nobody wants is lost.
/// </summary>
public sealed class RollFeature : Feature
{
    private const int MillisecondsToDecide = 20_000;
    private const int ShownAtOnce = 3;
    private const int Grace = 3000;
    private const int HighestThrow = 100;

    private readonly Dictionary<long, Roll> _rolls = [];

    public void Offer(IReadOnlyList<Role> roles, IEnumerable<Amount> loot)
    {
        List<Item> items = [.. loot.SelectMany(Bag.Make)];
        if (items.Count == 0) return;

        // An offer's clock starts only when the client has room to show it, behind those of other rolls.
        long lasts = MillisecondsToDecide * Screens(items.Count + roles.Max(role => OpenTo(role.Character)));
        var roll = new Roll(Server.NextId(), [.. roles.Select(role => role.Character)], items, Server.Uptime + lasts);
        _rolls[roll.Id] = roll;
        foreach (Character character in roll.Characters)
        {
            // Whoever is just coming back is asked once the map stands.
            if (character.Player is not { AwaitsQuestions: true }) character.Send(Describe(roll, character));
            if (character.IsBot)
            {
                Server.Get<BotFeature>().Ponder(
                    () => roll.Items.ForEach(item => Answer(roll, character, item.Id, !Bag.Suits(character, item.ModelId))));
            }
        }

        Server.After(lasts + Grace, () => End(roll));
    }

    public override IEnumerable<IMessage> Unanswered(Player player) => _rolls.Values
        .Where(roll => roll.Characters.Contains(player) && roll.EndsAt > Server.Uptime)
        .Select(roll => Describe(roll, player))
        .Where(static offer => offer.equip.Count > 0);

    /// <summary>Whether the character has yet to answer one.</summary>
    public bool IsOpenFor(Character character) => OpenTo(character) > 0;

    public override void Stop()
    {
        foreach (Roll roll in _rolls.Values.ToArray()) End(roll);
    }

    [Handles(SessionState.Playing)]
    private void OnAnswer(Player player, ReqRollMessage request)
    {
        if (_rolls.TryGetValue(request.rollsID, out Roll? roll)
            && roll.Characters.Contains(player.Character)
            && roll.Items.Exists(item => item.Id == request.goodsID))
        {
            Answer(roll, player, request.goodsID, request.giveUp);
        }
        else player.Tell(ItemText.Gone);
    }

    [ConsoleCommand("roll", "lets a player and two bots roll for so many of an item")]
    private void Stage(Player player, int item, int count = 1)
    {
        if (Bag.RowOf(item) is null || count is < 1 or > HighestThrow)
            throw new ConsoleException($"{count} of {item} cannot be rolled for.");

        Offer([player, .. Server.Get<BotFeature>().Residents.Take(2)], [new Amount(item, count)]);
    }

    private static int Screens(int items) => (items + ShownAtOnce - 1) / ShownAtOnce;

    private int OpenTo(Character character) =>
        _rolls.Values.Where(roll => roll.Characters.Contains(character)).Sum(roll => OpenTo(character, roll).Count());

    /// <summary>What the character has not yet answered.</summary>
    private static IEnumerable<Item> OpenTo(Character character, Roll roll) =>
        roll.Items.Where(item => !roll.Throws.ContainsKey((character, item.Id)));

    private ResPushRollsMessage Describe(Roll roll, Character character)
    {
        var offer = new ResPushRollsMessage { rollsID = roll.Id };
        offer.equip.AddRange(OpenTo(character, roll).Select(Bag.Describe));
        offer.countDown = (int)Math.Min(MillisecondsToDecide, (roll.EndsAt - Server.Uptime) / Math.Max(1, Screens(offer.equip.Count)));
        return offer;
    }

    private void Answer(Roll roll, Character character, long itemId, bool givesUp)
    {
        if (roll.Throws.ContainsKey((character, itemId))) return;

        roll.Throws[(character, itemId)] = givesUp ? 0 : Throw();
        if (roll.Throws.Count == roll.Characters.Count * roll.Items.Count) End(roll);
    }

    private int Throw() => Dice.Next(1, HighestThrow + 1);

    private void End(Roll roll)
    {
        if (!_rolls.Remove(roll.Id)) return;

        foreach (Item item in roll.Items)
        {
            // Whoever is cut off, has gone on, or has a window over the offers must not lose the loot.
            roll.Characters.ForEach(character => roll.Throws.TryAdd((character, item.Id), Throw()));
            int ThrowOf(Character character) => roll.Throws[(character, item.Id)];

            var result = new ResRollvalueMessage { good = Bag.Describe(item) };
            result.roll.AddRange(
                roll.Characters.Select(who => new RollValue { playerID = who.Id, playerName = who.Name, rollvalue = ThrowOf(who) }));
            roll.Characters.ForEach(character => character.Send(result));

            // Of equal throws the first wins, as the client reads the result.
            if (roll.Characters.MaxBy(ThrowOf) is { IsBot: false } winner && ThrowOf(winner) > 0)
                Bag.Give(winner, [item], Reason.Pickup);
        }

        roll.Characters.ForEach(character => character.Send(new ResRollOverMessage { rollOver = true, rollId = roll.Id }));
    }

    private sealed record Roll(long Id, List<Character> Characters, List<Item> Items, long EndsAt)
    {
        /// <summary>0 for one who has given the item up.</summary>
        public Dictionary<(Character, long ItemId), int> Throws { get; } = [];
    }
}
