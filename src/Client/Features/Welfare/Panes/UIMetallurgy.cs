/*
 * Runs two furnaces on the figures that the server keeps in GameObjectManager.Singed. Open asks
 * for those figures and hides the hints, and UpdateUI copies them into the fields for uses left,
 * end time and price. The readiness checks set up in Init read these fields. A click sends a
 * ReqSingedMessage and notes the furnace in isRight; the answer shows the yield, lets the hint
 * rise over that furnace and redraws both.
 */
using System.Collections;
using com.proto;

namespace Kel;

/// <summary>Two furnaces that make money: the common one for waiting, the advanced one for gems.</summary>
public sealed class UIMetallurgy : WelfarePane<UIMetallurgy>
{
    /// <summary>
    /// These go out as the type of the request and are matched against Singed.type in UpdateUI.
    /// </summary>
    private const int Advanced = 0, Common = 1;
    private const int SmeltingData = 18;
    private const float HintSeconds = 2;

    /// <summary>In units a second, for each second that the hint has left.</summary>
    private const float HintRise = 22;
    private const float HintHeight = 50;
    private const float FurnaceDistance = 177;

    private static readonly Vector3 DotPlace = new(80, 25, 0);

    /// <summary>
    /// Set by ShowCommon. Below 1, the common button answers with NoneLeftToday.
    /// </summary>
    private int CommonResNum;
    private long endTime;
    private int Advanced_NeedCounts;
    private (int Id, long Count) _price;

    /// <summary>The last click was on the advanced furnace.</summary>
    private bool isRight;
    private Routine? _rising;

    private SceneObject CommonPart => field ??= Find("MetallurgyList/Grid/CommonMetallurgyItem");
    private SceneObject AdvancedPart => field ??= Find("MetallurgyList/Grid/AdvancedMetallurgyItem");
    private SceneObject CommonButton => field ??= CommonPart.Find("CommonBtn_open")!;
    private SceneObject AdvancedButton => field ??= AdvancedPart.Find("AdvancedBtn_open")!;
    private SceneObject Hint => field ??= Find("GetHint");
    private SceneObject Coins => field ??= Find("Bg/ui_jinbisaluo");

    protected override UIWelfare.ActivityType PaneType => UIWelfare.ActivityType.Metallurgy;

    protected override bool HearsWhileOpen => true;

    public static void ReqSingedMessage(int type) => new ReqSingedMessage { type = type }.Send();

    public override bool Init()
    {
        // The lambdas read the fields whenever they are asked, so they can be set up before any
        // figures have come. Uses left are tested first, then the waiting time.
        CommonButton.Offer(
            () => Readiness.When(CommonResNum >= 1, NotReadyText.NoneLeftToday).Then(Readiness.From(endTime)), DotPlace);
        // As with the common furnace, uses left come first; here the second condition is holding
        // the price.
        AdvancedButton.Offer(
            () => Readiness.When(Advanced_NeedCounts >= 1, NotReadyText.NoneLeftToday).Then(Readiness.Holding(_price.Id, _price.Count)));
        return base.Init();
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        MsgManager.Instance.LoadPlayerData(SmeltingData);
        HideHints();
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        base.Close(showLastWindow, hideBySelf);
        HideHints();
    }

