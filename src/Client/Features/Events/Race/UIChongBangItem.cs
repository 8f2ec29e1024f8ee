/*
 * Fills one reward row of a race and decides which button it offers. SetItemInfo draws the whole
 * row and ends in SetButton, which UIChongBang also calls alone after a claim. RaceValue turns a
 * record's numbers into text for both these rows and the ranking list.
 */
using com.proto;

namespace Kel;

/// <summary>The reward of a place, of a range of places or of a goal.</summary>
public sealed class UIChongBangItem : RowController
{
    /// <summary>
    /// These are names of scene objects as well as the click names that UIChongBang._OnClick
    /// matches, so both must change together.
    /// </summary>
    public const string RankingButton = "BtnShowRank", ClaimButton = "BtnGetGift";
    /// <summary>
    /// Values of the server's lqType. Any other value counts as not yet reached.
    /// </summary>
    public const int Due = 1, Claimed = 2;

    /// <summary>
    /// A template marks a goal by having this as both its lowest and its highest place.
    /// </summary>
    private const int GoalPlace = -1;

    public enum ButtonKind { None = 0, Ranking = 1, Claim = 2 }

    public int ItemId { get; private set; }

    public void SetItemInfo(KaifukuanghuanTemplate row, HuodongData? state)
    {
        ItemId = row.q_id;
        // A record may exist without a holder, as for a goal. Its pid is then not positive, and
        // name and value stay empty.
        HuodongData? holder = state is { pid: > 0 } ? state : null;
        Object.Write("Lb_tips", LanguageTemplateData.GetString(row.q_tip));
        Object.Write("Lb_Name", holder?.pname ?? "");
        Find("Lb_Name").GetOrAdd<UICommonItem>().SetID(holder?.pid ?? 0);
        RaceValue.Show(Find<Label>("Lb_Value"), Find("Sp_peaklevel"), row, holder);
        SetGoodsList(row.q_dropitem_id);

        int first = row.q_index_min;
        int last = row.q_index_max;
        bool isGoal = (first, last) == (GoalPlace, GoalPlace);
        // A range passes 0, since a medal belongs to a single place.
        bool hasMedal = Find<Sprite>("Sp_RankIcon").ShowMedal(first == last ? first : 0);
        // Places 5 to 5 without a medal give "5", and 4 to 10 give "4-10".
        Object.Write("Lb_Rank", isGoal || hasMedal ? "" : first == last ? $"{first}" : $"{first}-{last}");
        Find("Sp_Goal").SetActive(isGoal);
        SetButton(isGoal ? ButtonKind.Claim : hasMedal ? ButtonKind.None : ButtonKind.Ranking, row, state);
    }

    /// <summary>
    /// Takes the full record, not the holder, because a goal's claim state counts even without a
    /// pid. Both indexes are written whichever button shows, so a reused row keeps none from its
    /// last reward.
    /// </summary>
    public void SetButton(ButtonKind kind, KaifukuanghuanTemplate row, HuodongData? state)
    {
        Find(RankingButton).SetActive(kind == ButtonKind.Ranking);
        Find(RankingButton).GetOrAdd<UICommonItem>().SetIndex(row.q_group);
        Find("Claim").SetActive(kind == ButtonKind.Claim);
        Find($"Claim/{ClaimButton}").GetOrAdd<UICommonItem>().SetIndex(row.q_id);
        Find<RewardButton>("Claim").Show(state?.lqType switch
        {
            Due => RewardState.Due,
            Claimed => RewardState.Taken,
            _ => RewardState.Ahead,
        });
    }

    public void SetGoodsList(string items) => Find<GridLayout>("GoodsGrid").ShowGoods(items);
}

/// <summary>How a race writes what it ranks by.</summary>
internal static class RaceValue
{
    private const int OfLevels = 10, OfRealms = 40, Unshown = 50;

    public static bool IsShown(KaifukuanghuanTemplate row) => row.q_type != Unshown;

    public static void Show(Label label, SceneObject peakMark, KaifukuanghuanTemplate? row, HuodongData? entry)
    {
        // Levels above MaxLevel are shown as peak levels, counted from it. If MaxLevel were 400,
        // 405 would show as 5 with the mark, and 400 as 400 without it.
        bool isPeak = row?.q_type == OfLevels && entry?.value1 > MapObject.MaxLevel;
        peakMark.SetActive(isPeak);
        // The format "#" writes nothing for 0, so an unused value leaves no digit in the text.
        label.Text = row is null || entry is null || !IsShown(row) ? ""
            : row.q_type == OfRealms ? HolyManager.GetRealmName(entry.value4, b: true, bColor: false, bBrackets: false)
            : string.Format(
                LanguageTemplateData.GetString(row.q_txt1),
                $"{entry.value1 - (isPeak ? MapObject.MaxLevel : 0):#}",
                $"{entry.value2:#}",
                $"{entry.value3:#}");
    }
}
