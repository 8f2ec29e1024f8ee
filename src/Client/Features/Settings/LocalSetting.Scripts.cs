namespace Kel;

// Nothing in the game uses these members. Scripts that are loaded at run time may.
public static partial class LocalSetting
{
    public static void SetOnlineSetting(string key, int value) => OnlineSettings[key] = value;
}
