using com.proto;

namespace Kel;

public partial class RoleObject
{
    /// <summary>
    /// Another player as the windows show them. It only carries the data: it is inactive and unregistered, and brings
    /// no model, companion or magic weapon into the world, where the real one may be standing.
    /// </summary>
    internal static RoleObject Inspected(PlayerAttribute record, PlayerAbilityAttribute? ability, bool online)
    {
        var holder = new SceneObject("InspectedRole") { SurvivesSceneChange = true };
        holder.SetActive(false);
        RoleObject role = holder.Add<RoleObject>();
        role.Data.person = record;
        role.ID = record.id;
        role.isOnLine = online;
        role.OrgName = record.name;
        role.DisName = record.name;
        role.level = record.level;
        role.Job = record.job;
        role.Gender = record.sex;
        role.ModelID = record.modelId;
        role.ArtifactData = record.artifactWear;
        role.RealVipLevel = record.vipLevel;
        role.TempVipLevl = record.vipLevelTmp;
        role.VipLevel = Math.Max(record.vipLevel, record.vipLevelTmp);
        role.VipExp = (int)record.vipExp;
        role.IsExperienceVip = record.vipLevel < record.vipLevelTmp;

        role.NoteArtifacts(record.artifactWear);
        role.RuneTowerUnlockFloor = record.runeTowerNum;
        role.SetUnionBaseInfo(record.guildinfo);
        role.createServerId = role.onServerId = (int)record.serverid;
        role.AddEquipment(record.equipment);
        role.SetOtherStrongInfo(record.strengThen);
        role.BaseAbility.Fight = record.fight;
        if (ability is not null) role.BaseAbility.SetValue(ability);
        return role;
    }
}
