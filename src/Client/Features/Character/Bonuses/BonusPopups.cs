namespace Kel;

/// <summary>A popup of the character window about what all worn equipment earns together. Any click closes it.</summary>
public abstract class BonusPopup : Window
{
    private const string Reached = "[8FE39A]";
    private const string Ahead = "[A9B5AE]";

    public void SetData(RoleObject role)
    {
        Open();
        Fill(role);
    }

    public override void _OnClick(string name, SceneObject? obj) => Close();

    protected abstract void Fill(RoleObject role);

    /// <summary>Lists tiers, each a heading over its bonuses.</summary>
    protected void ShowTiers(IEnumerable<(string Heading, IEnumerable<AddonInfo> Bonuses, bool IsReached)> tiers)
    {
        SceneObject table = Find("Panel/table");
        int index = 0;
        foreach ((string heading, IEnumerable<AddonInfo> bonuses, bool isReached) in tiers)
        {
            SceneObject cell = Helper.Instance.Instatiate(table, table.Children[0], index);
            cell.Name = $"bufItem{index++}";
            cell.Find("bufTitle")!.Get<Label>()!.Text = heading;
            cell.Find("attItem")!.Get<Label>()!.Text = (isReached ? Reached : Ahead) + string.Join(
                '\n', bonuses.Select(addon => $"{LanguageTemplateData.GetString(addon.type)} + {Helper.Back_Addinfor(addon)}"));
        }

        Helper.Instance.ClearGridChild(table, index);
        table.Get<TableLayout>()!.Arrange();
        Find<ScrollArea>("Panel").ResetToStart();
    }

    protected static string Heading(string text, bool isReached) =>
        isReached ? $"{text} {Reached}{CharacterText.Reached.Text()}" : Ahead + text;
}

/// <summary>Every tier of the total of strengthening levels.</summary>
public sealed class StrongBuf : BonusPopup
{
    protected override void Fill(RoleObject role)
    {
        int total = Helper.Instance.GetAllEquipStrongLv(role);
        Find<Label>("title").Text = CharacterText.StrengthTotal.Format(total);
        ShowTiers(
            from tier in UpTargetTemplateData.Rows
            let isReached = total >= tier.q_uptarget
            select (Heading(CharacterText.StrengthTier.Format(tier.q_uptarget), isReached), tier.additionIndex.Values.AsEnumerable(), isReached));
    }
}

/// <summary>The highest tier that the total of stars has reached, and the next.</summary>
public sealed class StarBuf : BonusPopup
{
    protected override void Fill(RoleObject role)
    {
        int stars = role.Attribute.equiStars;
        TotalstarTemplate[] tiers = TotalstarTemplateData.Rows;
        Find<Label>("title").Text = CharacterText.StarTotal.Format(stars);
        ShowTiers(
            from tier in tiers.Where(tier => tier.q_star <= stars).TakeLast(1).Concat(tiers.Where(tier => tier.q_star > stars).Take(1))
            let isReached = tier.q_star <= stars
            let heading = (isReached ? "" : CharacterText.NextTier.Text()) + CharacterText.StarTier.Format(tier.q_star)
            select (Heading(heading, isReached), AddonInfo.GetAddonInfoList(tier.q_attribute, 0).AsEnumerable(), isReached));
    }
}

/// <summary>Explains gems, in the same words for every role.</summary>
public sealed class StoneBuf : BonusPopup
{
    protected override void Fill(RoleObject role) => Find<ScrollArea>("Panel").ResetToStart();
}
