/*
 * Fills the strip from WindowMain's infoData, one entry for each activity with hours, and shows
 * the guild boss button beside it. Each UIActivityTipItem runs its own countdown and, once over,
 * removes its record from infoData and hides itself. Clicks on an entry come back to _OnClick
 * here, where Follow either enters a battle or opens the details.
 */
using com.proto;

namespace Kel;

/// <summary>
/// The strip on the main screen with the activities that run or are about to, and the way to the guild's boss.
/// </summary>
public sealed class UIActivityTips : WindowSingleton<UIActivityTips>
{
    private const string EntryName = "activityItemIcon";
    /// <summary>
    /// This is both the button's object name, used to find it, and the name its clicks arrive
    /// under.
    /// </summary>
    private const string GuildBossButton = "clasmanBoss";
    private const int TimedBattle = 2;
    private const float BattleWaitSeconds = 1;

    private static readonly Vector3 BesideGuildBoss = new(-70, 0, 0);

    /// <summary>The battles that a click enters at once, by activity.</summary>
    private static readonly Dictionary<int, int> Battles = new() { [1029] = 12, [1030] = 13 };

    private int monsterID;
    private GridLayout Grid => field ??= Find<GridLayout>("Grid");
    private SceneObject Template => field ??= Find("Template");

    /// <summary>
    /// UIActivityTipItem uses this to decide when its entry may be clicked. It reads the same table
    /// as Follow, so the two agree on which activities lead to a battle.
    /// </summary>
    public static bool EntersBattle(ActivityInfo? activity) => activity is not null && Battles.ContainsKey(activity.modelID);

    /// <param name="args">Whether the guild's boss is out, and its monster.</param>
    public override void Open(params object?[] args)
    {
        WindowMain.Instance?.SetparentMain(Object, MainSubPanel.UIRight);
        base.Open(args);
        SetData();

        SetGridShow(ScreenSituation.Now.Parts.HasFlag(ScreenParts.Announcements));
        // Both values must be given; otherwise the boss button stays as it was.
        if (args is [bool isOut, int monster, ..]) ShowClasmanBossBtn(isOut, monster);
    }

    public override void Clear()
    {
        // The loop walks a copy, because destroying entries changes the children.
        foreach (SceneObject entry in Grid.Object.Children.ToArray()) entry.DestroyNow();
        ShowClasmanBossBtn(false, 0);
    }

    public void SetData()
    {
        TryInit();
        UpdateUI();
    }

    public void ShowClasmanBossBtn(bool show, int monsterId)
    {
        monsterID = monsterId;
        // The strip moves 70 to the left to make room for the button, and back when it goes.
        Grid.Object.LocalPosition = show ? BesideGuildBoss : Vector3.Zero;
        Find(GuildBossButton).SetActive(show);
    }

    public void SetGridShow(bool show)
    {
        // Callers may come when the window's object is gone, and then nothing happens.
        if (this.Exists()) Grid.Object.SetActiveScale(show);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        // The monster's id is the one last given to ShowClasmanBossBtn, sent as text.
        if (name == GuildBossButton) MsgManager.Instance.ReqUnionBaseMessage(UnionBase.CLICKBTN, $"{monsterID}", "");
        else if (name == EntryName && obj?.Get<UIActivityTipItem>() is { xmlData: { } row, itemData: { } activity })
            Follow(activity, row);
    }

    private static void Follow(ActivityInfo activity, ActivityTemplate row)
    {
        // Activities in the table skip the details and ask for their battle at once: 1029 enters
        // battle 12. All others open the detail window.
        if (Battles.TryGetValue(activity.modelID, out int battle))
        {
            new ReqEnterBattleMessage { battleType = TimedBattle, battleId = battle }.SendAndWait(BattleWaitSeconds);
        }
        else
        {
            UIManager.Instance.OpenActiveDetailUI(activity);
        }
    }

    private void UpdateUI()
    {
        if (WindowMain.Instance is not { infoData.Count: > 0 } main) return;

        // A copy, since an entry that is over takes itself out.
        ActivityInfo[] announced = [.. main.infoData.Values.Where(Activities.HasHours)];
        for (int i = 0; i < announced.Length; i++)
        {
            SceneObject entry = Helper.Instance.Instatiate(Grid.Object, Template, i);
            // The entries share one name, by which _OnClick recognises them; the activity itself
            // is read from the clicked object's component.
            entry.Name = EntryName;
            entry.Get<UIActivityTipItem>()!.SetData(announced[i]);
        }

        // Entries beyond the announced ones are hidden and their timers cancelled, not destroyed.
        // With 5 children and 3 announced, the last two stop.
        foreach (SceneObject surplus in Grid.Object.Children.Skip(announced.Length))
            surplus.Get<UIActivityTipItem>()!.Stop();
        Grid.Arrange();
    }
}
