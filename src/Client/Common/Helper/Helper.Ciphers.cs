using System.Security.Cryptography;
using System.Text;
using StandardDes = System.Security.Cryptography.DES;

namespace Kel;

// The cipher of stored records. What can't be enciphered throws, so that it is never stored in clear;
// what can't be deciphered comes back as it is, because older records were plain.
public sealed partial class Helper
{
    /// <exception cref="CryptographicException">The key or the vector of <see cref="ClientSettings"/> is
    /// unusable.</exception>
    public static string EncryptDES(string encryptString) =>
        Convert.ToBase64String(Encipher(Encoding.UTF8.GetBytes(encryptString), ClientSettings.TextKey, ClientSettings.TextVector));

    public static string DecryptDES(string decryptString)
    {
        var cipher = new byte[decryptString.Length];
        if (!Convert.TryFromBase64String(decryptString, cipher, out int length)) return decryptString;

        byte[]? clear = Decipher(cipher[..length], ClientSettings.TextKey, ClientSettings.TextVector);
        return clear is null ? decryptString : Encoding.UTF8.GetString(clear);
    }

    private static byte[] Encipher(byte[] clear, string key, string vector)
    {
        using StandardDes cipher = CreateCipher(key, vector);
        return cipher.EncryptCbc(clear, cipher.IV);
    }

    private static byte[]? Decipher(byte[] data, string key, string vector)
    {
        try
        {
            using StandardDes cipher = CreateCipher(key, vector);
            return cipher.DecryptCbc(data, cipher.IV);
        }
        catch (CryptographicException)
        {
            return null;
        }
    }

    private static StandardDes CreateCipher(string key, string vector)
    {
        const int BlockBytes = 8;
        byte[] keyBytes = Encoding.UTF8.GetBytes(key);
        byte[] vectorBytes = Encoding.UTF8.GetBytes(vector);
        if (keyBytes.Length != BlockBytes || vectorBytes.Length != BlockBytes)
        {
            throw new CryptographicException($"The cipher's key and vector must have {BlockBytes} bytes each.");
        }

        var cipher = StandardDes.Create();
        cipher.Key = keyBytes;
        cipher.IV = vectorBytes;
        return cipher;
    }
}
