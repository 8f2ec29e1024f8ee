using com.proto;

namespace Kel;

/// <summary>
/// Who stands in the login scene. The flourish is that of the occupation, and so is the weapon unless one is named.
/// </summary>
public readonly record struct RoleLook(int ModelId, int Job, int Sex, int WeaponModelId = 0, int WingModelId = 0)
{
    /// <summary>As the role looks in the world, without what floats beside it.</summary>
    public static RoleLook Of(PlayerAttribute role)
    {
        int weapon = role.equipment.Find(static worn => worn.EuipPOS == (int)EquipPos.WEAPON)?.CharEuipID ?? 0;
        return new RoleLook(
            ModelAt(WornPlace.Fashion) ?? role.modelId, role.job, role.sex,
            ModelAt(WornPlace.Weapon) ?? GoodsTemplateData.FindTemplate(weapon)?.c_artModelid ?? 0, ModelAt(WornPlace.Wing) ?? 0);

        int? ModelAt(int place) =>
            ArtifactTemplateData.GetModleID(
                GameObjectManager.GetArtifactIdBgType(place, role.artifactWear), role.job, role.sex) is not 0 and int model ? model : null;
    }
}
