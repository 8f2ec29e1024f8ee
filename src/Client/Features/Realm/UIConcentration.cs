using com.proto;

namespace Kel;

/// <summary>The cultivation that gathers by itself: collecting it, and making it gather faster.</summary>
public sealed class UIConcentration : AnsweredPanel<ResAttenInfoMessage>
{
    private const int AskInfo = 1;
    private const int RaiseGrade = 2;
    private const int Collect = 3;
    private const string Buttons = "Left/GetBtns";

    private Slider slCurRate = null!; // bound in Init
    private Label lbCurGrade = null!;
    private Label lbCurRate = null!;
    private Label lbCurUprate = null!;
    private Label lbNextUprate = null!;
    private Label lbCurVipAddRate = null!;
    private Label lbNextVipLevel = null!;
    private Label lbNextVipAddRate = null!;
    private SceneObject NextGradeRoot = null!;
    private SceneObject UpGradeRoot = null!;
    private SceneObject NextVipRoot = null!;
    private SceneObject objFullLevelTips = null!;
    private SceneObject objFullVipLevelTips = null!;
    private double lastSendMessageTime;

    /// <summary>Seconds between two questions; 0 while it doesn't ask.</summary>
    private int sendMessageFrequency;

    protected override Action<ResAttenInfoMessage> Handler => OnResAttenInfoMessage;

    public override bool Init()
    {
        slCurRate = Find<Slider>("Left/Slider");
        lbCurGrade = Find<Label>("Left/lb_Grade");
        lbCurRate = Find<Label>("Left/Slider/lb_rate");
        lbCurUprate = Find<Label>("Right/CurGradeRoot/lb_CurGradeLabel/lb_NewGradeNum");
        lbNextUprate = Find<Label>("Right/NextGradeRoot/lb_NextGradeLabel/lb_NextGradeNum");
        lbCurVipAddRate = Find<Label>("Right/CurVipRoot/lb_curVipUpInfo");
        lbNextVipLevel = Find<Label>("Right/NextVipRoot/lb_nextVipLevel");
        lbNextVipAddRate = Find<Label>("Right/NextVipRoot/lb_nextVipUpInfo");
        NextGradeRoot = Find("Right/NextGradeRoot");
        UpGradeRoot = Find("Right/UpGradeRoot");
        NextVipRoot = Find("Right/NextVipRoot");
        objFullLevelTips = Find("Right/lb_FullLevelTips");
        objFullVipLevelTips = Find("Right/lb_FullVipLevelTips");
        return base.Init();
    }

    public override void Close(bool showLastWindow = true, bool hideBySelf = true)
    {
        (lastSendMessageTime, sendMessageFrequency) = (0, 0);
        base.Close(showLastWindow, hideBySelf);
    }

    public override void Update()
    {
        if (sendMessageFrequency > 0 && Time.RealtimeSinceStart - lastSendMessageTime > sendMessageFrequency) Ask();
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        switch (name)
        {
            case "btn_Up": ReqAttenOperMessage(RaiseGrade, 0); break;
            case "btn_Check": UIManager.TellIfRefused(UIManager.Instance.OpenRechargeUI()); break;
            case "OneGetBtn" or "TowGetBtn":
                ReqAttenOperMessage(Collect, Find<UICommonItem>($"{Buttons}/{name}").Index);
                bRefreshHolyUI = true;
                break;
        }
    }

    public void ReqAttenOperMessage(int type, int mul)
    {
        new ReqAttenOperMessage { type = type, mul = mul }.Send();
        if (type == AskInfo) lastSendMessageTime = Time.RealtimeSinceStart;
    }

    public void OnResAttenInfoMessage(ResAttenInfoMessage answer)
    {
        slCurRate.Value = answer.fullCultivation == 0 ? 0 : (float)answer.preCultivation / answer.fullCultivation;
        lbCurGrade.Text = RealmText.Grade.Format(answer.atteLevel);
        lbCurRate.Text = $"{answer.preCultivation}/{answer.fullCultivation}";
        Find(Buttons).SetActive(answer.attenBtn.Count > 1);
        if (answer.attenBtn is [var one, var two, ..])
        {
            ShowChoice("OneGetBtn", "Oneitem", one, slCurRate.Value == 1);
            ShowChoice("TowGetBtn", "Towitem", two, slCurRate.Value == 1);
        }

        int minutes = answer.frequency / 60;
        bool hasNext = answer.nextAtteLevel != 0;
        lbCurUprate.Text = RealmText.Rate.Format(answer.atteCultivation, minutes);
        lbNextUprate.Text = RealmText.Rate.Format(answer.nextAtteCultivation, minutes);
        objFullLevelTips.SetActive(!hasNext);
        NextGradeRoot.SetActive(hasNext);
        UpGradeRoot.SetActive(hasNext);
        ShowPrice("Right/UpGradeRoot/item", answer.upAtteLevelCost);
        ShowVip();
        sendMessageFrequency = answer.frequency;
        Reveal();
    }

    protected override void Ask() => ReqAttenOperMessage(AskInfo, 0);

    private void ShowChoice(string buttonName, string priceName, AttenBtn choice, bool isFull)
    {
        SceneObject button = Find($"{Buttons}/{buttonName}");
        button.SetUsable(isFull);
        button.GetOrAdd<UICommonItem>().SetIndex(choice.mul);
        Write($"{Buttons}/{buttonName}/lb_text", RealmText.Collect.Format(choice.mul));
        ShowPrice($"{Buttons}/{priceName}", choice.cost);
    }

    private void ShowPrice(string path, string cost)
    {
        PayGood? price = PayGood.ListOf(cost).FirstOrDefault();
        Find(path).SetActive(price is not null);
        if (price is null) return;

        Find<Sprite>($"{path}/icon").ShowCoin(price.index);
        Find<Label>($"{path}/num").ShowPrice(price.index, price.nNumber);
    }

    private void ShowVip()
    {
        int bonus = VIPTemplateData.FindTemplate(Player.MainPlayer.VipLevel)?.q_cultiProm ?? 0;
        VIPTemplate? next = Array.Find(VIPTemplateData.Rows, row => row.q_cultiProm > bonus);
        lbCurVipAddRate.Text = RealmText.VipBonus.Format(bonus);
        NextVipRoot.SetActive(next is not null);
        objFullVipLevelTips.SetActive(next is null);
        if (next is null) return;

        lbNextVipLevel.Text = RealmText.VipLevel.Format(next.q_id);
        lbNextVipAddRate.Text = RealmText.VipBonus.Format(next.q_cultiProm);
    }
}
