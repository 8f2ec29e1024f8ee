namespace Kel;

/// <summary>The player's VIP level and the way to the next, as the recharge window and the VIP window both show them.</summary>
public sealed class VipProgress : HearingComponent
{
    public override void OnEnable() => SetVipInfo();

    [Hears(nameof(DelegateManager.OnVipLevelExpChange))]
    public void SetVipInfo()
    {
        Player me = Player.MainPlayer;
        int need = VIPTemplateData.FindTemplate(me.RealVipLevel)?.q_exp ?? 0;
        Find<Label>("Level/Name").Text = $"{me.VipLevel}";
        Find<Label>("Schedule/Rate").Text = $"{me.VipExp}/{need}";
        Find<Slider>("Schedule").Value = need == 0 ? 0 : Math.Min((float)me.VipExp / need, 1);
        Find<Label>("Lb_Tips01").Text = RechargeText.FirstVipTip.Format();
        Find<Label>("Lb_Tips02").Text = RechargeText.SecondVipTip.Format();
    }
}
