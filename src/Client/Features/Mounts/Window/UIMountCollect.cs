/*
 * Lists the collectable mounts and shows the chosen one with its model, attributes, power and the
 * condition that wins it. SetData loads the rows, FillCell paints each cell and records it by
 * mount id, and SetMountInfo fills the detail side for CurrentSelectedMountId. Clicks either
 * change that selection or send a request to the server; ShowStock then repaints cells and details
 * from the data held in Mounts. Once a second Update walks the recorded cells and counts down the
 * mounts held for a limited time, dropping those that have run out.
 */
using com.proto;

namespace Kel;

/// <summary>The page of the mounts that are collected: the list, and the chosen one with how it is won.</summary>
public sealed class UIMountCollect : MountPage
{
    // The kinds of condition; a number below the first is a stage of the advanced mount.
    private const int FirstNonStage = 9, ByItem = 10, ByTask = 20;
    private const int CellEffect = 3003, PageEffect = 2084;
    private const float CountdownSeconds = 1;
    private const float PriceAside = 76, TimeAside = 36;
    private static readonly Vector3 CellDotPlace = new(108, 32, 0);
    private static readonly Vector3 ButtonDotPlace = new(66, 18, 0);
    private static readonly Vector3 PageEffectPlace = new(0, 40, 0);
    private static readonly Color TimedColor = Color.FromBytes(40, 96, 176);

    /// <summary>
    /// Cells by mount id, written by FillCell. SetMountInfo uses it to move the selection mark and
    /// Update to reach the cells that count down.
    /// </summary>
    private readonly Dictionary<int, UICommonItem> allMountItemDic = [];
    private OrderedDictionary<int, MountTemplate> allMountData = [];
    private int CurrentSelectedMountId;

    /// <summary>The mount that has been asked for, and whose coming is still to be celebrated.</summary>
    private int CurrentActiveMountId;

    /// <summary>
    /// Seconds gathered since the last countdown tick.
    /// </summary>
    private float refrshTime;

    /// <summary>
    /// The stage of the current advanced mount, or 0 while the server has sent no record of it, so
    /// that only a condition of stage 0 or less is met then.
    /// </summary>
    private static int Stage => Mounts.ServerMountInfo.GetValueOrDefault(Me.AdvanceMountId)?.stage ?? 0;

    /// <summary>
    /// The sign of the condition is its colour: green when met, red when not. A condition that is
    /// neither a stage, a readable price nor a task gives an empty text.
    /// </summary>
    public static string GetActiveConditionString(MountTemplate row)
    {
        int kind = KindOf(row);
        // The kind is itself the stage to reach: with kind 4 and the advanced mount at stage 5,
        // the 4 is written in green.
        if (kind < FirstNonStage) return MountTexts.WayByStage.Format(Tinted(kind, Stage >= kind));

        // The count stays green for a mount owned for good, even if the bag no longer holds that
        // many of the item.
        if (PriceOf(row) is var (item, count))
            return MountTexts.WayByItem.Format(
                Tinted(count, Me.GetGoodsNum(item) >= count || Mounts.MountGetStateById(row.q_ID) == MountGetState.HaveGet),
                Tinted(GoodsTemplateData.GetTemplate(item)?.DisplayName, true));
        if (kind != ByTask) return "";

        MonuntOtherInfo? task = Mounts.ServerOtherInfoDic.GetValueOrDefault(row.q_ID);
        // A task without a record, or in another state than these two, adds no word about its
        // state.
        string state = task?.state switch
        {
            1 => Tinted(MountTexts.TaskDone.Format(), true),
            0 => Tinted(MountTexts.TaskRuns.Format(), false),
            _ => "",
        };
        return MountTexts.WayByTask.Format(task is null ? "" : Tinted(task.msg, true), state);

        static string Tinted(object? text, bool isGood) => $"[{(isGood ? "00FF4BFF" : "FF0000FF")}]{text}[-]";
    }

