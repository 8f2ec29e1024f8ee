/*
 * Applies the attribute changes that the server sends for one person at a time. Each change is
 * first offered to UpdateRole, which works on the built object; only when that finds none does
 * UpdateMapObject write into the stored snapshot. Both then pass through small switches on
 * change.type, and a code without a case in a switch is ignored there. Which field carries the
 * figure, value1, changevalue or value, depends on the code.
 */
using com.proto;

namespace Kel;

// A change goes to the built object or, while there is none, into the snapshot from which it will be built.
public sealed partial class GameObjectManager
{
    /// <summary>
    /// Both sub types are compared with goodsSubType to choose the day count that a pill or bead
    /// change is written to.
    /// </summary>
    private const int ExpPillSubType = 216;
    private const int ExpBeadSubType = 801;

    [MessageHandler]
    public void ResPersonAttributeChangeMessage(ResPersonAttributeChangeMessage msg)
    {
        foreach (AttributeChanged change in msg.ability)
        {
            if (!UpdateRole(msg.personId, change)) UpdateMapObject(msg.personId, change);
        }
    }

    /// <summary>False when there is no such object.</summary>
    public bool UpdateRole(long id, AttributeChanged change)
    {
        // The local player is taken directly, so it is found even while it is not registered;
        // others must be registered and not destroyed.
        MapObject? target = id == Player.MainPlayer.ID ? Player.MainPlayer : FindMapObject<MapObject>(id);
        if (target is null) return false;

        // The switches run one after another because a code may have a part in several: Spouse
        // sets the nickname in ChangeObject, and the partner's id and name in ChangeEitherRecord.
        ChangeObject(target, change);
        if (target is HumanObject human) ChangeHuman(human, change);
        ChangeEitherRecord(target.Attribute, change);

        // One that has just been described anew takes those figures with the next frame.
        if (GetMapObjectData(id)?.absInfo is { } place) ChangeStoredFigures(place, change);

        // The target's panel names the owner beside the hit points.
        if (change.type == (int)AttributeCode.OwnerName) target.OnHPUpdate();
        // Says that the object was found, not that a switch knew the code, so the caller does not
        // go on to UpdateMapObject.
        return true;
    }

    public void UpdateMapObject(long id, AttributeChanged change)
    {
        // Without a snapshot, or without an attribute record in it, there is nothing to write to
        // and the change is dropped.
        if (GetMapObjectData(id) is not { person: { } person } snapshot) return;

        // The two record switches have no code in common, so their order does not matter and no
        // field is written twice.
        ChangeStoredRecord(person, change);
        ChangeEitherRecord(person, change);
        if (snapshot.absInfo is { } place) ChangeStoredFigures(place, change);
    }

    // The maximum travels in the low half of the value.
    private static long MaxHpOf(AttributeChanged change) => (uint)change.value1;

    private static void ChangeHuman(HumanObject human, AttributeChanged change)
    {
        // Narrowed for the cases that store an int; the end time of the trial is read from value1
        // itself to keep its full width.
        int number = (int)change.value1;
        switch ((AttributeCode)change.type)
        {
            case AttributeCode.DefaultMount: human.DefaultMountId = number; break;
            case AttributeCode.EquipmentStars: human.Attribute.equiStars = number; break;
            case AttributeCode.RuneTowerFloor: human.RuneTowerUnlockFloor = number; break;
            case AttributeCode.VipExp:
                human.VipExp = number;
                DelegateManager.OnVipLevelExpChange?.Invoke();
                break;
            case AttributeCode.VipLevel:
                human.RealVipLevel = number;
                SettleVipLevel(human);
                break;
            // Two figures travel together here: the trial level in changevalue and its end time in
            // value1.
            case AttributeCode.TrialVip:
                human.TempVipLevl = change.changevalue;
                human.VipExperienceEndTime = change.value1;
                SettleVipLevel(human);
                break;
        }
    }

    private static void SettleVipLevel(HumanObject human)
    {
        // The higher level counts, and the trial is flagged only when it is strictly higher. Real
        // 3 and trial 5 give level 5 with the flag set; real 5 and trial 5 give level 5 without
        // it. Both source levels must be stored before this runs.
        human.VipLevel = Math.Max(human.RealVipLevel, human.TempVipLevl);
        human.IsExperienceVip = human.RealVipLevel < human.TempVipLevl;
        DelegateManager.OnVipLevelExpChange?.Invoke();
    }

    /// <summary>What is written into the attribute record whether the object has been built or not.</summary>
    private static void ChangeEitherRecord(PlayerAttribute person, AttributeChanged change)
    {
        switch ((AttributeCode)change.type)
        {
            // A record without an entry for the sub type is left as it is, since the assignment is
            // skipped when DayCountOf returns null.
            case AttributeCode.ExpPillsUsed: DayCountOf(person, ExpPillSubType)?.useCount = change.value1; break;
            case AttributeCode.ExpBeadsUsed: DayCountOf(person, ExpBeadSubType)?.useCount = change.value1; break;
            case AttributeCode.ExpPillLimit: DayCountOf(person, ExpPillSubType)?.useMaxCount = change.value1; break;
            case AttributeCode.ExpBeadLimit: DayCountOf(person, ExpBeadSubType)?.useMaxCount = change.value1; break;
            case AttributeCode.OwnerName: person.ownerName = change.value; break;
            case AttributeCode.Spouse:
                person.marryPerson = change.value1;
                person.marryPersonName = change.value;
                break;
        }
    }

