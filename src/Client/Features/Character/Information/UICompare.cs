/*
 * Fills both halves of the comparison from two role records and marks the higher value in each
 * attribute row. SetData does it in one pass: the heads, the figures, then a row for each entry of
 * ShownAttributes.Basic. Nothing here listens for changes, so later ones show only after another
 * SetData.
 */
namespace Kel;

/// <summary>Another player on the left, and the local one on the right.</summary>
public sealed class UICompare : UIController
{
    private static readonly Color Ahead = Color.FromRgb(0x35701F);
    private static readonly Color Plain = Color.FromRgb(0x33291F);

    private static readonly Vector3 FigureFeet = new(0, -170, 0);
    private const float FigureScale = 170;

    public void SetData(RoleObject role)
    {
        Show();
        Player own = Player.MainPlayer;
        ShowSide("left/headIocn", role);
        ShowSide("right/headIocn", own);
        Find<ModelView>("left/Figure").ShowRole(role.Attribute, FigureFeet, FigureScale);
        Find<ModelView>("right/Figure").ShowRole(own.Attribute, FigureFeet, FigureScale);
        Find<GridLayout>("compareContent/Panel/Grid").ShowRows(ShownAttributes.Basic, (row, attribute) =>
        {
            long left = attribute.Of(role);
            long right = attribute.Of(own);
            row.Object.Name = attribute.Row;
            // Gives a background to every second row, starting with the first: indexes 0, 2, 4.
            row.Find("Bg").SetActive(row.Index % 2 == 0);
            row.Find<Label>("name").Text = LanguageTemplateData.GetString(attribute.NameText);
            // Both tests are strict, so equal values, such as 500 and 500, leave both sides plain.
            ShowValue(row.Find<Label>("left"), left, left > right);
            ShowValue(row.Find<Label>("right"), right, right > left);
        });
    }

    /// <summary>
    /// Sets colour and arrow for either outcome, so that a label filled again loses the mark of its
    /// former value.
    /// </summary>
    private static void ShowValue(Label label, long value, bool isAhead)
    {
        label.Text = $"{value}";
        label.Color = isAhead ? Ahead : Plain;
        label.Find("up").SetActive(isAhead);
    }

    private void ShowSide(string head, RoleObject role)
    {
        Find<Sprite>(head).SpriteName = Helper.Instance.GetHeadIconByOcc(role.Job, role.Gender);
        Helper.SetLevelAndBg(role.Level, Find<Label>($"{head}/lvLabel"), Find<Sprite>($"{head}/lvPlate"));
        Find<Label>($"{head}/playerName").Text = role.DisName;

        // The player record's own figure is that of the login.
        Find<Label>($"{head}/fight/fightValue").Text = $"{role.BaseAbility.Fight}";
    }
}
