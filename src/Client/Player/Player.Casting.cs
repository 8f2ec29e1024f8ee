using com.proto;

namespace Kel;

// From a press to the request. Nothing is played before the server has answered.
public sealed partial class Player
{
    private const int NeedsNoTarget = 0;
    private const int CastAhead = 2;
    private const int ChainsItself = 2;
    private const int NotAnEnemyText = 830317;
    private const float RequestPause = 0.1f;
    private const float FoeIsNear = 6;

    private readonly ReqUseSkillMessage ReqUseSkill = new();

    /// <summary>The game time until which a chant holds off the next press.</summary>
    private double _chantEnds;

    /// <summary>The last request came from an automatic fight, which may be over when the answer comes.</summary>
    public bool HasAskedByItself { get; private set; }

    /// <summary>The player is in the middle of a skill or its chant.</summary>
    public bool IsCasting =>
        CurStatusBase?.CurBehaviourType is BehaviourType.PreSkill or BehaviourType.Skill or BehaviourType.MoveSkill;

    /// <summary>Whoever dodges without running anywhere doesn't mean to leap into the arms of what he fights.</summary>
    private bool StandsBeforeFoe => !IsUnderWay
        && UIManager.Instance.SelectObject is AnimalObject { IsAlive: true } foe
        && IsEnemy(foe)
        && Position.DistanceXZ(foe.Position) < FoeIsNear + foe.Radius
        && Vector3.Dot(Object.Forward, (foe.Position - Position).Flat().Normalized()) > 0.5f;

    public override bool CanUseSkill()
    {
        bool isForbidden = GetBehavior(RoleBehavior.NoSkill);
        if (!isForbidden && (IsCasting || IsJump)) return false;
        if (!isForbidden && !IsState((long)ServerPlayerState.CANNOT_USESKILL)) return true;

        Log.Error("当前技能不可使用技能");
        return false;
    }

    /// <summary>
    /// Casts at the target, else at the selected or the nearest enemy, after running into range. False
    /// when it is refused.
    /// </summary>
    /// <param name="callback">Gets the target when the request has been sent.</param>
    public bool UseSkill(SkillTemplate? skill, Action<AnimalObject>? callback = null, AnimalObject? target = null)
    {
        if (!CanUseSkill() || Time.Now < _chantEnds || skill is null) return false;

        _chantEnds = Time.Now + skill.Sing_time / 1000;
        if (IsCooling(skill)) return false;

        if (skill.bSelect == CastAhead)
        {
            Vector3 ahead = StandsBeforeFoe ? -Object.Forward : Object.Forward;
            SendReqUseSkillMessage(skill, Position, GetPositionBySkill(skill, Position + ahead, null), null, null);
            return true;
        }

        if (ChooseTarget(target) is not { } enemy)
        {
            if (skill.bSelect == NeedsNoTarget) SendReqUseSkillMessage(skill, Position, Position, null, callback);
            return skill.bSelect == NeedsNoTarget;
        }

        if (!IsEnemy(enemy) || !enemy.CanBeHurt())
        {
            UINormalTips.ShowNormalTip(NotAnEnemyText);
            return false;
        }

        LookAt(enemy.Position);
        CastInRange(skill, enemy, callback);
        return true;
    }

    /// <param name="targetPos">Zero for none.</param>
    public void SendReqUseSkillMessage(
        SkillTemplate skill, Vector3 position, Vector3 targetPos, AnimalObject? target, Action<AnimalObject>? callback)
    {
        if (targetPos.IsNear(default) && !target.Exists())
        {
            Log.Error("技能释放位置及目标至少设置其一");
            return;
        }

        if (!TakeTurnToRequest()) return;

        ReqUseSkill.SkillID = skill.ComboSkill.q_skillID;
        Log.Info($"使用技能ID:{ReqUseSkill.SkillID}");
        ReqUseSkill.pos = position.ToProtoVector3();
        ReqUseSkill.targetId = target.Exists() ? target.ID : 0;
        ReqUseSkill.targetPos = targetPos.IsZero() ? null : targetPos.ToProtoVector3();
        Face(target.Exists() ? target.Position : targetPos);
        HasAskedByItself = IsAutoFight || AiTaskContainer.ContainsAiTask(AITaskType.AutoStory);
        ReqUseSkill.Send();
        if (target.Exists()) callback?.Invoke(target);
        AdvanceCombo(skill);
    }

    public override void _PlaySkillActions(SkillTemplate skillInfo, MapObject? target, Vector3 targetPos)
    {
        if (skillInfo.GetSkillActionInfoM(CastAction) is not { } action) return;

        // The next step follows when the swing has ended; a swing that something else cuts short ends the chain's run.
        Action? goOn = skillInfo.q_skillclassify == ChainsItself ? () => GoOnWithChain(skillInfo) : null;
        BehaviourType behaviour = SkillMove.IsCastOnTheMove(skillInfo) ? BehaviourType.MoveSkill : BehaviourType.Skill;
        PlayUseSkill(
            (ActionID)action.ActionID, skillInfo.SkillLastTime / 1000f, skillInfo.q_stiff / 1000f, goOn, behaviour);
    }

    public void SetSkillButtonUse(bool canUse, int skillId) => WindowMain.Instance?.SetSkillButtonUse(canUse, skillId);

    private AnimalObject? ChooseTarget(AnimalObject? given)
    {
        UIManager windows = UIManager.Instance;
        if (given.Exists() && given != windows.SelectObject) windows.SetSelectObject(given);

        AnimalObject? choice = given.Exists() ? given : windows.SelectObject as AnimalObject;
        return choice is not null && choice.CanBeSelect(this) ? choice : AutoSelectObject();
    }

    private void CastInRange(SkillTemplate skill, AnimalObject enemy, Action<AnimalObject>? callback)
    {
        float reach = Math.Max(Radius + 2 * enemy.Radius, skill.q_range_limit);
        if (Position.DistanceXZ(enemy.Position) > reach) RunTo(enemy.Object, reach, Cast);
        else Cast();

        void Cast()
        {
            // The enemy may have fallen or gone while the player ran.
            if (!enemy.Exists() || !enemy.CanBeHurt()) return;

            Vector3 end = SkillMove.HasOwnAction(skill) ? GetPositionBySkill(skill, enemy.Position, enemy) : default;
            SendReqUseSkillMessage(skill, enemy.Position, end, enemy, callback);
        }
    }

    // The place in a chain is kept on the row of its first step, which is the one on the button.
    private void GoOnWithChain(SkillTemplate played)
    {
        SkillTemplate first = played;
        while (GetLearnedSkill(first.upSkillID) is { } earlier) first = earlier;
        if (first.ComboSkill != first) UseSkill(first);
    }

    private bool TakeTurnToRequest()
    {
        float now = (float)Time.RealtimeSinceStart;
        if (now - ReqSkillTime < RequestPause) return false;

        ReqSkillTime = now;
        return true;
    }

    private void Face(Vector3 point)
    {
        if (Position.DistanceXZ(point) > minDis) LookAt(point);
    }

    private void AdvanceCombo(SkillTemplate skill) =>
        skill.ComboSkill = GetLearnedSkill(skill.ComboSkill.q_nextskillID);
}
