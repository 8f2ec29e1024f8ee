/*
 * Lists the active skills and shows the chosen one's effect, cooldown, level, requirement and
 * price, with buttons to raise it or all of them. For each choice the base panel calls ClearPanel
 * and then ShowChosen, so cfg is null in between and holds the drawn row afterwards. Clicks only
 * send requests through Book; OnSkillLearn then draws the cell anew and, for the chosen skill, the
 * detail. Levels are read from the player at each drawing, and the last one drawn is kept only to
 * tell whether the skill has risen.
 */
namespace Kel;

/// <summary>The skills that are cast, and what their next levels take.</summary>
public sealed class UIActiveSkill : SkillListPanel<Item_CheckSkill>
{
    private const int LearntEffect = 2101;

    private SceneObject obj_skill => field ??= Find("Panel_skill/Sprite_skill");
    private ScrollArea tra_skill => field ??= Find<ScrollArea>("Panel_skill/ScrollView_skill");
    private Label lab_name => field ??= Find<Label>("Panel_msg/Label_name");
    private Label lab_cd => field ??= Find<Label>("Panel_msg/Label_cd");
    private Label lab_lv => field ??= Find<Label>("Panel_msg/Label_lv");
    private Label lab_type => field ??= Find<Label>("Panel_msg/Label_type");
    private Label lab_now => field ??= Find<Label>("Panel_msg/Label_now");
    private Label lab_need => field ??= Find<Label>("Panel_msg/Label_need");
    private SceneObject btn_upgradeall => field ??= Find("Button_upgradeall");
    private SkillTemplate? cfg;

    /// <summary>Of the chosen skill as it was drawn last; 0 while it is not learnt.</summary>
    private int _shownLevel;

    /// <summary>
    /// Asks the player and not cfg, since cfg holds a row for a skill that isn't learnt too.
    /// </summary>
    private bool IsLearnt => Me.GetLearnedSkill(curSelectSkill) is not null;

    /// <summary>What a click would buy: for a skill that is not learned, its first level.</summary>
    private SkillTemplate? Next => IsLearnt ? Book.GetSkillNextLevelByID(curSelectSkill) : cfg;

    /// <summary>
    /// ShowSkill runs this before each drawing, so a skill without a row leaves empty fields and
    /// not those of the one before.
    /// </summary>
    public override void ClearPanel()
    {
        cfg = null;
        ClearDetails();
        ShowCost([]);
    }

    public override void ShowUnlocked()
    {
        foreach (Item_CheckSkill cell in itemSkillDic.Values) cell.UpdateState();
        ShowSkill();
    }

    public void OnSkillLearn(int skillId)
    {
        // A skill may be shown here, on the hotkey page, whose cells lie in Book.skillDic, on both
        // or on neither. Both are updated even when another skill is chosen.
        itemSkillDic.GetValueOrDefault(skillId)?.UpdateState();
        Book.skillDic.GetValueOrDefault(skillId)?.UpdateState();
        if (skillId != curSelectSkill) return;

        // The server lists all skills again after a reconnect, and when another has risen.
        int before = _shownLevel;
        ShowSkill();
        // ShowSkill has set _shownLevel anew. A rise from 3 to 4 plays the effect; a repeated 4 or
        // a fall to 0 does not.
        if (_shownLevel > before) UIManager.Instance.PlayUIEffect(LearntEffect, Object, btn_upgrade.Get<Widget>());
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        // The base reacts to skill rows alone, so the buttons are still to be handled below.
        base._OnClick(name, obj);
        if (name == "Button_upgradeall") Book.OnReqLearnAllSkill();
        else if (name == "Button_upgrade" && cfg is not null)
        {
            // Gold is compared only for a skill that is learnt, with the cost in its present row;
            // holding just that amount is enough. A first level is asked for without this test.
            if (IsLearnt && Me.pMoney < cfg.q_costgold) UINormalTips.ShowNormalTip("金币不足");
            else Book.OnReqLearnSkill(curSelectSkill);
        }
    }

    protected override void ShowSkillList()
    {
        while (tra_skill.Object.ChildCount > 0) tra_skill.Object.Children[0].Destroy();
        foreach (int id in Book.GetUserActiveSkill())
        {
            SceneObject cell = obj_skill.Clone(tra_skill.Object);
            cell.Name = SkillCell.RowName;
            // The count is that before this cell is entered, so the cells stand at 213, 99, -15
            // and so on. This relies on ShowPanel having emptied the dictionary.
            cell.LocalPosition = new Vector3(0, 213 - 114 * itemSkillDic.Count, 0);
            cell.SetActive(true);
            (itemSkillDic[id] = cell.Get<Item_CheckSkill>()!).SetData(id);
        }

        tra_skill.ResetToStart();
    }

    protected override bool ShowChosen()
    {
        // Set before the lookup can fail, so it belongs to the chosen skill in either case.
        _shownLevel = Me.GetLearnedSkill(curSelectSkill)?.q_skill_level ?? 0;
        if ((cfg = Book.GetShownSkill(curSelectSkill)) is null) return false;

        SetSkillBase(cfg);
        ShowUpgradeCost(cfg);
        return true;
    }

