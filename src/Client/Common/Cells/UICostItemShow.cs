namespace Kel;

/// <summary>One item as a cost, a material or a reward. Its count follows the bag.</summary>
public sealed class UICostItemShow : UIController
{
    private const int CurrencyType = 0;
    private const int PlainHoles = 3;

    private static readonly Color ShortColor = Color.FromRgb(0xFF6A5A);

    private Sprite spr_frame = null!; // bound in Init
    private Sprite spr_icon = null!;
    private Label lab_name = null!;
    private Label lab_num = null!;
    private CountMode showType;
    private long paramNum;
    private long ID;
    private bool numEnough = true;
    private bool _staysWhite;
    private Action<SceneObject, GoodsTemplate, long>? clickCallback;

    private enum CountMode { None, Needed, Reward, Held, HeldOfNeeded }

    /// <summary>What it shows; null while it is empty.</summary>
    public GoodsTemplate? cfg { get; private set; }

    public override bool Init()
    {
        spr_frame = Get<Sprite>()!;
        spr_icon = Find<Sprite>("Sprite_icon");
        lab_name = Find<Label>("Label_name");
        lab_num = Find<Label>("Label_num");
        return base.Init();
    }

    public override void OnEnable() => DelegateManager.UpdateGoodsNum += SetGoodsNum;

    public override void OnDisable() => DelegateManager.UpdateGoodsNum -= SetGoodsNum;

    /// <param name="modelId">0 for an empty slot.</param>
    /// <param name="scroll">Takes the drags, when the cell doesn't hang inside it.</param>
    /// <param name="showMaste">Marks equipment that has more sockets than usual.</param>
    /// <param name="isFixedColor">The count never turns red.</param>
    /// <param name="ID">Of the owned item that it stands for.</param>
    public void SetData(int modelId, bool showNum = false, int needNum = 0, long rewardNum = 0, bool onlyShowNeedNum = false,
        bool showName = false, ScrollArea? scroll = null, bool isEnabled = true, bool showEffect = true, bool showMaste = false,
        bool isFixedColor = false, float eScale = 1, Action<SceneObject, GoodsTemplate, long>? clickCallback = null, long ID = 0,
        bool isBind = false, bool islock = false)
    {
        TryInit();
        cfg = GoodsTemplateData.FindTemplate(modelId);
        if (cfg is null && modelId != 0) Log.Error($"有物品缺失，物品ID为 {modelId}");

        (this.ID, this.clickCallback, _staysWhite) = (ID, clickCallback, isFixedColor);
        Object.SetActiveScale(true);
        Get<HitArea>()?.Enabled = isEnabled;
        Get<DragLink>()?.Area = scroll;

        spr_frame.SpriteName = GoodsManager.GetPlateIconName(cfg?.s_quality ?? 0);
        spr_icon.SpriteName = cfg?.c_icon ?? (islock ? "Lock" : "");
        Helper.Instance.SetItemEffect(spr_icon, showEffect ? cfg?.q_showeffect ?? 0 : 0);
        Object.Find("isBind").SetActiveScale(cfg is not null && isBind);
        Object.Find("exotic").SetActiveScale(showMaste && cfg is { q_random_hole: 0 } && cfg.q_hole_set.Split(',').Length > PlainHoles);
        ShowName(showName ? cfg : null);

        showType = showNum ? ModeOf(needNum, rewardNum, onlyShowNeedNum) : CountMode.None;
        paramNum = showType == CountMode.Reward ? rewardNum : needNum;
        numEnough = Player.MainPlayer.GetGoodsNum(modelId) >= needNum;
        SetGoodsNum();
    }

    /// <summary>Whether the bag held what is needed when the cell was filled.</summary>
    public bool GetNumEnough() => numEnough;

    public void SetGoodsNum()
    {
        long held = cfg is null ? 0 : Player.MainPlayer.GetGoodsNum(cfg.q_id);
        bool isShort = showType is CountMode.Needed or CountMode.HeldOfNeeded && held < paramNum;
        lab_num.Color = isShort && !_staysWhite ? ShortColor : Color.White;
        lab_num.Text = showType switch
        {
            CountMode.Needed or CountMode.Reward => Helper.Instance.GetStringByModelAndNum(0, paramNum),
            CountMode.Held or CountMode.HeldOfNeeded => Helper.Instance.GetStringByModelAndNum(0, held, paramNum),
            _ => "",
        };
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (cfg is null) return;

        Goods? owned = Player.MainPlayer.PackegGoods.Find(goods => goods.ID == ID);
        if (owned is not null) UIManager.Instance.ShowGoodsTips(owned, ShowType.SHOW_STRENGHTHEN);
        else UIManager.Instance.ShowGoodsTips(cfg, ShowType.SHOW_STRENGHTHEN);

        clickCallback?.Invoke(Object, cfg, ID);
    }

    private CountMode ModeOf(int needed, long reward, bool onlyNeeded)
    {
        if (cfg is not ({ Type: CurrencyType } or { s_overlay: > 1 })) return CountMode.None;
        if (onlyNeeded || (cfg.Type == CurrencyType && needed != 0)) return CountMode.Needed;

        return reward > 0 ? CountMode.Reward : needed != 0 ? CountMode.HeldOfNeeded : CountMode.Held;
    }

    private void ShowName(GoodsTemplate? goods)
    {
        lab_name.Text = goods?.DisplayName ?? "";
        if (goods is null) return;

        lab_name.Color = Helper.Instance.GetNameColorByQuality(goods.s_quality);
        lab_name.EffectColor = Helper.Instance.GetNameOutLineColorByQuality(goods.s_quality);
    }
}
