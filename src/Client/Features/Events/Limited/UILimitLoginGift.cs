using com.proto;

namespace Kel;

/// <summary>A gift for each day of the event.</summary>
public sealed class UILimitLoginGift : LimitedTimePanel
{
    private GridLayout Days => field ??= Find<GridLayout>("ItemList/ListSV/ListGrid");

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "GetButton" && obj?.Get<UICommonItem>() is { } day)
            UILimitTimeActivity.ReqLingquMessage(
                (int)LimitTimeActivityType.LoginGift, 0, 0, day.Index, showLoading: true);
    }

    protected override void Fill(KaifuKHDatas record, bool listToUp)
    {
        List<LoginTemplate> gifts = LoginTemplateData.GetLoginGiftList(record.type2);
        SetTopInfo(record, gifts.FirstOrDefault()?.q_time2, gifts.FirstOrDefault()?.q_txt);
        string[] dates = record.svalue2.Split(':');
        Days.ShowRows(gifts, (row, gift) =>
            row.Get<UILimitLoginGiftItem>()!.SetItemInfo(gift, record.EntryOf(gift.q_id), dates.ElementAtOrDefault(row.Index) ?? ""));
        if (listToUp) ScrollToDue(gifts.FindIndex(gift => record.EntryOf(gift.q_id)?.value1 == UILimitLoginGiftItem.Due));
    }

    // Those of the last days begin below the window's edge, and what isn't seen is missed.
    private void ScrollToDue(int row)
    {
        Days.ScrollToStart();
        if (row >= 0) Days.Object.GetAbove<ScrollArea>()!.ScrollIntoView(Days.Object.Children[row]);
    }
}

public sealed class UILimitLoginGiftItem : RowController
{
    public const int Due = 0;

    private const int Taken = 1;

    /// <param name="date">The server's date of this day, if it names one.</param>
    public void SetItemInfo(LoginTemplate row, KaifuKHData? record, string date)
    {
        ConfigTimeInfo day = EventLooks.Dates(date, row.q_time1).FirstOrDefault();
        Object.Write("Lb_Date", day.DateStr ?? "");
        Find<GridLayout>("GoodsGrid").ShowGoods(row.q_award);
        Find("Claim/GetButton").GetOrAdd<UICommonItem>().SetIndex(row.q_id);

        // There is a record for each day on which the player came.
        EventUiText absence = day.dateTime.Date < Helper.GetServerUTCTime().Date ? EventUiText.Ended : EventUiText.NotYet;
        Find<RewardButton>("Claim").Show(
            record?.value1 switch
            {
                Due => RewardState.Due,
                Taken => RewardState.Taken,
                _ => RewardState.Ahead,
            },
            record is null ? () => Readiness.Not(absence) : null);
    }
}
