namespace Kel;

/// <summary>
/// What the player has chosen for this device. Sound and light follow at once;
/// <see cref="LocalSetting.Save"/> keeps it all.
/// </summary>
public sealed class SystemSetting
{
    public byte QualityLevel = (byte)Kel.QualityLevel.Default;
    public bool AutoCamera = true;

    /// <summary>Of one kind on one object.</summary>
    public int EffectMaxCount = 5;

    public bool HideHeadNPC, HideHeadHurt, HideHeadSelf, HideHeadOthers, HideModelSelfPet, HideModelOtherPet;
    public bool HideModelGuild, HideModelTeamer, HideModelNoFriend;

    /// <summary>How many other players get a model.</summary>
    public int MaxShowNum { get; set => field = Math.Max(value, 1); } = 20;

    public float Volume
    {
        get;
        set
        {
            field = AsVolume(value);
            if (IsInForce) LocalSetting.ApplyVolumes();
        }
    } = 1;

    public float BgVolume
    {
        get;
        set
        {
            field = AsVolume(value);
            if (IsInForce) LocalSetting.ApplyVolumes();
        }
    } = 1;

    /// <summary>Sounds are off.</summary>
    public bool CloseMusic
    {
        get;
        set
        {
            field = value;
            if (!IsInForce) return;

            LocalSetting.ApplyVolumes();
            if (value) SoundManager.Instance.Stop2DSound();
        }
    }

    /// <summary>Music is off.</summary>
    public bool CloseBgMusic
    {
        get;
        set
        {
            if (field == value) return;

            field = value;
            if (!IsInForce) return;

            LocalSetting.ApplyVolumes();
            if (value) SoundManager.Instance.StopMusic();
            else SceneManager.Instance.PlaySceneMusic();
        }
    }

    /// <summary>The sun casts no shadows.</summary>
    public bool OffLight
    {
        get;
        set
        {
            if (field == value) return;

            field = value;
            if (IsInForce) SceneManager.Instance.SetLightOff(value);
        }
    }

    // A record that is still being read changes nothing.
    private bool IsInForce => LocalSetting.SysSetting == this;

    private static float AsVolume(float value) => value > 0 ? Math.Min(value, 1) : 0;
}
