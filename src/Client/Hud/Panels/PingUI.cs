/*
 * Draws connection bars, server time and battery, and redraws them when
 * DelegateManager.OnHeartBeatMessage is invoked. OnCreate finds the bars and hooks SetPingInfo,
 * and OnDestroy unhooks it. SetPingInfo turns the delay into a state from 1 to 4, which
 * SetPingState paints onto the bars.
 */
namespace Kel;

/// <summary>The quality of the connection, the server's clock and the battery, as of the last heartbeat.</summary>
public sealed class PingUI : Component
{
    private const int MillisecondsPerState = 80;
    private const int WorstState = 4;
    private const int HoursAndMinutes = 2;

    private static readonly Color Good = new(0.004f, 1, 0.004f, 1);
    private static readonly Color Fair = new(1, 0.92f, 0.016f, 1);
    private static readonly Color Unlit = new(0.5f, 0.5f, 0.5f, 1);
    private static readonly Color BatteryEmpty = new(1, 0.004f, 0.004f, 1);

    private Sprite[] Sp_Pings = [];
    private Label Lb_Time => field ??= Find<Label>("Time/Lb_Time");
    private Sprite Sp_BatteryValue => field ??= Find<Sprite>("Battery/Sp_Value");
    private SceneObject BatteryObj => field ??= Find("Battery");
    private SceneObject BatteryChargingIcon => field ??= Find("Battery/Sp_Charging");

    public override void OnCreate()
    {
        // One bar fewer than there are states, because the worst state lights none: ping00, ping01
        // and ping02.
        Sp_Pings = [.. Enumerable.Range(0, WorstState - 1).Select(bar => Find<Sprite>($"Ping/ping0{bar}"))];
        // Assigned, not added, so this handler replaces whatever was there.
        DelegateManager.OnHeartBeatMessage = SetPingInfo;
    }

    public override void OnDestroy() => DelegateManager.OnHeartBeatMessage -= SetPingInfo;

    /// <param name="ping">In milliseconds.</param>
    public void SetPingInfo(long ping)
    {
        // 0 to 79 ms gives state 1, 80 to 159 gives 2, 160 to 239 gives 3, and 240 or more gives
        // 4. The clamp works on the long, so the cast cannot overflow.
        SetPingState((int)Math.Clamp((ping / MillisecondsPerState) + 1, 1, WorstState));
        Lb_Time.Text = Helper.formatLongToTimeStr(GameApp.ServerTime, HoursAndMinutes);

        float batteryValue = Device.BatteryLevel;
        BatteryObj.SetActiveScale(batteryValue >= 0);
        // A negative level means there is no battery to show, so its fill and colour are left
        // alone.
        if (batteryValue < 0) return;

        Sp_BatteryValue.FillAmount = batteryValue;
        Sp_BatteryValue.Color = Color.Lerp(BatteryEmpty, Good, batteryValue);
        BatteryChargingIcon.SetActiveScale(Device.IsCharging);
    }

    /// <param name="state">From 1, which lights all bars, to 4, which lights none.</param>
    public void SetPingState(int state)
    {
        if (state is < 1 or > WorstState) return;

        Color lit = state switch { 1 => Good, 2 => Fair, _ => Color.Red };
        // State 2 lights bars 0 and 1, state 3 only bar 0, and state 4 none.
        for (int bar = 0; bar < Sp_Pings.Length; bar++) Sp_Pings[bar].Color = bar < WorstState - state ? lit : Unlit;
    }
}
