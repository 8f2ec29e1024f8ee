/*
 * Shows which friendship level a given intimacy reaches, with its bonuses, next to a grid of the
 * rows in FriendTemplateData. Open turns the intimacy into a level row, fills the reached panel
 * through SetCurAtt if there is one, and draws the ladder through SetDetailAtt. Both use BonusesOf
 * and Write, so bonuses and colours follow the same rules on either side.
 */
namespace Kel;

/// <summary>The level that a friendship has reached and what it gives, beside the ladder of all levels.</summary>
public sealed class UISocialIntimacies : WindowSingleton<UISocialIntimacies>
{
    private GridLayout curAttGrid => field ??= Find<GridLayout>("Box/Reached/Bonuses");
    private GridLayout attDetailTable => field ??= Find<GridLayout>("Box/Ladder/Grid");

    /// <param name="args">The friend's intimacy.</param>
    public override void Open(params object?[] args)
    {
        base.Open(args);
        // A missing argument or one that is not an int counts as an intimacy of 0.
        int intimacies = args is [int given, ..] ? given : 0;
        // Two steps: the intimacy gives a level number, and the number gives its row. If there is
        // no such row, the reached panel is hidden and no step of the ladder is marked.
        FriendTemplate? reached = FriendTemplateData.GetFriendTemplateByLevel(FriendTemplateData.GetFriendTemplateLevel(intimacies));
        Find("Box/Reached").SetActive(reached is not null);
        if (reached is not null) SetCurAtt(reached, intimacies);
        attDetailTable.ShowRows(FriendTemplateData.Rows, (cell, level) => SetDetailAtt(cell, level, level == reached));
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "closeBtn") Close();
    }

    /// <summary>
    /// The bonuses depend on the main player's job as well as on the level.
    /// </summary>
    private static List<AddonInfo> BonusesOf(FriendTemplate level) =>
        DataManager.Instance.GetAddonInfoList(level.q_attribute, Player.MainPlayer.Job);

    private static void Write(Label label, string text, FriendTemplate level)
    {
        label.Text = text;
        label.Color = Helper.Instance.GetNameColorByQuality(level.q_quality);
    }

    private void SetCurAtt(FriendTemplate level, int intimacies)
    {
        Write(Find<Label>("Box/Reached/Name"), LanguageTemplateData.GetString(level.q_name), level);
        Find<Label>("Box/Reached/Level/Value").Text = NumberTexts.Plain(level.q_level);
        Find<Label>("Box/Reached/Intimacy/Value").Text = NumberTexts.Plain(intimacies);
        Find<Sprite>("Box/Reached/Icon").SpriteName = level.q_icon;
        List<AddonInfo> bonuses = BonusesOf(level);
        Find("Box/Reached/NoBonus").SetActive(bonuses.Count == 0);
        curAttGrid.ShowRows(bonuses, (cell, bonus) =>
        {
            Write(cell.labelList[0], AttributeNameTemplateData.GetAttributeName(bonus.type), level);
            Write(cell.labelList[1], $"+{Helper.Back_Addinfor(bonus)}", level);
        });
    }

    private static void SetDetailAtt(UICommonItem cell, FriendTemplate level, bool isReached)
    {
        cell.Find("Select").SetActive(isReached);
        Write(cell.labelList[0], LanguageTemplateData.GetString(level.q_name), level);
        Write(cell.labelList[1], NumberTexts.Plain(level.q_intimacy), level);
        // One line per bonus in a single label; a level without bonuses leaves it empty.
        Write(cell.labelList[2], string.Join('\n', BonusesOf(level).Select(static bonus =>
            $"{AttributeNameTemplateData.GetAttributeName(bonus.type)} +{Helper.Back_Addinfor(bonus)}")), level);
    }
}
