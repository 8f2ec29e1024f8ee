namespace Kel;

/// <summary>State that many features share.</summary>
public sealed partial class DataManager : MonoSingleton<DataManager>
{
    public void LoadLocalData() => LocalSetting.InitSysSetting();
}
