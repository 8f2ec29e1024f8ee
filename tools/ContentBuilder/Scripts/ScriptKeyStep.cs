using System.Security.Cryptography;
using System.Text;

namespace Kel.ContentBuilder;

/// <summary>Ships the public half of the key that signs script assemblies. The private half never leaves the user's data folder.</summary>
public sealed class ScriptKeyStep : IContentStep
{
    private const string KeyFile = "script-signing-key.pem";

    /// <summary>Writes a copy of the assembly that clients of this user's builds accept.</summary>
    public static void Sign(string assembly, string signed)
    {
        using ECDsa key = OpenKey();
        SafeFile.Write(signed, ScriptSignature.Sign(File.ReadAllBytes(assembly), key));
    }

    public IEnumerable<ContentJob> Plan(ContentSources sources)
    {
        using ECDsa key = OpenKey();
        string publicHalf = key.ExportSubjectPublicKeyInfoPem();
        return
        [
            new ContentJob("script key", output => output.LooseFile(ScriptSignature.PublicKeyFile, Encoding.ASCII.GetBytes(publicHalf)))
            {
                Code = ["tools/ContentBuilder/Scripts", "src/Foundation/Scripts/ScriptSignature.cs"],
                Key = publicHalf,
            },
        ];
    }

    private static ECDsa OpenKey()
    {
        string path = Path.Combine(UserFolders.Data, KeyFile);
        if (!File.Exists(path)) CreateKey(path);

        var key = ECDsa.Create();
        key.ImportFromPem(File.ReadAllText(path));
        return key;
    }

    private static void CreateKey(string path)
    {
        string draft = $"{path}.{Guid.NewGuid():N}.tmp";
        using (var key = ECDsa.Create(ECCurve.NamedCurves.nistP256))
            SafeFile.Write(draft, Encoding.ASCII.GetBytes(key.ExportPkcs8PrivateKeyPem()), isPrivate: true);

        try
        {
            File.Move(draft, path, overwrite: false);
        }
        catch (IOException) when (File.Exists(path))
        {
            // Another build was quicker, and its key holds.
            File.Delete(draft);
        }
    }
}