    private void ClearDetails() =>
        lab_name.Text =
            lab_cd.Text = lab_lv.Text = lab_type.Text = lab_now.Text = lab_need.Text = Find<Sprite>("Panel_msg/Icon").SpriteName = "";

    private void SetSkillBase(SkillTemplate skill)
    {
        Find<Sprite>("Panel_msg/Icon").SpriteName = skill.IconName;
        lab_name.Text = LanguageTemplateData.GetString(skill.SkillName__);
        lab_type.Text = LanguageTemplateData.GetString(skill.SkillTypeDesc__);
        lab_now.Text = SkillBookTexts.EffectOf(SkillBookTexts.Describe(skill), IsLearnt);

        // The cooldown stands in the first level's row, that of the group if the skill has one and
        // else its own. A missing row counts as 0.
        int cooldown = SkillTemplateData.GetTemplate(skill.q_skillgroup != 0 ? skill.q_skillgroup : skill.q_skillID, 1)?.q_cd ?? 0;
        // The division is of whole numbers and drops the rest: 12500 is written as 12.
        lab_cd.Text = SkillBookText.CooldownCaption.Format() + SkillBookText.Cooldown.With(cooldown / 1000);
        lab_lv.Text = IsLearnt
            ? SkillBookText.LevelCaption.Format() + SkillBookText.Level.With(skill.q_skill_level)
            : SkillBookText.NotLearnt.Format();
        // Both lines move down by the height of the effect text, so that text must be set first.
        // At a height of 40 they stand at 123 and 87.
        lab_cd.Object.LocalPosition = new Vector3(37, 163 - lab_now.Height, 0);
        lab_lv.Object.LocalPosition = new Vector3(37, 127 - lab_now.Height, 0);

        // The level that unlocks the skill goes before that of the next level. With no next row
        // the label stays empty, as ClearPanel left it.
        if (Me.Level < skill.q_deblocke) lab_need.Text = $"[6F4C19]{skill.q_deblocke}级解锁[-]";
        else if (Next is { } next) lab_need.Text = Requirement(skill, next.q_needgrade);
    }

    // Colour and kind of level follow the present row, and only the number is the next one's.
    private static string Requirement(SkillTemplate skill, int need)
    {
        // If MaxLevel were 100, a present row that needs 120 and a next that needs 130 would give
        // peak level 30.
        bool isPeak = skill.q_needgrade > MapObject.MaxLevel;
        SkillBookText level = Me.Level > skill.q_needgrade ? SkillBookText.LevelReached : SkillBookText.LevelNotReached;
        return (isPeak ? SkillBookText.NeedsPeakLevel : SkillBookText.NeedsLevel).With(
            level.With(isPeak ? need - MapObject.MaxLevel : need));
    }

    private void ShowUpgradeCost(SkillTemplate skill)
    {
        bool isLocked = Me.Level < skill.q_deblocke;
        // A locked or unlearnt skill is never at its top, whatever its row says.
        bool isAtTop = !isLocked && IsLearnt && skill.q_skill_level >= skill.q_max_level;
        btn_upgrade.SetActive(!isLocked);
        Find("Label_max").SetActive(isAtTop);
        btn_upgrade.Offer(() => Book.RaiseActive(curSelectSkill), ButtonDot);
        // Stands before the return below, so the button for all skills keeps its own condition
        // even when the chosen skill is locked.
        btn_upgradeall.Offer(static () => Book.RaiseAny, ButtonDot);
        if (isLocked) return;

        btn_upgrade.Write("Label", (IsLearnt ? SkillBookText.Raise : SkillBookText.Learn).Format());
        // At the top an empty price clears the goods and hides both currency boxes. Otherwise it
        // is the price of Next, which for an unlearnt skill is its first level.
        ShowCost(isAtTop ? [] : Amount.Of(Next?.q_goodxiaohao));
        // Has to come after SetSkillBase, which may have written a requirement.
        if (isAtTop) lab_need.Text = "";
    }

    private void ShowCost(Amount[] price)
    {
        // Money and cultivation are taken out here because each has a box of its own below.
        tra_item.Show(Prices.Shortened, Array.FindAll(price, static part => part.ItemId is not (GoodsId.Money or GoodsId.Cultivation)));
        ShowCurrency("GoldCost", "consumeMoney/num", GoodsId.Money);
        ShowCurrency("ExpCost", "consumeExp/num", GoodsId.Cultivation);

        void ShowCurrency(string box, string label, int currency)
        {
            // When the price lacks this currency, Find gives a default Amount with a count of 0,
            // and the box is hidden.
            Amount part = Array.Find(price, part => part.ItemId == currency);
            Find(box).SetActive(part.Count > 0);
            // The number turns red while too little is held.
            Find(box).Part<Label>(label).ShowPrice(part.ItemId, part.Count, static (currency, needed) =>
                $"[{(Readiness.Holding(currency, needed).IsReady ? "863E08" : "FF0000")}]{needed}[-]");
        }
    }
}
