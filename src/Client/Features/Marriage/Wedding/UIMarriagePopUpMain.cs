/*
 * Open stores the message and hands the page type to SwitchUI, which lays out the frame from the
 * Pages table and fills in the block for that type. The left partner comes from serverMessage, the
 * right one from the main player. A proposal also runs a one-second timer over two counters, one
 * for the time it is shown and one for the time it waits unseen; when either runs out, the window
 * closes without sending an answer. Callers pass the page type, the message and optionally the
 * wedding time, in that order.
 */
using com.proto;

namespace Kel;

/// <summary>
/// The two partners side by side, over a proposal to answer, good news, or the time of their wedding.
/// </summary>
public sealed class UIMarriagePopUpMain : WindowSingleton<UIMarriagePopUpMain>
{
    private const string AnswerTimer = "WaitProposalTime";
    private const int UsualPatience = 30;

    /// <summary>Behind a talk or a result it waits no longer than this. The server holds the proposal open for as long.</summary>
    private const int SecondsInLine = 60;

    /// <summary>With so many of them left, it no longer waits for the end of a fight or a letter.</summary>
    private const int LastCall = 5;

    private const float FrameDepth = 2000;

    private static readonly Vector2 Corner = new(238, 213);

    /// <summary>
    /// A type without an entry here, such as NULL, leaves the layout unchanged. The players are
    /// placed from the window's middle, not the frame's, so a shifted frame needs shifted players:
    /// at -230, the places -370 and -90 lie 140 to either side of it.
    /// </summary>
    private static readonly Dictionary<MarriagePopUpUiType, Page> Pages = new()
    {
        [MarriagePopUpUiType.PROPOSALPOPUP] = new("ProposalPopup", "dijieyinyuan", 0, Corner, new(-180, 100), new(180, 100)),
        [MarriagePopUpUiType.SUCCESSFULPROPOSAL] = new("SuccessfulProposal", "dijieyinyuan", 0, Corner, new(-160, 100), new(160, 100)),
        [MarriagePopUpUiType.MARRIED] = new("Married", "xy_shenxianjuanlv", 0, Corner, new(-160, 100), new(160, 100)),
        [MarriagePopUpUiType.WEDDINGINFO] = new("WeddingInfo", "xy_shenxianjuanlv", -230, new(788, 190), new(-370, 60), new(-90, 60)),
    };

    private Sprite SpTitle => field ??= Find<Sprite>("FrameBg/Sp_Title");
    private SceneObject TrsFrameBg => field ??= Find("FrameBg");
    private SceneObject TrsCloseBtn => field ??= Find("FrameBg/Btn_Close");
    private SceneObject TrsLPlayer => field ??= Find("LPlayer");
    private SceneObject TrsRPlayer => field ??= Find("RPlayer");
    private Label LbProposalName => field ??= Find<Label>("ProposalPopup/Lb_ProposalName");
    private Label LbProposalInfo => field ??= Find<Label>("ProposalPopup/Lb_ProposalInfo");
    private GridLayout AwardsGrid => field ??= Find<GridLayout>("ProposalPopup/Awards");
    private Label LbWeddingTime => field ??= Find<Label>("WeddingInfo/Lb_WeddingTime");
    private ResTiQinInfosMessage serverMessage = new();
    private string strWeddingTime = "";
    private int _secondsToAnswer;
    private int _secondsInLine;

    public MarriagePopUpUiType currentUiType { get; private set; }

    /// <summary>
    /// Without a snap in the message this gives a new empty one on each read, so readers need no
    /// null check, but a change written to it would be lost.
    /// </summary>
    private PlayerSnap Other => serverMessage.playerSnaps ?? new();

    /// <summary>
    /// Null when the table has no row for the id; the proposal's text then leaves the name of the
    /// bride price empty.
    /// </summary>
    private MarryTemplate? BridePrice => MarryTemplateData.FindTemplate(serverMessage.tiQingId);

