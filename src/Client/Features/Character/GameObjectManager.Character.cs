using com.proto;

namespace Kel;

public sealed partial class GameObjectManager
{
    private const int WorldLevelData = 20;

    /// <summary>The other player whose attributes came last.</summary>
    private RoleObject? _inspected;

    /// <summary>Another player's attributes, which a window has asked for.</summary>
    [MessageHandler]
    public void ResSelectPlayerAttributeMessage(ResSelectPlayerAttributeMessage msg)
    {
        if (msg.playerAttribute is not { } record) return;

        bool wasAsked = MsgManager.Instance.TakeLookRequest(record.id);
        if (record.id == Player.MainPlayer.ID)
        {
            // A copy would have no bag, and stay as it is while the player changes.
            ShowInspected(Player.MainPlayer);
            return;
        }

        if (!wasAsked && !msg.online && _inspected.Exists() && _inspected.ID == record.id)
        {
            // The server's word that the player last looked at has left.
            _inspected.isOnLine = false;
            UICharacter.Instance?.OnLeft(_inspected);
            return;
        }

        ForgetInspected();
        _inspected = RoleObject.Inspected(record, msg.abilityAttribute, msg.online);
        ShowInspected(_inspected);
        Log.Error($"收到玩家：{record.id}查看属性返回消息！");
    }

    public void ReqWorldLv() => new ReqLoadPlayerDataMessage { type1 = WorldLevelData }.Send();

    [MessageHandler]
    public void ResWorldLevelMessage(ResWorldLevelMessage msg) => DelegateManager.WorldLevelAction?.Invoke(msg);

    private static void ShowInspected(RoleObject role)
    {
        UIManager windows = UIManager.Instance;
        if (windows.openTipsType != 0) windows.OpenCharacterUI(role);
        else windows.OpenSocialBtnListUI(
            role, windows.openUIPos.X, windows.openUIPos.Y, windows.openUIPos.Z, windows.openTipsType);
    }

    private void ForgetInspected()
    {
        if (_inspected.Exists()) _inspected.Destroy();
    }
}
