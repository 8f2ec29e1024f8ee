/*
 * Switches the tracker between the quest list and the panels that replace it, and moves it off the
 * screen and back. Tab clicks, Turn and ShowBossUI end in ShowPanel, which sets the panels for the
 * one type given, whatever was open before. newPanelType keeps the type shown last, to tell a
 * second press of a tab from a first. Slide keeps in bInLeft whether the tracker is aside.
 * BindPanels has to run before a slide, since it records the positions that motions are measured
 * from.
 */
namespace Kel;

// The tabs, the panels that take the list's place, and sliding off the screen.
public sealed partial class UIQuestTrackNew
{
    private const float SlideSeconds = 0.3f;
    private static readonly Vector3 ShownAt = new(40, 30, 0);
    private static readonly Vector3 HiddenAt = new(-340, 30, 0);

    /// <summary>The slide button falls behind by this, and so stays on the screen.</summary>
    private static readonly Vector3 ButtonLag = new(136, 0, 0);

    /// <summary>
    /// The keys serve both as click names and as object names under BtnPanel/ButtonGrid. A type
    /// without an entry, such as Boss, leaves all four tabs unselected.
    /// </summary>
    private static readonly Dictionary<string, PanelType> Tabs = new()
    {
        ["Btn_Task"] = PanelType.TaskPanel,
        ["Btn_Dungeon"] = PanelType.DungeonPanel,
        ["Btn_Team"] = PanelType.TeamPanel,
        ["Btn_marring"] = PanelType.Marring,
    };

    public UIDungeonLeft? uiDungeon;
    public UIMarrying? uiMarring;

    private PanelType newPanelType = PanelType.Nomarl;
    private bool bInLeft;
    private SceneObject SlideButton => field ??= Find("BtnPanel/Btn_Scale");
    /// <summary>
    /// Read once in BindPanels, before a slide. Slide adds ButtonLag to this and not to the current
    /// position, so repeated slides don't add up.
    /// </summary>
    private Vector3 _slideButtonAt;
    private Vector3 _listAt;

    public enum PanelType { TaskPanel, DungeonPanel, TeamPanel, Nomarl, Boss, Marring, TianYiBattle, LuanDouBattle }

    private UITeamInfo TeamPanel => field ??= Find<UITeamInfo>("Panel_team");

    private UIBattleLeft BattlePanel => field ??= Find<UIBattleLeft>("UIBattle");

    /// <summary>
    /// Unlike ShowPanel alone, this also changes which tabs are offered: DungeonPanel leaves the
    /// dungeon's and the team's.
    /// </summary>
    public void Turn(PanelType panel)
    {
        // Coming back is no second press of the tab.
        newPanelType = PanelType.Nomarl;
        OfferTab(panel);
        ShowPanel(panel, isBoss: false);
    }

    public void ShowBossUI(bool showTeam)
    {
        ShowPanel(showTeam ? PanelType.TeamPanel : PanelType.Boss, isBoss: showTeam);
    }

    /// <param name="isBoss">The team's panel stands under the tabs of the boss list.</param>
    public void ShowPanel(PanelType type, bool isBoss)
    {
        // Scaled to zero and not switched off, so the object stays active while the boss list, its
        // sibling, is shown.
        Object.LocalScale = type == PanelType.Boss ? Vector3.Zero : Vector3.One;
        bool isBattle = type is PanelType.TianYiBattle or PanelType.LuanDouBattle;
        bool isBossTeam = isBoss && type == PanelType.TeamPanel;
        Find("BtnPanel").SetActiveScale(!isBossTeam && !isBattle);
        foreach ((string tab, PanelType own) in Tabs)
            Find($"BtnPanel/ButtonGrid/{tab}/Sp_selected").SetActive(own == type);
        Find("UIS").SetActive(type == PanelType.TaskPanel);
        uiDungeon?.Object.SetActive(type == PanelType.DungeonPanel);
        if (type == PanelType.Marring) uiMarring?.Show();
        else uiMarring?.Hide();
        TeamPanel.HidePanel();
        TeamPanel.SetActive(type == PanelType.TeamPanel);
        // Runs even before a Show, so going from one battle type straight to the other passes
        // through a hide.
        BattlePanel.Hide();
        if (isBattle)
            BattlePanel.Show(type == PanelType.TianYiBattle ? BattleGroundType.TianYi : BattleGroundType.LuanDou);
        ShowBossList(withList: type == PanelType.Boss, withTeam: isBossTeam);

        // The tab was pressed again.
        if (type == PanelType.TaskPanel && type == newPanelType) UIManager.Instance.OpenWindow(UI_ID_ENUM.UIQuest);

        // Written last, because the test above needs the type from before this call.
        newPanelType = type;
    }

