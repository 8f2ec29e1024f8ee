/*
 * Shows how far the self-gathering cultivation has filled, and sends the requests to collect it or
 * raise its grade. Ask sends the question, and the handler of its answer redraws the whole panel
 * from that one message, stores the message's frequency and reveals the panel. From then on Update
 * repeats the question at that pace, so the bar follows the server's count rather than one kept
 * here. Collecting and raising go through the same request method with another type.
 */
using com.proto;

namespace Kel;

/// <summary>The cultivation that gathers by itself: collecting it, and making it gather faster.</summary>
public sealed class UIConcentration : AnsweredPanel
{
    private const int AskInfo = 1;
    private const int RaiseGrade = 2;
    private const int Collect = 3;
    private const string Buttons = "Left/GetBtns";

    private Slider slCurRate => field ??= Find<Slider>("Left/Slider");
    private Label lbCurGrade => field ??= Find<Label>("Left/lb_Grade");
    private Label lbCurRate => field ??= Find<Label>("Left/Slider/lb_rate");
    private Label lbCurUprate => field ??= Find<Label>("Right/CurGradeRoot/lb_CurGradeLabel/lb_NewGradeNum");
    private Label lbNextUprate => field ??= Find<Label>("Right/NextGradeRoot/lb_NextGradeLabel/lb_NextGradeNum");
    private Label lbCurVipAddRate => field ??= Find<Label>("Right/CurVipRoot/lb_curVipUpInfo");
    private Label lbNextVipLevel => field ??= Find<Label>("Right/NextVipRoot/lb_nextVipLevel");
    private Label lbNextVipAddRate => field ??= Find<Label>("Right/NextVipRoot/lb_nextVipUpInfo");
    private SceneObject NextGradeRoot => field ??= Find("Right/NextGradeRoot");
    private SceneObject UpGradeRoot => field ??= Find("Right/UpGradeRoot");
    private SceneObject NextVipRoot => field ??= Find("Right/NextVipRoot");
    private SceneObject objFullLevelTips => field ??= Find("Right/lb_FullLevelTips");
    private SceneObject objFullVipLevelTips => field ??= Find("Right/lb_FullVipLevelTips");
    private double lastSendMessageTime;

    /// <summary>Seconds between two questions; 0 while it doesn't ask.</summary>
    private int sendMessageFrequency;

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        lastSendMessageTime = 0;
        // With 0 here the test in Update fails, so a closed panel stops asking until another
        // answer sets a frequency.
        sendMessageFrequency = 0;
        base.Close(showLastWindow, hideBySelf);
    }

    public override void Update()
    {
        // Ask moves lastSendMessageTime to now, so the next frame doesn't ask again. With a
        // frequency of 60 the question goes out on the first frame past 60 seconds.
        if (sendMessageFrequency > 0 && Time.RealtimeSinceStart - lastSendMessageTime > sendMessageFrequency) Ask();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            case "btn_Up": ReqAttenOperMessage(RaiseGrade, 0); break;
            case "btn_Check": UIManager.TellIfRefused(UIManager.Instance.OpenRechargeUI()); break;
            case "OneGetBtn" or "TowGetBtn":
                // The index of the button's cell holds the multiplier that ShowChoice put there,
                // so the click sends the multiplier drawn last.
                ReqAttenOperMessage(Collect, Find<UICommonItem>($"{Buttons}/{name}").Index);
                bRefreshHolyUI = true;
                break;
        }
    }

    public void ReqAttenOperMessage(int type, int mul)
    {
        new ReqAttenOperMessage { type = type, mul = mul }.Send();
        // Only the question restarts the clock; collecting or raising a grade doesn't delay the
        // next one.
        if (type == AskInfo) lastSendMessageTime = Time.RealtimeSinceStart;
    }

    [MessageHandler]
    public void OnResAttenInfoMessage(ResAttenInfoMessage answer)
    {
        // The cast makes this a division of fractions: 30 of 120 gives 0.25, where whole numbers
        // would give 0. A full amount of 0 gives an empty bar instead of a division by 0.
        slCurRate.Value = answer.fullCultivation == 0 ? 0 : (float)answer.preCultivation / answer.fullCultivation;
        lbCurGrade.Text = RealmText.Grade.Format(answer.atteLevel);
        lbCurRate.Text = $"{answer.preCultivation}/{answer.fullCultivation}";
        Find(Buttons).SetActive(answer.attenBtn.Count > 1);
        // Matches under the same condition that shows the buttons, two or more choices; a third
        // one would be ignored.
        if (answer.attenBtn is [var one, var two, ..])
        {
            // Equal amounts divide to exactly 1, so the comparison holds for a full bar.
            ShowChoice("OneGetBtn", "Oneitem", one, slCurRate.Value == 1);
            ShowChoice("TowGetBtn", "Towitem", two, slCurRate.Value == 1);
        }

        // The frequency is in seconds: 300 gives 5 minutes, and a remainder is dropped.
        int minutes = answer.frequency / 60;
        // A next level of 0 marks the highest grade: the tip then replaces both the next grade and
        // the way to raise it.
        bool hasNext = answer.nextAtteLevel != 0;
        lbCurUprate.Text = RealmText.Rate.Format(answer.atteCultivation, minutes);
        lbNextUprate.Text = RealmText.Rate.Format(answer.nextAtteCultivation, minutes);
        objFullLevelTips.SetActive(!hasNext);
        NextGradeRoot.SetActive(hasNext);
        UpGradeRoot.SetActive(hasNext);
        Find<CostRow>("Right/UpGradeRoot/item").Show(Amount.Of(answer.upAtteLevelCost));
        Find("Right/UpGradeRoot/btn_Up").Offer(() => Readiness.Holding(answer.upAtteLevelCost));
        ShowVip();
        sendMessageFrequency = answer.frequency;
        Reveal();
    }

    protected override void Ask() => ReqAttenOperMessage(AskInfo, 0);

    /// <summary>
    /// Ties one collect button to its multiplier and price. isFull is fixed when drawn, so a button
    /// refused as not full stays so until the next answer draws it again.
    /// </summary>
    private void ShowChoice(string buttonName, string priceName, AttenBtn choice, bool isFull)
    {
        SceneObject button = Find($"{Buttons}/{buttonName}");
        button.Offer(() => isFull ? Readiness.Holding(choice.cost) : Readiness.Not(RealmText.NotFull));
        button.GetOrAdd<UICommonItem>().SetIndex(choice.mul);
        Write($"{Buttons}/{buttonName}/lb_text", RealmText.Collect.Format(choice.mul));
        Find<CostRow>($"{Buttons}/{priceName}").Show(Amount.Of(choice.cost));
    }

    private void ShowVip()
    {
        int bonus = VIPTemplateData.FindTemplate(Player.MainPlayer.VipLevel)?.q_cultiProm ?? 0;
        // Takes the first row with a larger bonus, so levels that add nothing are passed over:
        // with bonuses 0, 10, 10, 20 and a current 10, the row with 20 is shown. This is the
        // nearest gain only while the rows stand in rising order.
        VIPTemplate? next = Array.Find(VIPTemplateData.Rows, row => row.q_cultiProm > bonus);
        lbCurVipAddRate.Text = RealmText.VipBonus.Format(bonus);
        NextVipRoot.SetActive(next is not null);
        objFullVipLevelTips.SetActive(next is null);
        if (next is null) return;

        lbNextVipLevel.Text = RealmText.VipLevel.Format(next.q_id);
        lbNextVipAddRate.Text = RealmText.VipBonus.Format(next.q_cultiProm);
    }
}
