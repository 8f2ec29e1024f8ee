namespace Kel;

/// <summary>
/// Offers its button while something is open. Before that the button is grey, and says in how many minutes it opens.
/// </summary>
public sealed class OpeningHours : Component
{
    private const int CheckEvery = 1;
    private const int OpenNow = 0;
    private const int Unset = -2;

    private Func<string> _rules = static () => "";
    private Readiness _otherwise;
    private Label? _caption;
    private string _usualCaption = "";
    private int _minutes;

    /// <summary>0 while it is open, -1 if it opens neither today nor tomorrow.</summary>
    /// <param name="rules">Of the form of <see cref="LimitTime"/>, joined by ";".</param>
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

    /// <param name="otherwise">What else must hold. It is told first, since no waiting mends it.</param>
    /// <param name="caption">If given, it says when the doors open, in place of what the button does.</param>
    internal void Follow(Func<string> rules, Readiness otherwise, Label? caption)
    {
        if (_caption is null && caption is not null) _usualCaption = caption.Text;
        _rules = rules;
        _otherwise = otherwise;
        _caption = caption;
        _minutes = Unset;
        StartTimer(nameof(Check), Check, 0, CheckEvery);
        Check();
    }

    private void Check()
    {
        int minutes = MinutesUntil(_rules(), Helper.GetServerUTCTime());
        if (minutes == _minutes) return;

        _minutes = minutes;
        Readiness opening = minutes == OpenNow ? Readiness.Ready
            : minutes < 0 ? Readiness.Not(NotReadyText.Locked)
            : Readiness.Not(NotReadyText.OpensIn, Helper.Instance.SetLastMinTime(minutes));
        Readiness all = _otherwise.Then(opening);
        Object.Offer(all);
        if (_caption is { } caption) caption.Text = all.IsReady ? _usualCaption : all.Reason;
    }
}

internal static class OpeningHoursOffers
{
    /// <inheritdoc cref="OpeningHours"/>
    /// <param name="rules">Asked anew, since the server tells only of the next round of an hourly activity.</param>
    public static void OfferWithin(this SceneObject button, Func<string> rules, Readiness otherwise = default, Label? caption = null) =>
        button.GetOrAdd<OpeningHours>().Follow(rules, otherwise, caption);
}
