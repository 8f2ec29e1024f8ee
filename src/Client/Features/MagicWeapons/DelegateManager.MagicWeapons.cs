/*
 * Holds the callbacks for changes to magic weapons. They are plain static fields, null without
 * subscribers: raise them with ?. and subscribe with +=, since = would drop the others.
 */
namespace Kel;

public sealed partial class DelegateManager
{
    public static Action<bool>? OnHideWeaponModel;
    public static Action? OnUserWeaponListChange;
    public static Action<long>? OnUserWeaponChange;
    public static Action<List<long>>? OnChooseItemChange;
    public static Action<List<int>>? OnWeaponSkillChange;
    public static Action? OnBattleWeaponChange;
    public static Action? OnWeaponFormationLevelUp;
    public static Action? OnWeaponComposeSuccseed;
}
