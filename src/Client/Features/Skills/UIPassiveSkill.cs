/*
 * Lists the passive skills by type and shows the chosen one's effect, level, requirement and
 * price. The base panel keeps the choice and decides when to draw; the methods here fill rows and
 * detail from the passive table through Book, where level 0 means not learnt. A click on the
 * upgrade button sends a request, and OnSkillLearn then draws the row again and, if it is the
 * chosen one, the detail.
 */
namespace Kel;

/// <summary>The skills that work by themselves.</summary>
public sealed class UIPassiveSkill : SkillListPanel<Item_Passive>
{
    private GridLayout skill_Grid => field ??= Find<GridLayout>("Panel_skill/ScrollView_skill/Grid");
    private Sprite spr_icon => field ??= Find<Sprite>("Sprite_icon");

    public override void ClearPanel()
    {
        ClearSkillDetail();
        tra_item.Show();
    }

    public override void ShowUnlocked() => ShowSkill();

    /// <summary>
    /// Plays the effect at each call for a listed type, without comparing levels as the active page
    /// does.
    /// </summary>
    public void OnSkillLearn(int type)
    {
        if (itemSkillDic.TryGetValue(type, out Item_Passive? cell))
        {
            cell.UpdateStatus();
            cell.PlayLevelUp();
        }

        if (type == curSelectSkill) ShowSkill();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Button_upgrade") Book.OnReqLearnPassiveSkill(curSelectSkill);
        else base._OnClick(name, obj);
    }

    protected override void ShowSkillList()
    {
        skill_Grid.ShowRows(Book.GetUserPassiveSkill(), (row, type) =>
        {
            // The base _OnClick knows a skill row by this name.
            row.Object.Name = SkillCell.RowName;
            (itemSkillDic[type] = row.Get<Item_Passive>()!).SetData(type);
        });
    }

    protected override bool ShowChosen()
    {
        // False makes ShowSkill log the missing skill, and the detail stays as ClearPanel emptied
        // it.
        if (Book.GetPassiveCfgByID(curSelectSkill) is not { } cfg) return false;

        int level = Book.GetLearnedPassiveLevel(curSelectSkill);
        SetSkillBase(cfg, level);
        ShowUpgradeCost(cfg, level);
        return true;
    }

    private void ClearSkillDetail()
    {
        spr_icon.SpriteName = "";
        foreach (string label in (ReadOnlySpan<string>)["Label_name", "Label_lv", "Label_type", "Label_now", "Label_need"])
        {
            Find<Label>(label).Text = "";
        }
    }

    private void SetSkillBase(PassiveSkillTemplate cfg, int level)
    {
        spr_icon.SpriteName = cfg.q_skillicon;
        spr_icon.Grey = level == 0;
        Find<Label>("Label_name").Text = LanguageTemplateData.GetString(cfg.q_skilldescribe);
        Find<Label>("Label_now").Text = SkillBookTexts.EffectOf(LanguageTemplateData.GetString(cfg.q_skilllanguage), level > 0);
        Find<Label>("Label_lv").Text = level > 0
            ? SkillBookText.Level.With(cfg.q_skilllevel)
            : SkillBookText.NotLearnt.Format();
        // The level itself is enough: with q_uplevel 50, a player of level 50 has reached it.
        SkillBookText need = Me.Level >= cfg.q_uplevel ? SkillBookText.LevelReached : SkillBookText.LevelNotReached;
        Find<Label>("Label_need").Text = SkillBookText.NeedsLevel.With(need.With(cfg.q_uplevel));
    }

    private void ShowUpgradeCost(PassiveSkillTemplate cfg, int level)
    {
        // The test for 0 keeps an unlearnt skill from counting as finished, whatever its highest
        // level.
        bool isAtTop = level > 0 && level >= cfg.q_max_level;
        // The condition reads the chosen skill when it runs, not the one drawn here.
        btn_upgrade.Offer(() => Book.RaisePassive(curSelectSkill), ButtonDot);
        btn_upgrade.Write("Label", (level > 0 ? SkillBookText.Raise : SkillBookText.Learn).Format());
        Find("Label_max").SetActive(isAtTop);
        // The price stands in the same row as the effect shown, whereas the active page takes it
        // from the next level's row. At the top it is empty.
        tra_item.Show(Prices.Shortened, isAtTop ? [] : Amount.Of(cfg.q_needstrial));
    }
}
