using com.proto;

namespace Kel;

// The way onto a map: the server's order to enter, and the client's answer when the map stands.
public sealed partial class MsgManager
{
    private const string MirrorEffect = "UI_fubentishi";
    private const float MirrorEffectSeconds = 10;
    private const float MirrorPauseSeconds = 2;

    // A run gets less far ahead of what the server knows.
    private const float TravelledFrom = 20;

    private const int MirrorEnteredText = 201129;
    private const int MirrorLeftText = 201130;

    /// <summary>A scene is on its way. An object built now would be placed on the ground of the old one.</summary>
    private bool _awaitsGround;

    [MessageHandler]
    public void ResEnterMapMessage(ResEnterMapMessage msg)
    {
        Log.Error($"玩家进入场景：instanceID={msg.instanceID}  mapModelID={msg.mapModelID}   msg.mapType == {msg.mapType}");

        // The message has crossed the logout request: there is no role to put on the map.
        if (Player.MainPlayer.ID == 0) return;

        SceneManager scenes = SceneManager.Instance;
        scenes.MapOnlyId = msg.mapID;
        scenes.lines = msg.lines;
        scenes.mapLine = msg.mapLine;
        Player.MainPlayer.isTransmiting = false;
        _buildQueue.Clear();

        // A mirror instance is laid over the scene that stands, so it needs one. It can also be left for
        // another map, which must load.
        bool intoMirror = msg.mapType == (int)MapType.MirrorInstance;
        bool isInScene = Registry.mainPlayerFristInscene && !_awaitsGround;
        bool outOfMirror = scenes.msgScene.mapType == (int)MapType.MirrorInstance
            && msg.mapModelID == scenes.CurMapModelID;
        if (isInScene && (intoMirror || outOfMirror)) SwitchMirror(msg, intoMirror);
        else LoadMap(msg);
        WindowMain.Instance?.HideSelectHead();
    }

    [MessageHandler]
    public void ResLineInfosMessage(ResLineInfosMessage msg)
    {
        List<MapLineInfo> lines = SceneManager.Instance.lines;
        foreach (MapLineInfo line in msg.lines)
        {
            int known = lines.FindIndex(other => other.mapLine == line.mapLine);
            if (known >= 0) lines[known] = line;
        }

        TopRight?.UpdateLineUI();
    }

    [MessageHandler]
    public void ResHeroAllAttributeMessage(ResHeroAllAttributeMessage msg) =>
        Player.MainPlayer.heroAttribute = msg.heroAttribute;

    private static MapInfoEnter EntryOf(ResEnterMapMessage msg) => new()
    {
        MapID = msg.mapID,
        MapModelID = msg.mapModelID,

        // A mirror is part of the map that it lies over, also for whoever connects inside it.
        instanceID = msg.mapType == (int)MapType.MirrorInstance ? 0 : msg.instanceID,
        instanceModelID = msg.instanceModelID,
        pos = Helper.ConvertVector3(msg.position),
        noRide = msg.noRide,
        noFly = msg.noFly,
        minY = msg.minY,
        isHideUi = msg.isHideUi,
        chapter = msg.chapter,
        chapterID = msg.sectionNum,
        chapterPercent = msg.sectionPercent,
        mapType = msg.mapType,
        chapterReward = msg.rewards,
    };

    [On]
    private static void ShowHour(MapEntering _) =>
        SceneManager.Instance.SetNight(SceneManager.Instance.msgScene.mapType == (int)MapType.MirrorInstance);

    private static void ResumeAfterMirror()
    {
        Action? resume = Player.MainPlayer.OnChangeSceneCallback;
        Player.MainPlayer.OnChangeSceneCallback = null;
        resume?.Invoke();
    }

    private void LoadMap(ResEnterMapMessage msg)
    {
        if (msg.instanceID == 0)
        {
            DungeonManager.Instance.CurrentModelId = 0;
            DungeonManager.Instance.CurrentType = default;
        }

        Player.MainPlayer.MapUID = msg.mapID;
        PoolManager.MapModelID = msg.mapModelID;
        Registry.RemoveDiffMapObject();
        PKStateTemplateData.PKStates.Clear();
        foreach ((int index, int state) in msg.pkStates.Index()) PKStateTemplateData.PKStates[index] = state;

        WindowEffectCenter.Instance?.HideEffectHint();
        UIManager.Instance.CloseWindow(UI_ID_ENUM.UILogin);
        MagicWeaponManager.Instance.DeleteAllSceneWeapon();

        // Last, since a map that can't be loaded sends the client back to the login.
        _awaitsGround = true;
        SceneManager.Instance.LoadScene(EntryOf(msg));
    }

    private void SwitchMirror(ResEnterMapMessage msg, bool intoMirror)
    {
        Registry.RemoveDiffMapObject();
        Effect.EndBlows();
        SceneManager.Instance.msgScene.mapType = msg.mapType;
        SceneManager.Instance.msgScene.noRide = msg.noRide;

        // A mirror moves nobody, but one may travel on from it to another place of the same map.
        if (msg.position?.ToVector3().OnGround() is { } place && place.DistanceXZ(Player.MainPlayer.Position) > TravelledFrom)
            Player.MainPlayer.Position = place;
        Player.MainPlayer.Idle();
        SendLoadFinished();

        UIManager.Instance.PlayUIEffect(MirrorEffect, UIManager.Instance.GetUIRoot(), lastTime: MirrorEffectSeconds);
        UINormalTips.ShowNormalTip(LanguageTemplateData.GetString(intoMirror ? MirrorEnteredText : MirrorLeftText));
        WindowMain.Instance?.UpdateUI(WindowMain.AllPanels);
        Player.MainPlayer.PauseAI(true);
        StartTimer(nameof(ResumeAfterMirror), ResumeAfterMirror, MirrorPauseSeconds);
    }
}
