using System.Collections;
using com.proto;

namespace Kel;

/// <summary>What the answer to a click on an NPC shows.</summary>
public enum NpcPage
{
    Menu = 0,
    OtherMenu = 1,
    Quest = 2,
    Story = 3,
}

public sealed partial class MsgManager
{
    /// <summary>The last that came while the player was in a window.</summary>
    private Action? _waiting;

    private Func<bool> _isBeforeNpc = static () => false;

    /// <summary>What the player has come for appears as soon as he has closed his window.</summary>
    internal bool HasMoreToShow => _waiting is not null;

    /// <summary>The player is still where the last answer came. Whoever gave it stays behind with the map.</summary>
    internal bool IsBeforeNpc => _isBeforeNpc();

    /// <summary>Plays the stored lines, unless a guide of the current quest comes first.</summary>
    public static void StartStoryTalk()
    {
        if (Quests.CurQuest is { } quest
            && NoviceGuideManager.Instance.TriggerNoviceGuide((int)GuideTriggerType.AcceptTask, quest.modelID))
            return;

        DelegateManager.OnQuestTalk?.Invoke(false);
    }

    [MessageHandler]
    public void MapObjectMenuMessage(ResMapObjectMenuMessage message)
    {
        Player.MainPlayer.AiTaskContainer.AwaitsAnswer = false;
        ShowOnTheSpot(() => ShowMenu(message));
    }

    /// <summary>Shows what the player has come for, once he neither writes nor is in a window. It stays behind with the map.</summary>
    internal void ShowOnTheSpot(Action show)
    {
        _isBeforeNpc = SceneManager.Instance.WhileHere();
        bool isAwaited = _waiting is not null;
        _waiting = show;
        if (!isAwaited) UIManager.Instance.StartRoutine(ShowAfterWindows());
    }

    private IEnumerator ShowAfterWindows()
    {
        while (_waiting is not null && UIManager.Instance.KeepsTalksWaiting) yield return null;

        Action? show = _waiting;
        _waiting = null;
        if (IsBeforeNpc) show?.Invoke();
    }

    [Clears]
    private void ForgetMenus()
    {
        _waiting = null;
        NoviceGuideManager.Instance.mapObjectMenuMsg = null;
    }

    private static void ShowMenu(ResMapObjectMenuMessage message)
    {
        Quests.SelectObjectMenuMessage = message;
        Quests.dialogueModel = message.dialogueModels;
        Log.Error($"当前任务面板类型：{message.uiType}");
        if (NoviceGuideManager.Instance.IsOnGuiding) NoviceGuideManager.Instance.mapObjectMenuMsg = message;
        else if ((NpcPage)message.uiType is NpcPage.Menu or NpcPage.OtherMenu or NpcPage.Quest)
            OpenWindowOf(message.mapObjectID);
        else if ((NpcPage)message.uiType == NpcPage.Story) StartStoryTalk();
    }

    [MessageHandler]
    public void ResInterfaceDialogueMessage(ResInterfaceDialogueMessage message) =>
        UIManager.Instance.OpenTriggerCaseUI(message.interfaceDialogue);

    private static void OpenWindowOf(long npcId)
    {
        int own = Registry.FindMapObject<NPC>(npcId)?.MonsterBase?.q_uiType ?? 0;
        OpenNpcWindow(own != 0 ? (UI_ID_ENUM)own : UI_ID_ENUM.UINPCTalk);
    }

    internal static void OpenNpcWindow(UI_ID_ENUM window)
    {
        if (window == UI_ID_ENUM.UI_Escort && Registry.EscortsLeft < 1)
            UINormalTips.ShowNormalTip((int)QuestText.NoEscortsLeft);
        else if (window == UI_ID_ENUM.UI_Escort && Player.MainPlayer.Attribute.husongtask != 0)
        {
            UINormalTips.ShowNormalTip((int)QuestText.StillEscorting);
        }
        else UIManager.Instance.OpenWindow(window);
    }
}
