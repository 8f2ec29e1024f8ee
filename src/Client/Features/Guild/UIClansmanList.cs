/*
 * Lists the guilds with a search and a filter, and lets a player apply, join quickly or found a
 * guild. Requests for the list all go through SendReqUnionListMessage, which reads the filter from
 * ClansmanManager and the text from the search field; SetClansmanList draws the answer. A quick
 * join is spread over two steps: QuickJoin sets a flag and asks for the list, and the list's
 * arrival sends the application. Results of applying and founding come back to the two handlers at
 * the end.
 */
using com.proto;

namespace Kel;

/// <summary>The page of all guilds: searching, applying, and founding one. The server checks every condition.</summary>
public sealed class UIClansmanList : UIController
{
    private const int NotApplied = 2;
    private const int RankingPage = 1;
    private const int GuildRanking = 22;

    /// <summary>
    /// The guilds of the list now shown, by id, for the details pop-up to look up from a row's id.
    /// </summary>
    private readonly Dictionary<long, UnionEntity> ClansmanInfoDir = [];
    private SceneObject PopClansmanInfo => field ??= Find("PopInfo");
    private SceneObject PopCreatClansman => field ??= Find("PopCreate");
    private Toggle OnlyFactionFlag => field ??= Find<Toggle>("Body/Btn_Filter");
    private RecyclingList ClansmanListGrid => field ??= Find<RecyclingList>("Body/Scroll/List");
    private TextInput SearchField => field ??= Find<TextInput>("Body/Search");
    private TextInput ClansmanNameField => field ??= Find<TextInput>("PopCreate/Box/Name");
    private Label CreateErrorTips => field ??= Find<Label>("PopCreate/Box/Error");
    /// <summary>
    /// Set while a quick join waits for the list; SetClansmanList uses it up, and Show drops it.
    /// </summary>
    private bool bQuickJoin;

    private static ClansmanManager Clan => ClansmanManager.Instance;

    protected override bool HearsWhileOpen => true;

    public override bool Init()
    {
        // Searching needs a text; founding needs a name, the level and the money as well. The
        // level and price are read inside the lambda, not fixed here at Init.
        Find("Body/Btn_Search").AwaitText(SearchField, GuildText.TypeAName);
        Find("PopCreate/Box/Btn_CreatClansman").AwaitText(ClansmanNameField, GuildText.TypeAName, () =>
            Readiness.FromLevel(Clan.CreateUnionMinLevel).Then(Readiness.Holding(Clan.CreateUnionMoney)));
        SearchField.SubmitBy(Find("Body/Btn_Search"));
        return base.Init();
    }

    public override void Show(params object?[] args)
    {
        base.Show(args);
        OnlyFactionFlag.SetSilently(Clan.isDisplayFactionListOnly);
        // A quick join left waiting from an earlier visit must not be sent when this visit's list
        // arrives.
        bQuickJoin = false;
        RefreshList();
    }

