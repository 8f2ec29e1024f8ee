using com.proto;

namespace Kel;

/// <summary>
/// Switches between the login scene and the maps, and keeps the record of the map that the player is on.
/// </summary>
public sealed partial class SceneManager : MonoSingleton<SceneManager>
{
    public const string LoginScene = "LoginScene";

    private const string StartScene = "GameStartScene";
    private const string MapPrefix = "map";
    private const int NoMapType = -1;

    /// <summary>The mini-map picture of the current map.</summary>
    public Texture? curtexture;

    /// <summary>Known only once the map's first objects have arrived.</summary>
    public int CurMapType = NoMapType;

    public MapInfoEnter msgScene;

    /// <summary>The heartbeat's timer is running.</summary>
    public bool isSendPING;

    /// <summary>The page that the login window shows once the login scene has loaded.</summary>
    public LoginWindow loginWindow = LoginWindow.Login;

    /// <summary>The player stands in a door.</summary>
    public bool bInSafeTrans;

    public bool isBeginFight;

    /// <summary>The scene that is shown or, during a load, on its way.</summary>
    public string currentScene = StartScene;

    public List<MapLineInfo> lines = [];
    public int mapLine;

    public long MapOnlyId { get; set; }

    /// <summary>From the order to enter a map until the last step of the arrival.</summary>
    public bool IsLoadingScene { get; private set; }

    public string CurrentScene => currentScene;

    public bool IsLoginScene => currentScene == LoginScene;

    public bool IsMainScene => currentScene.StartsWith(MapPrefix, StringComparison.Ordinal);

    public int CurMapModelID => msgScene.MapModelID;

    public bool CurMapNoRide => msgScene.noRide;

    public bool CurMapNoJump => msgScene.noFly;

    public float CurMapJumpMinY => msgScene.minY;

    public bool IsInInstance => msgScene.instanceID > 0;

    public MapTemplate? GetCurMapInfo() => MapTemplateData.FindTemplate(msgScene.MapModelID);

    /// <summary>Tells whether the same role is still on the map, and the line, on which it was when this was asked.</summary>
    public Func<bool> WhileHere()
    {
        long here = MapOnlyId;
        long role = Player.MainPlayer.ID;
        return () => MapOnlyId == here && Player.MainPlayer.ID == role;
    }

    /// <summary>Sides meet on the player's map, and the others come from beyond its middle.</summary>
    public bool IsBattlefield => GetCurMapInfo() is { q_facesmiddle: not 0 };

    /// <summary>The heading with which the player and the camera start on the player's map.</summary>
    public float GetMapRotationY() => GetCurMapInfo() switch
    {
        { q_facesmiddle: not 0 } map => Rotations.YawOf(new Vector3(map.MapWidth, 0, map.MapHight) / 2 - Player.MainPlayer.Position),
        { ROTATION_Y: < 0 and var yaw } => yaw + 360,
        { ROTATION_Y: > 360 and var yaw } => yaw - 360,
        var map => map?.ROTATION_Y ?? 0,
    };

    public override void Clear()
    {
        StopArrival();
        IsLoadingScene = false;
        _Clear();
    }

    private void _Clear()
    {
        CurMapType = NoMapType;
        RemoveSceneModels();
        RemoveSafeAreas();
        GameObjectManager.Instance.RemoveDiffMapObject();
        TriggerTransmitManager.Instance.ClearTriggerTransmitDic();
    }
}
