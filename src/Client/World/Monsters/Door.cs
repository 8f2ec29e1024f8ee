using com.proto;

namespace Kel;

/// <summary>
/// The way to another map. Walking into it is a click on it, which the server answers with the transfer.
/// </summary>
public sealed class Door : MonsterObject, ITriggerListener
{
    private const int LevelTooLowText = 831000;

    private TransmitDoorTemplate? myTrans;

    /// <summary>Whether the map admits the local player's level. A bound below 1 is none.</summary>
    public static bool isLegalLeve(MapTemplate map)
    {
        int level = Player.MainPlayer.Level;
        return (map.s_min_level < 1 || level >= map.s_min_level) && (map.s_max_level < 1 || level <= map.s_max_level);
    }

    public override void SetAttribute(PlayerAttribute attribute)
    {
        base.SetAttribute(attribute);
        myTrans = TransmitDoorTemplateData.FindTemplate(attribute.modelId);
        Collider.IsTrigger = true;
    }

    public void OnTriggerEnter(Collider other)
    {
        if (other.Object.GetAbove<Player>() is not { isTransmiting: false }) return;

        if (myTrans is null)
        {
            Log.Error($"当前传送门对象为Null，TransmitModelID = {Attribute.modelId}");
        }
        else if (MapTemplateData.FindTemplate(myTrans.q_map_modelid) is { } map && !isLegalLeve(map))
        {
            UINormalTips.ShowNormalTip(LanguageTemplateData.GetString(LevelTooLowText).Replace("{0}", $"{map.s_min_level}"));
        }
        else
        {
            OnClick();
            UIManager.Instance.CloseWindow(UI_ID_ENUM.UIMap);
            SceneManager.Instance.bInSafeTrans = true;
        }
    }

    public void OnTriggerExit(Collider other)
    {
        if (other.IsDestroyed || other.Object.GetAbove<Player>() is null) return;

        UIIconTip.Instance?.Close();
        SceneManager.Instance.bInSafeTrans = false;
        UIManager.Instance.CloseWindow(UI_ID_ENUM.UIProgressBar);
    }
}
