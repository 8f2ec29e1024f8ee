/*
 * Shows the manors as items on a scrolling map, with a card for the chosen one from which its
 * rewards are claimed or the player travels there. Open either draws the list kept in
 * ClansmanManager or asks the server, whose answer replaces that list and redraws the map. A click
 * on an item arrives through the item's own _OnClick; Select then remembers the map id in
 * currentMapId, which the card's two buttons send. Open registers the message handlers and Clear
 * removes them, so the two have to stay in step.
 */
using com.proto;

namespace Kel;

/// <summary>The map of the manors that guilds fight over.</summary>
public sealed class UIClansmanBattle : Window
{
    private const int ManorActivity = 5;
    private const float WaitSeconds = 3;
    private const float PopUpAside = 250;
    private const float PopUpLift = 50;
    private const float PopUpLowest = 200;
    private const int RowsOfRewards = 4;
    private const int CanBeTaken = 1;
    private const int Taken = 2;

    /// <summary>
    /// Items are kept and reused between redraws, in map order; the model they are cloned from is
    /// not among them.
    /// </summary>
    private readonly List<UIClansmanBattleItem> itemOjbList = [];
    private ScrollArea trsBattleMapInfo => field ??= Find<ScrollArea>("Box/Map");
    private SceneObject objItemModel => field ??= Find("Box/Map/Land/Model");
    private SceneObject trsPopInfo => field ??= Find("PopInfo");
    private SceneObject trsButtons => field ??= Find("Box/Buttons");
    /// <summary>
    /// The manor chosen last, or 0 before the first choice, when the claim and travel buttons send
    /// nothing.
    /// </summary>
    private int currentMapId;

    private static ClansmanManager Clan => ClansmanManager.Instance;

    /// <param name="args">Any, for the window to ask for the manors itself.</param>
    public override void Open(params object?[] args)
    {
        base.Open(args);
        // Removing the handlers first keeps a second Open without a Close from registering them
        // twice, which would handle each answer twice.
        Clear();
        NetManager.On<ResUnionBattleRewardsMessage>(OnResUnionBattleRewardsMessage);
        DelegateManager.OnResClickActivityMessage += OnResClickActivityMessage;
        if (Player.MainPlayer.GuildID == 0)
        {
            // A player without a guild is sent to the guild window instead, and Close takes back
            // the handlers registered just above.
            UIManager.Instance.CommonGotoConfig((int)UI_ID_ENUM.UIClansman, "");
            Close();
        }
        else if (args is [_, ..] || Clan.ManorWarLis.Count == 0)
        {
            // Any argument forces a fresh request even when a list is at hand; without one, a list
            // that is not empty is drawn at once with no request.
            MsgManager.Instance.ReqUnionClickActivityMessage(ActivityType.UNIONMANORWAR, ManorActivity);
            WindowWaitServer.ShowWaitUI(WaitSeconds);
        }
        else
        {
            SetBattleInfoList();
        }
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        TryInit();
        trsBattleMapInfo.ResetToStart();
        Clear();
        base.Close(showLastWindow, hideBySelf);
    }

    public override void Clear()
    {
        NetManager.RemoveOn<ResUnionBattleRewardsMessage>(OnResUnionBattleRewardsMessage);
        DelegateManager.OnResClickActivityMessage -= OnResClickActivityMessage;
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        // Null when the click came from outside an item, such as from the card or the close
        // button; the cases that need a manor then do not match.
        UIClansmanBattleItem? manor = obj?.GetAbove<UIClansmanBattleItem>();
        switch (name)
        {
            case "Btn_close": Close(); break;
            case "Btn_GetAward" when currentMapId != 0: MsgManager.Instance.ReqUnionBattleRewardsMessage(currentMapId); break;
            case "Btn_JustGo" when !ClansmanManager.IsHeldByEscort() && currentMapId != 0:
                MsgManager.Instance.ReqUnionTransmitMessage(currentMapId);
                break;
            case "ButtonsMask": trsButtons.SetActive(false); break;
            case "Btn_ClosePopInfo": trsPopInfo.SetActive(false); break;
            case "BattleItem" when manor is not null: Select(manor); break;
            case "Btn_HelpInfo" when manor is not null:
                trsPopInfo.Write("Box/Text", LanguageTemplateData.GetString(manor.helpeInfoId));
                trsPopInfo.SetActive(true);
                break;
        }
    }

