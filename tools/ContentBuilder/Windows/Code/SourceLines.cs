using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;

namespace Kel.ContentBuilder.Windows.Code;

/// <summary>Finds the lines of an assembly's code, by the symbol file beside it.</summary>
internal sealed class SourceLines(Assembly assembly) : IDisposable
{
    private readonly MetadataReaderProvider _provider =
        MetadataReaderProvider.FromPortablePdbStream(File.OpenRead(Path.ChangeExtension(assembly.Location, ".pdb")));

    public void Dispose() => _provider.Dispose();

    public ContentProblem ProblemAt(KnownCall call, string reason)
    {
        MetadataReader symbols = _provider.GetMetadataReader();
        var method = (MethodDefinitionHandle)MetadataTokens.EntityHandle(call.Caller.MetadataToken);
        SequencePoint[] statements = [.. symbols.GetMethodDebugInformation(method).GetSequencePoints().Where(point => !point.IsHidden)];

        // The last that begins at or before the call. The compiler's own methods have none.
        SequencePoint statement = statements.LastOrDefault(
            point => point.Offset <= call.Offset, statements.FirstOrDefault());
        if (statement.Document.IsNil) return new ContentProblem(call.User.FullName!, 1, reason);

        string file = symbols.GetString(symbols.GetDocument(statement.Document).Name);
        return new ContentProblem(
            Path.GetRelativePath(Repository.Root!, file).Replace('\\', '/'), statement.StartLine, reason, statement.StartColumn);
    }
}
