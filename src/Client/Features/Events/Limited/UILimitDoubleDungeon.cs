using com.proto;

namespace Kel;

/// <summary>Double experience, with a countdown to its start and then to its end; or double rewards in dungeons, with the way there.</summary>
public sealed class UILimitDoubleDungeon : LimitedTimePanel
{
    private const int OfExperience = 1, OfDungeons = 2;
    private const string Countdown = nameof(Countdown);

    private string doubleDungeonId = "";

    public override void OnDisable() => CancelTimer(Countdown);

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name != "GoButton") return;

        Object.GetAbove<UILimitTimeActivity>()!.Close();
        UIManager.TellIfRefused(UIManager.Instance.CommonGotoConfig((int)UI_ID_ENUM.UIDungeon, $"{(int)DungeonListType.MATERIAL}:{doubleDungeonId}"));
    }

    protected override void Fill(KaifuKHDatas record, bool listToUp)
    {
        CancelTimer(Countdown);
        DoubleactiveTemplate? row = DoubleactiveTemplateData.FindTemplate(record.type2);
        SetTopInfo(record, row?.q_time2, row?.q_txt);
        Find("TopInfo/Lb_double").SetActive(row is { q_txt1: not 0 });
        Find("Content/DoubleExp").SetActive(row?.q_type1 == OfExperience);
        Find("Content/DoubleGoods").SetActive(row?.q_type1 == OfDungeons);
        if (row is null) return;

        if (row.q_icon != "") Helper.SetTexture(Find<Picture>("TopInfo/TexTopBg"), row.q_icon, isMakePixelPerfect: false);
        if (row.q_txt1 != 0) Object.Write("TopInfo/Lb_double/Lb_value", LanguageTemplateData.GetString(row.q_txt1));
        if (row.q_type1 == OfDungeons) doubleDungeonId = row.q_instanceid.Replace("[", "").Replace("]", "").Split(',')[0];
        if (row.q_type1 != OfExperience || EventLooks.Dates(record.svalue2, row.q_time1) is not [var begin, var end, ..]) return;

        StartTimer(Countdown, () => CountDown(begin.dateTime, end.dateTime), delay: 1, interval: 1);
        CountDown(begin.dateTime, end.dateTime);
    }

    private void CountDown(DateTime begin, DateTime end)
    {
        DateTime now = Helper.GetServerUTCTime();
        Find("Content/DoubleExp/Tex_StartTitle").SetActive(begin > now);
        Find("Content/DoubleExp/Tex_EndTitle").SetActive(begin <= now);
        DateTime next = begin > now ? begin : end;
        Object.Write("Content/DoubleExp/Lb_TimeCd", next > now ? Helper.Instance.CheckCoolTime((long)(next - now).TotalSeconds) : EventUiText.Ended.Format());
        if (next <= now) CancelTimer(Countdown);
    }
}
