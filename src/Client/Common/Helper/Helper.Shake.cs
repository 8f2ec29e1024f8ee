namespace Kel;

public partial class Helper
{
    /// <summary>Shakes the camera after a delay.</summary>
    public static void SetShakeByType(int type, float delaytime)
    {
        if (ShakeTemplateData.GetTemplate(type) is not { } shake || Player.MainPlayer.Get<CamrigController>() is not { } rig) return;

        rig.StartTimer(nameof(SetShakeByType), () => rig.SetShakeParam(shake), delaytime);
    }
}
