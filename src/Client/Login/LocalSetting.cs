/*
 * Holds the settings in one shared SystemSetting, loaded from and saved to Settings under a single
 * key through MyXML. InitSysSetting has to run before SetQualitySettings, which would otherwise
 * store the defaults over the saved choices.
 */
namespace Kel;

/// <summary>What the player has chosen in the settings window.</summary>
public sealed class SystemSetting
{
    public bool CloseBgMusic;
    public bool OffLight;
    public bool AutoCamera = true;
    public byte QualityLevel = (byte)Kel.QualityLevel.Default;
    public bool CloseMusic;
    public float Volume = 1, BgVolume = 1;
    public int MaxShowNum = 20;
    public int EffectMaxCount = 5;
    public bool HideHeadNPC, HideHeadHurt, HideHeadSelf, HideHeadOthers, HideModelSelfPet, HideModelOtherPet;
    public bool HideModelGuild, HideModelTeamer, HideModelNoFriend;
}

/// <summary>Keeps the player's settings between runs.</summary>
public static class LocalSetting
{
    private const string StoreKey = "K_SS";

    public static SystemSetting SysSetting { get; private set; } = new();

    public static void InitSysSetting()
    {
        // Defaults serve both when nothing is stored and when loading yields null, so SysSetting
        // is not null afterwards.
        SysSetting = (Settings.Has(StoreKey) ? MyXML.LoadData<SystemSetting>(Settings.Get(StoreKey)) : null) ?? new SystemSetting();
        ApplyQuality();
    }

    public static void SetQualitySettings(QualityLevel level)
    {
        SysSetting.QualityLevel = (byte)level;
        ApplyQuality();
        // Stores the whole object, so changes made to other fields since the last save go with it.
        Settings.Set(StoreKey, MyXML.GetData(SysSetting));
    }

    /// <summary>
    /// A stored byte that is neither Fast nor Fantastic gives Medium.
    /// </summary>
    private static void ApplyQuality() => RenderQuality.Current = (QualityLevel)SysSetting.QualityLevel switch
    {
        QualityLevel.Fast => RenderQuality.Low,
        QualityLevel.Fantastic => RenderQuality.High,
        _ => RenderQuality.Medium,
    };
}
