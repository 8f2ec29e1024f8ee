/*
 * Draws the rows of three lists: active skills to raise, skills to put on buttons, and passive
 * skills. The base keeps the id and level that a row drew last, and its Take fills these with icon
 * and name for the two kinds that show active skills. The passive row reads another table and
 * fills them itself. SetData must give a row its skill first; the update methods then draw that
 * same skill again from the player's present state.
 */
namespace Kel;

/// <summary>A row of one of the skill window's lists.</summary>
public abstract class SkillCell : ReportingCell
{
    public const string RowName = "Item_Skill";

    protected static readonly Color Locked = Color.FromBytes(170, 170, 170);

    protected abstract Sprite spr_icon { get; }
    protected Label lab_name => field ??= Find<Label>("Label_name");
    protected Label lab_level => field ??= Find<Label>("Label_level");
    /// <summary>
    /// 0 until SetData has found a row, which the update methods take as nothing to redraw.
    /// </summary>
    protected int skillId;
    protected int skillLv;

    protected static readonly Vector3 RedPointPlace = new(274, 42, 0);

    private const int LevelUpEffect = 3028;

    public int GetSkillID() => skillId;

    public void CheckMe(bool check) => Find("Sprite_check").SetActive(check);

    public void PlayLevelUp() =>
        UIManager.Instance.PlayUIEffect(LevelUpEffect, Object, spr_icon, spr_icon.Object.LocalPosition);

    /// <summary>Takes the skill's learned row, or else its first with the level 0.</summary>
    protected SkillTemplate? Take(int id)
    {
        // Without a row the cell keeps the id, level and looks it had, and the callers stop at the
        // null.
        if (UserSkillManager.Instance.GetShownSkill(id) is not { } row)
        {
            Log.Error($"找不到技能配置，技能ID为 {id}");
            return null;
        }

        skillId = id;
        skillLv = Player.MainPlayer.GetLearnedSkill(id)?.q_skill_level ?? 0;
        spr_icon.SpriteName = row.IconName;
        lab_name.Text = LanguageTemplateData.GetString(row.SkillName__);
        return row;
    }
}

public sealed class Item_CheckSkill : SkillCell
{
    private SkillTemplate? cfg;

    protected override Sprite spr_icon => field ??= Find<Sprite>("Sprite_icon");

    public void SetData(int id)
    {
        // Read before Take overwrites it. A change from 3 to 4 plays the effect, while a first
        // drawing, or the step from 0 to 1, does not.
        int before = skillLv;
        if (Take(id) is not { } row) return;

        cfg = row;
        if (before != 0 && before != skillLv) PlayLevelUp();

        bool isLocked = Player.MainPlayer.Level < row.q_deblocke;
        spr_icon.Grey = skillLv == 0;
        spr_icon.Color = isLocked ? Locked : Color.White;
        lab_level.Text = SkillBookTexts.LevelOf(skillLv, row.q_max_level);
        Find("Sprite_icon/Sprite").SetActive(row.SkillType != 0);
        Find("DeBlock").SetActive(isLocked);
        RestRedPoint();
    }

    public void UpdateState()
    {
        if (skillId != 0) SetData(skillId);
    }

    /// <summary>
    /// The condition reads the field cfg when it runs, so it follows the row that SetData took
    /// last.
    /// </summary>
    public void RestRedPoint() =>
        spr_icon.ShowDotWhile(() => cfg is not null && UserSkillManager.Instance.IsCanUpGrade(cfg), RedPointPlace);
}

public sealed class Item_HotkeySkill : SkillCell
{
    protected override Sprite spr_icon => field ??= Find<Sprite>("SkillIcon/Sprite_icon");

    public void SetData(int id)
    {
        if (Take(id) is not { } cfg) return;

        bool isLocked = Player.MainPlayer.Level < cfg.q_deblocke;
        bool isUsable = !isLocked && skillLv != 0;
        // Grey while the player's level is too low, black when it suffices but the skill isn't
        // learnt, white when it can be used.
        spr_icon.Color = isLocked ? Locked : isUsable ? Color.White : Color.Black;
        lab_level.Text = skillLv != 0 ? $"{skillLv}" : SkillBookText.NotLearnt.Format();
        lab_level.Object.SetActive(isUsable);
        // Switches the hit area off for a skill that is locked or not learnt.
        Get<HitArea>()!.Enabled = isUsable;
        Find("DeBlock").SetActive(isLocked);
        // A locked cell tells its level and leaves the equip mark as it was. For others the mark
        // counts all keys here; the hotkey page sets it again for its open slots alone.
        if (isLocked) Find<Label>("DeBlock/block/label").Text = $"{cfg.q_deblocke}级解锁";
        else SetEquip(UserSkillManager.Instance.HotKeys.Values.Contains(id));
    }

    public void UpdateState()
    {
        if (skillId != 0) SetData(skillId);
    }

    /// <summary>The mark of a skill that sits on a button.</summary>
    public void SetEquip(bool isOnButton) => Find("equip").SetActive(isOnButton);
}

public sealed class Item_Passive : SkillCell
{
    protected override Sprite spr_icon => field ??= Find<Sprite>("Sprite_icon");

    /// <summary>
    /// The id here is a passive type, looked up in a table of its own, which is why Take isn't
    /// used.
    /// </summary>
    public void SetData(int type)
    {
        if (UserSkillManager.Instance.GetPassiveCfgByID(type) is not { } cfg)
        {
            Log.Error($"找不到技能配置，技能ID为 {type}");
            return;
        }

        skillId = type;
        skillLv = UserSkillManager.Instance.GetLearnedPassiveLevel(type);
        spr_icon.SpriteName = cfg.q_skillicon;
        spr_icon.Grey = skillLv == 0;
        lab_name.Text = LanguageTemplateData.GetString(cfg.q_skilldescribe);
        lab_level.Text = SkillBookTexts.LevelOf(skillLv, cfg.q_max_level);
        // Reads the field and not the parameter, so a row that is given another type tests the new
        // one.
        spr_icon.ShowDotWhile(() => UserSkillManager.Instance.RaisePassive(skillId).IsReady, RedPointPlace);
    }

    public void UpdateStatus()
    {
        if (skillId != 0) SetData(skillId);
    }
}