    public override void Hide(bool showLastWindow = true, bool hideBySelf = true)
    {
        base.Hide(showLastWindow, hideBySelf);
        PopClansmanInfo.SetActive(false);
        CloseCreatePopUI();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            case "Btn_Filter": FilterClansmanList(); break;
            case "Btn_Search": SearchClansman(SearchField.Value); break;
            case "Btn_ReSet": RefreshList(); break;
            case "Btn_Creat": ShowCreatePopUI(); break;
            case "Btn_GoRank": UIManager.TellIfRefused(UIManager.Instance.OpenRankUI(RankingPage, GuildRanking)); break;
            case "Btn_CloseClansmanInfo": PopClansmanInfo.SetActive(false); break;
            case "Btn_CloseCreatClansman": CloseCreatePopUI(); break;
            case "Btn_QuickJoin": QuickJoin(); break;
            case "Btn_CreatClansman": CreateClansman(ClansmanNameField.Value); break;
            case "ClansmanItem" or "Btn_check" when obj.Row() is { } row: ShowClansmanInfo(row.ID); break;
            // One request serves both buttons: the name decides whether it applies or withdraws.
            // The row's id is the guild's, given in FillRow.
            case "Btn_apply" or "Btn_cancel" when obj.Row() is { } row:
                MsgManager.Instance.ReqJoinUnionMessage(row.ID, isJoin: name == "Btn_apply");
                break;
        }
    }

    public void SendReqUnionListMessage() =>
        MsgManager.Instance.ReqUnionListMessage(Clan.isDisplayFactionListOnly, SearchField.Value.Trim());

    [Hears(nameof(DelegateManager.OnUnionListMessage))]
    public void SetClansmanList()
    {
        List<UnionEntity> guilds = Clan.ClansmanList;
        // Members get the way to the ranking; players without a guild get founding and quick join
        // in its place.
        Find("Body/Btn_Creat").SetActive(!Clan.IsMainPlayerJoined);
        Find("Body/Btn_QuickJoin").SetActive(!Clan.IsMainPlayerJoined);
        Find("Body/Btn_GoRank").SetActive(Clan.IsMainPlayerJoined);
        Find("Body/Empty").SetActive(guilds.Count == 0);
        // Emptied first, so a guild that has dropped out of the list cannot be looked up any more.
        ClansmanInfoDir.Clear();
        foreach (UnionEntity guild in guilds) ClansmanInfoDir[guild.unionEntutyId] = guild;
        // The callback reads the same local list that gave the count, so an index that is asked
        // for fits it.
        ClansmanListGrid.Show(guilds.Count, (row, index) => FillRow(row, index, guilds[index]));
        if (!bQuickJoin) return;

        // Cleared before sending, because the application's result asks for the list again, and
        // that list would otherwise send another application.
        bQuickJoin = false;
        MsgManager.Instance.ReqJoinUnionMessage(0, isJoin: true);
    }

    public void ShowClansmanInfo(long id)
    {
        // A guild that is not in the current list opens nothing.
        if (!ClansmanInfoDir.TryGetValue(id, out UnionEntity? guild)) return;

        SceneObject box = Find("PopInfo/Box");
        box.Write("Name/Value", Markup.Escape(guild.unionName));
        box.Write("Level/Value", $"{guild.unionLevel}");
        box.Write("Leader/Value", Markup.Escape(guild.unionBadgeName));
        box.Write("Members/Value", GuildText.PartOfWhole.Format(guild.unionPerson, guild.unionPersonNumUp));
        box.Write("Funds/Value", GuildText.PartOfWhole.Format(guild.unionResource?.moneyNum ?? 0, guild.unionResourceUp?.moneyNum ?? 0));
        box.Write("Power/Value", $"{guild.unionFightNum}");
        PopClansmanInfo.SetActive(true);
    }

    public void ShowCreatePopUI()
    {
        SceneObject box = Find("PopCreate/Box");
        // Levels past the cap are shown as the part above it. With the minimum 5 above MaxLevel
        // the peak text gets 5; at the cap itself the difference is 0 and the plain text gets the
        // full level.
        int beyondCap = Clan.CreateUnionMinLevel - MapObject.MaxLevel;
        box.Write(
            "Level",
            beyondCap > 0 ? GuildText.FoundingPeakLevel.Format(beyondCap) : GuildText.FoundingLevel.Format(Clan.CreateUnionMinLevel));
        box.Write("Length", GuildText.NameLength.Format(Clan.UnionNameLen));
        box.Write("Leads", GuildText.FounderLeads.Format());

        box.Part<CostRow>("Cost/Price").Show(Amount.Of(Clan.CreateUnionMoney));
        // The last attempt's error and name are cleared, and the length limit is set from the
        // manager on each opening.
        CreateErrorTips.Text = "";
        ClansmanNameField.Value = "";
        ClansmanNameField.Limit = Clan.UnionNameLen;
        PopCreatClansman.SetActive(true);
    }

    /// <summary>
    /// The pop-up stays open until the server answers, so a refusal can be shown in it. Clearing
    /// the error also lets OnUnionBaseMessage tell a new refusal from an old one.
    /// </summary>
    public void CreateClansman(string name)
    {
        if (IsBlank(name, ClansmanNameField)) return;

        MsgManager.Instance.ReqUnionBaseMessage(UnionBase.CREATEUNION, name.Trim());
        CreateErrorTips.Text = "";
    }

    public void FilterClansmanList()
    {
        // The choice is kept in the manager, so it outlasts the page and Show can restore the tick
        // from it.
        Clan.isDisplayFactionListOnly = !Clan.isDisplayFactionListOnly;
        OnlyFactionFlag.SetSilently(Clan.isDisplayFactionListOnly);
        SendReqUnionListMessage();
    }

    public void SearchClansman(string name)
    {
        // The argument just decides whether to ask; the text that is sent is read from the search
        // field.
        if (!IsBlank(name, SearchField)) SendReqUnionListMessage();
    }

    /// <summary>
    /// Drops the search text but leaves the faction filter as it is.
    /// </summary>
    public void RefreshList()
    {
        SearchField.Value = "";
        SendReqUnionListMessage();
    }

    public void QuickJoin()
    {
        // The flag is set before the request, so the list that answers it finds the quick join
        // waiting.
        bQuickJoin = true;
        RefreshList();
    }

    private static bool IsBlank(string text, TextInput field)
    {
        // Spaces alone count as blank: the player is told, the field is emptied and the caller
        // stops on true.
        if (text.Trim() != "") return false;

        GuildText.TypeAName.Toast();
        field.Value = "";
        return true;
    }

    private static void FillRow(SceneObject row, int index, UnionEntity guild)
    {
        // Gives the row the name that _OnClick matches and the guild's id that it reads back.
        GuildWidgets.BeginRow(row, "ClansmanItem", index, guild.unionEntutyId);
        // The rank is the place in the list, counted from 1, so index 0 shows "1".
        row.Write("Rank", $"{index + 1}");
        row.Write("Name", guild.unionName);
        row.Write("Level", $"{guild.unionLevel}");
        row.Write("Members", $"{guild.unionPerson}");
        row.Write("Leader", guild.unionBadgeName);
        row.Write("Place", guild.unionPost);
        row.Write("Power", $"{guild.unionFightNum}");
        row.Write("Notice", guild.unionNotice);
        // Exactly one of the three shows: details for a member, otherwise apply or cancel by
        // whether an application is already pending.
        row.Find("Btn_check")!.SetActive(Clan.IsMainPlayerJoined);
        row.Find("Btn_apply")!.SetActive(!Clan.IsMainPlayerJoined && !guild.isApply);
        row.Find("Btn_cancel")!.SetActive(!Clan.IsMainPlayerJoined && guild.isApply);
    }

    private void CloseCreatePopUI()
    {
        PopCreatClansman.SetActive(false);
        ClansmanNameField.Value = "";
    }

    [Hears(nameof(DelegateManager.OnApplyUnionMessage))]
    private void OnApplyUnionMessage(int result)
    {
        if (result == NotApplied) GuildText.NotApplied.Toast();
        // Both results ask for the list again, so the apply and cancel buttons follow the server's
        // state.
        if (result is UIClansmanMain.Done or NotApplied) SendReqUnionListMessage();
    }

    [Hears(nameof(DelegateManager.OnUnionBaseMessage))]
    private void OnUnionBaseMessage(ResUnionBaseMessage message)
    {
        // Answers to other guild operations, and a result of 0, are passed over.
        if (message is not { baseType: UnionBase.CREATEUNION, resultMsgId: not 0 and int result }) return;

        if (result == UIClansmanMain.Done) CloseCreatePopUI();
        else if (result is >= 2 and <= 7) CreateErrorTips.Text = (GuildText.FoundingRefusal2 + result - 2).Format();
        else if (result is >= 8 and <= 10) CreateErrorTips.Text = (GuildText.FoundingRefusal8 + result - 8).Format();

        // An unlisted code leaves the text that CreateClansman emptied, so no tip appears.
        if (CreateErrorTips.Text != "") UINormalTips.ShowNormalTip(CreateErrorTips.Text);
    }
}
