/*
 * Writes the output of the text helpers into labels, one row per family, with inputs such as
 * negative or huge numbers side by side. The rows are written once. The countdown at the end is
 * rewritten in each frame and keeps the routine running.
 */
using System.Collections;
using com.proto;

namespace Kel;

/// <summary>Each family of texts, with a typical value and the extremes.</summary>
internal sealed class HelperTextsPage : LiveGalleryPage
{
    private const int MedicineId = 1211027;

    protected override IEnumerator Fill()
    {
        Helper helper = Helper.Instance;
        Row("Clock", seconds => helper.SetLastTimeShow(seconds, ClockForm.HoursIfAny), -5, 125, 3725, 360_000);
        // The type is named because the plain literals would make T an int, while this helper
        // takes a long.
        Row<long>("Left", helper.SetLastTimeShowFormat, -1, 0, 3725, 9_000_000);
        Row<long>("Away", Helper.DayAndHourDis, -1, 0, 7_200_000, 90_061_000);
        Row("Schedule", rule => helper.TimeFormatTrans(rule), "[][][][1,3,5][36000-72000]", "[2030][5][1-3][][]");
        Row("Date", date => date.DateTimeStr, [.. Helper.GetConfigDateTime("2030-5-1-10-0-0:2030-12-31-23-59-0")]);
        Row("Money", amount => helper.SetNummberFormat(amount), 9999, 123_456, 99_999_999, 1_234_567_890_123);
        Row("Count", count => helper.GetStringByModelAndNum(0, count), 0, 12_345, 123_456_789, 2_000_000_000);
        Row("Numeral", number => Helper.GetChineseNum(number), 0, 15, 20, -99);
        Row("Level", level => Helper.SetLevelorPeakLevel(level), 1, 60, 61, 999);
        Row(
            "Attribute",
            addon => helper.GetAddionString(addon),
            [.. DataManager.Instance.GetAddonInfoList("400_1200,401_80_150,440_1250")]);
        // Against the wanted 50, a level of 30 falls short and 60 passes.
        Row("Condition", level => helper.GetConditionStr(new AchCondition { type = 18, key = 1, value = 50, curValue = level }), 30, 60);
        Row("Cost", needed => Prices.Worded(MedicineId, needed), 0, 5, 99_999);
        Row("Quality", quality => Helper.ColorTextByQuality(quality, Helper.GetQualityChinese(quality)), 0, 1, 2, 3, 4, 5);
        // Escaped before colouring, because the later samples hold markup of their own, while the
        // markup that the helper adds must stay in force.
        Row("Name", name => Helper.ColorTextByQuality(2, Markup.Escape(name)), "守灯人", "[FF0000]红[-]", "[sprite=dot]<400>");
        Row("Occupation", job => $"[sprite={helper.GetOccIconByOcc(job)}]{helper.GetOccNameByOcc(job)}", 1, 2, 3, 4, 5);

        // Server time counts in milliseconds, so the end lies 90,000 ahead. The loop doesn't stop
        // there, and the label goes on with a time that has passed.
        long end = GameApp.ServerTime + 90 * TimeSpan.MillisecondsPerSecond;
        for (Label running = Find<Label>("Running/Value"); ;)
        {
            running.Text = helper.ShowCoolTime(end);
            yield return null;
        }
    }

    /// <summary>
    /// The name must be that of an object with a "Value" label below it.
    /// </summary>
    private void Row<T>(string name, Func<T, string> text, params T[] values) =>
        Find<Label>($"{name}/Value").Text = string.Join("　　", values.Select(text));
}
