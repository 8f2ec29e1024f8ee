/*
 * Fills the skill buttons from the player's hotkeys, then lays the locks over them, by unlocked
 * functions in the player's own shape and by stars in a hero's. InitSkills has to run first,
 * because the other methods walk the array it fills. Jump and dodge are settled together in
 * SetDodgeSetActive, which the riding, fight and unlocking changes all go through. ClearSkills
 * puts the buttons back to an empty, unlocked state.
 */
namespace Kel;

// The skill buttons with their locks, and the one place that jump and dodge share.
public sealed partial class UIBottomRight
{
    private const int hotKeyNum = 5;
    private const int JumpFunction = 151;
    private const int DodgeFunction = 237;
    private const int DisabledColour = 112;
    private const int GetOffMount = 2;

    /// <summary>By button: the attack, then the skills 1 to 4.</summary>
    public readonly Item_Skill[] skillItems = new Item_Skill[hotKeyNum];

    public Item_Skill dodgeSkill => field ??= Find<Item_Skill>("haveTween/Skills/Item_Skill6");

    /// <summary>A film has unlocked the skills for as long as it runs.</summary>
    public bool isfilm;

    private SceneObject Btn_Jump => field ??= Find("haveTween/Btn_Jump");
    private bool _isRiding;

    public void SetSkillData()
    {
        // The button's index doubles as its HotKetType value, so the order of the array and of
        // that enum must agree.
        for (int button = 0; button < hotKeyNum; button++)
            skillItems[button].SetData(Player.SkillOn((HotKetType)button));
        dodgeSkill.SetData(Player.GetLearnedSkill(Player.GetHotkey(HotKetType.Skill_6)));
        // Locks come after the data: SetData unlocks a button it fills, and SkillIsLock ignores a
        // button without a skill.
        ShowLocks(withEffect: false);
        UpdateButtons();
    }

    public void UpdateSkillCDTime()
    {
        foreach (Item_Skill cell in skillItems) cell.UpdateCDTime();
        dodgeSkill.UpdateCDTime();
    }

    /// <param name="res">Skills may have been unlocked.</param>
    public void ResOnPlayerLevelUp(bool res)
    {
        if (res) ShowLocks(withEffect: true);
        UpdateButtons();
    }

    public void SetSkillButtonUse(bool canUse, int skillid)
    {
        // The loop goes on after a match, so a skill that sits on several buttons changes on all
        // of them.
        foreach (Item_Skill cell in skillItems)
        {
            if (cell.SkillModel?.q_skillID == skillid) cell.CantUseSkill(canUse);
        }

        if (dodgeSkill.SkillModel?.q_skillID == skillid) dodgeSkill.CantUseSkill(canUse);
    }

    public void ResetSkill()
    {
        foreach (Item_Skill cell in skillItems) cell.ResetSkill();
    }

    /// <summary>The dodge stands in for the jump in a fight, and where nobody may jump.</summary>
    /// <param name="active">The player is in a fight.</param>
    public void SetDodgeSetActive(bool active)
    {
        DataManager functions = DataManager.Instance;
        bool mayJump = functions.FunctionCanUse(JumpFunction);
        bool hasDodge = functions.FunctionCanUse(DodgeFunction) && Player.GetHotkey(HotKetType.Skill_6) != 0;
        // Leaves before either button is touched, so in a hero's shape both keep the visibility
        // they had.
        if (hasDodge && Player.IsBeHero) return;

        // With the dodge unlocked and on a key, peace on an ordinary map gives false and leaves
        // the place to the jump; a fight, or a map whose s_no_fly is 1, gives true.
        bool dodges = hasDodge && (active || SceneManager.Instance.GetCurMapInfo()?.s_no_fly == 1);
        dodgeSkill.SetActiveScale(dodges);
        // Riding hides the jump only; the dodge does not depend on it.
        Btn_Jump.SetActiveScale(mayJump && !dodges && !_isRiding);
    }

    /// <param name="isShow">The player rides.</param>
    public void SetFlyButtonState(bool isShow)
    {
        // Kept in a field because later calls from fights and level-ups decide about the jump
        // without being told of the mount.
        _isRiding = isShow;
        SetDodgeSetActive(Player.FightStatus == PersonBaseStatus.Fight);
    }

