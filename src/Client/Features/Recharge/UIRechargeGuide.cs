/*
 * Fills a notice from global config values when it opens, then closes it once ten seconds of
 * visible time have been counted by Update or one of its two buttons is clicked.
 */
namespace Kel;

/// <summary>A short notice of the first charge, for whoever clicks the news of it in the chat.</summary>
public sealed class UIRechargeGuide : Window
{
    private const float Seconds = 10;

    private float _secondsSeen;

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

    // It may have to wait behind a talk.
    public override void Update()
    {
        // Only time on screen counts, so a wait while hidden uses up none of the ten seconds.
        if (Object.IsShown) _secondsSeen += Time.DeltaTime;
        if (_secondsSeen >= Seconds) Close(showLastWindow: false);
    }

    public override void _OnClick(string name, SceneObject? obj)
    {
        if (name == "Btn_Recharge")
        {
            // Has to be set before the window opens, because UIRechargeWelfare.Open reads it to
            // choose its request.
            UIRechargeWelfare.defaultType = (int)BillingActivityType.SCHL;
            UIManager.TellIfRefused(UIManager.Instance.OpenWindow(UI_ID_ENUM.UIRechargeWelfare));
        }

        if (name is "Btn_Recharge" or "Btn_Close") Close(showLastWindow: false);
    }
}
