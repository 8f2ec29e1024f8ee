/*
 * Lists the skills of one kind of user in a grid, with the bonus, growth and price of the chosen
 * one beside it. Show fills the map from id to level and settles the choice, then Draw builds both
 * cells and detail from that map. A click on a cell only moves the choice, while a click on the
 * learn button puts up a wait window and sends a request. OnLearnt takes the answer, stores the
 * new level, draws again and ends the wait. Until Show has run, the map is empty and nothing is
 * chosen.
 */
namespace Kel;

internal enum PassiveSkillText
{
    NeedsPeakLevel = 700230,
    NotLearnt = 740918,
    Level = 831410,
    NeedsLevel = 831411,
    NameAndLevel = 831412,
    Total = 831413,
    Next = 831414,
}

/// <summary>
/// Skills that only add to an attribute, and are learnt on a page of their own: those of the peak, and the guild's. Beside their list stands
/// what the chosen one gives, and its price.
/// </summary>
public sealed class PassiveSkills : RowController
{
    private const string Info = "SkillInfo/LevelInfo";
    private const float WaitSeconds = 2;

    private static readonly Vector3 CellDot = new(135, 38, 0);

    /// <summary>By id; 0 while a skill isn't learnt.</summary>
    private readonly SortedDictionary<int, int> _levels = [];
    /// <summary>
    /// 0 means no choice. Any other value must be a key of _levels, for RowOf and NextOf index that
    /// map without a check.
    /// </summary>
    private int _chosen;
    private PriceForm _price = Prices.Worded;

    private GridLayout Cells => field ??= Find<GridLayout>("SkillList/Grid");

    private static Player Me => Player.MainPlayer;

    public bool HasLearnt => _levels.Values.Any(static level => level > 0);

