/*
 * Lists the escort kinds as rows with model, rewards and cost, and starts the one that is clicked.
 * Draw stores the escort's id as the row's index, and ToEscort reads it back to find the template.
 * A click outside the double-reward hours asks for confirmation first; then PaidStep handles the
 * cost, and ReceiveEscortTask sends the request and closes the window. The static helpers also
 * serve the window at an escort's end.
 */
using com.proto;

namespace Kel;

/// <summary>The kinds of escort, with what each costs and brings.</summary>
public sealed class UIEscort : Window
{
    internal const string DataFault = "护送任务数据异常！:";

    private GridLayout m_grid => field ??= Find<GridLayout>("content/Panel/Grid");

    internal static bool IsDoubleTime => Helper.IsMeetLimitTimeNow(EscortTemplateData.GetActiveTime(), out _);

    /// <summary>A reward's quality is the power of the level by which it grows, in hundredths.</summary>
    public static List<PayGood> RewardsOf(EscortTemplate escort, int level, bool isDoubled)
    {
        List<PayGood> rewards = PayGood.GetPayGoodNew(escort.q_reword, ';', ',');
        foreach (PayGood reward in rewards)
        {
            // The fraction is cut before doubling. For 10 at quality 50 and level 10, the power is
            // about 3.16, giving 31 and doubled 62, not 63. Quality 0 leaves the number as it is.
            reward.nNumber = (int)(reward.nNumber * Math.Pow(level, reward.quality / 100.0)) * (isDoubled ? 2 : 1);
        }

        return rewards;
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        SetUIData();
    }

    public void SetUIData()
    {
        m_grid.ShowRows(EscortTemplateData.Rows, Draw);
        Find<Label>("tips").Text =
            QuestText.EscortHours.Format(EscortTemplateData.GetDoubleTime(), GameObjectManager.Instance.EscortsLeft);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Btn_close") Close();
        else if (name == "Btn_escort" && IsDoubleTime) ToEscort(obj);
        else if (name == "Btn_escort") WindowMessageTips.Confirm((int)QuestText.EscortOffHours, () => ToEscort(obj));
    }

    public void ToEscort(SceneObject? clicked)
    {
        // A click that belongs to no row looks up id 0, and nothing happens unless a template is
        // found.
        if (EscortTemplateData.FindTemplate(clicked.Row()?.Index ?? 0) is not { } escort) return;

        Faults.Guard(DataFault, () => PaidStep.Take(this, escort.q_cost, () => ReceiveEscortTask(escort)));
    }

    public void ReceiveEscortTask(EscortTemplate escort)
    {
        new ReqHuSongAcceptMessage { taskId = escort.q_deliverquest, npcId = NpcId(escort.q_questnpc) }.Send();
        Close();
    }

    /// <summary>
    /// Finds the NPC among the present map objects by its scene id; 0 when it is not there.
    /// </summary>
    internal static long NpcId(int sceneId) =>
        GameObjectManager.Instance.GetMapObject<NPC>(npc => npc.Attribute.sceneID == sceneId)?.ID ?? 0;

    internal static void ShowRewards(SceneObject grid, EscortTemplate? escort) =>
        Helper.Instance.ShowCostGoodsUI(grid, escort is null ? [] : RewardsOf(escort, Player.MainPlayer.Level, IsDoubleTime));

    private static void Draw(UICommonItem row, EscortTemplate escort)
    {
        row.Object.Name = $"beautyItem_{escort.q_id}";
        // ToEscort depends on this being the escort's id and not the row's position.
        row.SetIndex(escort.q_id);
        row.Find<Picture>("frame/iconTx").PictureName = escort.q_icon;
        row.Find<Label>("Name").Text = LanguageTemplateData.GetString(escort.q_name);
        if (ModelTemplateData.GetModelName(escort.q_Model) is { } model)
        {
            row.Find<ModelView>("frame/Clip/Model").Show(model, EModelUIType.EMUIT_Task);
        }

        ShowRewards(row.Find("dragZone/Scroll View/Grid"), escort);

        Amount[] cost = Amount.Of(escort.q_cost);
        row.Find<CostRow>("Cost").Show(Prices.InFull, cost);
        row.Find("Free").SetActive(cost.Length == 0);
    }
}
