using System.Collections;
using com.proto;

namespace Kel;

// Functions unlock: triggered, announced half a second later, then listed and reported to the server.
public sealed partial class DataManager
{
    private const float AnnouncementDelay = 0.5f;
    private const float GreetingDelay = 0.5f;
    private const int FunctionReport = 3;
    private const int SkillShowType = 2;
    private const int FirstGameFunction = 200;
    private const int FirstArtifactFunction = 301;
    private const int LastArtifactFunction = 303;
    private const int ActivateArtifact = 1;
    private const int QuestMenuChoice = 1;
    private const int NoServer = -1;
    private const string TopRightButtons = "ActiveBtnPanel/";

    /// <summary>The preview of the next function has shown its highlight.</summary>
    public bool bClickedEffect;

    public readonly Dictionary<int, int> OrderIsState = [];
    public string OrderStr = "";
    public int serverOrder;

    // A function is listed only when its announcement ends, and a map change meanwhile triggers it again.
    private readonly HashSet<int> _triggered = [];

    private NewFunType curtype;
    private int curvalue;

    /// <summary>Some function is about to be announced, or is being so.</summary>
    public bool IsUnlocking => _triggered.Count > 0;

    private static PlayerAttribute? Role => GameApp.Account.SelectPlayer;

    /// <summary>A function that the table doesn't list is never locked.</summary>
    /// <param name="haveTip">Tells the player what unlocks it.</param>
    public bool _FunctionCanUse(int funtionID, bool haveTip)
    {
        if (IsUnlocked(funtionID) || FunctionLimitTemplateData.FindTemplate(funtionID) is not { } function) return true;

        if (haveTip) UINormalTips.ShowNormalTip(function.TipID);
        return false;
    }

    public bool FunctionCanUse(int funtionID) => _FunctionCanUse(funtionID, haveTip: false);

    /// <summary>Something has happened that may unlock functions.</summary>
    /// <param name="value">The level, or the id of the quest, realm or monster.</param>
    public void CheckFunction(NewFunType type, int value)
    {
        try
        {
            UIManager.Instance.SetFunctionBtnEnable();
            curtype = type;
            curvalue = value;
            if (type > 0 && value > 0 && Role is not null) WaitForEnableShowFunction();
        }
        catch (Exception error)
        {
            Faults.Report($"功能解锁异常类型：{type}", error);
        }
    }

    /// <summary>Starts what the last check has triggered.</summary>
    public void WaitForEnableShowFunction()
    {
        foreach (FunctionLimitTemplate function in FunctionLimitTemplateData.Rows)
        {
            if (IsUnlocked(function.functionID) || _triggered.Contains(function.functionID)) continue;

            if (TakeTrigger(function)) StartRoutine(DalayToFly(function));
            if (LeadsSomewhereNow(function)) UIManager.Instance.CommonGotoConfig(function.UIPath);
        }
    }

    public IEnumerator DalayToFly(FunctionLimitTemplate func)
    {
        _triggered.Add(func.functionID);
        yield return Yielders.WaitForSeconds(AnnouncementDelay);
        ShowNewFunByType(func.functionID);
    }

    /// <summary>
    /// Announces a function, which unlocks when that ends; one that has nothing to show unlocks at once.
    /// </summary>
    public void ShowNewFunByType(int id)
    {
        if (SceneManager.Instance.IsLoginScene)
        {
            _triggered.Remove(id);
            UIManager.Instance.CloseWindow(UI_ID_ENUM.UINewFunction);
            return;
        }

        if (FunctionLimitTemplateData.GetTemplate(id) is not { } function || IsUnlocked(id))
        {
            _triggered.Remove(id);
            return;
        }

        if (function.ShowType is >= 1 and <= 4 && Announce(id)) return;

        SendFunctionValues(id);
        CheckOrder(function);
    }

