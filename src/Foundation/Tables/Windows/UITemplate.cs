using iconData = com.proto.iconData;

namespace Kel;

/// <summary>The template asset of a window. One whose template is called like its id needs no row.</summary>
[ConfigStructAttr]
public sealed class UITemplate : ITemplate<UI_ID_ENUM>
{
    public UI_ID_ENUM ID;
    [Holds("Asset")] public string Name = "";
    public string AssetName = "";
    public int SoundID;

    public UI_ID_ENUM GetKey() => ID;
}

public sealed class UITemplateData : TemplateDict<UI_ID_ENUM, UITemplate>
{
    private const int Shown = 1;

    /// <summary>How the server last wanted each button of the top bar shown.</summary>
    public static readonly Dictionary<int, iconData> IconDisplayStatusDic = [];

    static UITemplateData() => FrameLoop.Resetting += ClearData;

    public static void UpdateIconDisplayInfo(int buttonId, iconData icon) => IconDisplayStatusDic[buttonId] = icon;

    public static bool IsShowIcon(int buttonId) => IconDisplayStatusDic.GetValueOrDefault(buttonId)?.type == Shown;

    public static string BtnIconName(int buttonId) =>
        IconDisplayStatusDic.GetValueOrDefault(buttonId)?.iconResources ?? "";

    public static string BtnText(int buttonId) => IconDisplayStatusDic.GetValueOrDefault(buttonId)?.iconName ?? "";

    public override void OnFinished()
    {
        foreach (UI_ID_ENUM id in Enum.GetValues<UI_ID_ENUM>().Where(id => id != UI_ID_ENUM.None))
            dataMap.TryAdd(id, new UITemplate { ID = id, Name = $"{id}" });
    }

    public static void ClearData() => IconDisplayStatusDic.Clear();
}
