/*
 * Runs the ready check as three states: Asking, Waiting for the others, and Failed. Open starts
 * the clock and shows Asking; each answer then arrives through OnTeamDungeonsConfirm, which reads
 * Teams.sureList and moves to Waiting, to Failed, or closes the window when everyone has answered.
 * Update drives the countdown, answers yes when time runs out and closes the window in the end.
 * The player's answer goes out once per opening, guarded by sendAgain.
 */
using com.proto;

namespace Kel;

/// <summary>
/// The ready check before a team enters a dungeon. The leader is ready at once, and whoever says nothing
/// is when the time is up.
/// </summary>
public sealed class UITeamConfirm : Window
{
    private const int Asking = 0;
    private const int Waiting = 1;
    private const int Failed = 2;
    private const float CellPitch = 130;
    private const float NarrowestPanel = 390;

    private Label lab_time => field ??= Find<Label>("Time");
    private SceneObject obj_ready => field ??= Find("Ready");
    private SceneObject obj_member => field ??= Find("Members");
    private SceneObject obj_fail => field ??= Find("Fail");
    private int curState;
    private long startTime;
    private long allTime;
    private long overTime;

    /// <summary>The one answer to this check has gone out.</summary>
    private bool sendAgain;

    private long _shownSeconds;

    /// <summary>A check ends with the connection on which it began, and the word of that is lost.</summary>
    private uint _connection;

    private static TeamManagerNew Teams => TeamManagerNew.Instance;

    protected override bool HearsWhileOpen => true;

    public override bool Init()
    {
        // Both settings are compared with server time in milliseconds; one that cannot be read
        // becomes 0.
        allTime = PackedText.IntOrZero(GlobalConfigTemplateData.GetStr("Time_TeamReady"));
        overTime = PackedText.IntOrZero(GlobalConfigTemplateData.GetStr("Time_TeamCancel"));
        return base.Init();
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        startTime = GameApp.ServerTime;
        sendAgain = false;
        _connection = NetManager.Instance.reconnectCount;
        Find<Label>("Title").Text = InstanceTemplateData.FindTemplate(Teams.targetId)?.q_name ?? "";
        ShowState(Asking);

        // Answers may have come while the window was loading.
        if (Teams.sureList.ContainsValue(false)) ShowFailPanel();
        else if (Teams.uti is { isLeader: true }) OnReqSureEntreInstanceMessage(sure: true);
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        // Raised on each closing, whatever the outcome, so that listeners can mark those who
        // refused.
        DelegateManager.OnTeamDungeonsFailConfirm?.Invoke();
        base.Close(showLastWindow, hideBySelf);
    }

    public override void Update()
    {
        // With allTime 30,000 and overTime 3,000, an unanswered check sends yes at 30,000 and
        // closes at 33,000 if no result has come. A failed one closes 3,000 after the failure,
        // because ShowFailPanel restarts the clock.
        long left = (curState == Failed ? overTime : allTime) - (GameApp.ServerTime - startTime);

        // Nobody is kept here by a member who never answers.
        if (Teams.uti is null || _connection != NetManager.Instance.reconnectCount
            || left <= (curState == Failed ? 0 : -overTime)) Close();
        else if (left <= 0) OnReqSureEntreInstanceMessage(sure: true);
        else if (left / 1000 != _shownSeconds) ShowSecondsLeft(left / 1000);
    }

    public void OnReqSureEntreInstanceMessage(bool sure)
    {
        // Update calls this on every pass after the time is up, so the flag is what keeps the
        // answer to a single message.
        if (sendAgain || Teams.uti is not { } team) return;

        sendAgain = true;
        obj_ready.SetActive(false);
        new ReqSureEntreInstanceMessage { sure = sure, teamId = team.teamID, teamType = team.type, instanceId = team.target }.Send();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name is "Button_ready" or "Label_refuse") OnReqSureEntreInstanceMessage(sure: name == "Button_ready");
    }

    [Hears(nameof(DelegateManager.OnTeamDungeonsConfirm))]
    private void OnTeamDungeonsConfirm(bool ready)
    {
        // Once failed, the check stays failed: later answers change nothing.
        if (curState == Failed || Teams.GetTeamMember() is not { } members) return;

        // A refusal ends the check at once. Otherwise an entry for every member means departure,
        // and the member panel appears only after the player's own answer is listed.
        if (!ready) ShowFailPanel();
        else if (members.TrueForAll(member => Teams.sureList.ContainsKey(member.id))) SetOff();
        else if (Teams.sureList.ContainsKey(TeamManagerNew.OwnId)) ShowMemberPanel(members);
    }

    /// <summary>The centre must not cover the fight that follows.</summary>
    private void SetOff()
    {
        Close();
        UIManager.Instance.CloseWindow(UI_ID_ENUM.UI_Team_Center_Two);
    }

    private void ShowFailPanel()
    {
        startTime = GameApp.ServerTime;
        ShowState(Failed);
    }

    private void ShowMemberPanel(List<RelationObject> members)
    {
        ShowState(Waiting);
        // ShowState has just reset the width, so this must come after it. Three members need 390,
        // the narrowest width; five need 650, and the grid then starts at x -325.
        Find<Sprite>("Bg").Width = Math.Max(NarrowestPanel, CellPitch * members.Count);
        var cells = Find<GridLayout>("Members/Grid");
        cells.Object.LocalPosition = cells.Object.LocalPosition with { X = -CellPitch * members.Count / 2 };
        cells.ShowRows(members, static (cell, member) =>
        {
            cell.Find<Sprite>("Head/Icon").SpriteName = member.HeadIcon;
            cell.Find<Label>("Name").Text = member.name;
            cell.Find("Mark").SetActive(Teams.sureList.ContainsKey(member.id));
        });
    }

    private void ShowSecondsLeft(long seconds)
    {
        _shownSeconds = seconds;
        lab_time.Text = TeamText.SecondsLeft.With(seconds);
    }

    private void ShowState(int state)
    {
        curState = state;
        // No remaining time gives -1 seconds, so the next countdown step redraws the label even if
        // the figure is unchanged.
        _shownSeconds = -1;
        obj_ready.SetActive(state == Asking);
        obj_member.SetActive(state == Waiting);
        obj_fail.SetActive(state == Failed);
        Find<Sprite>("Bg").Width = NarrowestPanel;
        lab_time.Object.LocalPosition = new Vector3(0, state == Waiting ? 55 : 20, 0);
    }
}
