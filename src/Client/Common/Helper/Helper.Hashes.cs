namespace Kel;

// The device's identity, and the digests that servers expect. None of these protects a secret.
public sealed partial class Helper
{
    public static string DeviceID => Device.Id;

    /// <summary>The account name of the quick login.</summary>
    public static string GetMacStr() => DeviceID;
}