    public void OnOpenOrCloseChatUI(bool opened)
    {
        // moveUI toggles, so it may run only when the wanted state differs from the present one.
        if (opened != bInLeft) moveUI();
        UIChatNew.Instance?.IsShow = opened;
    }

    public void moveUI() => Slide(away: !bInLeft);

    public void moveGoOut() => Slide(away: false);

    public void RePositonPanel() => Find<ScrollArea>("UIS/Panel").ResetToStart();

    public void SetRightTipsState(bool show) => trackIndex.ForEach(row => row.SetRightTipsState(show));

    private void BindPanels()
    {
        uiDungeon = Object.GetBelow<UIDungeonLeft>(includeInactive: true);
        uiMarring = Object.GetBelow<UIMarrying>(includeInactive: true);
        _slideButtonAt = SlideButton.LocalPosition;
        _listAt = Find("UIS").LocalPosition;
        // On the first run newPanelType is still Nomarl, so showing the list doesn't count as a
        // second press and the quest log stays shut.
        OfferTab(PanelType.TaskPanel);
        ShowPanel(PanelType.TaskPanel, isBoss: false);
    }

    /// <summary>
    /// The list of field bosses lies beside the tracker, and has tabs of its own for itself and the team.
    /// </summary>
    private void ShowBossList(bool withList, bool withTeam)
    {
        // Without a boss list there is nothing to set. Where there is one, the three children
        // below must exist.
        if (Object.Parent?.Find("Boss") is not { } bosses) return;

        bosses.SetActiveScale(withList || withTeam);
        bosses.Find("boosList/Panel")!.SetActiveScale(withList);
        bosses.Find("ButtonBoss/Btn_Boss/Sp_selected")!.SetActiveScale(withList);
        bosses.Find("ButtonBoss/Btn_Team/Sp_selected")!.SetActiveScale(withTeam);
    }

    /// <summary>Shows that panel's tab, and the team's.</summary>
    private void OfferTab(PanelType panel)
    {
        foreach ((string tab, PanelType own) in Tabs)
        {
            Find($"BtnPanel/ButtonGrid/{tab}").SetActive(own == panel || own == PanelType.TeamPanel);
        }

        Find<GridLayout>("BtnPanel/ButtonGrid").Arrange();
    }

    private bool OnTabClick(string name)
    {
        // Set before ShowPanel is reached below, as that may open the quest log at once.
        if (name == "Btn_Task") Store.OpenQuestPanelEQuestType = QuestManager.NoTab;
        if (name == "Btn_Scale") moveUI();
        else if (name == "Btn_Team" && newPanelType == PanelType.TeamPanel) UITeamInfo.ShowTeamMsg();
        else if (Tabs.TryGetValue(name, out PanelType panel)) ShowPanel(panel, isBoss: false);
        else return false;
        return true;
    }

    private void Slide(bool away)
    {
        bInLeft = away;
        // A slide that is still running is stopped first, or it would pull against the new one
        // when the direction changes midway.
        Motions.Kill(Object);
        Motions.Kill(SlideButton);
        Motions.MoveLocal(Object, away ? HiddenAt : ShownAt, SlideSeconds);
        // The tracker goes 380 to the left, from x 40 to -340, while the button inside it goes 136
        // to the right: a net 244 to the left.
        Motions.MoveLocal(SlideButton, _slideButtonAt + (away ? ButtonLag : default), SlideSeconds);
        Find("BtnPanel/Btn_Scale/Frame_Check").LocalEuler = new Vector3(0, 0, away ? 180 : 0);
        SetRightTipsState(!away);
    }
}
