namespace Kel;

/// <summary>How far the couple is with each love title, by the numbers of the information page.</summary>
public sealed class UILoveTitleList : FoodOfLoveInfoPopUp
{
    public override void Open(params object?[] args)
    {
        base.Open(args);
        LovetitleTemplate[] titles = LoveTitles.Sorted;
        Find<GridLayout>("Titles/Grid").ShowRows(titles,
            (row, title) => row.Get<UILoveTitleListItem>()!.SetInfo(title, TuiFoodOfLoveInfo.Intimacy, TuiFoodOfLoveInfo.MissRingLevel));
        Find<ScrollArea>("Titles").ResetToStart();
        Find("NoTitleTips").SetActive(titles.Length == 0);
    }
}

public sealed class UILoveTitleListItem : Component
{
    public void SetInfo(LovetitleTemplate title, int intimacy, int ringLevel)
    {
        if (!Find<Widget>("TitleIcon").ShowTitle(title.q_title)) Log.Error($"称号表中未找到ID={title.q_title}的配置信息！");
        Object.Write("Lb_RingValue", $"{Math.Min(ringLevel, title.q_hunjielevel)}/{title.q_hunjielevel}");
        Object.Write("Lb_IntimacyValue", $"{Math.Min(intimacy, title.q_qinmidu)}/{title.q_qinmidu}");
        float progress = Find<Slider>("Schedule").Value = title.Progress(intimacy, ringLevel);
        Object.Write("Lb_State", progress >= 1 ? MarriageUiText.TitleReached.Format() : LoveTitles.Percent(progress));
    }
}

internal static class LoveTitles
{
    public static LovetitleTemplate[] Sorted =>
        [.. LovetitleTemplateData.Rows.OrderBy(static row => row.q_hunjielevel).ThenBy(static row => row.q_qinmidu)];

    /// <summary>From 0 to 1: half of it is the ring's, and half the intimacy's.</summary>
    public static float Progress(this LovetitleTemplate title, int intimacy, int ringLevel) =>
        Half(ringLevel, title.q_hunjielevel) + Half(intimacy, title.q_qinmidu);

    // The standard format puts a space before the sign in some cultures.
    public static string Percent(float progress) => $"{progress:0%}";

    private static float Half(int reached, int needed) =>
        needed == 0 ? 0.5f : (float)Math.Min(reached, needed) / needed * 0.5f;
}
