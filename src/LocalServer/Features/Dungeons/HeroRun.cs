/*
 * Adds a choice of pictures between the last fight and the result. When the base class reports the
 * clear, OnCleared sends the offer and returns the time allowed for choosing. OnPictureChosen
 * records one pick for each player, and ends the run sooner once all who are present have picked.
 * Prize puts the reward of the picked row before the base rewards.
 */
using com.proto;

namespace Kel.LocalServer;

/// <summary>After the last fight each player picks the picture of a hero, and wins fragments of that one.</summary>
[RunsDungeon(DungeonKind.Hero)]
internal sealed class HeroRun : DungeonRun
{
    private const long TimeToChoose = 25_000;
    private const long ChoiceShownFor = 1500;

    private readonly Dictionary<long, TableRow> _chosen = [];
    private bool _isOffering;

    private TableRow[] Pictures => field ??= [.. Dungeons.PicturesOf(Dungeon)];

    public override void OnReady(Player player)
    {
        base.OnReady(player);
        if (_isOffering && !IsOver && !_chosen.ContainsKey(player.Id)) Offer(player);
    }

    public override void OnPictureChosen(Player player, int card)
    {
        // TryAdd comes last, so a card outside the offer records nothing, and a first pick can't
        // be replaced by a second.
        if (!_isOffering
            || IsOver
            || Pictures.Where(row => row.Int("id") == card).ToArray() is not [var picture]
            || !_chosen.TryAdd(player.Id, picture))
        {
            return;
        }

        if (Line.Players.All(member => _chosen.ContainsKey(member.Id)))
            Server.After(ChoiceShownFor, () => Finish(won: true));
    }

    protected override long OnCleared()
    {
        _isOffering = true;
        foreach (Player player in Line.Players) Offer(player);
        return TimeToChoose;
    }

    /// <summary>
    /// Without a pick the dice choose, and that draw isn't stored, so another call may give another
    /// picture.
    /// </summary>
    protected override IReadOnlyList<Amount> Prize(Player player) =>
        [
            .. Amount.Parse((_chosen.TryGetValue(player.Id, out TableRow own) ? own : Dungeons.Dice.Pick(Pictures)).Text("reward")),
            .. base.Prize(player),
        ];

    private void Offer(Player player)
    {
        var offer = new ResXianYuanCardListMessage();
        offer.iconIds.AddRange(Pictures.Select(row => row.Int("id")));
        player.Send(offer);
    }
}
