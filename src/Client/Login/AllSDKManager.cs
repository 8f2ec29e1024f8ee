using System.Collections;

namespace Kel;

public enum SubmitType
{
    StartGame = 0,
    EixtGame = 10,
}

/// <summary>What goes with an analytics event.</summary>
public sealed partial class SubmitDataInfo;

/// <summary>The bridge to the channel SDK and to the analytics. A desk has neither, so their calls end in the log.</summary>
public sealed partial class AllSDKManager : MonoSingleton<AllSDKManager>
{
    /// <summary>The channel's name until the SDK has reported the real one.</summary>
    public const string UnknownChannel = "KelGame";

    public string CurrChannel { get; set; } = UnknownChannel;

    public IEnumerator InitAnalytics() => Helper.DelayToInvokeDo(() => Log.Info($"Analytics: started for {CurrChannel}"), 1);

    public void LoginOut(bool ignoreCallback) => Log.Info($"SDK: logout, ignoring its answer: {ignoreCallback}");

    public void ExitGameFormPlat() => Log.Info("SDK: exit");

    public void SubmitData(int dataType) => Log.Info($"SDK: role data {dataType}");

    public void SubmitData(SubmitType type, SubmitDataInfo info) => Log.Info($"Analytics: {type}");

    public void SubmitData(SubmitType type, Dictionary<string, object> entries) => Log.Info($"Analytics: {type} {MyJson.jsonEncode(entries)}");
}
