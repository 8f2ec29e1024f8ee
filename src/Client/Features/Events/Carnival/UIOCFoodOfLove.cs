/*
 * Shows the couples' event from one template row and the ranking in the event's record. Show sets
 * the texts, the title's picture and a line for each couple, which UIOCFoodOfLoveRankItem draws.
 * The button leads to the marriage window.
 */
using com.proto;

namespace Kel;

/// <summary>The couples' event: the title to be won, and the ranking.</summary>
public sealed class UIOCFoodOfLove : EventPanel
{
    private const int RowType = 80;

    private GridLayout Ranks => field ??= Find<GridLayout>("RankItemList/ScrollView/Grid");

    /// <summary>The page's row, whose group is the id of the title.</summary>
    public static KaifukuanghuanTemplate? Row => KaifukuanghuanTemplateData.Query(static row => row.q_type == RowType);

    public void Show(KaifuKHDatas? kfhdData, bool listToUp)
    {
        // Both the record and the template row are needed; without either the panel closes, even
        // if it was open before.
        if (kfhdData is null || Row is not { } row)
        {
            Close();
            return;
        }

        Open();
        SetTopInfo(EventLooks.DaysLeftText(kfhdData.value1), LanguageTemplateData.GetString(row.q_txt));
        Object.Write("MiddleInfo/Lb_Tips", LanguageTemplateData.GetString(row.q_txt1));
        if (TitleTemplateData.FindTemplate(row.q_group) is { } title)
            TitleLooks.Play(Find<Widget>("MiddleInfo/TexTitleIcon"), title);
        Find("RankItemList/LbNoItemTips").SetActive(kfhdData.datas.Count == 0);
        // The rank is the place in the list, counted from 1, so the record's order is the ranking.
        Ranks.ShowRows(
            kfhdData.datas, static (line, couple) => line.Get<UIOCFoodOfLoveRankItem>()!.SetData(line.Index + 1, couple.svalue1));
        if (listToUp) Ranks.ScrollToStart();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name != "BtnToMarry") return;

        // The carnival window above this panel closes first, then the marriage window opens.
        Object.GetAbove<UIOnlineCarnival>()!.Close();
        UIManager.TellIfRefused(UIManager.Instance.OpenMarriageUI(MarriageUiType.MARRIAGEOPTION));
    }
}

public sealed class UIOCFoodOfLoveRankItem : RowController
{
    private static readonly Color textColor = Color.FromRgb(0xFE7712);

    public void SetData(int rank, string names)
    {
        Get<Sprite>()!.ShowStripe(rank);
        bool hasMedal = Find<Sprite>("Lb_RankIndex/RankIcon").ShowMedal(rank);
        Label place = Find<Label>("Lb_RankIndex");
        Label couple = Find<Label>("Lb_Names");
        // A medal takes the place of the number and colours the names. Text and colours are set in
        // both cases, so a refilled line keeps nothing of its former rank.
        place.Text = hasMedal ? "" : $"{rank}";
        place.Color = Color.Black;
        couple.Text = names;
        couple.Color = hasMedal ? textColor : Color.Black;
    }
}
