/*
 * Drives a window with two areas: a player list beside the private chat, and the wide list that
 * ShowSecond fills. ShowMain sets the tab, draws from the registry's tables at once and then sends
 * requests; while the window is visible, the answers lead back to UpdateFriendEnemyUI, or for the
 * black list to UpdateSearchListUI. UpdateFriendEnemyUI works out the rows and the partner, and
 * TalkTo draws both. showUIType and playerType decide what a redraw shows, so they are set before
 * it. Open has to come first, since it registers the callbacks and picks the partner.
 */
using com.proto;

namespace Kel;

/// <summary>
/// The main list uses RecentContact, EPIT_FRIEND and EPIT_ENEMY as its tabs; the wide list uses
/// EPIT_SEARCHLIST, EPIT_BLACKLIST and EPIT_APPLYLIST for its rows.
/// </summary>
public enum EPlayerItemType
{
    EPIT_FRIEND = 1,
    EPIT_ENEMY = 2,
    EPIT_SEARCHLIST = 3,
    EPIT_BLACKLIST = 4,
    EPIT_APPLYLIST = 5,
    EPIT_CHAT = 6,
    RecentContact = 7,
}

public enum EShowUIType { EPIT_MAIN, EPIT_SEARCHLIST, EPIT_BLACKLIST, EPIT_APPLYLIST }

/// <summary>
/// Recent contacts, friends and enemies beside the private chat. It draws the registry's lists whenever
/// the server sends one.
/// </summary>
public sealed partial class UISocial : WindowSingleton<UISocial>
{
    private static readonly Vector3 BesideTheList = new(172, 0, 0);

    private RecyclingList playerListTable => field ??= Find<RecyclingList>("Box/Main/Scroll/List");
    private Toggle onlyShowOnlineToggle => field ??= Find<Toggle>("Box/Main/OnlyshowOnline");
    private UISocialContactChat UISocialContact => field ??= Find<UISocialContactChat>("Box/Main/Chat");
    private UISocialAdd addFriendList => field ??= Find<UISocialAdd>("Box/Add");
    private Label tipObj => field ??= Find<Label>("Box/Main/Tip/Label");
    /// <summary>
    /// Stays set while the wide list is shown, as returnBtn goes back to this tab and Applications
    /// depends on it.
    /// </summary>
    private EPlayerItemType playerType;
    private EShowUIType showUIType;
    /// <summary>
    /// The rows after the online filter; the cells of the list are drawn from it by index.
    /// </summary>
    private List<RelationObject> _listed = [];

    // The player with whom it was opened, who is listed among the recent contacts even before a word is said.
    private RelationObject? selectRelation;

    // Kept by id, since every answer of the server brings new records, in another order.
    private long _partnerId;

    private static GameObjectManager Registry => GameObjectManager.Instance;

    private RelationTable Applications =>
        playerType == EPlayerItemType.EPIT_ENEMY ? Registry.enemyApplyList : Registry.friendApplyList;

    public UISocialItemTips ItemTips => field ??= Find<UISocialItemTips>("ItemTips");

    /// <param name="args">A <see cref="RelationObject"/> to talk to, or nothing, which leads back to a line that is begun.</param>
    public override void Open(params object?[] args)
    {
        base.Open(args);
        selectRelation = args is [RelationObject partner, ..] ? partner : UISocialContact.AwaitsLine;
        // Set here and cleared in Close, so a window that is only hidden still hears of changes.
        DelegateManager.UpdateSearchList = UpdateSearchListUI;
        DelegateManager.UpdateApplyList = UpdateSearchListUI;
        // Closed before ShowMain, because TalkTo keeps the chat empty while this panel is open.
        addFriendList.Close();
        _partnerId = selectRelation?.id ?? 0;
        ShowMain(EPlayerItemType.RecentContact, RelationType.Friend, RelationType.RecentContacts, RelationType.Apply);
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        base.Close(showLastWindow, hideBySelf);
        DelegateManager.UpdateSearchList = null;
        DelegateManager.UpdateApplyList = null;
        selectRelation = null;
        UISocialContact.ClearPanel();
        addFriendList.Close();
    }

