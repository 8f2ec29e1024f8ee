using System.Security.Cryptography;

namespace Kel;

/// <summary>Data files, plain or enciphered.</summary>
public static class MyFile
{
    /// <param name="path">A file, or an address, for whose answer the call waits.</param>
    public static TextReader? LoadFile(string path, bool isEncryption)
    {
        try
        {
            if (IsAddress(path)) return LoadFile(Download(path), isEncryption);
            if (File.Exists(path)) return LoadFile(File.ReadAllBytes(path), isEncryption);

            Log.Error($"File does not exist : {path}");
        }
        catch (Exception error) when (SafeFile.IsFileError(error))
        {
            Log.Error($"load {path} error.");
        }

        return null;
    }

    public static TextReader LoadFile(byte[] bytes, bool isEncryption) =>
        new StreamReader(new MemoryStream(isEncryption ? Helper.DecryptDES(bytes) : bytes));

    /// <summary>False, and a line in the log, when nothing was written; the old file is then untouched.</summary>
    public static bool SaveFileEncryption(byte[] data, string path)
    {
        try
        {
            SafeFile.Write(path, Helper.EncryptDES(data));
            return true;
        }
        catch (Exception error) when (error is CryptographicException || SafeFile.IsFileError(error))
        {
            Log.Fault($"{path} can't be saved", error);
            return false;
        }
    }

    internal static bool IsAddress(string path) => path.Contains("://");

    /// <summary>Nothing, and a line in the log, when the server fails or is silent for too long.</summary>
    internal static byte[] Download(string address)
    {
        using var request = new WebRequest(address);
        request.WaitHere();
        if (request.Error is not null) Log.Error($"{address} : {request.Error}");
        return request.Bytes;
    }
}