    /// <summary>
    /// Gives the first row with this map id, or null when the template has none, which callers must
    /// handle.
    /// </summary>
    internal static UnionFightTemplate? RowOf(int mapId) =>
        Array.Find(UnionFightTemplateData.Rows, row => row.q_mapid == mapId);

    // The list that follows it brings the new state.
    private static void OnResUnionBattleRewardsMessage(ResUnionBattleRewardsMessage message) { }

    private void OnResClickActivityMessage(ResUnionClickActivityMessage message)
    {
        // Other activities, such as donations and bosses, are answered with the same message, so
        // the type is checked before the manor list is replaced.
        if (message.activityType == ActivityType.UNIONMANORWAR)
        {
            Clan.ManorWarLis = message.unionManor;
            SetBattleInfoList();
        }

        WindowWaitServer.HideWaitUI();
    }

    private void SetBattleInfoList()
    {
        if (Clan.ManorWarLis.Count == 0) return;

        // Counts the items in use. With 3 items kept and 5 manors to show, 3 are reused and 2
        // cloned; if the next list has 4, the fifth item is switched off below.
        int shown = 0;
        foreach (UnionManor manor in Clan.ManorWarLis)
        {
            // A manor without a template row has no place or picture, so it is passed over without
            // using up an item.
            if (RowOf(manor.mapId) is not { } row) continue;

            if (shown == itemOjbList.Count)
                itemOjbList.Add(objItemModel.Clone(objItemModel.Parent).Get<UIClansmanBattleItem>()!);
            UIClansmanBattleItem item = itemOjbList[shown++];
            // _OnClick recognises a manor by this name, so the two must change together.
            item.Object.Name = "BattleItem";
            item.Object.SetActive(true);
            item.SetItemInfo(manor, row);
        }

        foreach (UIClansmanBattleItem surplus in itemOjbList.Skip(shown)) surplus.Object.SetActive(false);
        trsBattleMapInfo.ResetToStart();
        // The card and the help text belong to an item that may now show another manor, so both
        // are closed on a redraw.
        trsButtons.SetActive(false);
        trsPopInfo.SetActive(false);
    }

    private void Select(UIClansmanBattleItem manor)
    {
        currentMapId = manor.mapId;
        // The card starts from the manor's own position each time, because ShowButtons adds its
        // offset to wherever the card stands; without this the offsets would add up from click to
        // click.
        trsButtons.Position = manor.Object.Position;

        // The window's middle, since the map's own panel moves as it scrolls.
        Find("Box/Buttons/Card/Btn_JustGo").Offer(() => manor.War.Then(ClansmanManager.SettingOut));
        // A manor to the right of the window's middle gets its card on the left, and the other way
        // round, which keeps the card towards the centre.
        ShowButtons(manor.mapId, manor.rewardsStatus, posOnLeft: Object.Position.X < manor.Object.Position.X);
    }

    private void ShowButtons(int mapId, int rewardsStatus, bool posOnLeft)
    {
        RewardButton dues = Find<RewardButton>("Box/Buttons/Card/Claim");
        // Both known states are matched by number; any other, such as the 3 an item starts with,
        // shows the reward as still ahead, with the reason.
        if (rewardsStatus == CanBeTaken) dues.Show(RewardState.Due);
        else if (rewardsStatus == Taken) dues.Show(RewardState.Taken);
        else dues.Show(RewardState.Ahead, static () => Readiness.Not(GuildText.NoDues));

        Vector3 place = trsButtons.LocalPosition + new Vector3(posOnLeft ? -PopUpAside : PopUpAside, PopUpLift, 0);
        // The height has a lower bound. A manor at local (400, 100) with the card on its left
        // gives (150, 150), which is raised to (150, 200); one at height 300 gives 350 and stays
        // there.
        trsButtons.LocalPosition = place with { Y = Math.Max(place.Y, PopUpLowest) };
        trsButtons.Write("Card/Name", LanguageTemplateData.GetString(MapTemplateData.GetMapName(mapId)));
        trsButtons.SetActive(true);
        if (RowOf(mapId)?.q_rewardshow.Split(';') is not { } rewards) return;

        // The template holds one part per row, split at semicolons. With two parts, rows 0 and 1
        // get them and rows 2 and 3 get an empty text, so that they don't keep the last manor's
        // rewards; a fifth part would not be shown.
        for (int i = 0; i < RowsOfRewards; i++)
        {
            Find<GridLayout>($"Box/Buttons/Card/Drops{i}").ShowKinds(
                RewardRows.GoodsIn(rewards.ElementAtOrDefault(i) ?? ""), cellName: "Item_");
        }
    }
}
