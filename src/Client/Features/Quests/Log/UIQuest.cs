/*
 * Shows the player's quests in a window whose headers are built once, in Init, from a setting.
 * UpdateUI then refills them from QuestManager's list, picks the quest to show and hands it to the
 * detail pane. Clicks arrive in _OnClick, which unfolds a header, chooses a row, or passes a
 * button on to Act. Act works on SelecQuestID, so a row must have been chosen before a button has
 * anything to act on. Init has to run before UpdateUI, which only fills headers that exist.
 */
namespace Kel;

/// <summary>The quest log: the quests under a header for each kind, and the chosen one in full.</summary>
[Undrawn("Btn_Back")]
public sealed class UIQuest : WindowSingleton<UIQuest>
{
    /// <summary>
    /// Keeps the order of the setting, which also decides which row is the first in Rows and so the
    /// last resort of UpdateUI.
    /// </summary>
    private readonly OrderedDictionary<TaskType, ItemQuesBt> itemDic = [];
    private UIQuestDetail Detail => field ??= Find<UIQuestDetail>("QuestDetail");
    private TableLayout Headers => field ??= Find<TableLayout>("QuestList/Panel_Task/Table");

    /// <summary>The quest whose row the player has clicked; it stays chosen through a refresh.</summary>
    private int? _clickedQuest;

    /// <summary>
    /// The quest in the detail pane, whether clicked or chosen by UpdateUI; _clickedQuest holds
    /// clicks alone.
    /// </summary>
    public int SelecQuestID { get; private set; }

    private static QuestManager Store => QuestManager.Instance;

    private IEnumerable<ItemQuestList> Rows => itemDic.Values.SelectMany(header => header.Rows);

    public override bool Init()
    {
        SceneObject template = Headers.Object.Children[0];
        // An entry that is no number is logged and skipped without using up an index: "1_x_3"
        // gives two headers, QuestTypeBt_0 for kind 1 and QuestTypeBt_1 for kind 3.
        foreach (string entry in GlobalConfigTemplateData.GetStr("renwuzhujiemian").Split('_'))
        {
            if (!int.TryParse(entry, out int kind))
            {
                Log.Error("数据错误");
                continue;
            }

            SceneObject header = Helper.Instance.Instatiate(Headers.Object, template, itemDic.Count);
            header.Name = $"QuestTypeBt_{itemDic.Count}";
            itemDic[(TaskType)kind] = header.Get<ItemQuesBt>()!;
        }

        return base.Init();
    }

    /// <summary>
    /// Draws what is already held without waiting for the server; TaskCanAcceptListMessage calls
    /// UpdateUI again while the window is active. The old click is forgotten before drawing, so
    /// that it can't outrank the kind asked for.
    /// </summary>
    public override void Open(params object?[] args)
    {
        MsgManager.Instance.SendQuestNotGet(QuestAskType.QUEST_LIST);
        _clickedQuest = null;
        base.Open(args);
        UpdateUI();
    }

    public void UpdateUI()
    {
        foreach ((TaskType kind, ItemQuesBt header) in itemDic)
        {
            header.UpdatePanel(kind, Store.AllQuestList.FindAll(quest => quest.Kind == kind));
        }

        ItemQuestList? asked = itemDic.GetValueOrDefault((TaskType)Store.OpenQuestPanelEQuestType)?.Rows.FirstOrDefault();
        // Without a click the id is null and matches no row. A clicked quest that has moved on to
        // another modelID isn't matched either, and the choice falls to the kind asked for, then
        // to the first row.
        ItemQuestList? clicked = Rows.FirstOrDefault(row => row.quest!.modelID == _clickedQuest);
        ItemQuestList? chosen = clicked ?? asked ?? Rows.FirstOrDefault();
        Detail.SetActiveScale(chosen is not null);
        Find("Empty").SetActive(chosen is null);
        // Null folds no header out: it is passed when there is nothing to show or when the
        // player's own click still holds.
        Toggle(chosen is null || chosen == clicked ? null : itemDic[chosen.quest!.Kind]);
        if (chosen is not null) SetCheckTf(chosen);
        Find<ScrollArea>("QuestList/Panel_Task").ResetToStart();
    }

    /// <summary>Draws that quest anew, and leaves the list where it is.</summary>
    public void Follow(Quest quest)
    {
        // Compares the object itself, not its id, so a quest that was updated in place is found
        // even after its modelID has changed. A quest without a row is ignored.
        if (Rows.FirstOrDefault(row => row.quest == quest) is not { } shown) return;

        shown.SetData(quest);
        if (quest.modelID == SelecQuestID) Detail.InitCurData(quest);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (obj?.Get<ItemQuesBt>() is { } header)
        {
            Toggle(header);
        }
        else if (obj?.Get<ItemQuestList>() is { quest: { } clicked } row)
        {
            // Set only here, so a row that UpdateUI picked by itself doesn't count as the player's
            // choice at the next refresh.
            _clickedQuest = clicked.modelID;
            SetCheckTf(row);
        }
        else if (name is "gotoBtn" or "flyBtn" or "giveupTaskBtn")
        {
            Act(name);
        }
        else if (name is "Btn_Close" or "Btn_Back")
        {
            Close();
            if (name == "Btn_Back") WindowMain.Instance?.SetSubPanelActive(true, MainSubPanel.UIFountionBtnList);
        }
    }

    private void Toggle(ItemQuesBt? chosen)
    {
        foreach (ItemQuesBt header in itemDic.Values)
        {
            if (header == chosen) header.SetClick();
            else header.ResSetClick();
        }

        Headers.Arrange();
    }

    private void SetCheckTf(ItemQuestList chosen)
    {
        SelecQuestID = chosen.quest!.modelID;
        Detail.InitCurData(chosen.quest);
        foreach (ItemQuestList row in Rows) row.SetColor(dim: row != chosen);
    }

    private void Act(string button)
    {
        // Looked up afresh, because the quest may have left the store since its row was drawn. The
        // last branch can only be giveupTaskBtn, as _OnClick lets just three names through.
        if (Store.GetQuestByModelID(SelecQuestID) is not { } quest) Log.Error($"找不到任务ID{SelecQuestID}");
        else if (button == "gotoBtn") Go(quest);
        else if (button == "flyBtn") Fly(quest);
        else AskToGiveUp(quest.modelID, quest.name);
    }

    private void Go(Quest quest)
    {
        UIManager.Instance.SetSelectObject(null);

        // A lesson is handed in on the spot, and the next may follow.
        if (quest is not { Kind: TaskType.TEACHING, isComplete: true }) UIManager.Instance.ClearTheWay();
        Store.Pursue(quest);
    }

    private void Fly(Quest quest)
    {
        Player player = Player.MainPlayer;
        UIManager.Instance.ClearTheWay();
        player.Idle();
        // Only a target on another map or beyond SELECTDIS is worth a transfer; nearer ones are
        // reached by automatic questing. Both ways make the quest the current one.
        bool isFar = quest.targetMapID != player.MapModelID
            || quest.destination.DistanceXZ(player.Position) > UIManager.SELECTDIS;
        if (isFar) MsgManager.Instance.SendTransmitMessage(quest);
        else Store.SetCurQestAndAutoAI(quest);
    }

    /// <summary>
    /// Takes the id and name instead of the quest, whose fields may be overwritten by an update
    /// before the player confirms.
    /// </summary>
    private void AskToGiveUp(int id, string name) =>
        WindowMessageTips.Confirm(QuestText.GiveUpQuestion.Format(name), () =>
        {
            new com.proto.ReqTaskGiveUpMessage { taskModelID = id }.Send();
            Close();
        });
}
