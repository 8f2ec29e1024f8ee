using com.proto;
using static System.TimeSpan;

namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public sealed partial class UIOnlineTimeRewardItem
{
    public static string SetTimeFormat(long minutes) => Math.Abs(minutes) >= MinutesPerHour
        ? WelfareText.HoursAndMinutes.Format(minutes / MinutesPerHour, minutes % MinutesPerHour)
        : WelfareText.Minutes.Format(minutes);

    public void UpdateUIByServer(IndexReward record)
    {
        if (rewardItemData is null || rewardItemData.index == record.index) SetData(record, curType);
    }
}
