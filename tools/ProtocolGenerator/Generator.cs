using System.Collections.Immutable;
using System.Text;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Text;

namespace ProtocolGenerator;

/// <summary>Makes the protocol's classes from a project's .proto files while it compiles.</summary>
[Generator]
public sealed class Generator : IIncrementalGenerator
{
    private static readonly DiagnosticDescriptor BadFile =
        new("PROTO1", "Protocol file", "{0}", "Protocol", DiagnosticSeverity.Error, isEnabledByDefault: true);

    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        var sources = context.AdditionalTextsProvider
            .Where(static file => file.Path.EndsWith(".proto", StringComparison.OrdinalIgnoreCase))
            .Select(static (file, cancel) => (file.Path, Text: file.GetText(cancel)?.ToString() ?? ""));
        context.RegisterSourceOutput(sources.Collect(), Generate);
    }

    private static void Generate(SourceProductionContext output, ImmutableArray<(string Path, string Text)> sources)
    {
        try
        {
            var files = sources.Select(source => ProtoParser.Parse(source.Path, source.Text)).ToList();
            var writer = new CSharpWriter(files);
            foreach (var file in files)
                output.AddSource(Path.GetFileNameWithoutExtension(file.Path) + ".g.cs", SourceText.From(writer.Write(file), Encoding.UTF8));
        }
        catch (ProtoException error)
        {
            var start = new LinePosition(error.Line - 1, 0);
            var location = Location.Create(error.Path, default, new LinePositionSpan(start, start));
            output.ReportDiagnostic(Diagnostic.Create(BadFile, location, error.Message));
        }
    }
}
