/*
 * Turns a loaded map into a playable one. OnMainSceneLoaded resets the player at once, raises
 * MapLoaded and starts _OnMainSceneLoaded, which opens windows, raises MapShown and MapReady in
 * steps and ends the loading state. Guarded drives that routine and the nested OnChangeScene
 * through GuardArrival, which reports an exception and calls AbandonMap. A new arrival stops the
 * one before it.
 */
using System.Collections;

namespace Kel;

// From a loaded map to a playable one, in steps of which each has a frame to itself.
public sealed partial class SceneManager
{
    private const string ScenesWithoutOverlay = "map4000";

    private Routine? _arriving;

    private void StopArrival() => _arriving?.Stop();

    private void OnMainSceneLoaded()
    {
        StopArrival();
        GameApp.Instance.GameState = GameState.OnlineGame;
        MainCamera.Provide();

        // On a change of line or a reconnect the player may still be running.
        Player player = Player.MainPlayer;
        player.StopMove();
        // The grounded position is also stored in msgScene, because the routine puts the player
        // there again later.
        player.Position = msgScene.pos = msgScene.pos.OnGround();
        player.MapModelID = msgScene.MapModelID;
        player.MapUID = msgScene.MapID;
        player.AiTaskContainer.OnSceneChange();
        player.CMController.ClearMonsterPos();
        player.CMController.RemoveBossCameraView();
        isBeginFight = false;
        bInSafeTrans = false;
        MsgManager.Instance.Raise(new MapLoaded());
        player.SetPause(false);
        _arriving = StartRoutine(Guarded(_OnMainSceneLoaded(player)));
    }

    private IEnumerator _OnMainSceneLoaded(Player player)
    {
        UIManager windows = UIManager.Instance;
        windows.CloseWindow(UI_ID_ENUM.UILogin, showLastWindow: false);
        yield return null;

        MsgManager.Instance.SendLoadFinished();
        windows.ShowMainWindow();
        yield return null;

        // Matches a prefix, so a scene named map4000_2 would go without the overlay too.
        if (!currentScene.StartsWith(ScenesWithoutOverlay, StringComparison.Ordinal))
        {
            windows.OpenWindow(UI_ID_ENUM.UIEffect);
            yield return null;
        }

        MapTemplate? map = GetCurMapInfo();
        if (map is { q_mapeffect_name: [_, ..] nameEffect }) DelegateManager.ShowSceneNameEffect?.Invoke(nameEffect);
        yield return null;

        player.Position = msgScene.pos;
        yield return Guarded(player.OnChangeScene());
        yield return null;

        // No yield may come between this and MapShown: its first handlers start the map's film in
        // the frame in which the loading screen goes.
        CloseLoadingScreen();
        foreach (Order _ in MsgManager.Instance.RaiseInSteps(new MapShown())) yield return null;

        SetLightOff(LocalSetting.SysSetting.OffLight);
        yield return null;

        if (map is not null) SetBgMusic(map);
        yield return null;

        if (map is not null) SetSafeArea(map);
        yield return null;

        windows.ClearCurSceneUI();
        yield return null;

        windows.SetFunctionBtnEnable();
        yield return null;

        foreach (Order _ in MsgManager.Instance.RaiseInSteps(new MapReady())) yield return null;

        // Cleared only after the MapReady steps, so their handlers still run while the map counts
        // as loading.
        IsLoadingScene = false;
        PoolManager.Instance.OnSceneLoaded();
        ReleaseMemory(behindLoadingScreen: false);
    }

    /// <summary>
    /// Advances the inner routine by hand, since C# allows no yield inside a try block that has a
    /// catch. It ends when the steps run out or one throws.
    /// </summary>
    private IEnumerator Guarded(IEnumerator steps)
    {
        bool goesOn = true;
        while (GuardArrival(() => goesOn = steps.MoveNext()) && goesOn) yield return steps.Current;
    }

    private bool GuardArrival(Action step)
    {
        try
        {
            step();
            return true;
        }
        catch (Exception error)
        {
            Faults.Report($"Entering the map {msgScene.MapModelID}", error);
            AbandonMap();
            return false;
        }
    }
}
