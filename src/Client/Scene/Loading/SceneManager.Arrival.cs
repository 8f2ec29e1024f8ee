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
        (isBeginFight, bInSafeTrans) = (false, false);
        _arriving = StartRoutine(Guarded(_OnMainSceneLoaded()));
    }

    private IEnumerator _OnMainSceneLoaded()
    {
        UIManager windows = UIManager.Instance;
        windows.CloseWindow(UI_ID_ENUM.UILogin, showLastWindow: false);
        yield return null;

        MsgManager.Instance.SendLoadFinished();
        if (!currentScene.StartsWith(ScenesWithoutOverlay, StringComparison.Ordinal)) yield return null;

        CloseLoadingScreen();
        IsLoadingScene = false;
    }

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