    /// <summary>
    /// Gives the first matching entry, or null when the list has none.
    /// </summary>
    private static DayCount? DayCountOf(PlayerAttribute person, int subType) =>
        person.dayCount.Find(count => count.goodsSubType == subType);

    /// <summary>
    /// Only plain fields are written, and no VIP listener is called, because there is no object
    /// yet; the figures wait in the record until one is built.
    /// </summary>
    private static void ChangeStoredRecord(PlayerAttribute person, AttributeChanged change)
    {
        int number = (int)change.value1;
        switch ((AttributeCode)change.type)
        {
            case AttributeCode.Level: person.level = number; break;
            case AttributeCode.Name or AttributeCode.ShownName: person.name = change.value; break;
            case AttributeCode.Cultivation: person.cultivation = change.value1; break;
            case AttributeCode.Speed: person.speed = number; break;
            case AttributeCode.Hp: person.hp = change.value1; break;
            // Masked to the low 32 bits: a value1 of 0x500000064 is stored as 100.
            case AttributeCode.MaxHp: person.maxHp = MaxHpOf(change); break;
            // The scale comes in hundredths, so 150 becomes 1.5; dividing by a float keeps the
            // fraction.
            case AttributeCode.Scale: person.scale = change.value1 / 100f; break;
            case AttributeCode.DefaultMount: person.defaultHorseID = number; break;
            case AttributeCode.HeroSpirit: person.heroSpirit = number; break;
            case AttributeCode.Realm: person.realm = number; break;
            case AttributeCode.Avatar: person.avatarId = number; break;
            case AttributeCode.OwnerId: person.ownerID = change.value1; break;
            case AttributeCode.BattleHero: person.battleHeroId = number; break;
            case AttributeCode.Faction: person.faction = number; break;
            case AttributeCode.Treasure: person.fightWeapon = number; break;
            case AttributeCode.Team: person.teamId = change.value1; break;
            case AttributeCode.VipLevel: person.vipLevel = number; break;
            case AttributeCode.VipExp: person.vipExp = number; break;
            case AttributeCode.EquipmentStars: person.equiStars = number; break;
            case AttributeCode.TrialVip:
                person.vipLevelTmp = change.changevalue;
                person.vipLevelTmpTime = change.value1;
                break;
            case AttributeCode.RuneTowerFloor: person.runeTowerNum = number; break;
            case AttributeCode.Mount:
                person.horseID = number;
                Log.Error("----------响应上坐骑");
                break;
        }
    }

    // Building applies the position record after the attribute record, so its older figures would undo the change.
    private static void ChangeStoredFigures(AbsInfo place, AttributeChanged change)
    {
        // These five codes are the ones written to both records; a code added here needs its case
        // in ChangeStoredRecord too, or the two will disagree.
        switch ((AttributeCode)change.type)
        {
            case AttributeCode.Speed: place.speed = (int)change.value1; break;
            case AttributeCode.Hp: place.hp = change.value1; break;
            case AttributeCode.MaxHp: place.hpMax = MaxHpOf(change); break;
            case AttributeCode.Avatar: place.avatarId = (int)change.value1; break;
            case AttributeCode.OwnerId: place.ownerId = change.value1; break;
        }
    }

    private void ChangeObject(MapObject target, AttributeChanged change)
    {
        int number = (int)change.value1;
        switch ((AttributeCode)change.type)
        {
            case AttributeCode.Level: target.SetLevel(number); break;
            case AttributeCode.Speed: target.SetSpeed(number); break;
            case AttributeCode.Hp: target.SetHP(change.value1); break;
            case AttributeCode.Mount: target.SetMountID(number); break;
            case AttributeCode.MaxHp: target.SetMaxHP(MaxHpOf(change)); break;
            case AttributeCode.Scale: target.LocalScale = change.value1 / 100f; break;
            case AttributeCode.HeroSpirit: HeroManager.Instance.TransformPower = number; break;
            // The cast makes this a no-op for a target that is not a Player; the RoleObject casts
            // below work the same way.
            case AttributeCode.ExpBead: (target as Player)?.SetExpBead_Exp(change.value1); break;
            case AttributeCode.Realm: target.SetRealm(number); break;
            case AttributeCode.Avatar: target.SetAvatarID(number); break;
            case AttributeCode.BattleHero: target.SetHeroID(number); break;
            case AttributeCode.Faction: target.SetFactionID(number); break;
            case AttributeCode.Treasure: target.SetTreasureID(change.changevalue); break;
            case AttributeCode.Team: target.SetTeamID(change.value1); break;
            // With another number the guard fails, no case matches, and the name stays as it was.
            case AttributeCode.PkMark when number is 1 or 2: (target as RoleObject)?.SetPkName(number); break;
            case AttributeCode.ShownName: target.Rename(change.value); break;
            case AttributeCode.Spouse: (target as RoleObject)?.LoveNickname = change.value; break;
            case AttributeCode.EscortQuest:
                // The quest must be stored first, because UpdateCompanion reads it from the
                // attribute: 0 removes the companion, anything else may create one.
                target.Attribute.husongtask = number;
                if (target is RoleObject escorting) UpdateCompanion(escorting);
                break;
        }
    }
}
