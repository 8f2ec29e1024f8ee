/*
 * Shows the season's awards under one tab for each SeasonStanding. Open sets _shown to the
 * ladder's ranks and draws the tabs and rows; a click on a tab reads the standing from the tab's
 * name, stores it in _shown and redraws the rows alone. The player's own figures come from the
 * records held by UIBattleGround, so they are absent when that has no instance.
 */
using com.proto;

namespace Kel;

/// <summary>What the season's end pays, with a mark on the row where the player stands. A season is a month.</summary>
public sealed class UIBattleAward : Window
{
    private const string TabPrefix = "Tab_";

    private SceneObject buttonTypeItemModel => field ??= Find("ButtonList/ButtonTypeModel");
    private SceneObject danAwardItemModel => field ??= Find("AwardInfo/AwardItemModel");
    private GridLayout buttonTypeItemModelGrid => field ??= Find<GridLayout>("ButtonList/ButtonScrollView/Grid");
    private GridLayout danAwardItemModelGrid => field ??= Find<GridLayout>("AwardInfo/ScrollView/Grid");
    private Label lbMyRanking => field ??= Find<Label>("Buttom/Lb_MyRanking/Lb_value");
    private Label lbMyDan => field ??= Find<Label>("Buttom/Lb_MyDan/Lb_value");
    private Label lbMyIntegral => field ??= Find<Label>("Buttom/Lb_MyIntegral/Lb_value");
    /// <summary>
    /// Both lists read it, so it has to be set before either is drawn.
    /// </summary>
    private SeasonStanding _shown;

    public override void Open(params object?[] args)
    {
        base.Open(args);
        _shown = SeasonStanding.LadderRank;
        CreateButtonList();
        CreateAwardList();

        DateTime now = Helper.GetServerUTCTime();
        // The last day is computed for the server's month, so a February ends on 28 or 29.
        Object.Write("Hint", BattleUiText.SeasonEnds.Format(now.Month, DateTime.DaysInMonth(now.Year, now.Month)));
    }

    public void CreateButtonList() =>
        buttonTypeItemModelGrid.ShowCells(buttonTypeItemModel, Enum.GetValues<SeasonStanding>(), (tab, standing) =>
        {
            // The name carries the standing back to _OnClick, which cuts off the same prefix.
            tab.Name = $"{TabPrefix}{standing}";
            // Inactive labels get the caption too, so one that is switched on later already has
            // its text.
            foreach (Label caption in tab.GetAllBelow<Label>(includeInactive: true))
                caption.Text = CaptionOf(standing).Format();
            tab.Get<Toggle>()!.SetSilently(standing == _shown);
        });

    public void CreateAwardList()
    {
        BattleGround? own = OwnRecord(_shown);
        bool isRank = _shown == SeasonStanding.LadderRank;
        // Ranks are compared by place, dans by points. It is null when the player has no such
        // record.
        int? value = isRank ? own?.rankNum : own?.battleGroundNum;
        danAwardItemModelGrid.ShowCells(
            danAwardItemModel, SeasonAwardTemplateData.Rows.Where(award => award.q_standing == (int)_shown), (row, award) =>
            {
                var emblem = row.Part<Picture>("Emblem");
                emblem.Object.SetActive(!isRank);
                // For dans q_name serves twice, as the number of the emblem's texture and as the
                // language id of the name.
                if (!isRank) BattleWidgets.ShowEmblem(emblem, award.q_name);
                row.Write("Band", isRank ? LanguageTemplateData.GetString(award.q_name) : "");
                row.Write("Dan", isRank ? "" : LanguageTemplateData.GetString(award.q_name));
                row.Write("Points", isRank ? "" : $"{award.q_from} – {award.q_to}");
                // Both ends belong to the row: 700 points mark a row from 500 to 999. Comparing
                // with null gives false, so without a record no row is marked.
                row.Find("SelectedBg")!.SetActive(award.q_from <= value && value <= award.q_to);
                row.Part<GridLayout>("Grid").ShowGifts(
                    row.Find("ItemModel")!, Helper.GetConfigGoods(award.q_reward, typeSpe: ',', infoSpe: ':'), "Item");
            });

        // Only the ladder has ranks.
        lbMyRanking.Text = _shown == SeasonStanding.MatchDan ? "–"
            : own is { rankNum: > 0 } ? $"{own.rankNum}"
            : BattleUiText.Unranked.Format();
        (lbMyDan.Text, lbMyIntegral.Text) = own is null
            ? ("–", "–")
            : (LanguageTemplateData.GetString(own.danGradin), $"{own.battleGroundNum}");
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Btn_close") Close();
        // Clicks on objects without a toggle end here. What passes must be named with the prefix
        // and a valid standing, as in "Tab_LadderDan", or the parse throws.
        if (obj?.Get<Toggle>() is not { } tab) return;

        Helper.Instance.SetToggle(tab);
        _shown = Enum.Parse<SeasonStanding>(name[TabPrefix.Length..]);
        CreateAwardList();
    }

    private static BattleUiText CaptionOf(SeasonStanding standing) =>
        standing switch
        {
            SeasonStanding.LadderRank => BattleUiText.LadderRank,
            SeasonStanding.LadderDan => BattleUiText.LadderDan,
            _ => BattleUiText.MatchDan,
        };

    /// <summary>Of the matches, the size in which the player stands best. None where its level admits none.</summary>
    private static BattleGround? OwnRecord(SeasonStanding standing) => UIBattleGround.Instance?.Records
        .Where(record => standing == SeasonStanding.MatchDan
            ? CrossathleticsTemplateData.FindTemplate(record.battleGroundType) is not null
            : record.battleGroundType == (int)BattleGroundType.TianTiJJC)
        .MaxBy(static record => record.battleGroundNum);
}
