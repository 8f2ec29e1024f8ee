using System.Globalization;
using com.proto;

namespace Kel.LocalServer;

/// <summary>A duel with an equal, for experience that grows with the day's wins in a row.</summary>
public sealed class PeakFightFeature : Feature
{
    private const int EqualWithinPercent = 20;
    private const int EqualWithinLevels = 5;

    [Handles(SessionState.InWorld)]
    private void OnFight(Player player, ReqPeakFightMessage request) =>
        new PeakFight(Tables["HighladderTemplate"].Find("q_id", BattleKind.Peak)!.Value).TryBegin(
            Server, player, () => OpponentFor(player));

    /// <summary>
    /// The double of another player of about that power, if there is one. Its level counts too, or whoever lays down the weapons before
    /// asking would get a beginner.
    /// </summary>
    private Bot OpponentFor(Character character)
    {
        StrangerFeature strangers = Server.Get<StrangerFeature>();
        Character[] equals = [.. Roster.All.Where(other =>
            other != character
            && !other.IsBot
            && Math.Abs(other.Level - character.Level) <= EqualWithinLevels
            && Math.Abs(other.Power - character.Power) * 100 <= character.Power * EqualWithinPercent)];
        return equals.Length > 0 ? strangers.MakeDouble(Dice.Pick(equals)) : strangers.Make(character.Level);
    }

    private sealed class PeakFight(TableRow row) : DuelRules(row)
    {
        protected override long Decide(Character challenger, Outcome outcome, ResInstanceFinishMessage result) =>
            result.winningStreakCount = (int)Records.Note(challenger, BattleKind.Peak, outcome, points: 0).Streak.Today(Server.Calendar);

        // The table's experience is for each of the challenger's levels.
        protected override Amount[] RewardFor(Character challenger, Outcome outcome)
        {
            string streak = $"{challenger.RecordIn(BattleKind.Peak).Streak.Today(Server.Calendar)}";
            double bonus = Row.Text("q_expup").Split(';').Select(step => step.Split(',')).Where(step => step[0] == streak)
                .Sum(step => double.Parse(step[1], CultureInfo.InvariantCulture));
            return Array.ConvertAll(base.RewardFor(challenger, outcome), amount =>
                amount.ItemId == ItemIds.Exp ? Amount.Exp((long)(amount.Count * challenger.Level * (100 + bonus) / 100)) : amount);
        }
    }
}
