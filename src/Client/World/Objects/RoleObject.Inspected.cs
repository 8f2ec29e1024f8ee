using com.proto;

namespace Kel;

public partial class RoleObject
{
    /// <summary>
    /// Another player as the windows show them. It only carries the data: it is inactive and unregistered, and brings no model,
    /// companion or magic weapon into the world, where the real one may be standing.
    /// </summary>
    internal static RoleObject Inspected(PlayerAttribute record, PlayerAbilityAttribute? ability, bool online)
    {
        var holder = new SceneObject("InspectedRole") { SurvivesSceneChange = true };
        holder.SetActive(false);
        RoleObject role = holder.Add<RoleObject>();
        (role.Data.person, role.ID, role.isOnLine) = (record, record.id, online);
        (role.OrgName, role.DisName, role.level) = (record.name, record.name, record.level);
        (role.Job, role.Gender, role.ModelID, role.ArtifactData) = (record.job, record.sex, record.modelId, record.artifactWear);
        (role.RealVipLevel, role.TempVipLevl, role.VipLevel) = (record.vipLevel, record.vipLevelTmp, Math.Max(record.vipLevel, record.vipLevelTmp));
        (role.VipExp, role.IsExperienceVip) = ((int)record.vipExp, record.vipLevel < record.vipLevelTmp);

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
