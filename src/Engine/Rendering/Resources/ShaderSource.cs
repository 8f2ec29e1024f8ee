using System.Text;
using System.Text.RegularExpressions;

namespace Kel.Engine;

/// <summary>
/// GLSL with its includes written out, which knows the file and line that each of its lines came from.
/// </summary>
internal sealed partial class ShaderSource
{
    private const int DeepestInclude = 8;

    private readonly StringBuilder _text = new();
    private readonly List<(string File, int Line)> _origins = [];

    public ShaderSource(string file, string text) => Append(file, text, depth: 0);

    /// <summary>The text of one of the engine's shader files; an error directive if there is none.</summary>
    public static string Read(string file)
    {
        using Stream? stream = typeof(ShaderSource).Assembly.GetManifestResourceStream("Shaders/" + file);
        return stream is null ? $"#error there is no shader file {file}" : new StreamReader(stream).ReadToEnd();
    }

    public string ForStage(IEnumerable<string> defines) =>
        $"#version 330 core\n{string.Concat(defines.Select(name => $"#define {name}\n"))}#line 1\n{_text}";

    /// <summary>Puts file and line in place of the positions in a compiler's message.</summary>
    public string Locate(string message) => Position().Replace(message.Trim(), match =>
    {
        bool isOurs = int.TryParse(match.Groups[1].ValueSpan, out int line) && line >= 1 && line <= _origins.Count;
        return isOurs ? $"{_origins[line - 1].File}:{_origins[line - 1].Line}" : match.Value;
    });

    // Drivers write line 12 as "0:12" or "0(12)".
    [GeneratedRegex(@"\b0[:(](\d+)\)?")]
    private static partial Regex Position();

    private void Append(string file, string text, int depth)
    {
        int number = 0;
        foreach (ReadOnlySpan<char> line in text.AsSpan().EnumerateLines())
        {
            number++;
            if (line.TrimStart().StartsWith("#include") && depth < DeepestInclude)
            {
                string included = line.Trim()["#include".Length..].Trim(" \"").ToString();
                Append(included, Read(included), depth + 1);
                continue;
            }

            _text.Append(line).Append('\n');
            _origins.Add((file, number));
        }
    }
}