    public override void Show(params object?[] args)
    {
        base.Show(args);
        UpdateFriendEnemyUI();
    }

    /// <summary>
    /// Keeps the partner and the callbacks, unlike Close, so that Show can go on with the same
    /// conversation.
    /// </summary>
    public override void Hide(bool showLastWindow = true, bool hideBySelf = true)
    {
        base.Hide(showLastWindow, hideBySelf);

        // What arrives meanwhile stays unread.
        UISocialContact.ClearPanel();
        UIManager.Instance.CloseWindow(UI_ID_ENUM.UI_SocialPresentFlowers, showLastWindow: false);
    }

    public void UpdateFriendEnemyUI()
    {
        if (addFriendList.Object.IsShown) addFriendList.ReFreshPlayerList();
        if (showUIType != EShowUIType.EPIT_MAIN)
        {
            if (_second is not null) ShowSecond(_second, showUIType);
            return;
        }

        // A refill drops a partner whom the server does not list, so the record is put back before
        // drawing. TryAdd leaves the server's record alone where there is one.
        if (selectRelation is not null) Registry.RecentContactCache.TryAdd(selectRelation.id, selectRelation);
        (IEnumerable<RelationObject> players, SocialText whenEmpty) = playerType switch
        {
            EPlayerItemType.RecentContact =>
                (OnlineFirst(Registry.RecentContactCache).ThenByDescending(player => player.chatTime), SocialText.NoRecentContacts),
            EPlayerItemType.EPIT_FRIEND => (OnlineFirst(Registry.FriendCache), SocialText.NoFriends),
            _ => (Registry.EnemyCache.Values.AsEnumerable(), SocialText.NoEnemies),
        };
        List<RelationObject> all = [.. players];
        _listed = all.FindAll(player => player.isOnline || !onlyShowOnlineToggle.Value);
        // Searched in all players, so the online filter hides a partner's row without ending the
        // talk. Only recent contacts fall back to the first row; in the other tabs nobody is
        // chosen.
        RelationObject? partner = all.Find(player => player.id == _partnerId)
            ?? (playerType == EPlayerItemType.RecentContact ? _listed.FirstOrDefault() : null);

        tipObj.Object.Parent!.LocalPosition = _listed.Count == 0 ? Vector3.Zero : BesideTheList;
        // With 3 friends, all offline, and the filter on, _listed is empty but all is not:
        // NobodyOnline, in the middle. With no friends at all it is whenEmpty.
        tipObj.Text = (all.Count == 0 ? whenEmpty : _listed.Count == 0 ? SocialText.NobodyOnline : SocialText.ChoosePartner).Format();
        TalkTo(partner);
        UpdateTipNum(Applications.Count);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            case "playerItem" when obj?.Get<UISocialPlayerItem>() is { } row:
                TalkTo(row.playerData);
                UISocialContact.TakeCaret();
                break;
            case "addFriendlList":
                // Opened first, so that the redraw refreshes it and clears the chat behind it.
                addFriendList.Open();
                UpdateFriendEnemyUI();
                break;
            case "Btn_Close": Close(); break;
            case "friendBtn":
                ShowMain(
                    EPlayerItemType.EPIT_FRIEND, RelationType.RecentContacts, RelationType.Friend, RelationType.Apply);
                break;
            case "enemyBtn": ShowMain(EPlayerItemType.EPIT_ENEMY, RelationType.Enemy); break;
            case "friendListBtn" when playerType != EPlayerItemType.EPIT_FRIEND:
                ShowMain(EPlayerItemType.EPIT_FRIEND, RelationType.Friend, RelationType.Apply);
                break;
            case "recentListBtn" when playerType != EPlayerItemType.RecentContact:
                ShowMain(EPlayerItemType.RecentContact, RelationType.RecentContacts, RelationType.Apply);
                break;
            case "OnlyshowOnline": UpdateFriendEnemyUI(); break;
            default: OnSecondAreaClick(name, obj); break;
        }
    }

    /// <summary>
    /// False sorts before true, which puts online players first; the sort is stable, so equals keep
    /// the table's order.
    /// </summary>
    private static IOrderedEnumerable<RelationObject> OnlineFirst(RelationTable table) =>
        table.Values.OrderBy(static player => !player.isOnline);

    /// <summary>Shows what is known of a list at once, and asks for it anew.</summary>
    private void ShowMain(EPlayerItemType type, params ReadOnlySpan<RelationType> askFor)
    {
        playerType = type;
        // Without this, a change of the table shown last would bring the wide list back.
        _second = null;
        ShowArea(EShowUIType.EPIT_MAIN);
        Find("Box/Main/Sort").SetActive(type != EPlayerItemType.EPIT_ENEMY);
        Find("Box/Main/EnemyHeading").SetActive(type == EPlayerItemType.EPIT_ENEMY);
        Find<Toggle>(type == EPlayerItemType.RecentContact ? "Box/Main/Sort/recentListBtn" : "Box/Main/Sort/friendListBtn").Value = true;
        UpdateFriendEnemyUI();
        playerListTable.ScrollTo(0);
        // Sent after the drawing; the answers draw the list again.
        foreach (RelationType list in askFor) MsgManager.Instance.SendRequestRelationList((int)list);
    }

    private void ShowArea(EShowUIType area)
    {
        showUIType = area;
        ItemTips.Hide();
        Find("Box/Main").SetActive(area == EShowUIType.EPIT_MAIN);
        Find("Box/Second").SetActive(area != EShowUIType.EPIT_MAIN);
        // Tabs and Side exclude each other: applications and search results show Side with its
        // title, the main area and the black list show Tabs.
        Find("Box/Tabs").SetActive(area is EShowUIType.EPIT_MAIN or EShowUIType.EPIT_BLACKLIST);
        Find("Box/Second/Side").SetActive(!Find("Box/Tabs").ActiveSelf);
        if (area != EShowUIType.EPIT_MAIN) UISocialContact.ClearPanel();

        // Search results and applications keep the tab of the list they were opened from.
        string tab = area == EShowUIType.EPIT_BLACKLIST ? "blackListBtn"
            : playerType == EPlayerItemType.EPIT_ENEMY ? "enemyBtn"
            : "friendBtn";
        Find<Toggle>($"Box/Tabs/{tab}").Value = true;
    }

    private void TalkTo(RelationObject? partner)
    {
        tipObj.Object.Parent!.SetActive(partner is null);
        if (partner is null)
        {
            UISocialContact.ClearPanel();
            UISocialContact.SetActive(false);
        }
        else
        {
            _partnerId = partner.id;

            // Words that come behind the search for friends are not read.
            if (addFriendList.Object.IsShown) UISocialContact.ClearPanel();
            else UISocialContact.ShowPanel(partner);
        }

        // Compares references, so a partner whom the filter left out marks no row.
        playerListTable.Show(_listed.Count, (cell, index) =>
            cell.Get<UISocialPlayerItem>()!.SetData(_listed[index], playerType, isChosen: _listed[index] == partner));
    }

    private void UpdateTipNum(int num)
    {
        Find("Box/Main/applyListBtn/Count").SetActive(num > 0);
        Find<Label>("Box/Main/applyListBtn/Count/Label").Text = NumberTexts.Plain(num);
        // With 0 the count is hidden and the button has NoApplications as its reason.
        Find("Box/Main/applyListBtn").Offer(() => Readiness.When(num > 0, SocialText.NoApplications));
    }
}
