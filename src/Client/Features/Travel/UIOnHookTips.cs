/*
 * Shows a notice for automatic walking or fighting, and during a walk the teleport shoe's button.
 * SetAutoIcon drives it: ShowNotices switches notices and button by the state, and then the number
 * of shoes is refreshed. That number also follows the event for changed goods. A click on the shoe
 * goes on to TeleportShoe.Use, which checks the conditions again.
 */
namespace Kel;

/// <summary>Says what the player is doing by itself, and offers to cut a walk short.</summary>
public sealed class UIOnHookTips : WindowSingleton<UIOnHookTips>
{
    private const int ShoeFunction = 226;
    private const int FightSettingsPage = 2;
    private const int NotCounted = -1;

    private SceneObject autoFight => field ??= Find("AutoFightLabel");
    private SceneObject autoFindWay => field ??= Find("AutoStateLable");
    private SceneObject Shoe => field ??= Find("Btn_SmallFly");
    private Label ShoeCount => field ??= Find<Label>("Btn_SmallFly/Num");

    public override void Open(params object?[] args)
    {
        WindowMain.Instance?.SetparentMain(Object, MainSubPanel.UIBottom);
        base.Open(args);
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        base.Close(showLastWindow, hideBySelf);
        Shoe.SetActiveScale(false);
    }

    /// <summary>It stands on the chat, which reaches higher until there are heroes.</summary>
    public override void Update() =>
        Object.LocalPosition = Get<UIData>()!.Position + Vector3.UnitY * (WindowMain.Instance?.uiBottom?.hac.ChatSurplus ?? 0);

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
        if (Shoe.IsActiveSelf()) UpdateBtnFlyNum();

        // Once the player is no longer on hook, the quest tracker is told whether a story errand
        // is still under way.
        if (!AutoState.IsOnHook(state))
        {
            UIQuestTrackNew.Instance?.ShowCheckEffect(Player.MainPlayer.AiTaskContainer.ContainsAiTask(AITaskType.AutoStory));
        }
    }

    [Hears(nameof(DelegateManager.UpdateGoodsNum))]
    public void UpdateBtnFlyNum()
    {
        long shoes = Player.MainPlayer.GetGoodsNum(TeleportShoe.flyGoodID);
        // A VIP level whose q_shoes is -1 gets the text for unlimited shoes. Otherwise the number
        // is shown, and with no shoes the label stays empty instead of reading 0.
        bool isFree = VIPTemplateData.FindTemplate(Player.MainPlayer.VipLevel) is { q_shoes: NotCounted };
        ShoeCount.Text = isFree ? TravelText.ShoesUnlimited.Format() : shoes > 0 ? $"{shoes}" : "";
    }

    /// <summary>
    /// Tells whether the button may appear at all: the function must be open and the map must not
    /// be one of the kinds listed below. Either refusal writes a log line.
    /// </summary>
    private static bool OffersShoe()
    {
        var map = (MapType)SceneManager.Instance.CurMapType;
        if (!DataManager.Instance.FunctionCanUse(ShoeFunction))
        {
            Log.Info("小飞鞋功能未开启！");
            return false;
        }

        bool isClosed =
            map is MapType.INSTANCE or MapType.ARENA or MapType.TOWER or MapType.Boss or MapType.PersonBoss or MapType.AngryBoss;
        if (isClosed) Log.Error($"小飞鞋不显示，当前场景类型为：{(int)map}");
        return !isClosed;
    }

    private static void ShowNotice(SceneObject notice, string effectKey, bool show)
    {
        // Leaving early when nothing changes keeps a repeated state from playing the effect again.
        if (show == notice.ActiveSelf) return;

        notice.SetActive(show);
        if (show) notice.Find("Effect")!.Get<Widget>().PlayerUIEffect(GlobalConfigTemplateData.GetStr(effectKey), clearAll: true);
    }

    private void ShowNotices(int state)
    {
        // The property's name doubles as the key of the effect in the global configuration, so
        // renaming autoFindWay or autoFight changes which entry is read.
        ShowNotice(autoFindWay, nameof(autoFindWay), state == AutoState.FindPath);
        ShowNotice(autoFight, nameof(autoFight), state == AutoState.Fight);
        // OffersShoe is asked only during a walk, so other states do not write its log lines.
        Shoe.SetActiveScale(state == AutoState.FindPath && OffersShoe());
        Shoe.Find("icon")!.Offer(() => TeleportShoe.Carrying);
    }
}
