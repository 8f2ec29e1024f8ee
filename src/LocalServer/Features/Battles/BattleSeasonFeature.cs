/*
 * Pays and resets battle records when the month changes. OnFought marks a record as in season each
 * time a fight has been paid. On the first day that begins in another month, OnDayBegan settles
 * the characters with such a mark: letters go out first, by ladder rank, ladder points and best
 * match points, then points and marks are cleared.
 */
namespace Kel.LocalServer;

/// <summary>
/// A season is a month. Its end pays those who have fought in it by mail, and takes all points away. The
/// ladder's order stays.
/// </summary>
public sealed class BattleSeasonFeature : Feature
{
    private enum Standing { LadderRank = 1, LadderDan = 2, MatchDan = 3 }

    /// <summary>
    /// Year and month are compared together, so the same month of another year counts as a new
    /// season.
    /// </summary>
    private static (int, int) MonthOf(int day) => (Calendar.DateOf(day).Year, Calendar.DateOf(day).Month);

    [On]
    private void OnDayBegan(DayBegan began)
    {
        if (MonthOf(began.Day) == MonthOf(began.Before)) return;

        foreach (Character character in Roster.All
            .Where(static one => one.Battles.Values.Any(static record => record.IsInSeason)).ToArray())
        {
            Settle(character);
        }
    }

    private void Settle(Character character)
    {
        if (character.Battles.GetValueOrDefault(BattleKind.Ladder) is { IsInSeason: true } ladder)
        {
            Pay(character, Standing.LadderRank, Server.Get<LadderFeature>().RankOf(character), BattleText.SeasonRankLetter);
            Pay(character, Standing.LadderDan, ladder.Points, BattleText.SeasonLadderLetter);
        }

        // Max skips nulls, so best is null only when no matched kind was fought this season.
        // Records of 40 and 0 points give 40, and a lone 0 still counts as 0.
        int? best = Server.Get<MatchFeature>().Kinds
            .Max(kind => character.Battles.GetValueOrDefault(kind.Size) is { IsInSeason: true } record ? record.Points : (int?)null);
        if (best is { } points) Pay(character, Standing.MatchDan, points, BattleText.SeasonMatchLetter);
        // Has to follow the payments, which read the points and marks cleared here.
        foreach (BattleRecord record in character.Battles.Values)
        {
            record.Points = 0;
            record.IsInSeason = false;
        }
    }

    private void Pay(Character character, Standing standing, int value, BattleText letter)
    {
        // Both ends of a range count, and each row that fits sends its own letter. Rank 0, for a
        // fighter without a place on the ladder, pays only if a row's range includes 0.
        foreach (TableRow award in Tables["SeasonAwardTemplate"]
            .Where(row => row.Int("q_standing") == (int)standing && row.Int("q_from") <= value && value <= row.Int("q_to")))
        {
            Server.Get<MailFeature>().Send(character, BattleText.SeasonSubject, letter, Amount.Parse(award.Text("q_reward")), value);
        }
    }

    [On]
    private void OnFought(BattleFought fought) => fought.Character.RecordIn(fought.Kind).IsInSeason = true;
}
