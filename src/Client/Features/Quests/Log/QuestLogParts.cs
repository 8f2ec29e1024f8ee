/*
 * Builds the quest log from three parts: a folding header for each kind of quest, the rows under
 * it, and the detail side. UpdatePanel fills a header's list and collects the row components in
 * Rows, each bound to its quest by SetData. InitCurData draws one quest on the detail side and
 * keeps its id in QuestID.
 */
namespace Kel;

/// <summary>The header of one kind of quest, with its rows.</summary>
public sealed class ItemQuesBt : Component
{
    public List<ItemQuestList> Rows { get; } = [];

    /// <summary>
    /// Setting it redraws at once, even when the value is unchanged: the list and highlight follow
    /// the value, and the arrow stands at 0 degrees open and 180 folded.
    /// </summary>
    public bool bOpen
    {
        get;
        set
        {
            field = value;
            Find("Sprite_list").SetActiveScale(value);
            Find("select").SetActive(value);
            Find("Sprite_check").LocalEuler = new Vector3(0, 0, value ? 0 : 180);
        }
    }

    public void SetClick() => bOpen = !bOpen;

    public void ResSetClick() => bOpen = false;

    /// <summary>Fills the rows, and folds them away.</summary>
    public void UpdatePanel(TaskType kind, List<Quest>? quests)
    {
        // Null is logged and leaves the old rows standing, while an empty list clears Rows and
        // shows a count of 0.
        if (quests is null)
        {
            Log.Error("界面没有初始化||数据错误");
            return;
        }

        QuestManager store = QuestManager.Instance;
        Find<Label>("Label_type").Text = (kind == TaskType.ESCORT ? QuestText.EscortName.Format() : "") + store.GetQuestTypeName(kind);
        Find<Label>("Count").Text = $"{quests.Count}";
        // Cleared before refilling because the callback below only appends; otherwise rows of the
        // last fill would remain in the list.
        Rows.Clear();
        Find<GridLayout>("Sprite_list").ShowRows(quests, (cell, quest) =>
        {
            Rows.Add(cell.Get<ItemQuestList>()!);
            Rows[^1].SetData(quest);
        });
        // Folds last, through the setter, so the freshly filled list is hidden whatever state the
        // header was in.
        ResSetClick();
    }
}

/// <summary>One quest in the log's list.</summary>
public sealed partial class ItemQuestList : Component
{
    private static readonly Color Dim = new(0.35f, 0.3f, 0.24f, 1);

    public Quest? quest;

    public void SetData(Quest shown)
    {
        quest = shown;
        Object.Name = $"QuestItem_{shown.modelID}";
        // Undoes Hide, which scales the row away, in case this object is used again.
        Object.SetActiveScale(true);
        (string badge, QuestText state) = shown.mQuestState switch
        {
            EQuestState.None => ("Icon_jiaobiao_r", QuestText.NotTaken),
            EQuestState.Over => ("Icon_jiaobiao_g", QuestText.Done),
            EQuestState.Failed => ("Icon_jiaobiao_r", QuestText.Failed),
            _ => ("Icon_jiaobiao_o", QuestText.Running),
        };
        Find<Label>("Label_type").Text = shown.name;
        Find<Label>("TypeLabel").Text = state.Format();
        Find<Sprite>("TypeSprte").SpriteName = badge;
    }

    /// <summary>
    /// A row that is not dim gets white text and loses nothing else; a dim one also hides its check
    /// sprite.
    /// </summary>
    public void SetColor(bool dim)
    {
        Find<Label>("Label_type").Color = dim ? Dim : Color.White;
        Find("Sprite_check").SetActive(!dim);
    }
}

/// <summary>The log's right side. Its buttons report to the window.</summary>
public sealed partial class UIQuestDetail : Component
{
    public int QuestID { get; private set; }

    public void InitCurData(Quest quest)
    {
        QuestID = quest.modelID;
        Find("giveupTaskBtn").SetActive(quest.canGiveup);
        // Flying needs a target map, and is not offered for encounters and escorts even when they
        // have one.
        Find("flyBtn").SetActive(quest is { Kind: not (TaskType.ENCOUNTER or TaskType.ESCORT), targetMapID: not 0 });
        Find("gotoBtn").Offer(() => QuestManager.WayTo(quest));
        Find("flyBtn").Offer(static () => TeleportShoe.Carrying);
        Find<Label>("detail_title/Label_task_name").Text = quest.name;
        Find<Label>("task_detail/Label_desc_content").Text = quest.isComplete ? quest.briefFinish : quest.briefAccept;
        // The level line appears only when CanContinue is true, and taskTemplate must then be set,
        // as it is read without a null check.
        string level = quest.CanContinue ? $"{QuestText.NeedsLevel.Format(quest.taskTemplate!.limitLevel)}\n" : "";
        Find<Label>("task_detail/Label_task_goal").Text =
            $"[4d3926]{level}" + QuestManager.Instance.ObjectiveText(quest.targetBrief, quest.Conditions, usebtn: true, "[009944]");
        Helper.Instance.ShowCostGoodsUI(Find("task_reward/panel/Grid"), quest.m_pQuestPay.mGoods);
    }
}
