using com.proto;

namespace Kel;

// The character, its companions, magic weapons and artifacts.
public sealed partial class DelegateManager
{
    public static Action<long>? UpdateCharacterUIFightValue;
    public static Action? UpdatePlayerData;
    public static Action? UpdateTitleList;
    public static Action<int>? FashionDataUpdate;
    public static Action<int>? OnUserActiveUpgrade;
    public static Action<int>? OnUserPassiveUpgrade;
    public static Action<int, int>? OnUserHotKeyChange;
    public static Action<int, int>? OnResLearnSkillMessage;
    public static Action<ResWorldLevelMessage>? WorldLevelAction;

    public static Action? OnMountInfoMessage;
    public static Action<ResMountQHMessage>? OnMountRiseStarMessage;
    public static Action<ResMountQHMessage>? OnMountEquipRiseStarMessage;
    public static Action? OnMainPlayerDownMount;
    public static Action? TransformPowerChange;
    public static Action<ResSetFightHeroMessage>? OnSetFightHero;
    public static Action<Hero>? OnChangeFightHero;
    public static Action<int>? OnHeroChangeOver;

    public static Action<bool>? OnHideWeaponModel;
    public static Action? OnUserWeaponListChange;
    public static Action<long>? OnUserWeaponChange;
    public static Action<List<long>>? OnChooseItemChange;
    public static Action<List<int>>? OnWeaponSkillChange;
    public static Action? OnBattleWeaponChange;
    public static Action? OnWeaponFormationLevelUp;
    public static Action? OnWeaponComposeSuccseed;
    public static Action<ResArtifactMetaOperMessage>? ArtifactMetaOperAction;
}
