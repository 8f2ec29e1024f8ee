/*
 * Lists the pills for the mount and lets the player feed them by pressing or holding a button.
 * UIMountSoul requests the list on opening and, when it arrives, fills one SoulItem for each kind
 * of goods. The last list is kept, so a change in the bag redraws the rows without asking the
 * server again.
 */
using com.proto;

namespace Kel;

/// <summary>
/// The pills that the mount can be fed. It alone keeps their list, and asks for it whenever it opens.
/// </summary>
public sealed class UIMountSoul : UIController
{
    private const int SoulData = 14;

    private ResMountSoulmonInfoListMessage? _pills;

    protected override bool HearsWhileOpen => true;

    public override void Open(params object?[] args)
    {
        Find<ScrollArea>("SoulList/List").ResetToStart();
        base.Open(args);
        // Forgets the list of the last opening, so that a change in the bag before the answer
        // arrives doesn't redraw old numbers.
        _pills = null;
        new ReqLoadPlayerDataMessage { type1 = SoulData }.Send();
    }

    public override void OnDisable() => StopHearing();

    /// <summary>
    /// The panel handles no click itself; the mount window above it does, including the one that
    /// closes the panel.
    /// </summary>
    public override void _OnClick(string name, SceneObject? obj) => Object.GetAbove<UIMountMain>()?._OnClick(name, obj);

    // Pills are bought in windows above this one.
    [Hears(nameof(DelegateManager.UpdateGoodsNum))]
    private void OnBagChanged()
    {
        if (_pills is not null) OnResRefine(_pills);
    }

    [MessageHandler]
    private void OnResRefine(ResMountSoulmonInfoListMessage msg)
    {
        _pills = msg;
        var mountSoulDic = new OrderedDictionary<int, MountSoulmonInfo>();
        // One row for each kind of goods: if an id comes twice, the later entry wins but keeps the
        // earlier one's place.
        foreach (MountSoulmonInfo info in msg.info) mountSoulDic[info.goodsId] = info;
        // An empty list leaves the rows as they are.
        if (mountSoulDic.Count == 0) return;

        Find<GridLayout>("SoulList/List/Grid").ShowRows(mountSoulDic.Values, static (row, info) =>
        {
            row.Object.Name = $"{info.goodsId}";
            row.Get<SoulItem>()!.SetItemInfo(info);
        });
    }
}

/// <summary>
/// One kind of pill: what it has given so far, how many more the mount takes, and the button that feeds it.
/// </summary>
public sealed class SoulItem : UIController
{
    private int modleID;

    public void SetItemInfo(MountSoulmonInfo info)
    {
        if (GoodsTemplateData.FindTemplate(info.goodsId) is not { } goods)
        {
            Log.Error("goodsData为空！");
            return;
        }

        bool isInStock = Player.MainPlayer.GetGoodsNum(info.goodsId) != 0;
        Find<UIGoodsItem>("Item").SetData(goods, 1);
        Find<Label>("Name").Text = goods.DisplayName;
        Find<Label>("Item/num").ShowPrice(info.goodsId, 1, Prices.InFull);

        // A held button feeds at the press only, and stops with the last pill that can be taken.
        HoldButton button = Find<HoldButton>("useBtn");
        // Has to come before modleID is overwritten: the comparison notices that the row now
        // stands for another pill, and a button still held would go on feeding that one.
        if (!isInStock || info.useNum >= info.totalNum || modleID != info.modelId) button.Stop();
        modleID = info.modelId;
        button.Act = () => new ReqMountSoulmonMessage { modelId = modleID }.Send();

        Find<GridLayout>("propAdd/propGrid").ShowRows([.. goods.additionIndex.Values], (line, addon) =>
        {
            // Widened to long before multiplying, as an int would overflow: 100000 for each of
            // 30000 pills makes 3000000000.
            line.Get<Label>()!.Text = $"+{(long)addon.min * info.useNum}";
            line.Find<Label>("Tittle").Text = LanguageTemplateData.GetString(addon.type);
        });
        ShowPropValue(info, goods);
    }

    private void ShowPropValue(MountSoulmonInfo info, GoodsTemplate goods)
    {
        Player player = Player.MainPlayer;
        Find<Slider>("propValue").Value = (float)info.useNum / info.totalNum;
        // The count is capped for display, so 12 used of 10 reads "10/10".
        Find<Label>("propValue/Num").Text = $"{Math.Min(info.useNum, info.totalNum)}/{info.totalNum}";

        bool isFull = info.useNum >= info.totalNum;
        bool needsLevel = player.Level < goods.s_level;
        // A higher stage is asked for only when the limit is used up and the next advanced mount
        // exists. At the end of the line the button stays instead, and reports that the top is
        // reached.
        bool needsStage = isFull
            && MountTemplateData.FindTemplate(player.AdvanceMountId + 1) is { q_metamorphose: MountManger.AdvancedKind };
        int stage = MountManger.Instance.ServerMountInfo.GetValueOrDefault(player.AdvanceMountId)?.stage ?? 0;
        // Button and requirement take turns: one of them is shown, never both.
        Find("useBtn").SetActive(!needsLevel && !needsStage);
        Find("useBtn").Offer(() => isFull ? Readiness.Not(NotReadyText.AtTop) : Readiness.Holding(info.goodsId, 1));
        Find<Label>("useBtn/Label").Text = MountTexts.Use.Format();
        Find("manifest").SetActive(needsLevel || needsStage);
        Find("manifest/limit").SetActive(!needsLevel);
        // The level comes first if both are lacking. Otherwise the stage after the present one is
        // named: at stage 4 the text reads "5阶".
        Find<Label>("manifest/require").Text = needsLevel
            ? MountTexts.PillLevel.Format(goods.s_level)
            : $"{stage + 1}阶";
    }
}