    /// <summary>
    /// Open itself draws no figures. They are drawn here from what is stored, and again after an
    /// answer.
    /// </summary>
    public override void OnEnable() => UpdateUI();

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            case "CommonBtn_open":
                isRight = false;
                ReqSingedMessage(Common);
                break;
            case "AdvancedBtn_open":
                ReqSingedMessage(Advanced);
                isRight = true;
                break;
            case "btn_Ok":
                Close();
                UIManager.TellIfRefused(UIManager.Instance.OpenRechargeUI());
                break;
            case "btn_Clos":
                Find("PayHint").SetActive(false);
                break;
            case "btn_help":
                WindowMessageTips.Instance?.ShowMessageTip(WelfareText.MetallurgyHelp.Format());
                break;
        }
    }

    /// <summary>
    /// Entries of other types are passed over, and a furnace without an entry keeps what it showed.
    /// </summary>
    public void UpdateUI()
    {
        foreach (Singed kind in GameObjectManager.Instance.Singed)
        {
            if (kind.type == Common) ShowCommon(kind);
            else if (kind.type == Advanced) ShowAdvanced(kind);
        }
    }

    [MessageHandler]
    public void ResSingedMessage(ResSingedMessage msg)
    {
        // A reward of "3:500" with mul 2 shows "X2" and 1000.
        Hint.Get<Label>()!.Text = $"X{msg.mul}";
        Hint.Write("GetHintNum", $"{Split(msg.reward).Count * msg.mul}");
        // A hint that is still rising is stopped first, or two routines would move the same
        // object. While the pane is inactive no new one starts, but the figures are still redrawn.
        _rising?.Stop();
        if (Object.ActiveInHierarchy) _rising = StartRoutine(RaiseHint());
        UpdateUI();
    }

    /// <summary>
    /// "3:500" gives (3, 500), and fields after the second are ignored. Without a ":", or with a
    /// second field that is no number, the result is (0, 0), which as a price counts as free.
    /// </summary>
    private static (int Id, long Count) Split(string item) =>
        item.Split(':') is [var id, var text, ..] && long.TryParse(text, out long count)
            ? (PackedText.IntOrZero(id), count)
            : default;

    private static void ShowYield(SceneObject furnace, Singed kind)
    {
        (int id, long count) = Split(kind.reward);
        furnace.Part<Sprite>("GetGoldSprite").ShowCoin(id);
        furnace.Write("GetGoldSprite/GetGoldLabel", $"{count}");
        // The total is uses left plus uses made: resNum 2 and useNum 3 read "2/5".
        furnace.Write("Counts", $"{WelfareText.UsesLeft.Format()} {kind.resNum}/{kind.resNum + kind.useNum}");
    }

    private void ShowCommon(Singed kind)
    {
        ShowYield(CommonPart, kind);
        CommonResNum = kind.resNum;
        endTime = kind.cdTime;
        Label left = CommonPart.Part<Label>("NeedTimeLabel");
        // The closing text is chosen when the countdown ends, from the value that CommonResNum has
        // by then: empty while uses are left, otherwise "0".
        left.CountDownTo(
            endTime, static seconds => Helper.Instance.SetLastTimeShow(seconds, ClockForm.HoursIfAny),
            () => left.Text = CommonResNum >= 1 ? "" : "0");
    }

    private void ShowAdvanced(Singed kind)
    {
        ShowYield(AdvancedPart, kind);
        _price = Split(kind.cost);
        AdvancedPart.Part<CostRow>("NeedGemSprite").Show(new Amount(_price.Id, _price.Count));
        Advanced_NeedCounts = kind.resNum;
        // The dot marks a smelting that costs nothing and still has a use left. One that has to be
        // paid for gets no dot.
        Helper.Instance.SetRedPointShow(AdvancedButton, DotPlace, _price.Count == 0 && kind.resNum >= 1);
        AdvancedButton.Write("btn_Label", (_price.Count == 0 ? WelfareText.SmeltFree : WelfareText.Smelt).Format());
    }

    /// <summary>
    /// The hint slows down as it rises, since its speed is the seconds left times HintRise: 44
    /// units a second at the start, 22 after one second, and about 44 units of height in all.
    /// isRight is read once at the start, so a later click doesn't move a hint that is already
    /// rising.
    /// </summary>
    private IEnumerator RaiseHint()
    {
        float furnace = isRight ? FurnaceDistance : -FurnaceDistance;
        Coins.LocalPosition = new Vector3(furnace, 129, 0);
        Coins.SetActive(true);
        Coins.Get<Widget>().PlayerUIEffect("ui_jinbisaluo", clearAll: true);
        SoundManager.Instance.Play2DSound("UI_gold");

        Hint.SetActive(true);
        Hint.LocalPosition = new Vector3(furnace, HintHeight, 0);
        for (float left = HintSeconds; left > 0; left -= Time.DeltaTime)
        {
            Hint.LocalPosition += Vector3.UnitY * (left * HintRise * Time.DeltaTime);
            yield return null;
        }

        Hint.SetActive(false);
    }

    /// <summary>
    /// Both Open and Close call this, so that a visit doesn't begin with hints left showing from
    /// the last one.
    /// </summary>
    private void HideHints()
    {
        foreach (SceneObject part in (ReadOnlySpan<SceneObject>)[Find("PayHint"), Hint, Coins]) part.SetActive(false);
    }
}
