/*
 * Holds camera shakes and, in Init, turns each packed step into a ShakeItemData, in order.
 */
namespace Kel;

/// <summary>A shake of the camera, in steps.</summary>
[ConfigStructAttr]
public sealed class ShakeTemplate : ITemplate<int>
{
    public int q_shakeId;
    public int q_sync;
    public float q_intervalTime;
    public float q_shakeDelayTime;
    public string[] q_shakItem = [];

    public List<ShakeItemData> shakeItemList = [];

    public int GetKey() => q_shakeId;

    public void Init()
    {
        // Lets Init run again without doubling the steps.
        shakeItemList.Clear();
        try
        {
            foreach (string step in q_shakItem)
                shakeItemList.Add(new ShakeItemData(step));
        }
        catch (FormatException)
        {
            // Steps before the faulty one stay in the list; it and those after it are missing.
            Log.Error($"ShakeTemplate 配置错误 {q_shakeId}");
        }
    }
}

public sealed class ShakeTemplateData : TemplateDict<int, ShakeTemplate>;
