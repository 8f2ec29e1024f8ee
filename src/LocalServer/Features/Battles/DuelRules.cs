/*
 * Runs a duel from the entry check to the shown result. TryBegin opens the instance and joins the
 * challenger first and the bot second, the order by which OnEnded finds them. A fall, a departure
 * or the time limit leads to End, which calls OnEnded once; there the subclass's Decide notes the
 * outcome before any reward is given.
 */
using com.proto;

namespace Kel.LocalServer;

/// <summary>
/// One player against one bot, to the first fall. The challenger who runs out of time, or away, has lost.
/// </summary>
/// <param name="row">Of <c>HighladderTemplate</c>.</param>
public abstract class DuelRules(TableRow row) : BattleRules
{
    private const long ResultShownFor = 20 * Calendar.Second;

    /// <summary>
    /// Null until the duel has ended. It is kept so that SendState can repeat it to a client that
    /// loads later.
    /// </summary>
    private ResInstanceFinishMessage? _result;

    public override int DungeonId => row.Int("q_instanceId");

    public override bool AllowsMedicine => false;

    protected override long Length => Dungeon.TimeLimit;

    protected override long Countdown => row.Int("q_bgCountDownTime") * Calendar.Second;

    protected override float Spread => 0;

    protected TableRow Row => row;

    protected BattleListFeature Records => Server.Get<BattleListFeature>();

    private DungeonFeature Dungeons => Server.Get<DungeonFeature>();

    private Dungeon Dungeon => Dungeons.Find(DungeonId)!;

    /// <summary>Takes one of the day's entries and brings both in, or tells the player why not.</summary>
    public bool TryBegin(GameServer server, Player player, Func<Bot> makeOpponent)
    {
        // Comes first, because Records and Dungeons are reached through it.
        Server = server;
        if (!Records.IsOpen(row)) return player.Refuse(BattleText.Closed);
        if ((player.Line?.Rules is null ? Dungeons.Refusal(player, DungeonId) : DungeonText.Busy) is { } refusal)
            return player.Refuse(refusal);
        if (World.OpenInstance(Dungeon.Map, this) is null) return player.Refuse(DungeonText.Unknown);

        // The entry is taken only once the instance is open, so a refusal above costs nothing.
        Dungeons.UseEntry(player, Dungeon);
        Dungeons.Report(player, Dungeon);
        Join(player, 0);
        Join(makeOpponent(), 1);
        return true;
    }

    public override void OnLeft(Role role)
    {
        base.OnLeft(role);
        // A line closed before the end is no desertion, so the entry comes back. When a player
        // runs away from an open line, the base call has already ended the duel, and IsOver keeps
        // the entry spent.
        if (role is Player && Line.IsClosed && !IsOver) Dungeons.GiveBackEntry(role, Dungeon);
    }

    protected override void SendState(Player player)
    {
        player.Send(DescribeInstance(Dungeon.Kind));
        if (_result is not null) player.Send(_result);
    }

    /// <summary>
    /// The death is counted before this call, so OnEnded can read the winner from it.
    /// </summary>
    protected override void OnFallen(Combatant victim, Combatant? killer) => End();

    protected override void OnDeserted(Combatant combatant) => End();

    protected override void OnEnded()
    {
        Combatant challenger = Combatants[0];
        // Only the bot's fall wins. Time running out or the challenger leaving finds its deaths at
        // 0, which is a defeat, and a draw does not occur.
        Outcome outcome = Combatants[1].Deaths > 0 ? Outcome.Won : Outcome.Lost;
        _result = new ResInstanceFinishMessage
        {
            successful = outcome == Outcome.Won,
            instanceType = (int)Dungeon.Kind,
            showEndTime = Server.Now + ResultShownFor,
        };
        long wins = Decide(challenger.Character, outcome, _result);
        // A deserter's defeat is already noted by Decide, but brings no reward and no
        // BattleFought, so it does not mark the season either.
        if (challenger.HasLeft) return;

        Amount[] reward = RewardFor(challenger.Character, outcome);
        Bag.Give(challenger.Character, reward, Reason.Battle, Showing.Quiet);
        _result.rewardRecords.AddRange(DungeonFeature.Records(reward));
        Server.Raise(new BattleFought(challenger.Character, row.Int("q_battletype"), outcome, wins));
        Show(_result);
    }

    /// <summary>Notes the outcome, also of one who has left, and words it in the result.</summary>
    /// <returns>What <see cref="BattleFought.Wins"/> is to say.</returns>
    protected abstract long Decide(Character challenger, Outcome outcome, ResInstanceFinishMessage result);

    protected virtual Amount[] RewardFor(Character challenger, Outcome outcome) =>
        Amount.Parse(row.Text(outcome == Outcome.Won ? "q_VictoryExploit" : "q_FailedExploit"));
}
