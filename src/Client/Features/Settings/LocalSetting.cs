using System.Xml.Linq;

namespace Kel;

/// <summary>Keeps the player's settings between runs.</summary>
public static partial class LocalSetting
{
    public const int Unset = -1;

    private const string StoreKey = "K_SS";
    private const string TrialKey = "K_SS_Trial";
    private const int FastFrameRate = 30;
    private const int SmoothFrameRate = 40;

    private static readonly Dictionary<string, int> OnlineSettings = [];

    /// <summary>The settings as this game has last read or stored them.</summary>
    private static XElement? _known;

    // The best quality was taken without asking, and no minute has yet shown that the graphics card carries it. Another
    // setting may be saved before that, so the next start must know.
    private static bool IsQualityOnTrial
    {
        get => Settings.Has(TrialKey);
        set
        {
            if (value) Settings.Set(TrialKey, 1);
            else if (Settings.Has(TrialKey)) Settings.Delete(TrialKey);
        }
    }

    public static SystemSetting SysSetting { get; private set; } = new();

    /// <summary>What can't be read counts as never set.</summary>
    public static void InitSysSetting()
    {
        SysSetting = ReadStored() ?? FirstSettings();
        if (!Enum.IsDefined((QualityLevel)SysSetting.QualityLevel))
            SysSetting.QualityLevel = (byte)QualityLevel.Default;
        _known = Describe(SysSetting);
        ApplyQuality();
        ApplyVolumes();
    }

    /// <summary>Stores what has changed here. The rest may have been changed by another game on the same folder.</summary>
    public static void Save()
    {
        Settings.CatchUp(StoreKey);

        // Not as this version reads it: a newer one may have stored more.
        XElement stored = ReadStored() is null ? Describe(SysSetting) : XElement.Parse(Settings.Get(StoreKey));
        XElement own = Describe(SysSetting);
        foreach (XElement setting in own.Elements())
        {
            if (setting.Value != _known?.Element(setting.Name)?.Value) stored.SetElementValue(setting.Name, setting.Value);
        }

        _known = own;
        Settings.Set(StoreKey, $"{stored}");
    }

    /// <summary>Takes back the best quality of a first start from a graphics card that is too slow for it.</summary>
    /// <param name="frameRate">The average of the last minute; 0 before there is one.</param>
    public static void ReviewFirstQuality(int frameRate)
    {
        if (frameRate == 0 || !IsQualityOnTrial) return;

        IsQualityOnTrial = false;
        if (frameRate < SmoothFrameRate) SetQualitySettings(QualityLevel.Default);
    }

    public static void SetQualitySettings(QualityLevel level)
    {
        IsQualityOnTrial = false;
        SysSetting.QualityLevel = (byte)level;
        ApplyQuality();
        Save();
    }

    /// <summary>A choice that holds only until the program ends, such as "don't ask again".</summary>
    public static int GetOnlineSetting(string key) => OnlineSettings.GetValueOrDefault(key, Unset);

    public static void ApplyVolumes()
    {
        if (!SoundManager.Instance.Exists()) return;

        SoundManager.Instance.SoundVolume = SysSetting.CloseMusic ? 0 : SysSetting.Volume;
        SoundManager.Instance.MusicVolume = SysSetting.CloseBgMusic ? 0 : SysSetting.BgVolume;
    }

    /// <summary>
    /// Objects read the settings when they are built; this is for those that already stand on the map.
    /// </summary>
    public static void ApplyToWorld()
    {
        CrowdRules.Reconsider();
        GameObjectManager.Instance.InvokeMapObjects<MapObject>(static body => body.ApplyDisplaySettings());
    }

    private static SystemSetting? ReadStored() =>
        Settings.Has(StoreKey) ? MyXML.LoadData<SystemSetting>(Settings.Get(StoreKey)) : null;

    private static XElement Describe(SystemSetting settings) => XElement.Parse(MyXML.GetData(settings));

    // A driven clock waits for the picture, however long that takes.
    private static SystemSetting FirstSettings()
    {
        IsQualityOnTrial = !Renderer.Device.IsSoftware || Time.IsDriven;
        return new SystemSetting { QualityLevel = (byte)(IsQualityOnTrial ? QualityLevel.Fantastic : QualityLevel.Fast) };
    }

    private static void ApplyQuality()
    {
        var level = (QualityLevel)SysSetting.QualityLevel;
        RenderQuality.Current = level switch
        {
            QualityLevel.Fast => RenderQuality.Low,
            QualityLevel.Fantastic => RenderQuality.High,
            _ => RenderQuality.Medium,
        };
        Screen.FrameRateLimit = level == QualityLevel.Fast ? FastFrameRate : 0;
        if (MobileFastShadow.Instance.Exists()) MobileFastShadow.Instance.SetQualitySettings(level);
    }
}
