namespace Kel;

/// <summary>The bridge to the channel SDK and to the analytics.</summary>
public sealed partial class AllSDKManager : MonoSingleton<AllSDKManager>
{
    /// <summary>The channel's name until the SDK has reported the real one.</summary>
    public const string UnknownChannel = "KelGame";

    public string CurrChannel { get; set; } = UnknownChannel;
}
