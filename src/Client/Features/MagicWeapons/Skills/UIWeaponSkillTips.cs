/*
 * Fills the tips from the key that UISkillShow leaves in MagicWeaponManager before it opens this
 * window. Open leads to ShowMsg, which looks among the active skills and then the passive ones,
 * and hands what it finds to Show. Show writes the labels and lets SortSkillTips lay them out by
 * their heights. Opening and closing both blank the labels.
 */
namespace Kel;

/// <summary>
/// Describes the skill that <see cref="MagicWeaponManager.showSkillTipsId"/> names, at its level and at the next.
/// </summary>
public sealed class UIWeaponSkillTips : Window
{
    private Sprite text_bg => field ??= Find<Sprite>("Texture_bg");
    private Sprite spr_icon => field ??= Find<Sprite>("Sprite_icon/Sprite");
    private Label lab_name => field ??= Find<Label>("Sprite_icon/Label_name");
    private Label lab_level => field ??= Find<Label>("Sprite_icon/Label_level");
    private Label lab_desc => field ??= Find<Label>("Label_desc");
    private Label lab_next => field ??= Find<Label>("Label_next");

    public override void Open(params object?[] args)
    {
        base.Open(args);
        ShowMsg();
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        ClearPanel();
        base.Close(showLastWindow, hideBySelf);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Sprite_bg") Close(showLastWindow: false);
    }

    /// <summary>
    /// The language text is a format string with room for {0} to {2}; a higher placeholder would
    /// make string.Format throw.
    /// </summary>
    internal static string Describe(SkillTemplate skill) =>
        string.Format(LanguageTemplateData.GetString(skill.LevelDesc__), skill.LevelDescVar1, skill.LevelDescVar2, skill.LevelDescTrue);

    private void ClearPanel()
    {
        spr_icon.SpriteName = "";
        foreach (Label label in (Label[])[lab_name, lab_level, lab_desc, lab_next]) label.Text = "";
    }

    private void ShowMsg()
    {
        // Blanks the labels first, so a key that neither table knows leaves them empty instead of
        // showing the skill before.
        ClearPanel();
        MagicWeaponManager weapons = MagicWeaponManager.Instance;
        // The active skills are asked with the key as it stands. If they don't know it, the key is
        // completed for the passive ones, "501" becoming "501_1", and written back to the manager
        // in that form.
        if (HeroManager.GetSkillModelBySkillID(weapons.showSkillTipsId) is { } active)
        {
            SkillTemplate? next = active.q_skill_level < active.q_max_level
                ? SkillTemplateData.GetTemplate(active.q_skillID, active.q_skill_level + 1)
                : null;
            Show(active.IconName, active.SkillName__, active.q_skill_level, Describe(active), next is null ? null : Describe(next));
        }
        else if (PassiveSkillTemplateData.FindTemplate(
            weapons.showSkillTipsId = UISkillShow.WithLevel(weapons.showSkillTipsId)) is { } passive)
        {
            // The next level's key is built from type and level: type 501 at level 2 asks for
            // "501_3". At the top level there is no lookup.
            PassiveSkillTemplate? next = passive.q_skilllevel < passive.q_max_level
                ? PassiveSkillTemplateData.GetTemplate($"{passive.q_skilltype}_{passive.q_skilllevel + 1}")
                : null;
            Show(
                passive.q_skillicon,
                passive.q_skilldescribe,
                passive.q_skilllevel,
                LanguageTemplateData.GetString(passive.q_skilllanguage),
                next is null ? null : LanguageTemplateData.GetString(next.q_skilllanguage));
        }
    }

    private void Show(string icon, int name, int level, string description, string? next)
    {
        spr_icon.SpriteName = icon;
        lab_name.Text = LanguageTemplateData.GetString(name);
        lab_level.Text = WeaponText.Level.With(level);
        lab_desc.Text = description;
        lab_next.Text = next ?? WeaponText.NoNextLevel.Format();
        // Comes after the texts are set, because it works from the heights of the labels.
        SortSkillTips();
    }

    /// <summary>Stacks the pieces upwards from the last text, which keeps its place.</summary>
    private void SortSkillTips()
    {
        Label nextHeading = Find<Label>("Label_1");
        Label heading = Find<Label>("Label_0");
        float allHeight = lab_next.Height + 10;
        Stack(nextHeading.Object, -203, -152, nextHeading.Height + 30);
        Stack(lab_desc.Object, -178, -152, lab_desc.Height + 10);
        Stack(heading.Object, -203, -152, heading.Height + 20);
        Stack(Find("Sprite_bar"), 0, -160, heading.Height + 41);
        Stack(Find("Sprite_icon"), -162, -170, 70);
        // By now allHeight is the sum of all the steps. With 40 for the next text, 20 for each
        // heading and 60 for the description it grows 50, 100, 170, 210, 271, 341, and the
        // background becomes 341 high.
        text_bg.Height = allHeight;

        // Puts the piece at the height reached so far and then adds its own share, so the order of
        // the calls is the order from bottom to top.
        void Stack(SceneObject piece, float x, float y, float height)
        {
            piece.LocalPosition = new Vector3(x, allHeight + y, 0);
            allHeight += height;
        }
    }
}