    /// <param name="user">As in <see cref="SkillTemplate.q_skill_user"/>.</param>
    /// <param name="levelOf">0 for a skill that isn't learnt.</param>
    /// <param name="neededColor">Of what a skill takes, beside what is held.</param>
    /// <param name="keepsChosen">The page has been open. Otherwise the first skill is chosen.</param>
    public void Show(int user, Func<int, int> levelOf, string neededColor, bool keepsChosen = false)
    {
        // The writer captures neededColor, so the colour given to this call holds for later draws
        // too, until Show is called again.
        _price = (goods, needed) => $"[853D07FF]{Helper.SetCostNumInfo(goods, needed, strColor: neededColor)}[-]";
        _levels.Clear();
        // A skill has a row for each level, so asking for level 1 alone gives each id once.
        foreach (SkillTemplate row in SkillTemplateData.Rows.Where(row => row.q_skill_user == user && row.q_skill_level == 1))
        {
            int level = levelOf(row.q_skillID);
            // A skill bound to another job is left out unless it is already learnt; q_skill_job 0
            // fits whatever job the player has.
            if (level > 0 || row.q_skill_job == 0 || row.q_skill_job == Me.Job) _levels[row.q_skillID] = level;
        }

        // The map is sorted, so the first key is the lowest id, or 0 when the list is empty. A
        // kept choice that has left the list is replaced too, since RowOf would throw on a missing
        // key.
        if (!keepsChosen || !_levels.ContainsKey(_chosen)) _chosen = _levels.Keys.FirstOrDefault();
        Draw();
        Cells.ScrollToStart();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            case "Btn_Upgrade" or "Btn_Practice":
                WindowWaitServer.ShowWaitUI(WaitSeconds);
                UserSkillManager.Instance.OnReqLearnSkill(_chosen);
                break;
            // The cell's index is the skill id, as ShowCell has set it.
            case "SkillItem" when obj.Row() is { } cell:
                _chosen = cell.Index;
                Draw();
                break;
            default:
                base._OnClick(name, obj);
                break;
        }
    }

    [Hears(nameof(DelegateManager.OnResLearnSkillMessage))]
    public void OnLearnt(int skillId, int level)
    {
        // A skill of another list, or a level without a row, is passed over, for RowOf couldn't
        // draw it. The wait below ends in either case.
        if (_levels.ContainsKey(skillId) && SkillTemplateData.GetTemplate(skillId, level) is not null)
        {
            _levels[skillId] = level;
            // The choice moves to the skill that was learnt, even if another was clicked while
            // waiting.
            _chosen = skillId;
            Draw();
        }

        WindowWaitServer.HideWaitUI();
    }

    // A new level may unlock a skill.
    [On]
    private void OnLevelChanged(LevelChanged _) => Draw();

    private static List<AddonInfo> BonusOf(SkillTemplate? row) => DataManager.Instance.GetAddonInfoList(row?.q_Bonus);

    /// <summary>None at the highest level.</summary>
    private static Amount[] PriceOf(SkillTemplate? next) =>
        Helper.FirstConfigGoods(next?.q_goodxiaohao, ',', ':') is { } cost ? [new Amount(cost.goodsId, cost.goodsNum)] : [];

    /// <param name="row">It names the character level that it takes to go on from there.</param>
    private static Readiness Lesson(SkillTemplate row, Amount[] price) => Readiness.FromLevel(row.q_needgrade).Then(Readiness.Holding(price));

    /// <summary>Of a skill that isn't learnt, what its first level would be.</summary>
    private SkillTemplate RowOf(int skillId) => SkillTemplateData.GetTemplate(skillId, Math.Max(1, _levels[skillId]))!;

    /// <summary>
    /// Null at the highest level. At level 0 it gives level 1, the same row as RowOf; at level 3 of
    /// 5 it gives level 4.
    /// </summary>
    private SkillTemplate? NextOf(int skillId) =>
        _levels[skillId] < RowOf(skillId).q_max_level ? SkillTemplateData.GetTemplate(skillId, _levels[skillId] + 1) : null;

    private void Draw()
    {
        Cells.ShowRows([.. _levels.Keys], ShowCell);
        // With nothing chosen the detail is hidden, and ShowChosen is skipped because 0 is no key
        // of the map.
        Find("SkillInfo").SetActive(_chosen != 0);
        if (_chosen != 0) ShowChosen();
    }

    private void ShowCell(UICommonItem cell, int skillId)
    {
        SkillTemplate row = RowOf(skillId);
        bool isLearnt = _levels[skillId] > 0;
        cell.Object.Name = "SkillItem";
        cell.SetIndex(skillId);
        cell.Find("selected").SetActive(skillId == _chosen);
        cell.Find<Sprite>("IconBg/Icon").SpriteName = row.IconName;
        cell.Find("IconBg/Lock").SetActive(!isLearnt);
        cell.Write("SkillName", LanguageTemplateData.GetString(row.SkillName__));
        cell.Write("SkillLevel", isLearnt ? PassiveSkillText.Level.Format(row.q_skill_level) : "");
        cell.Write("Bonus", isLearnt && BonusOf(row) is [var bonus, ..] ? Helper.BonusLine(bonus) : PassiveSkillText.NotLearnt.Format());
        // Blank once the player's level suffices. A need above MaxLevel is told in peak levels: if
        // MaxLevel were 100, a need of 130 would be written as 30.
        cell.Write("NeedLevel", Me.Level >= row.q_needgrade ? ""
            : row.q_needgrade > MapObject.MaxLevel ? PassiveSkillText.NeedsPeakLevel.Format(row.q_needgrade - MapObject.MaxLevel)
            : PassiveSkillText.NeedsLevel.Format(row.q_needgrade));

        // The condition captures this row and price, so it stays tied to the level drawn here, and
        // a change of level needs the cell drawn again. The test of the length keeps the dot away
        // from a skill with no price, such as one at its highest level.
        Amount[] price = PriceOf(NextOf(skillId));
        cell.ShowDotWhile(() => price.Length > 0 && Lesson(row, price).IsReady, CellDot);
    }

    private void ShowChosen()
    {
        SkillTemplate row = RowOf(_chosen);
        SkillTemplate? next = NextOf(_chosen);
        bool isLearnt = _levels[_chosen] > 0;
        string name = LanguageTemplateData.GetString(row.SkillName__);
        Write("SkillInfo/NameBg/NameLevel", isLearnt
            ? PassiveSkillText.NameAndLevel.Format(name, row.q_skill_level)
            : $"{name}　{PassiveSkillText.NotLearnt.Format()}");
        Find<Sprite>("SkillInfo/IconInfo/Icon").SpriteName = row.IconName;
        // A skill that isn't learnt grows from 0 of the same attribute. Its next row is level 1,
        // so the next value is the full bonus of the first level.
        if (BonusOf(row) is [var bonus, ..])
        {
            ShowGrowth(isLearnt ? bonus : new AddonInfo(bonus.type, 0), BonusOf(next).FirstOrDefault());
        }

        Amount[] price = PriceOf(next);
        Find($"{Info}/MaxLevelTips").SetActive(next is null);
        Find($"{Info}/NeedCost").SetActive(price.Length > 0);
        Find<CostRow>($"{Info}/NeedCost/Value").Show(_price, price);

        // Pages name this button in one of two ways, and _OnClick treats both names alike. One of
        // them must be there.
        SceneObject learn = (Object.Find("SkillInfo/Btn_Upgrade") ?? Object.Find("SkillInfo/Btn_Practice"))!;
        // Without a price there is nothing to buy, which is so at the highest level.
        learn.SetActive(price.Length > 0);
        learn.Offer(() => Lesson(row, price));
    }

    private void ShowGrowth(AddonInfo now, AddonInfo? next)
    {
        string name = AttributeNameTemplateData.GetAttributeName(now.type);
        string value = Helper.Back_Addinfor(now);
        string nextValue = next is null ? "" : Helper.Back_Addinfor(next);
        // The total is the player's whole base value of the attribute, not what this skill alone
        // adds.
        Find<UpgradeRow>($"{Info}/CurBaseAttribute").Show(PassiveSkillText.Total.Format(name), Me.BaseAbility.GetValueByType(now.type), "");

        // What comes next has a line of its own.
        UpgradeRow growth = Find<UpgradeRow>($"{Info}/Attribute");
        growth.Show(name, value, nextValue);
        // Has to follow Show, which was given the next value; this writes the texts again with
        // that one empty.
        growth.Write((name, value, ""));
        Find($"{Info}/NextAttribute").SetActive(next is not null);
        Find<UpgradeRow>($"{Info}/NextAttribute").Show(PassiveSkillText.Next.Format(name), nextValue, "");
    }
}