    public override void Open(params object?[] args)
    {
        // What the player looks up waits for nothing, and nothing for it.
        bool isOwnLook = args is [_, ResTiQinInfosMessage { type: 0 }, ..];
        // Type 0 marks a message that the client built itself, as UIMarryFlow does. Those that
        // MsgManager passes on carry 1, 2 or 3.
        uiData!.Urgency = isOwnLook ? Urgency.None : Urgency.Request;
        Get<WaitsItsTurn>()!.Urgency = isOwnLook ? Urgency.Story : Urgency.Request;
        base.Open(args);
        // A null message ends up here too, since a type pattern doesn't match null.
        if (args is not [MarriagePopUpUiType page, ResTiQinInfosMessage message, .. var rest])
        {
            Log.Error("MarriagePopUp界面打开参数不正确！");
            return;
        }

        FoodOfLoveManager.Instance.defalutMarriagePopupUiType = page;
        serverMessage = message;
        // Without this reset, SwitchUI would return early when the same type opens twice in a row,
        // and a second proposal would show the first one's data.
        currentUiType = MarriagePopUpUiType.NULL;
        if (rest is [string time, ..]) strWeddingTime = time;
        SwitchUI(page);
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        // A count left running would later call Close on a window that is closed already.
        CancelTimer(AnswerTimer);
        base.Close(showLastWindow, hideBySelf);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            // On the other pages the close button sends nothing. On a proposal this guard fails,
            // and the next case sends the click as a refusal.
            case "Btn_Close" when currentUiType != MarriagePopUpUiType.PROPOSALPOPUP:
                Close();
                break;
            case "Btn_Close" or "Btn_Reject" or "Btn_Accept":
                DealTiQinInfoMessage(isAgree: name == "Btn_Accept", Other.id);
                Close();
                break;
            case "Btn_OrderWeeding":
                Close();
                UIManager.Instance.OpenMarriageUI(MarriageUiType.ORDERWEDDING);
                break;
            case "Btn_GoWeeding":
                Close();
                MarriageWidgets.RunToLawn();
                break;
        }
    }

    public static void DealTiQinInfoMessage(bool isAgree, long playerId) =>
        new ReqDealTiQinInfoMessage { isAgree = isAgree, playerId = playerId }.Send();

    public void SwitchUI(MarriagePopUpUiType uiType)
    {
        if (uiType == currentUiType) return;

        // A proposal's time is not that of whatever is shown next.
        currentUiType = uiType;
        CancelTimer(AnswerTimer);
        if (Pages.GetValueOrDefault(uiType) is { } page) LayOut(page);
        if (uiType == MarriagePopUpUiType.PROPOSALPOPUP) ShowProposal();
        if (uiType == MarriagePopUpUiType.WEDDINGINFO) LbWeddingTime.Text = strWeddingTime;
        SetPlayersInfo();
    }

    public void SetPlayersInfo()
    {
        TrsLPlayer.ShowPerson(Other.job, Other.sex, Other.name);
        TrsRPlayer.ShowMe();
    }

    public void SetAwardsList()
    {
        AwardsGrid.ShowGifts(Helper.GetConfigGoods(BridePrice?.q_gift));
        AwardsGrid.Centre();
    }

    /// <summary>
    /// Shows the block of the given page and hides those of the others. Records compare by value,
    /// and as the block paths differ, just one entry equals the page.
    /// </summary>
    private void LayOut(Page page)
    {
        TrsFrameBg.LocalPosition = new Vector3(page.FrameX, 0, FrameDepth);
        TrsCloseBtn.LocalPosition = new Vector3(page.Close, 0);
        TrsLPlayer.LocalPosition = new Vector3(page.Left, 0);
        TrsRPlayer.LocalPosition = new Vector3(page.Right, 0);
        foreach (Page each in Pages.Values) Find(each.BlockPath).SetActive(each == page);
        SpTitle.ShowFitted(page.Title);
    }

    private void ShowProposal()
    {
        SetAwardsList();
        LbProposalName.Text = Other.name;
        LbProposalInfo.Text = MarriageUiText.Proposal.Format(BridePrice?.q_name ?? "");
        _secondsToAnswer = (int)GlobalConfigTemplateData.GetNumber("WaitProposalTime", UsualPatience);
        // Both counters start afresh with each proposal, so time spent on an earlier one isn't
        // taken from this one.
        _secondsInLine = SecondsInLine;
        StartTimer(AnswerTimer, CountToAnswer, 1, 1);
    }

    private void CountToAnswer()
    {
        // Each tick lowers one counter only. With 30 seconds to answer, a proposal that waits
        // unseen for 55 ticks has 5 of its 60 left in line and is raised to Guide. If it is shown
        // then, it still has the full 30 to be answered; if not, it closes 5 ticks later.
        if ((Object.IsShown ? --_secondsToAnswer : --_secondsInLine) <= 0) Close();
        else if (_secondsInLine == LastCall) Get<WaitsItsTurn>()!.Urgency = Urgency.Guide;
    }

    /// <param name="Close">From the frame's middle.</param>
    private sealed record Page(string BlockPath, string Title, float FrameX, Vector2 Close, Vector2 Left, Vector2 Right);
}
