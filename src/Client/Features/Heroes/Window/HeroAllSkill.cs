namespace Kel;

/// <summary>The cell of one of a hero's active or passive skills. A click opens its tips.</summary>
public sealed class HeroAllSkill : HeroPart
{
    private bool bClick = true;

    /// <summary>An active skill's text, or a passive one's key in its table.</summary>
    public string skillID { get; private set; } = "";

    /// <summary>Empty when the active skill has no row.</summary>
    public SkillTemplate cfgOne { get; private set; } = new();

    public void SetbClick(bool click) => bClick = click;

    public void SetData(string skill)
    {
        SkillTemplate? row = HeroManager.GetSkillModelBySkillID(skill);
        skillID = skill;
        cfgOne = row ?? new SkillTemplate();
        if (row is not null)
            Draw(row.IconName, LevelText(row.q_skill_level), "Name", LanguageTemplateData.GetString(row.SkillName__));
        SetActive(true);
    }

    /// <param name="passive">As "id_level_slot"; with fewer parts it is of level 1.</param>
    /// <returns>The skill's level; 0 for none.</returns>
    public int SetPassiveSkillData(string passive)
    {
        string[] parts = passive.Split('_');
        skillID = passive == "" ? "" : $"{parts[0]}_{(parts.Length > 2 ? parts[1] : "1")}";
        PassiveSkillTemplate? row = PassiveSkillTemplateData.FindTemplate(skillID);
        if (passive == "") Draw("toumingjinengkuang_unknow", "", "passiveName", "");
        else if (row is not null)
        {
            Draw(
                row.q_skillicon,
                $"{row.q_skilllevel}",
                "passiveName",
                row.q_skilldescribe == 0 ? "" : LanguageTemplateData.GetString(row.q_skilldescribe));
        }

        SetBgSpriteName(row?.q_skilllevel ?? 0);
        SetActive(true);
        return row?.q_skilllevel ?? 0;
    }

    public void SetBgSpriteName(int level) =>
        Object.Find("Rig")?.Get<Sprite>()!.SpriteName = $"shenjiangpinzhi ({level switch { 1 => 4, 2 => 3, 4 => 6, 5 => 2, _ => 1 }})";

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (!bClick) base._OnClick(name, obj);
        else if (skillID != "")
        {
            MagicWeaponManager.Instance.showSkillTipsId = skillID;
            UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_Weapon_Skill_Tips);
        }
    }

    private void Draw(string icon, string level, string nameLabel, string name)
    {
        Find<Sprite>("Icon").SpriteName = icon;
        Object.Find("Grade")?.Get<Label>()!.Text = level;
        Object.Find(nameLabel)?.Get<Label>()!.Text = name;
    }
}