    /// <summary>Unlocks a function, reports that, and starts what follows from it.</summary>
    public void SendFunctionValues(int funtionID)
    {
        _triggered.Remove(funtionID);
        if (Role is not { } role || IsUnlocked(funtionID)) return;

        role.functionValue.Add(funtionID);
        ReportFunctions(role);
        if (funtionID == FirstGameFunction) Greet();
        StartGuide(funtionID);
        UIManager.Instance.SetCurFunctionBtnEnable(funtionID);

        int artifactType = funtionID - FirstArtifactFunction + 1;
        if (funtionID is >= FirstArtifactFunction and <= LastArtifactFunction
            && GetArtifactData(artifactType) is { } artifact)
        {
            MsgManager.Instance.ReqArtifactOperMessage(ActivateArtifact, artifact.q_id, costId: 0, artifactType);
        }

        FunctionLimitTemplate? function = FunctionLimitTemplateData.FindTemplate(funtionID);
        if (function is { taskID: not 0 })
        {
            MsgManager.Instance.SendReqMenuChoice(
                new MenuChoice { type = QuestMenuChoice, modelID = function.taskID }, NoServer);
        }

        if (function is { ShowType: SkillShowType }) WindowMain.Instance?.uiBottomRight?.ResOnPlayerLevelUp(true);
        DelegateManager.UpdateRedPointUI?.Invoke();
        UIIntensify.FollowRedPoints();
    }

    /// <summary>Guides that speak of an item come on the next map after the player has got it.</summary>
    public void StartGuidesOfItems() => NoviceGuideTemplateData.Visit(guide =>
    {
        if (guide.NeedGoods != 0 && IsUnlocked(guide.TriggerData)) StartGuide(guide.TriggerData);
    });

    /// <summary>Moves the preview of the next function on, if this one has a place in its order.</summary>
    public void CheckOrder(FunctionLimitTemplate functionTemp)
    {
        if (functionTemp.Order <= 0) return;

        bClickedEffect = false;
        SetFunctionOrder(functionTemp.Order);
        DelegateManager.UpdateFunciotnNotice?.Invoke(functionTemp.Order);
    }

    public void SetFunctionOrder(int orderid) => Faults.Guard("数据异常！", () =>
    {
        if (Role is not { } role) return;

        role.functionId = orderid;
        ReportFunctions(role);
    });

    /// <summary>The first artifact of that type.</summary>
    public ArtifactTemplate? GetArtifactData(int type) =>
        ArtifactTemplateData.artifactDic.GetValueOrDefault(EArtifactUIType.EAUT_Artifact)?.GetValueOrDefault(type)?.Values.FirstOrDefault();

