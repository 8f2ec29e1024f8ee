/*
 * Shows the camps' overview from a single server answer. Open registers the handler, hides the
 * window by its scale, puts up the wait display and sends the request; OnResFactionInfoMessage
 * then fills each section and makes the window visible. Joining a camp asks for the same answer
 * again, so the window is refreshed along the same path. Close takes the handler off. The exploit
 * count alone comes from the player's own goods and is also rewritten when the money changes.
 */
using com.proto;

namespace Kel;

/// <summary>
/// The camps' overview: their shares of the players, the week's target with its gift, and the player's exploit.
/// </summary>
public sealed class UIFaction : Window
{
    private const int GiftWaits = 1;
    private const int GiftTaken = 2;
    /// <summary>
    /// Bounds the first camp's share to 40 through 60. With 90 players against 10 the true share of
    /// 90 becomes 60, so the window reads 60% and 40%.
    /// </summary>
    private const int LeastShare = 40;

    private UIGoodsItem GiftIGoodstem => field ??= Find<UIGoodsItem>("Box/Target/Gift");
    private Slider NumRateSlider => field ??= Find<Slider>("Box/Shares/Bar");
    private Label XianNumRate => field ??= Find<Label>("Box/Shares/Dawn");
    private Label MoNumRate => field ??= Find<Label>("Box/Shares/Dusk");
    private SceneObject XianLogoObj => field ??= Find("Box/Banner/Dawn");
    private SceneObject MoLogoObj => field ??= Find("Box/Banner/Dusk");
    private SceneObject NoCampTipsObj => field ??= Find("Box/Banner/None");
    private Label CurrencyNum => field ??= Find<Label>("Box/Exploit/Price/Label");
    private Slider WeekTargetSlider => field ??= Find<Slider>("Box/Target/Bar");
    private Label WeekTargetRate => field ??= Find<Label>("Box/Target/Bar/Label");
    private SceneObject CanGetEffectObj => field ??= Find("Box/Target/GiftItem");
    private SceneObject GainedEffectObj => field ??= Find("Box/Target/Taken");
    private SceneObject TransmitCampBtn => field ??= Find("Box/Btn_TransmitCamp");

    /// <summary>
    /// The first camp's, in percent. Neither is shown as much weaker than the other, whatever the truth.
    /// </summary>
    public static int ShareOf(int dawn, int dusk) => (long)dawn + dusk == 0 ? 50
        : (int)Math.Clamp(Math.Round(100m * dawn / ((long)dawn + dusk), MidpointRounding.ToEven), LeastShare, 100 - LeastShare);

    public override bool Init()
    {
        // Both buttons are offered with a check that answers "not open yet".
        Find("Box/Exploit/Btn_RankUp").Offer(static () => Readiness.Not(GuildText.NotOpenYet));
        TransmitCampBtn.Offer(static () => Readiness.Not(GuildText.NotOpenYet));
        return base.Init();
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        // Takes off a handler left from an earlier Open, so that one answer isn't handled twice.
        Clear();
        NetManager.On<ResFactionInfoMessage>(OnResFactionInfoMessage);
        // Hidden until the answer has filled it, so the player doesn't see empty or old values.
        Object.SetActiveScale(false);
        WindowWaitServer._Open();
        // Sent last, when the handler and the wait display are in place.
        ReqFactionInfoMessage(Player.MainPlayer.ID);
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        Clear();
        base.Close(showLastWindow, hideBySelf);
    }

    public override void Clear() => NetManager.RemoveOn<ResFactionInfoMessage>(OnResFactionInfoMessage);