    public override void SetData()
    {
        allMountData = Mounts.GetCollectMountData();
        // Another place can ask for a mount to be shown first. The request is used once and set
        // back to 0, so that later calls keep the player's own choice.
        if (Mounts.CurrentSelectMountID != 0)
        {
            CurrentSelectedMountId = Mounts.CurrentSelectMountID;
            Mounts.CurrentSelectMountID = 0;
        }

        allMountItemDic.Clear();
        Find<GridLayout>("MountList/Grid").ShowRows(allMountData.Values, FillCell);
        Find<ScrollArea>("MountList").ResetToStart();
        // The earlier choice is kept if it is still listed, otherwise the first mount is taken. An
        // empty list gives 0, which SetMountInfo ignores because no row has been loaded for it.
        SetMountInfo(allMountData.ContainsKey(CurrentSelectedMountId) ? CurrentSelectedMountId : allMountData.Keys.FirstOrDefault());
    }

    public void SetMountInfo(int id)
    {
        // An id outside the loaded list changes nothing, so the selection and the details stay as
        // they were.
        if (!allMountData.TryGetValue(id, out MountTemplate? row)) return;

        CurrentSelectedMountId = id;
        Write("MountInfo/Lb_name", row.MountName);
        Write("MountInfo/Lb_getWay/Lb_value", GetActiveConditionString(row));
        Write("MountInfo/Lb_explain/Lb_value", row.MountDesc);
        Find<ModelView>("MountInfo/ModelRoot").Show(row.q_model, EModelUIType.EMUIT_Mount_Collet);

        List<AddonInfo> addons = DataManager.Instance.GetAddonInfoList(row.q_shuxing);
        MountGetState state = Mounts.MountGetStateById(id);
        bool isOwned = state != MountGetState.NoGet;
        // An owned mount passes its attributes as present ones, any other as coming ones. One of
        // now and next is therefore there for each line, and the third column stays empty.
        Find<GridLayout>("AdditiveAttribute/Grid").ShowUpgrade(
            isOwned ? addons : [],
            isOwned ? [] : addons,
            static (name, now, next) => (Named(name), Valued(Helper.Back_Addinfor((now ?? next)!)), ""));
        // The server's figure wins where there is a record; without one the power is summed from
        // the attributes as they count for the player's job.
        int power =
            Mounts.ServerMountInfo.GetValueOrDefault(id)?.fight
                ?? addons.Sum(addon => (int)AddonInfo.GetAddonAtckValue(addon, Me.Job));
        Write("MountInfo/Lb_power/fight/fightValue", $"{power}");

        Find("MountInfo/SelectBox").SetActive(isOwned);
        SetDefaultUseMount(Me.DefaultMountId);
        ShowActivation(row, state);
        foreach ((int mount, UICommonItem cell) in allMountItemDic) cell.Find("Selected").SetActive(mount == id);
    }

    public void SetDefaultUseMount(int mountId)
    {
        // Readiness compares with the live default mount, while the text below follows the
        // argument. This lets a click show the new default at once, before the server has
        // answered.
        Find("MountInfo/SelectBox").Offer(
            () => Readiness.When(Me.DefaultMountId != CurrentSelectedMountId, MountTexts.IsDefault));
        Write("MountInfo/SelectBox/Lb_text", (mountId == CurrentSelectedMountId ? MountTexts.IsDefault : MountTexts.MakeDefault).Format());
    }

