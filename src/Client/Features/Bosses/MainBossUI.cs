/*
 * Lists the bosses of the current map and sends the player to the one chosen. Open asks the server
 * for the records, and UpdateUI fills the grid. The first fill of a visit also starts
 * PickOnceThere for the boss whose id the registry holds; it waits for the monster and then takes
 * the same path as a tap, through OnClickBossItemEvent to RunAndFight. _isSameVisit, _pick and
 * _runsOnMap carry the state of the visit, and EndVisit resets them together.
 */
using System.Collections;
using com.proto;

namespace Kel;

/// <summary>On a boss map it takes the tracker's place: the bosses that live there, each a click away.</summary>
public sealed class MainBossUI : UIController
{
    private bool isFirstShowUI = true;
    private GridLayout Grid => field ??= Find<GridLayout>("boosList/Panel/Grid");
    private IEnumerator? _pick;
    /// <summary>
    /// Map of the last run started from here, 0 for none; EndVisit needs it to tell this run from
    /// other errands.
    /// </summary>
    private int _runsOnMap;
    /// <summary>
    /// Starts out false, so the first Open counts as a new visit.
    /// </summary>
    private Func<bool> _isSameVisit = static () => false;

    /// <summary>Also while the team's tab is in front.</summary>
    public bool IsOpen { get; private set; }

    private static GameObjectManager Registry => GameObjectManager.Instance;

    public override void Open(params object?[] args)
    {
        base.Open(args);
        IsOpen = true;
        // Opening again within a visit leaves isFirstShowUI alone, so the automatic pick isn't
        // started a second time.
        if (!_isSameVisit())
        {
            EndVisit();
            isFirstShowUI = true;
            _isSameVisit = SceneManager.Instance.WhileHere();
        }

        new ReqBossInofsAllMessage().Send();
        UIQuestTrackNew.Instance?.ShowBossUI(showTeam: false);
        Find<ScrollArea>("boosList/Panel").ResetToStart();
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        base.Close(showLastWindow, hideBySelf);

        // A reconnect closes it too: whoever is on the way to a boss goes on, and whoever has turned back isn't sent there again.
        if (!_isSameVisit()) EndVisit();
        IsOpen = false;
        Grid.ShowRows(Array.Empty<BossTemplate>(), static (_, _) => { });
    }

    public override void Clear()
    {
        // Ends the visit even while the player is still on the map, which Close by itself would
        // not do.
        EndVisit();
        Close();
    }

    public void UpdateUI()
    {
        BossTemplate[] bosses = Array.FindAll(
            BossTemplateData.Rows, boss => boss.q_sceneid == SceneManager.Instance.CurMapModelID);
        Grid.ShowRows(bosses, (cell, boss) =>
        {
            MainBossItemUI item = cell.Get<MainBossItemUI>()!;
            item.SetData(boss);
            // No cell is marked during the first fill or while a pick waits; the mark then comes
            // from OnClickBossItemEvent.
            item.SetCheck(boss.q_id == Registry.BossId && !isFirstShowUI && _pick is null);
            if (boss.q_id == Registry.BossId && isFirstShowUI)
                UIManager.Instance.StartRoutine(_pick = PickOnceThere(item, boss));
        });
        isFirstShowUI = false;
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "BossItem") OnClickBossItemEvent(obj?.Get<MainBossItemUI>());
        if (name is "Btn_Boss" or "Btn_Team") UIQuestTrackNew.Instance?.ShowBossUI(showTeam: name == "Btn_Team");
    }

    public void OnClickBossItemEvent(MainBossItemUI? tapped)
    {
        // A tap overrides a pick that still waits, which would otherwise redirect the player
        // later.
        CancelPick();
        foreach (SceneObject cell in Grid.Object.Children) cell.Get<MainBossItemUI>()!.SetCheck(cell == tapped?.Object);
        if (tapped?.curBossData is not { } boss) return;

        // The choice is remembered before the position is looked up, so it holds even when no
        // position is known and no run starts.
        Registry.BossId = boss.q_id;
        if (Registry.GetrComMapObject(known => known.person?.modelId == boss.q_monsterId) is not { absInfo.position: { } place }) return;

        Player.MainPlayer.AiTaskContainer.StopAllAI();
        _runsOnMap = boss.q_sceneid;
        GameApp.Instance.StartRoutine(RunAndFight(place.ToVector3(), boss.q_monsterId));
    }

    private static IEnumerator RunAndFight(Vector3 place, int monster)
    {
        yield return null;
        Player player = Player.MainPlayer;
        player.RunTo(player.MapModelID, place, () => player.SetAutoFight(AutoState.Fight), monster);
    }

    private IEnumerator PickOnceThere(MainBossItemUI item, BossTemplate boss)
    {
        Func<MonsterObject, bool> isWanted = monster => monster.Attribute.modelId == boss.q_monsterId;
        // The wait ends when a monster with the boss's model id is found or when the player's
        // orders change. The second case must not lead to a run, so the condition is checked again
        // after the extra frame.
        Func<bool> isStillWanted = Player.MainPlayer.AiTaskContainer.UntilNextOrder();
        while (isStillWanted() && Registry.GetrMapObject(isWanted) is null) yield return null;

        yield return null;
        // Must be cleared before the call below: OnClickBossItemEvent begins with CancelPick,
        // which would otherwise stop this very routine.
        _pick = null;
        if (isStillWanted()) OnClickBossItemEvent(item);
    }

    /// <summary>A wait or a run that outlived the visit would send the player running on the next.</summary>
    public void EndVisit()
    {
        _isSameVisit = static () => false;
        CancelPick();
        if (_runsOnMap == 0) return;

        AITaskContainer tasks = Player.MainPlayer.AiTaskContainer;
        // Only a path to the remembered map is dropped. With a run to map 7 remembered, a path
        // that now leads to map 9 stays.
        if (tasks.GetTask<TaskFindPath>(AITaskType.AutoFindPath)?.GetAIBase<AIFindPath>(AIType.FindPath)?.TargetMap == _runsOnMap)
        {
            tasks.RemoveTask(AITaskType.AutoFindPath);
        }

        _runsOnMap = 0;
    }

    private void CancelPick()
    {
        if (_pick is not null) UIManager.Instance.StopRoutine(_pick);
        _pick = null;
    }
}
