/*
 * Shows a list of players to befriend, filled by the server with either recommendations or the
 * results of a search. Open subscribes to the reply and asks for recommendations; Search sends a
 * name instead, and both answers arrive in OnResFriendInfosMessage, which replaces playerInfoDic.
 * Ask sends friend requests and notes the ids in _asked, which decides how rows look and who still
 * counts as a stranger. Separately, a timer runs CountTime to pause the Change button after a
 * click.
 */
using com.proto;

namespace Kel;

/// <summary>Finding friends: the server's recommendations, and the search by name.</summary>
public sealed class UISocialAdd : UIController
{
    private const int PauseSeconds = 10;

    private readonly RelationTable playerInfoDic = [];
    /// <summary>
    /// Ids asked since the list was last emptied. They are noted when the request is sent, without
    /// waiting for an answer, and forgotten together with playerInfoDic.
    /// </summary>
    private readonly HashSet<long> _asked = [];
    private RecyclingList grid => field ??= Find<RecyclingList>("Scroll/List");
    private TextInput addInput => field ??= Find<TextInput>("Search");
    private Label btnchangelab => field ??= Find<Label>("Change/Label");
    private bool bChangeCD;
    /// <summary>
    /// Server time of the last click on Change, in milliseconds, as the division by 1000 in
    /// CountTime shows.
    /// </summary>
    private long ClearupTime;

    /// <summary>Those who are neither asked nor friends.</summary>
    private long[] Strangers =>
        [.. playerInfoDic.Keys.Where(id => !_asked.Contains(id) && !GameObjectManager.Instance.FriendCache.ContainsKey(id))];

    public override bool Init()
    {
        addInput.Submitted = Search;
        Find("okBtn").AwaitText(addInput, SocialText.TypeAName);
        return base.Init();
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        addInput.Value = "";
        NetManager.On<ResRelationListMessage>(OnResFriendInfosMessage);
        ReqReCommondInfos();
        StartTimer(nameof(CountTime), CountTime, 0, 1);
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        base.Close(showLastWindow, hideBySelf);
        CancelTimer(nameof(CountTime));
    }

    public override void Clear()
    {
        bChangeCD = false;
        ForgetPlayers();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            case "AddBtn" when obj?.Parent?.Get<PlayerItem>() is { } row: Ask([row.playerID], row.playerID); break;
            case "AddOneKey" when Strangers.Length > 0: Ask(Strangers, target: 0); break;
            case "Btn_Close": UISocial._Close(); break;
            case "Return":
                Close();
                UISocial.Instance?.UpdateFriendEnemyUI();
                break;
            case "okBtn": Search(); break;
            case "Change":
                ReqReCommondInfos();
                // The flag and the time must both be set before CountTime runs: measured from an
                // old ClearupTime, the pause would count as over and the flag would drop at once.
                bChangeCD = true;
                ClearupTime = GameApp.ServerTime;
                CountTime();
                break;
        }
    }

    private static void ReqReCommondInfos() => new ReqClickInteractMessage { type = InteractType.RecoFirend }.Send();

    private void OnResFriendInfosMessage(ResRelationListMessage message)
    {
        if (message.type is not (RelationType.Recommend or RelationType.Search)) return;

        ForgetPlayers();
        foreach (PlayerSnap player in message.playerSnaps) playerInfoDic[player.id] = RelationObject.From(player);
        Find("Empty").SetActive(playerInfoDic.Count == 0);
        ReFreshPlayerList();
        grid.ScrollTo(0);
    }

    private void ForgetPlayers()
    {
        playerInfoDic.Clear();
        _asked.Clear();
        ReFreshPlayerList();
    }

    internal void ReFreshPlayerList()
    {
        Find("AddOneKey").Offer(() => Readiness.When(Strangers.Length > 0, SocialText.NobodyToAsk));
        grid.Show(playerInfoDic.Count, (cell, index) =>
        {
            RelationObject player = playerInfoDic.GetAt(index).Value;
            cell.Get<PlayerItem>()!.SetItemInfo(player, _asked.Contains(player.id));
        });
    }

    private void Ask(long[] players, long target)
    {
        GameObjectManager registry = GameObjectManager.Instance;
        // The ids go through the registry's shared PIds list, so what an earlier use left there
        // must be removed first.
        registry.PIds.Clear();
        registry.PIds.AddRange(players);
        registry.InvitationUserJoinTeam(target, InteractType.AddFriend, 0);
        _asked.UnionWith(players);
        ReFreshPlayerList();
    }

    private void Search()
    {
        string name = addInput.Value.Trim();
        if (name == "")
        {
            SocialText.TypeAName.Toast();
            return;
        }

        // A blank name has returned above and left the old list standing; from here the list stays
        // empty until a reply comes.
        ForgetPlayers();
        MsgManager.Instance.SendRequestResearchMessage(name);
    }

    private void CountTime()
    {
        // Whole seconds left: right after the click it is 10, after 9,999 ms it is 10 - 9 = 1, and
        // after 10,000 ms it is 0, which ends the pause.
        long left = PauseSeconds - (GameApp.ServerTime - ClearupTime) / 1000;
        bChangeCD &= left >= 1;
        btnchangelab.Text = bChangeCD ? $"[ff0000]{left}[-]" : SocialText.OtherPlayers.Format();

        // The red count can't be read on bronze.
        Find<Sprite>("Change").SpriteName = bChangeCD ? "btn_pale" : "btn_bronze";
        Find("Change/Clock").SetActive(bChangeCD);
        Find("Change").Offer(() => Readiness.When(!bChangeCD, SocialText.AskedTooSoon));
    }
}