    public override void Update()
    {
        // The time also runs while the page is hidden, so a page that has been hidden for over a
        // second is brought up to date at its first shown frame.
        if ((refrshTime += Time.DeltaTime) <= CountdownSeconds || !Object.IsShown) return;

        refrshTime = 0;
        foreach ((int id, UICommonItem cell) in allMountItemDic)
        {
            // Only timed mounts go on, because CountDown reads the server record by its key and
            // needs one to exist.
            if (Mounts.MountGetStateById(id) == MountGetState.TimeLimitGet) CountDown(id, cell);
        }
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            // FillCell stores the mount id as the cell's index, so the index can be passed on as
            // an id.
            case "Item" when obj?.Get<UICommonItem>() is { } cell: SetMountInfo(cell.Index); break;
            case "Btn_active":
                // Remembered until FillCell meets this mount in an owned state and plays the
                // effects.
                CurrentActiveMountId = CurrentSelectedMountId;
                MsgManager.Instance.ReqActivateHorseMessage(CurrentSelectedMountId);
                break;
            case "Btn_sets": UIManager.Instance.OpenWindow(UI_ID_ENUM.UIMountPanel); break;
            case "SelectBox":
                MsgManager.Instance.ReqRideMountMessage(CurrentSelectedMountId, MountOperation.MakeDefault);
                SetDefaultUseMount(CurrentSelectedMountId);
                break;
        }
    }

    protected override void ShowStock()
    {
        // Repaints the rows already loaded, without a new query or a jump to the top of the list.
        // Each cell replaces its own entry in allMountItemDic.
        Find<GridLayout>("MountList/Grid").ShowRows(allMountData.Values, FillCell);
        SetMountInfo(CurrentSelectedMountId);
    }

    /// <summary>
    /// The part before the first bar: "10|501_20" gives 10, and a plain "4" gives 4.
    /// </summary>
    private static int KindOf(MountTemplate row) => PackedText.IntOrZero(row.q_condition.Split('|')[0]);

    /// <summary>
    /// Reads the item and count that follow the kind: "10|501_20" splits into 10, 501 and 20, so
    /// the price is 20 of item 501. Another kind, too few parts or a count that is no number gives
    /// null; parts after the third are ignored.
    /// </summary>
    private static (int Item, long Count)? PriceOf(MountTemplate row) =>
        KindOf(row) == ByItem
            && row.q_condition.Split('|', ',', '_') is [_, var item, var number, ..]
            && long.TryParse(number, out long count)
            ? (PackedText.IntOrZero(item), count)
            : null;

    /// <summary>PERF: buttons and dots ask often, so the condition is read only once.</summary>
    private static Func<Readiness> ActivationOf(MountTemplate row)
    {
        int kind = KindOf(row);
        // Item, task and stage are tried in this order. The returned function looks up bag, task
        // or stage at each call, so its answer follows the game without the cell being filled
        // again.
        return PriceOf(row) is var (item, count) ? () => Readiness.Holding(item, count)
            : kind == ByTask ? () => Readiness.When(Mounts.ServerOtherInfoDic.GetValueOrDefault(row.q_ID)?.state == 1, NotReadyText.NotReached)
            : () => Readiness.When(Stage >= kind, NotReadyText.NotReached);
    }

    /// <summary>
    /// Needs a server record for the id, since the indexer throws without one.
    /// </summary>
    private static string TimeLeft(int id) => Helper.Instance.ShowCoolTime(Mounts.ServerMountInfo[id].endTime);

    private static void SetMountGetState(Label label, MountTemplate row, Sprite background)
    {
        MountGetState state = Mounts.MountGetStateById(row.q_ID);
        // Set in both directions, because the same cell is repainted when a timed mount runs out.
        background.Color = state == MountGetState.TimeLimitGet ? Color.Black : Color.White;
        (label.Text, label.Color) = state switch
        {
            MountGetState.TimeLimitGet => (TimeLeft(row.q_ID), TimedColor),
            MountGetState.HaveGet => (MountTexts.Owned.Format(), SignColors.Good),
            _ => (MountTexts.NotOwned.Format(), SignColors.Bad),
        };
    }

    private void FillCell(UICommonItem cell, MountTemplate row)
    {
        cell.SetIndex(row.q_ID);
        // Must be kept in step with the row: a cell missing here would neither count down nor lose
        // its selection mark.
        allMountItemDic[row.q_ID] = cell;
        Sprite icon = cell.Find<Sprite>("iconbg/icon");
        Label name = cell.Find<Label>("Lb_name");
        cell.Find<Sprite>("iconbg").SpriteName = Helper.GetIconBgNameByQuality(row.q_quality);
        icon.SpriteName = row.q_icon;
        name.Text = row.MountName;
        name.Color = Helper.Instance.GetNameColorByQuality(row.q_quality);
        name.EffectColor = Helper.Instance.GetNameOutLineColorByQuality(row.q_quality);
        SetMountGetState(cell.Find<Label>("Lb_state"), row, cell.Find<Sprite>("bg_sprite"));

        Func<Readiness> activation = ActivationOf(row);
        // The dot calls for winning a new mount only; a timed mount that could be prolonged gets
        // none.
        cell.ShowDotWhile(() => Mounts.MountGetStateById(row.q_ID) == MountGetState.NoGet && activation().IsReady, CellDotPlace);
        if (row.q_ID != CurrentActiveMountId || Mounts.MountGetStateById(row.q_ID) == MountGetState.NoGet) return;

        // Cleared before the effects, so that the next refill of the list doesn't play them again.
        CurrentActiveMountId = 0;
        UIManager.Instance.PlayUIEffect(CellEffect, icon.Object, icon);
        UIManager.Instance.PlayUIEffect(PageEffect, Object, Find<Label>("MountInfo/Lb_name"), PageEffectPlace);
    }

    /// <summary>
    /// Ownership is looked at before the condition: a timed mount shows its remaining time whatever
    /// wins it, and one owned for good shows neither price nor button.
    /// </summary>
    private void ShowActivation(MountTemplate row, MountGetState state)
    {
        (string title, string value) = (state, KindOf(row)) switch
        {
            (MountGetState.TimeLimitGet, _) => (MountTexts.TimeLeft.Format(), TimeLeft(row.q_ID)),
            (MountGetState.HaveGet, _) => (MountTexts.OwnedForGood.Format(), ""),
            (_, < FirstNonStage and var stage) => (MountTexts.ByStage.Format(), MountTexts.StageValue.Format(stage)),
            (_, ByItem) => (MountTexts.ByItem.Format(), ""),
            _ => ("", ""),
        };
        Write("Activation/Lb_Title", title);
        Write("Activation/Lb_Title/Lb_Value", value);
        Find("Activation/Btn_active").SetActive(state != MountGetState.HaveGet);
        Write("Activation/Btn_active/Label", (state == MountGetState.TimeLimitGet ? MountTexts.Prolong : MountTexts.Activate).Format());

        // A mount for a time can be prolonged.
        (int Item, long Count)? price = state == MountGetState.HaveGet ? null : PriceOf(row);
        Find<CostRow>("Activation/Item").Show(Prices.InFull, price is var (item, count) ? [new(item, count)] : []);

        // What prolongs a timed mount stands beside the time that is left.
        bool isShared = price is not null && value != "";
        // Price and time share the line only for a timed mount with a price: they then stand at
        // -76 and 36. In other cases both go back to 0, which undoes the shift left by the mount
        // shown before.
        PlaceAt("Activation/Item", isShared ? -PriceAside : 0);
        PlaceAt("Activation/Lb_Title/Lb_Value", isShared ? TimeAside : 0);
        Find("Activation/Btn_active").Offer(ActivationOf(row), state == MountGetState.NoGet ? ButtonDotPlace : null);
    }

    /// <summary>
    /// Moves a piece sideways only; its height and depth stay as laid out.
    /// </summary>
    private void PlaceAt(string path, float x)
    {
        SceneObject piece = Find(path);
        piece.LocalPosition = piece.LocalPosition with { X = x };
    }

    private void CountDown(int id, UICommonItem cell)
    {
        // Measured against the server's clock, so the player's own clock has no say in when a
        // mount ends.
        if (Mounts.ServerMountInfo[id].endTime <= GameApp.ServerTime)
        {
            // The record goes first, so that the details are rebuilt without it; the power, for
            // example, falls back to the sum of the attributes.
            Mounts.ServerMountInfo.Remove(id);
            SetMountInfo(CurrentSelectedMountId);
            // A default mount that has run out is replaced by the advanced one, which the server
            // has to be asked for.
            if (id == Me.DefaultMountId) MsgManager.Instance.ReqRideMountMessage(Me.AdvanceMountId, MountOperation.MakeDefault);
        }
        else if (id == CurrentSelectedMountId) Write("Activation/Lb_Title/Lb_Value", TimeLeft(id));

        // Done after either branch, since the state is read afresh here: the cell shows the new
        // time or that the mount is gone.
        SetMountGetState(cell.Find<Label>("Lb_state"), allMountData[id], cell.Find<Sprite>("bg_sprite"));
    }
}
