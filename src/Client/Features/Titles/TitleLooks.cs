/*
 * Works out what a title's windows show: its effect, its total power and its time. TimeOf reads
 * the template's limit for a title not owned, and the server's times for an owned one.
 */
using System.Globalization;

namespace Kel;

internal enum TitleText
{
    Worn = 700531,
    Expires = 700533,
    Timed = 700535,
    ForGood = 700561,
    Hours = 700562,
    WornIn = 700985,
    Power = 700986,
}

/// <summary>What the two windows of titles show alike.</summary>
internal static class TitleLooks
{
    private const int MinutesPerHour = 60;

    public static void Play(Widget widget, TitleTemplate row) =>
        widget.PlayerUIEffect(ModelTemplateData.GetModelName(row.q_modelid), static effect =>
        {
            effect.Object.SetActive(false);
            effect.Object.SetActive(true);
        }, clearAll: true, ignoreQualitySetting: true);

    /// <summary>
    /// Rounds up once, after the sum: 10.2 and 5.3 give 16, not 11 + 6 = 17.
    /// </summary>
    public static int GetTotalFightValue(IEnumerable<AddonInfo> addons) =>
        (int)MathF.Ceiling(addons.Sum(static addon => AddonInfo.GetAddonAtckValue(addon, Player.MainPlayer.Job)));

    /// <summary>How long a title would last, or when an owned one ends.</summary>
    /// <param name="now">On the server's wall clock, as every time on the screen.</param>
    public static string TimeOf(TitleSerVerData title, long serverTime, DateTime now)
    {
        if (title.titleState == TitleState.NotOwned)
        {
            // In minutes, where 0 means for good. Division drops the rest, so 90 shows 1 hour, and
            // 30 would show 0 but is raised to 1.
            long minutes = title.templateData?.q_title_timelimit ?? 0;
            return minutes == 0
                ? TitleText.ForGood.Format()
                : $"{Math.Max(1, minutes / MinutesPerHour)}{TitleText.Hours.Format()}";
        }

        if (title.effectiveTime <= 0) return TitleText.ForGood.Format();

        // Cuts the current time to a whole second and adds the milliseconds left. Gained at
        // 400,000 and lasting 3,600,000, with the server at 1,000,000, leaves 3,000,000, so
        // 10:00:00.7 gives 10:50:00.
        DateTime end = now.AddTicks(-(now.Ticks % TimeSpan.TicksPerSecond))
            .AddMilliseconds(title.getTitleTime + title.effectiveTime - serverTime);
        // A 12-hour clock, which needs the half of the day written before it: 13:05:09 becomes
        // 下午1:05:09.
        string clock = end.ToString("h:mm:ss", CultureInfo.InvariantCulture);
        return $"{end.Year}年{end.Month}月{end.Day}日{(end.Hour < 12 ? "上午" : "下午")}{clock}{TitleText.Expires.Format()}";
    }
}
