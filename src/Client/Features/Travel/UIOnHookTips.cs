namespace Kel;

/// <summary>Says what the player is doing by itself, and offers to cut a walk short.</summary>
public sealed class UIOnHookTips : WindowSingleton<UIOnHookTips>
{
    private const int ShoeFunction = 226;
    private const int FightSettingsPage = 2;
    private const int NotCounted = -1;

    private SceneObject autoFight = null!; // bound in Init
    private SceneObject autoFindWay = null!;
    private SceneObject _shoe = null!;
    private Label _shoeCount = null!;

    public override bool Init()
    {
        autoFight = Find("AutoFightLabel");
        autoFindWay = Find("AutoStateLable");
        _shoe = Find("Btn_SmallFly");
        _shoeCount = Find<Label>("Btn_SmallFly/Num");
        return base.Init();
    }

    public override void Open(params object?[] args)
    {
        WindowMain.Instance?.SetparentMain(Object, MainSubPanel.UIBottom);
        base.Open(args);
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        base.Close(showLastWindow, hideBySelf);
        _shoe.SetActiveScale(false);
    }

    public override void Clear() => ShowNotices(AutoState.None);

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "icon") TeleportShoe.Use();
        else if (name == "Gear") UIManager.Instance.OpenWindow(UI_ID_ENUM.UI_SystemSet, FightSettingsPage);
    }

    /// <param name="state">One of <see cref="AutoState"/>.</param>
    public void SetAutoIcon(int state)
    {
        ShowNotices(state);
        if (_shoe.IsActiveSelf()) UpdateBtnFlyNum();

        if (!AutoState.IsOnHook(state)) UIQuestTrackNew.Instance?.ShowCheckEffect(Player.MainPlayer.AiTaskContainer.ContainsAiTask(AITaskType.AutoStory));
    }

    public void UpdateBtnFlyNum()
    {
        long shoes = Player.MainPlayer.GetGoodsNum(TeleportShoe.flyGoodID);
        bool isFree = VIPTemplateData.FindTemplate(Player.MainPlayer.VipLevel) is { q_shoes: NotCounted };
        _shoeCount.Text = isFree ? TravelText.ShoesUnlimited.Format() : shoes > 0 ? $"{shoes}" : "";
    }

    private static bool OffersShoe()
    {
        var map = (MapType)SceneManager.Instance.CurMapType;
        if (!DataManager.Instance.FunctionCanUse(ShoeFunction))
        {
            Log.Info("小飞鞋功能未开启！");
            return false;
        }

        bool isClosed = map is MapType.INSTANCE or MapType.ARENA or MapType.TOWER or MapType.Boss or MapType.PersonBoss or MapType.AngryBoss;
        if (isClosed) Log.Error($"小飞鞋不显示，当前场景类型为：{(int)map}");
        return !isClosed;
    }

    private static void ShowNotice(SceneObject notice, string effectKey, bool show)
    {
        if (show == notice.ActiveSelf) return;

        notice.SetActive(show);
        if (show) notice.Find("Effect")!.Get<Widget>().PlayerUIEffect(GlobalConfigTemplateData.GetStr(effectKey), clearAll: true);
    }

    private void ShowNotices(int state)
    {
        ShowNotice(autoFindWay, nameof(autoFindWay), state == AutoState.FindPath);
        ShowNotice(autoFight, nameof(autoFight), state == AutoState.Fight);
        _shoe.SetActiveScale(state == AutoState.FindPath && OffersShoe());
    }
}