    // The greeting is the town's, and the notice of the next function begins with it.
    private void Greet()
    {
        DelegateManager.UpdateFunciotnNotice?.Invoke(Role?.functionId ?? 0);
        StartRoutine(WhenInTown());

        static IEnumerator WhenInTown()
        {
            // The town is seen for a moment, but nothing is offered there before the greeting.
            while (SceneManager.Instance is { msgScene.instanceID: > 0 } or { IsLoadingScene: true }) yield return null;
            yield return Yielders.WaitForSeconds(GreetingDelay);
            UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_FirstGame);
        }
    }

    private static bool LacksItemOf(int guide) =>
        NoviceGuideTemplateData.GetTemplate(guide) is { NeedGoods: not 0 and int goods }
            && Player.MainPlayer.GetGoodsNum(goods) == 0;

    private static bool KnowsAlready(int guide) =>
        NoviceGuideTemplateData.GetTemplate(guide) is { TaughtByQuest: not 0 and int lesson }
            && QuestManager.Instance.AllQuestList.Exists(quest => quest.modelID == lesson && quest.isComplete);

    private static bool IsUnlocked(int id) => Role?.functionValue.Contains(id) ?? false;

    private static void ReportFunctions(PlayerAttribute role)
    {
        var report = new AttributeChanged { type = FunctionReport, changevalue = role.functionId };
        report.functionValue.AddRange(role.functionValue);
        MsgManager.Instance.SendPersonAttributeChangeMessage(report);
    }

    // False when the window can't be had, which must not keep the function locked.
    private static bool Announce(int id)
    {
        Queue<int> waiting = Global.Instance.UpdateNewFunctionID;
        if (!waiting.Contains(id)) waiting.Enqueue(id);
        if (UIManager.Instance.isActiveWindow(UI_ID_ENUM.UINewFunction)
            || UIManager.Instance.OpenWindow(UI_ID_ENUM.UINewFunction))
            return true;

        waiting.Clear();
        return false;
    }

    private void StartGuide(int function)
    {
        const int Trigger = (int)GuideTriggerType.Level;
        int guide = NoviceGuideTemplateData.GetNoviceGuideGroupId(Trigger, function);
        if (!IsNew() || LacksItemOf(guide)) return;

        FunctionLimitTemplate? row = FunctionLimitTemplateData.FindTemplate(function);
        bool isByLevel = row?.Type == (int)NewFunType.LEVEL;
        StartRoutine(WhenFree(Role));

        bool IsNew() => NoviceGuideManager.Instance.WhetherToTriggerNoviceGuide(Trigger, function);

        // The guide begins on the main screen, and holds the player still. A level may come anywhere,
        // also in a dungeon, in a fight or on the way to the next enemy.
        bool MustWait() => NoviceGuideManager.Instance.IsOnGuiding
            || UIManager.Instance is { IsMainScreenPartlyCovered: true } or { IsLoadingWindows: true }
            || (isByLevel && (SceneManager.Instance.IsInInstance
                || Player.MainPlayer is { IsAlive: false } or { FightStatus: PersonBaseStatus.Fight }
                || IsAfterAnEnemy()));

        // Whoever has stopped may leave one chosen for as long as he stands there.
        static bool IsAfterAnEnemy() => UIManager.Instance.SelectObject is AnimalObject { IsAlive: true } chosen
            && Player.MainPlayer is var player
            && player.IsEnemy(chosen)
            && (player.IsOnHook || !player.IsInBehaviourType(BehaviourType.Idle));

        IEnumerator WhenFree(PlayerAttribute? role)
        {
            while (Role == role && MustWait()) yield return null;
            if (Role != role || !IsNew() || KnowsAlready(guide)) yield break;

            WindowMain.Instance?.HideFountionUI();
            if (row?.BtnName.StartsWith(TopRightButtons, StringComparison.Ordinal) == true
                && !UIManager.Instance.IsShowTopRight)
            {
                WindowMain.Instance?.OnShowRightBtnClick();
            }

            UIManager.Instance.CloseWindow(UI_ID_ENUM.UIPkChange, showLastWindow: true, hideBySelf: false);
            NoviceGuideManager.Instance.TriggerNoviceGuide(Trigger, function);
        }
    }

    // The value is compared whatever its kind, so rows with a link keep their levels, realms and quests apart.
    private bool LeadsSomewhereNow(FunctionLimitTemplate function) =>
        (curvalue == function.RealmLv || curvalue == function.NeedQuestID || curvalue == function.UseLevel)
        && PackedText.IntOrZero(function.UIPath.Split('|')[0]) >= 1;

    private bool TakeTrigger(FunctionLimitTemplate function)
    {
        if (function.Type != (int)curtype) return false;

        switch (curtype)
        {
            case NewFunType.LEVEL:
                return curvalue >= function.UseLevel;
            case NewFunType.ANDQUESTMAIN or NewFunType.FINISHQUESTMAIN or NewFunType.ANDQUEST or NewFunType.FINISHQUEST
                or NewFunType.KillMonster:
                return curvalue != 0 && curvalue == function.NeedQuestID;
            case NewFunType.REALM when curvalue == function.RealmLv && HolyManager.Instance.bRealmLevelUp:
                HolyManager.Instance.bRealmLevelUp = false;
                return true;
            default:
                return false;
        }
    }

    [Clears]
    private void ClearFunctions()
    {
        Log.Error("----------------------------------清除已开启功能数据---------------------------------");
        StopAllRoutines();
        _triggered.Clear();
        OrderIsState.Clear();
        Global.Instance.UpdateNewFunctionID.Clear();
        UIManager.Instance.CloseWindow(UI_ID_ENUM.UINewFunction);
        WindowMain.Instance?.HideFountionUI();
        Role?.functionValue.Clear();
        Role?.functionId = 0;
        OrderStr = "";
        serverOrder = 0;
        curvalue = 0;
        curtype = 0;
        bClickedEffect = false;
    }
}
