namespace Kel;

/// <summary>
/// A popup of the character window about what all worn equipment earns together. Any click closes it.
/// </summary>
public abstract class BonusPopup : Window
{
    protected const string Title = "[EBCF92FF]";

    private const float TallestList = 444, TitleHeight = 58, BottomMargin = 22;

    /// <summary>From its top edge down to the buttons that open it.</summary>
    private const float RoomAboveButtons = 456;

    private Vector3? _place;

    public void SetData(RoleObject role)
    {
        Open();
        Fill(role);
        FitToList();
    }

    public override void _OnClick(string name, SceneObject? obj) => Close();

    /// <summary>Without an override, the popup shows what its template holds.</summary>
    protected virtual void Fill(RoleObject role)
    {
    }

    /// <summary>Lists tiers, each a heading over its bonuses.</summary>
    protected void ShowTiers(IEnumerable<(string Name, string Heading, IEnumerable<string> Bonuses)> tiers)
    {
        SceneObject table = Find("Panel/table");
        int index = 0;
        foreach ((string name, string heading, IEnumerable<string> bonuses) in tiers)
        {
            SceneObject cell = Helper.Instance.Instatiate(table, table.Children[0], index++);
            cell.Name = name;
            cell.Write("bufTitle", heading);
            cell.Write("attItem", string.Join('\n', bonuses));
        }

        Helper.Instance.ClearGridChild(table, index);
    }

    /// <summary>The frame ends below the last line. A short one stands on the buttons, so that it leaves the player's face free.</summary>
    private void FitToList()
    {
        TableLayout table = Find<TableLayout>("Panel/table");
        table.Arrange();
        float height = TitleHeight + Math.Min(TallestList, MathF.Ceiling(table.Room.Size.Y)) + BottomMargin;
        Find<Sprite>("Bg").Height = height;
        _place ??= Object.LocalPosition;
        Object.LocalPosition = _place.Value with { Y = _place.Value.Y - Math.Max(0, RoomAboveButtons - height) };
        Find("More").SetActive(table.Room.Size.Y > TallestList);
        Find<ScrollArea>("Panel").ResetToStart();
    }
}

/// <summary>Every tier of the total of strengthening levels.</summary>
public sealed class StrongBuf : BonusPopup
{
    private const string Reached = "[00FF00]", Ahead = "[C8C8C8]";

    protected override void Fill(RoleObject role)
    {
        int total = Helper.Instance.GetAllEquipStrongLv(role);
        Find<Label>("title").Text = CharacterText.StrengthTotal.Format(total);
        ShowTiers(UpTargetTemplateData.Rows.Select((tier, index) =>
        {
            bool isReached = total >= tier.q_uptarget;
            string heading = CharacterText.StrengthTier.Format(tier.q_uptarget);
            return (
                $"bufItem{index}",
                isReached ? $"{Title}{heading}{Reached}{CharacterText.Reached.Format()}" : Ahead + heading,
                tier.additionIndex.Values.Select(bonus => (isReached ? Reached : Ahead) + Helper.BonusLine(bonus)));
        }));
    }
}

/// <summary>The highest tier that the total of stars has reached, and the next.</summary>
public sealed class StarBuf : BonusPopup
{
    protected override void Fill(RoleObject role)
    {
        int stars = role.Attribute.equiStars;
        TotalstarTemplate[] tiers = TotalstarTemplateData.Rows;
        Find<Label>("Label_AllStart").Text = CharacterText.StarTotal.Format(stars);
        ShowTiers(
            from tier in tiers.Where(tier => tier.q_star <= stars).TakeLast(1).Concat(tiers.Where(tier => tier.q_star > stars).Take(1))
            let heading = CharacterText.StarTier.Format(tier.q_star)
            let bonuses = AddonInfo.GetAddonInfoList(tier.q_attribute, 0)
                .Select(bonus => $"{LanguageTemplateData.GetString(bonus.type)}:           [00D502FF]+{Helper.Back_Addinfor(bonus)}[-]")
            select tier.q_star <= stars
                ? ("CurStarInfo", heading, bonuses)
                : ("NextStarInfo", CharacterText.NextTier.Format(), bonuses.Prepend($"{Title}{heading}[-]")));
    }
}

/// <summary>Explains gems, in the same words for every role.</summary>
public sealed class StoneBuf : BonusPopup;