    public override void _OnClick(string name, SceneObject? obj)
    {
        // "GiftItem" is the effect object that SetWeekTargetInfo shows only while the gift waits,
        // so the reward is asked for only in that state.
        switch (name)
        {
            case "Btn_close": Close(); break;
            case "GiftItem": ReqFactionRewardMessage(Player.MainPlayer.ID); break;
            case "Btn_Choose": UIManager.TellIfRefused(UIManager.Instance.CommonGotoConfig((int)UI_ID_ENUM.UIJoinFaction, "")); break;
            case "Btn_Shop":
                UIManager.TellIfRefused(UIManager.Instance.CommonGotoConfig((int)UI_ID_ENUM.UI_Mall, $"{(int)ShopType.Camp}"));
                break;
            case "Btn_Enter": UIManager.TellIfRefused(UIManager.Instance.CommonGotoConfig((int)UI_ID_ENUM.UIBattleWar, "")); break;
        }
    }

    public void ReqFactionInfoMessage(long playerId) => new ReqFactionInfoMessage { playerId = playerId }.Send();

    public void ReqFactionRewardMessage(long playerId) => new ReqFactionRewardMessage { playerId = playerId }.Send();

    public void OnResFactionInfoMessage(ResFactionInfoMessage? message)
    {
        // Comes before the null check, so the wait display goes even when there is nothing to
        // show.
        WindowWaitServer.HideWaitUI();
        if (message is null)
        {
            Close();
            return;
        }

        SetCampLogo(message.factionType);
        (int dawn, int dusk) = message.nums is [var first, var second, ..] ? (first, second) : (0, 0);
        // Fewer than two numbers were turned into 0 and 0, which ShareOf answers with an even 50.
        SetNumRate(dawn, dusk);
        SetWeekTargetInfo(message.killNum, message.maxKillNum, message.giftId, message.getType);
        ShowExploit();
        TransmitCampBtn.SetActive(message.changeFaction);
        Object.SetActiveScale(true);
    }

    // The choice of a camp opens over this window.
    [MessageHandler]
    private void ShowChosen(ResFactionResultMessage answer)
    {
        // The joined camp changes the banner and the shares, so the whole overview is asked for
        // again; a refused choice changes nothing.
        if (answer.result) ReqFactionInfoMessage(Player.MainPlayer.ID);
    }

    // The shop for it opens over this window.
    [Hears(nameof(DelegateManager.UpdateMoney))]
    private void ShowExploit() => CurrencyNum.Text = $"{Player.MainPlayer.GetGoodsNum(GoodsId.Exploit)}";

    private void SetCampLogo(int camp)
    {
        XianLogoObj.SetActive(camp == FactionManager.Dawn);
        MoLogoObj.SetActive(camp == FactionManager.Dusk);
        NoCampTipsObj.SetActive(camp == 0);
    }

    private void SetNumRate(int dawn, int dusk)
    {
        // The second share is the rest to 100, not a rounding of its own, so the two labels always
        // add up. Halves round to the even number: 89 of 200 is 44.5 and gives 44% and 56%, while
        // 91 of 200 is 45.5 and gives 46% and 54%.
        int share = ShareOf(dawn, dusk);
        NumRateSlider.Value = share / 100f;
        XianNumRate.Text = $"{share}%";
        MoNumRate.Text = $"{100 - share}%";
    }

    private void SetWeekTargetInfo(int kills, int target, int giftId, int state)
    {
        // A target of 0 means there is none to show; going on would divide by zero below.
        if (target == 0) return;

        WeekTargetRate.Text = $"{kills}/{target}";
        // The cast comes before the division: 30 of 120 gives 0.25, where whole numbers would give
        // 0.
        WeekTargetSlider.Value = (float)kills / target;
        // An unknown gift id leaves the cell as it was.
        if (GoodsTemplateData.FindTemplate(giftId) is { } gift) GiftIGoodstem.SetData(gift, 1);

        // The effect lies over the cell, which otherwise opens the gift's tips.
        CanGetEffectObj.SetActive(state == GiftWaits);
        // Waiting and taken exclude each other, and any other state shows neither mark.
        GainedEffectObj.SetActive(state == GiftTaken);
    }
}
