namespace Kel;

/// <summary>A short notice of the first charge.</summary>
public sealed class UIRechargeGuide : Window
{
    private const float Seconds = 10;
    private const int FirstChargeIcon = 539;

    private float _secondsSeen;

    /// <summary>
    /// Opens it for a player who has just risen to one of the configured levels, while the first charge is on offer.
    /// </summary>
    public static void OfferAt(int level)
    {
        if (GameApp.HidesSensitiveUI || !UITemplateData.IsShowIcon(FirstChargeIcon)) return;
        if (GlobalConfigTemplateData.GetStr("shouchongdengji").Split(',').Contains($"{level}"))
        {
            UIManager.Instance.OpenWindow(UI_ID_ENUM.UIRechargeGuide);
        }
    }

    public override void Open(params object?[] args)
    {
        base.Open(args);
        Helper.SetTexture(
            Find<Picture>("Tex_Ad"), GlobalConfigTemplateData.GetStr("shouchongtupian"), isMakePixelPerfect: false);
        int? model = Helper.GetConfigGoods(GlobalConfigTemplateData.GetStr("shouchongmoxing")) is [var first, ..]
            ? first.goodsId
            : null;
        Find<ModelView>("ModelSpin/ModelRoot").ShowModel(model, EModelUIType.EMUIT_RechargeGuide);
        Find<Label>("FPower/lb_power").Text = GlobalConfigTemplateData.GetStr("shouchongzhanli");
        _secondsSeen = 0;
    }

    // The quest that brings the level often brings a talk or a showcase too, behind which the notice waits.
    public override void Update()
    {
        if (Object.IsShown) _secondsSeen += Time.DeltaTime;
        if (_secondsSeen >= Seconds) Close(showLastWindow: false);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Btn_Recharge")
        {
            UIRechargeWelfare.defaultType = (int)BillingActivityType.SCHL;
            UIManager.TellIfRefused(UIManager.Instance.OpenWindow(UI_ID_ENUM.UIRechargeWelfare));
        }

        if (name is "Btn_Recharge" or "Btn_Close") Close(showLastWindow: false);
    }
}
