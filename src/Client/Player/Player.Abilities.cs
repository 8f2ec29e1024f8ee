/*
 * Takes in new values for the player and passes on what changed. The setters compare the new value
 * with the old, let the base class or the ability store it, and then refresh the main window or
 * announce the gain. Level and realm go further: a real change also offers goods, and a new level
 * informs guides, quests and the SDK. The old value must be read before it is stored, or every
 * difference would be zero.
 */
using com.proto;

namespace Kel;

// What the player sees and hears when level, hit points and attributes change.
public sealed partial class Player
{
    private const int LevelUpEffect = 2004;
    private const int BodyAsAWhole = 99;
    private const int GuideByLevel = 7;

    /// <summary>The fight power before the last change of attributes.</summary>
    public long OldAttackValue;

    /// <summary>When the role was created, on the server's clock.</summary>
    public long CreateTime { get; set; }

    /// <summary>
    /// Takes the new fight attributes. The fight power stays, so that its window can show the old one.
    /// </summary>
    public void SetFightBaseInfo(ResPlayerAttributeMessage msg)
    {
        if (msg.ability is not { } ability) return;

        // A reason of 0 stores the values silently. The announcement comes before SetValue, since
        // it subtracts the attributes still held from the new ones.
        if (msg.reason != 0) AnnounceGains(ability);
        OldAttackValue = BaseAbility.Fight;
        BaseAbility.SetValue(ability);
    }

    /// <summary>The experience that the worn bead has stored.</summary>
    public void SetExpBead_Exp(long exp)
    {
        if (GetEquip(EquipPos.EXP_BEAD) is { } bead)
        {
            // Only growth is announced: from 500 to 650 it shows 150, while a lower value is
            // stored without a word.
            if (exp > bead.ExperiencePearlExp)
                UIProceeds.Announce($"{FightTexts.BeadGain.Format()}{exp - bead.ExperiencePearlExp}");
            bead.ExperiencePearlExp = exp;
        }

        WindowMain.Instance?.uiTopLeft?.UpdateExperiencePearlValue();
    }

    /// <param name="cultivation">What was gained. The bag holds the total.</param>
    public override void SetCultivation(long cultivation) =>
        UIProceeds.Announce($"{FightTexts.CultivationGain.Format()}{cultivation}");

    public override bool SetHP(long hp)
    {
        // Read before the base call overwrites it; a change from 300 to 450 then shows 150 as
        // recovered. The gain is capped at the largest int, so that the cast can't overflow.
        long before = HP;
        if (!base.SetHP(hp)) return false;

        AutoUseItem();
        if (hp > before) (HudHead as AnimalHUDHead)?.ShowRecoverInfo((int)Math.Min(hp - before, int.MaxValue));
        return true;
    }

    public override void OnHPUpdate()
    {
        base.OnHPUpdate();
        WindowMain.Instance?.uiTopLeft?.UpdateHpBar();
    }

    public override bool SetFightStatus(PersonBaseStatus fightStatus)
    {
        if (!base.SetFightStatus(fightStatus)) return false;

        // Reached only when the base class accepts the status; dodging is switched on for Fight
        // and off for any other.
        DelegateManager.OnSetDodgeActive?.Invoke(fightStatus == PersonBaseStatus.Fight);
        return true;
    }

    public override void SetLevel(int level)
    {
        // A login and a reconnect set it too.
        bool isChange = Level > 0 && level != Level;
        // The level before the change, needed after the base call has replaced it. A level of 0
        // means none was known: going from 0 to 30 only refreshes the display, while 30 to 31 runs
        // everything below, and so does a fall from 31 to 30.
        int former = Level;
        base.SetLevel(level);
        Attribute.level = level;
        WindowMain.Instance?.uiTopLeft?.ChangeLevel();
        if (!isChange) return;

        WindowMain.Instance?.uiBottomRight?.ResOnPlayerLevelUp(true);
        DataManager.Instance.CheckFunction(NewFunType.LEVEL, level);
        if (MainModel.Exists()) CelebrateLevel();
        // Expects level and realm as they were before. Only the level has changed here, so the
        // current realm serves as the former one; SetRealm passes the current level for the same
        // reason.
        GoodsManager.Instance.OfferGrownInto(former, Realm);
        if (MsgManager.Instance.Exists()) MsgManager.Instance.Raise(new LevelChanged());
    }

    public override void SetRealm(int realm)
    {
        int former = Realm;
        base.SetRealm(realm);
        // Unlike a level, a realm counts only when it rises from a known one above 0.
        if (former > 0 && realm > former) GoodsManager.Instance.OfferGrownInto(Level, former);
    }

    private void CelebrateLevel()
    {
        // Relies on SetLevel having written the new level into Attribute beforehand.
        GameApp.Account.UpdatePlayerAttribute(Attribute);
        PlayManagerEffect(
            LevelUpEffect, only: true, static effect => effect.EffectPointType = EffectPointType.BodyPointFollow, BodyAsAWhole);
        if (Level > 1) SoundManager.Instance.Play2DSound("XT_shengji");

        TimeLineManager.Instance.TriggerGuideBegin(GuideByLevel, Level);
        UIManager.Instance.SetFunctionBtnEnable();
        QuestManager.Instance.OnLevelChanged();
        AllSDKManager.Instance.SubmitData(SubmitType.RoleLevelUp, new SubmitDataInfo { myPlayer = this });
        if (GameApp.UseSdkLogin) AllSDKManager.Instance.SubmitData(ChannelRoleData.NewLevel);
    }

    /// <summary>
    /// Compares the incoming attributes with those in BaseAbility and hands each difference to
    /// AttributeGain under its text id, then opens the window for them. Maximum health is the
    /// exception, being compared with the player's own MaxHP.
    /// </summary>
    private void AnnounceGains(PlayerAbilityAttribute now)
    {
        BaseAbility was = BaseAbility;
        Whole(400, now.maxHp - MaxHP);
        Whole(401, now.attackMin - was.AttackMin);
        Whole(402, now.magicAttackMin - was.MagicAttackMin);
        Whole(403, now.defence - was.Defence);
        Whole(404, now.magicDefence - was.MagicDefence);
        Whole(407, now.crit - was.Crit);
        Whole(406, now.dodge - was.Dodge);
        Whole(405, now.hit - was.Hit);
        Whole(408, now.toughness - was.Toughness);
        Whole(409, now.strCrit - was.StrCrit);
        Share(410, now.reStrCrit - was.ReStrCrit);
        Share(700398, now.phyDeep - was.PhyDeep);
        Share(700400, now.magicDeep - was.MagicDeep);
        Share(700399, now.phyReduce - was.PhyReduce);
        Share(700401, now.magicReduce - was.MagicReduce);
        Share(700395, now.phyResist - was.PhyResist);
        Share(700397, now.magicResist - was.MagicResist);
        Share(700394, now.phyStrike - was.PhyStrike);
        Share(700396, now.magicStrike - was.MagicStrike);
        UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_AttributeTips);

        static void Whole(int name, long gain) => AttributeGain.Announce(LanguageTemplateData.GetString(name), gain);

        // These values are fractions of specialNummax. The percent format multiplies by 100, so a
        // gain of a twentieth of it becomes 0.05 and reads 5.0%.
        static void Share(int name, float gain) =>
            AttributeGain.Announce(LanguageTemplateData.GetString(name), gain / CONST.specialNummax, "0.0%");
    }
}
