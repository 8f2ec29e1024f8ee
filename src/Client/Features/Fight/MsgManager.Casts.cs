using com.proto;

namespace Kel;

// The casts that the server reports, of whomever.
public sealed partial class MsgManager
{
    private const int DashStage = 1;
    private const int ChantStage = 2;
    private const string WarningSound = "snd_warning";
    private const int FirstRefusalText = 711102;
    private const int RefusedAsBusy = 0;
    private const int RefusedAsCooling = 1;
    private const int RefusedInSafety = 5;
    private const int RefusedAsBroken = 7;

    private static readonly UI_ID_ENUM[] Results = [UI_ID_ENUM.UIDungeonFinsh, UI_ID_ENUM.UIBattleGroundClearing];

    [MessageHandler]
    public void ReleasePreSkillMessage(ResReleasePreSkillMessage msg)
    {
        foreach (PreSkillInfo stage in msg.skillInfo)
        {
            if (Registry.FindMapObject<AnimalObject>(stage.personId) is { IsAlive: true } user) BeginStage(user, stage);
        }
    }

    [MessageHandler]
    public void ResBeginSkillMessage(ResBeginSkillMessage msg)
    {
        foreach (BeginSkillInfo cast in msg.skillInfo) BeginSkill(cast);
    }

    public void BeginSkill(BeginSkillInfo cast)
    {
        if (Registry.FindMapObject<AnimalObject>(cast.CasterID) is not { } caster) return;

        caster.ReqSkillTime = 0;
        if (!caster.IsAlive || !caster.Object.ActiveSelf) return;

        if (cast.TargetID == Player.MainPlayer.ID && UIManager.Instance.SelectObject is null)
            UIManager.Instance.SetSelectObject(caster);
        caster.LocalRotation = new Vector3(0, cast.dircetionY, 0);

        // Of a skill that the table lacks there is nothing to play, but its chant must end.
        if (SkillTemplateData.GetTemplate(cast.SkillID, cast.skillLV) is not { } skill) caster.Idle();
        else caster.PlaySkill(
            skill, Registry.FindMapObject<AnimalObject>(cast.TargetID), Helper.ConvertVector3(cast.skillPos));
    }

    [MessageHandler]
    public void ResCanUserSkillMessage(ResCanUserSkillMessage msg)
    {
        Player player = Player.MainPlayer;

        // An impatient second press, of the same skill or another, has crossed the answer to the first, whose swing goes on.
        if (msg.type is RefusedAsBusy or RefusedAsCooling && player.IsCasting) return;

        // The automatic fight crosses the server now and then, as when a hero's form ends, the player falls or is stunned, and its last
        // cast the end of a battle. That is no mistake of the player's.
        bool isAutomatic = player.HasAskedByItself || Results.Any(UIManager.Instance.isActiveWindow);
        if (!isAutomatic || msg.type is RefusedInSafety or RefusedAsBroken) UINormalTips.ShowNormalTip(FirstRefusalText + msg.type);

        // A cast that crossed the player's death must not raise the body.
        if (player.IsAlive) player.Idle();
        if (msg.type is not (RefusedAsCooling or RefusedAsBroken)) return;

        Log.Error("技能使用失败原因");
        if (msg.type == RefusedAsBroken) player.SetCDEndTime(msg.skillID, 0);
        player.SetSkillButtonUse(true, msg.skillID);
    }

    [MessageHandler]
    public void ResPlayEffect(ResPlayEffectMessage msg)
    {
        HumanObject? bearer = Registry.FindMapObject<HumanObject>(msg.pid);
        if (bearer is not { Type: ObType.Monster })
        {
            (bearer?.Position ?? Helper.ConvertVector3(msg.position)).PlayerEffect(
                msg.effect, effect => effect.SetLastTime(msg.playtime));
            return;
        }

        bearer.PlayEffect(msg.effect, Attach, BindPoints.Feet);

        void Attach(Effect effect)
        {
            effect.SetLastTime(msg.playtime);
            effect.EffectPointType = EffectPointType.BodyPointFollow;
        }
    }

    private static void BeginStage(AnimalObject user, PreSkillInfo stage)
    {
        Log.Error($"进入技能{stage.skillID} 前置阶段类型：{stage.type}");
        user.LocalRotation = new Vector3(0, stage.dircetionY, 0);
        if (SkillTemplateData.GetTemplate(stage.skillID, 1) is not { } skill) return;

        if (stage.type == ChantStage || (stage.type == DashStage && user.Type != ObType.Monster))
        {
            user.DealPreskilleffect(skill, stage.type, user, stage);
        }

        // Whoever looks elsewhere must be able to step aside, too.
        if (stage.type == ChantStage && user.Type == ObType.Monster) user.Play3DSound(WarningSound);
        if (stage.type == DashStage) user.PlayTranslate(skill, Helper.ConvertVector3(stage.position));
        (user as Player)?.SetSkillButtonUse(false, skill.q_skillID);
        user.PreSkillAction(skill, stage.type);
    }
}
