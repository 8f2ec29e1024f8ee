using System.Security.Cryptography;

namespace Kel;

/// <summary>
/// The signature that lets downloaded code run: ECDSA on P-256 over the whole assembly, appended to it.
/// </summary>
public static class ScriptSignature
{
    /// <summary>
    /// The public key's file among the shipped packages. It is only ever read from there, never from a server.
    /// </summary>
    public const string PublicKeyFile = "script-key.pem";

    private const int SignatureLength = 64;

    public static byte[] Sign(byte[] assembly, ECDsa key) =>
        [.. assembly, .. key.SignData(assembly, HashAlgorithmName.SHA256)];

    /// <summary>False too when no key was shipped.</summary>
    public static bool IsTrusted(ReadOnlySpan<byte> signed)
    {
        if (signed.Length <= SignatureLength) return false;

        try
        {
            using var key = ECDsa.Create();
            key.ImportFromPem(File.ReadAllText(Path.Combine(PackageFolder.Shipped, PublicKeyFile)));
            return key.VerifyData(signed[..^SignatureLength], signed[^SignatureLength..], HashAlgorithmName.SHA256);
        }
        catch (Exception error) when (error is CryptographicException or ArgumentException || SafeFile.IsFileError(error))
        {
            Log.Fault($"The key for script assemblies can't be read: {error.Message}");
            return false;
        }
    }

    /// <summary>The assembly without its signature.</summary>
    /// <exception cref="CryptographicException">The signature doesn't verify.</exception>
    internal static MemoryStream Open(byte[] signed) => IsTrusted(signed)
        ? new MemoryStream(signed, 0, signed.Length - SignatureLength, writable: false)
        : throw new CryptographicException("The script assembly is not signed with our key.");
}
