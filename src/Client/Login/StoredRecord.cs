using System.Security.Cryptography;

namespace Kel;

/// <summary>
/// Records of the login in the settings store, as enciphered XML. One that can't be read counts as none.
/// </summary>
internal static class StoredRecord
{
    public static T? Read<T>(string key) where T : class =>
        Settings.Has(key) ? MyXML.LoadData<T>(Helper.DecryptDES(Settings.Get(key))) : null;

    public static void Write<T>(string key, T record)
    {
        try
        {
            Settings.Set(key, Helper.EncryptDES(MyXML.GetData(record)));
        }
        catch (Exception error) when (error is CryptographicException or InvalidOperationException)
        {
            Log.Fault($"The record {key} is not stored: {error.Message}");
        }
    }
}