    public void SetJumpButtonState(bool isEnable)
    {
        // Both buttons are switched, whichever is visible, so that the state still holds when they
        // change places.
        Btn_Jump.Get<HitArea>()!.Enabled = isEnable;
        dodgeSkill.SkillClickEnabled(isEnable);
        Color tint = isEnable ? Color.White : ColorTemplateData.GetColorById(DisabledColour);
        Find<Sprite>("haveTween/Btn_Jump/Jump_Icon").Color = tint;
        dodgeSkill.Tint = tint;

        // In a dungeon or a battle the fight is about to begin.
        if (isEnable) SetDodgeSetActive(Player.FightStatus == PersonBaseStatus.Fight || SceneManager.Instance.IsInInstance);
    }

    private static void Jump()
    {
        if (!Player.CanJump())
        {
            FightTexts.CannotJumpNow.Toast();
            return;
        }

        // The automatic fight and the running tasks give way before the mount and map are checked,
        // so even a jump refused below interrupts them.
        if (Player.IsAutoFight) Player.SetAutoFight(AutoState.Off);
        Player.AiTaskContainer.OnUserControlMove();
        if (Player.IsRide)
        {
            // A rider does not jump here. The flag is set before the request to get off is sent,
            // and the method ends.
            MountManger.Instance.JumpAfterDownMount = true;
            MsgManager.Instance.ReqRideMountMessage(Player.MountID, GetOffMount);
            return;
        }

        if (Player.IsFly) return;

        if (SceneManager.Instance.CurMapNoJump) FightTexts.MapForbidsJumps.Toast();
        else if (Player.IsBeHero) FightTexts.HeroCannotJump.Toast();
        else Player.DoJump();
    }

    private void InitSkills()
    {
        for (int button = 0; button < hotKeyNum; button++)
            skillItems[button] = Find<Item_Skill>($"haveTween/Skills/Item_Skill{button}");
    }

    private void ClearSkills()
    {
        isfilm = false;
        // Must precede SetJumpButtonState, which works out the jump's visibility from it.
        _isRiding = false;
        SetJumpButtonState(true);
        foreach (Item_Skill cell in skillItems.Append(dodgeSkill))
        {
            // Unlocking comes before Clear, which drops the skill: without one SkillIsLock returns
            // at once and the old lock would outlive the reset.
            cell.SkillIsLock(false);
            cell.Clear();
            cell.Tint = Color.White;
        }
    }

    private void ShowLocks(bool withEffect)
    {
        if (Player.IsBeHero) ShowHeroLocks(Player.FightHeroID);
        else ShowRoleLocks(withEffect, sparesAll: isfilm);
    }

    private void ShowRoleLocks(bool withEffect, bool sparesAll)
    {
        // In the player's own shape the plain attack has no lock.
        skillItems[0].SkillIsLock(false);
        for (HotKetType button = HotKetType.Skill_1; button <= HotKetType.Skill_4; button++)
        {
            Item_Skill cell = skillItems[(int)button];
            bool isLocked = !Player.IsButtonUnlocked(button);
            cell.SkillIsLock(isLocked && !sparesAll, withEffect);
            // The text follows the player's real progress even when sparesAll keeps the lock
            // hidden.
            if (isLocked && FunctionLimitTemplateData.FindTemplate(Player.FunctionOf(button)) is { } limit)
                cell.LockText = FightTexts.OpensAtLevel.Format(limit.UseLevel);
        }
    }

    private void ShowHeroLocks(int heroModelId)
    {
        int stars = HeroTemplateData.GetHero(heroModelId).star;
        for (int button = 0; button < hotKeyNum; button++)
        {
            FunctionLimitTemplate? limit = Player.HeroLimitOf((HotKetType)button);
            // A button without a limit row stays locked and gets no new text. With a UseLevel of
            // 3, two stars keep it locked and three open it.
            bool isLocked = limit is null || stars < limit.UseLevel;
            skillItems[button].SkillIsLock(isLocked);
            if (isLocked && limit is not null)
                skillItems[button].LockText = FightTexts.OpensAtStar.Format(limit.UseLevel);
        }
    }
}
