/*
 * Fills the page of one double event from its table row, whose q_type1 decides which of two blocks
 * is visible. The inherited Show opens the page and runs Fill, which either starts CountDown for
 * the experience kind or stores the dungeon id that a later click on GoButton puts into its jump.
 * CountDown runs a second time when the start is reached, so that one label serves both spans.
 */
using com.proto;

namespace Kel;

/// <summary>
/// Double experience, with a countdown to its start and then to its end; or double rewards in dungeons,
/// with the way there.
/// </summary>
public sealed class UILimitDoubleDungeon : LimitedTimePanel
{
    private const int OfExperience = 1, OfDungeons = 2;

    private string doubleDungeonId = "";

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name != "GoButton") return;

        Object.GetAbove<UILimitTimeActivity>()!.Close();
        UIManager.TellIfRefused(
            UIManager.Instance.CommonGotoConfig((int)UI_ID_ENUM.UIDungeon, $"{(int)DungeonListType.MATERIAL}:{doubleDungeonId}"));
    }

    protected override void Fill(KaifuKHDatas record, bool listToUp)
    {
        // Without a row the comparisons with q_type1 are false, so both blocks and the badge are
        // switched off before the return.
        DoubleactiveTemplate? row = DoubleactiveTemplateData.FindTemplate(record.type2);
        SetTopInfo(record, row?.q_time2, row?.q_txt);
        Find("TopInfo/Lb_double").SetActive(row is { q_txt1: not 0 });
        Find("Content/DoubleExp").SetActive(row?.q_type1 == OfExperience);
        Find("Content/DoubleGoods").SetActive(row?.q_type1 == OfDungeons);
        if (row is null) return;

        if (row.q_icon != "")
            Helper.SetTexture(Find<Picture>("TopInfo/TexTopBg"), row.q_icon, isMakePixelPerfect: false);
        if (row.q_txt1 != 0) Object.Write("TopInfo/Lb_double/Lb_value", LanguageTemplateData.GetString(row.q_txt1));
        // Keeps the first id of a bracketed list: "[301,302]" becomes "301".
        if (row.q_type1 == OfDungeons)
            doubleDungeonId = row.q_instanceid.Replace("[", "").Replace("]", "").Split(',')[0];
        // Needs at least a begin and an end; with fewer dates no countdown starts.
        if (row.q_type1 == OfExperience && EventLooks.Dates(record.svalue2, row.q_time1) is [var begin, var end, ..])
        {
            CountDown(begin.dateTime, end.dateTime);
        }
    }

    private void CountDown(DateTime begin, DateTime end)
    {
        DateTime now = Helper.GetServerUTCTime();
        bool hasBegun = begin <= now;
        Find("Content/DoubleExp/Tex_StartTitle").SetActive(!hasBegun);
        Find("Content/DoubleExp/Tex_EndTitle").SetActive(hasBegun);
        Label time = Find<Label>("Content/DoubleExp/Lb_TimeCd");
        long next = GameApp.ServerTime + (long)((hasBegun ? end : begin) - now).TotalMilliseconds;
        time.CountDownTo(next, static left => Helper.Instance.SetLastTimeShow(left), () =>
        {
            // hasBegun is the value from when this countdown was set, so reaching the start leads
            // here once, and the new call reads the time afresh.
            if (!hasBegun)
            {
                CountDown(begin, end);
                return;
            }

            time.Text = EventUiText.Ended.Format();
            // now is likewise the time of setting up. A page filled after the end doesn't ask, or
            // each answer would fill it and ask again.
            if (now < end) Object.GetAbove<UILimitTimeActivity>()!.AskSoon();
        });
    }
}
