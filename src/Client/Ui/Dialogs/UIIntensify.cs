/*
 * Lists the rows of the table whose red point is available, and leads to the one that is clicked.
 * FollowRedPoints applies the same condition to the whole table, redraws the menu if it is open
 * and tells the main window whether its button has a use. UpdateUI builds the list anew from the
 * current flags.
 */
namespace Kel;

/// <summary>The menu of those ways to grow stronger that have something to do now.</summary>
public sealed class UIIntensify : WindowSingleton<UIIntensify>
{
    private const float MostRows = 6.5f;

    /// <summary>A flag or an unlock may have changed the ways: the open menu and its button follow.</summary>
    public static void FollowRedPoints()
    {
        bool canGrow = Array.Exists(
            IntensifyTemplateData.Rows, static way => Helper.Instance.RedPointAvailable(way.q_redpointName));
        if (Instance is { Object.ActiveInHierarchy: true } menu) menu.UpdateUI();
        WindowMain.Instance?.uiBottomRight?.ShowIntensifyBtn(canGrow);
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        UpdateUI();
    }

    public void UpdateUI()
    {
        List<IntensifyTemplate> lit = [.. IntensifyTemplateData.Rows.Where(row => Helper.Instance.RedPointAvailable(row.q_redpointName))];
        GridLayout grid = Find<GridLayout>("Box/List/Grid");
        // The icons come from the main window's feature buttons, hidden ones included, matched by
        // object name. Without a match the icon is empty.
        List<FeatureButton> signs = WindowMain.Instance?.Object.GetAllBelow<FeatureButton>(includeInactive: true) ?? [];
        grid.ShowRows(lit, (entry, row) =>
        {
            // The index is the row's id and not its place in the list, because _OnClick looks it
            // up in the table.
            entry.SetIndex(row.q_id);
            entry.Find<Label>("Label").Text = LanguageTemplateData.GetString(row.q_name);
            entry.Find<Sprite>("Icon").SpriteName =
                signs.Find(sign => sign.Object.Name == row.q_redpointName)?.Find<Sprite>("Icon").SpriteName ?? "";
        });
        Find("Box/None").SetActive(lit.Count == 0);
        Find<GrowingBox>("Box").FitRows(grid, Math.Clamp(lit.Count, 1, MostRows));
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        Close(showLastWindow: false);
        if (obj?.Get<UICommonItem>() is { } entry && IntensifyTemplateData.GetTemplate(entry.Index) is { } row)
        {
            UIManager.TellIfRefused(UIManager.Instance.CommonGotoConfig(row.q_link));
        }
    }
}
