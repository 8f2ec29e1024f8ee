using com.proto;

namespace Kel.LocalServer;

// The end of a run: rewards, the result, and the way out.
public partial class DungeonRun
{
    private const long ResultShownFor = 30_000;

    /// <summary>Enough for the result, a draw and the result again. Whoever has not left by then is sent out.</summary>
    private const long Afterwards = 90_000;

    private readonly List<(long Player, Amount Amount)> _gains = [];
    private readonly Dictionary<long, ResInstanceFinishMessage> _results = [];
    private long? _took;
    private int? _rewardTimes;

    /// <summary>What each player has given for the way in and for inspiration, besides the entry.</summary>
    internal Dictionary<long, Amount[]> Paid { get; } = [];

    /// <summary>
    /// Settled when it is first asked for, so that a run which lasts past the end of a double-reward event pays alike throughout.
    /// </summary>
    public override int RewardTimes => _rewardTimes ??= Server.Get<DoubleRewardFeature>().TimesOf(Dungeon);

    /// <summary>Whoever leaves now, or is there when the time is up, has won.</summary>
    protected virtual bool IsWon => _phase == Phase.Cleared;

    private int Took => (int)Math.Max(1, _took ?? Elapsed);

    /// <summary>Ends the run for all who are in it, once.</summary>
    public void Finish(bool won)
    {
        if (IsOver) return;

        Begin(Phase.Over, Afterwards);
        _took ??= Elapsed;
        _standing.ForEach(Line.Remove);
        Appeared -= _standing.Count;
        _standing.Clear();
        foreach (Role role in Party.ToArray())
        {
            Server.Get<ReviveFeature>().Revive(role);
            Settle(role, won);
        }

        OnFinished(won);
        foreach (Player player in Line.Players.ToArray())
        {
            if (won) Server.Raise(new DungeonWon(player, Dungeon.Id, Dungeon.Kind, this));
            SendChange(player);
            Dungeons.Report(player, Dungeon);
            _results[player.Id] = ResultOf(player, won);
            if (player.HasLoadedMap) player.Send(_results[player.Id]);
        }
    }

    /// <summary>The free card is drawn for whoever leaves without it.</summary>
    public override void OnLeft(Role role)
    {
        if (role is not Player player) return;

        // A tower with a cleared floor is cut short too, though leaving it would be a win.
        if (Line.IsClosed && _phase is not (Phase.Cleared or Phase.Over))
        {
            Dungeons.GiveBackEntry(player, Dungeon);
            Bag.Give(player, Paid.GetValueOrDefault(player.Id, []), Reason.Dungeon);
        }
        else if (!IsOver)
        {
            Settle(player, IsWon);
            DealTo(player, IsWon);
            if (IsWon) Server.Raise(new DungeonWon(player, Dungeon.Id, Dungeon.Kind, this));
            Dungeons.Report(player, Dungeon);
        }

        Server.Get<CardFeature>().End(player);
    }

    /// <summary>What a winner gets, beside the rewards of the stages.</summary>
    protected virtual IReadOnlyList<Amount> Prize(Player player) => Dungeons.PrizeOf(player, Dungeon);

    /// <summary>The winners have their prizes, and the results are about to be sent.</summary>
    protected virtual void OnFinished(bool won) { }

    protected virtual void DescribeResult(Player player, ResInstanceFinishMessage result) { }

    /// <summary>Gives it now, and lists it in the result.</summary>
    protected void Pay(Player player, IReadOnlyList<Amount> reward, Showing showing)
    {
        reward = [.. reward.Where(amount => amount.Count != 0).Select(amount => amount * RewardTimes)];
        if (reward.Count > 0 && Bag.Give(player, reward, Reason.Dungeon, showing))
        {
            _gains.AddRange(reward.Select(amount => (player.Id, amount)));
        }
    }

    /// <summary>The result also lists the experience or money that the monsters give, where the tracker counts it.</summary>
    internal void NoteGain(Player player, Amount gain)
    {
        int counted = Dungeon.Counter switch
        {
            DungeonCounter.Exp => ItemIds.Exp,
            DungeonCounter.Money => ItemIds.Money,
            _ => 0,
        };
        if (gain.ItemId == counted) _gains.Add((player.Id, gain));
    }

    private void Settle(Role role, bool won)
    {
        DungeonProgress own = role.Character.ProgressIn(Dungeon);
        if (!won)
        {
            own.RestsUntil = Server.Now + Dungeon.Rest;
            return;
        }

        own.Stars = Math.Max(own.Stars, Dungeon.StarsAfter(Took));
        if (StagesCleared == Stages.Count && (own.BestTime == 0 || Took < own.BestTime)) own.BestTime = Took;
        if (role is Player player) Pay(player, Prize(player), Showing.Quiet);
    }

    /// <returns>The id of the draw; 0 for none.</returns>
    private long DealTo(Player player, bool won) =>
        won && Dungeon.Cards is [_, ..] cards ? Server.Get<CardFeature>().Deal(player, cards) : 0;

    private ResInstanceFinishMessage ResultOf(Player player, bool won)
    {
        var result = new ResInstanceFinishMessage
        {
            successful = won,
            isDouble = RewardTimes,
            instanceType = (int)Dungeon.Kind,
            costTime = Took,
            bestTime = player.Character.ProgressIn(Dungeon).BestTime,
            star = won ? Dungeon.StarsAfter(Took) : 0,
            cardID = DealTo(player, won),
            showEndTime = Server.Now + ResultShownFor,
        };
        result.rewardRecords.AddRange(DungeonFeature.Records(_gains.Where(gain => gain.Player == player.Id).Select(gain => gain.Amount)));
        result.rankInfo.AddRange(
            Dungeons.FastestIn(Dungeon).Select(best => $"{best.Character.Name},{TimeSpan.FromMilliseconds(best.Time):mm\\:ss}"));
        DescribeResult(player, result);
        return result;
    }
}
