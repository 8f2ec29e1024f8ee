namespace Kel;

/// <summary>When doors are open, of the form of <see cref="LimitTime"/>, joined by ";".</summary>
internal static class OpeningHours
{
    /// <summary>0 while it is open, -1 if it opens neither today nor tomorrow.</summary>
    public static int MinutesUntil(ReadOnlySpan<char> rules, DateTime now)
    {
        double least = double.MaxValue;
        foreach (Range place in rules.Split(';'))
        {
            ReadOnlySpan<char> rule = rules[place];
            DateTime tomorrow = now.Date.AddDays(1);
            double seconds =
                LimitTime.IsOpen(rule, now, (int)TimeSpan.SecondsPerDay, out var range) == true ? range.Start - now.TimeOfDay.TotalSeconds
                : LimitTime.IsOpen(rule, tomorrow, (int)TimeSpan.SecondsPerDay, out range) == true ? range.Start + (tomorrow - now).TotalSeconds
                : double.MaxValue;
            least = Math.Min(least, seconds);
        }

        return least == double.MaxValue ? -1 : (int)Math.Ceiling(Math.Max(0, least) / TimeSpan.SecondsPerMinute);
    }

    /// <summary>Ready while it is open. Before that the reason says in how many minutes.</summary>
    public static Readiness Now(string rules) => MinutesUntil(rules, Helper.GetServerUTCTime()) switch
    {
        0 => Readiness.Ready,
        < 0 => Readiness.Not(NotReadyText.Locked),
        int minutes => Readiness.Not(NotReadyText.OpensIn, minutes, static minutes => Helper.Instance.SetLastMinTime(minutes)),
    };
}
