/*
 * Turns script text into a flat list of lines, each bound to the method it calls. Read checks the
 * file and hands its lines to Parse, which splits each into words. An include goes back through
 * Read and its lines land in its place; any other line goes to Resolve, which throws on an unknown
 * command before the caller gets a list.
 */
using System.Reflection;
using System.Text.RegularExpressions;

namespace Kel.Engine;

/// <summary>A line of a script, with the command that it calls.</summary>
internal sealed record RobotLine(string Place, string Text, MethodInfo Command, string[] Arguments);

/// <summary>
/// Reads scripts: one command a line, '#' starts a comment, <c>include FILE</c> takes in another script.
/// </summary>
internal static partial class RobotScript
{
    /// <summary>
    /// The outermost script has depth 0, so eight nested includes are read and a ninth throws,
    /// which is what ends a circle.
    /// </summary>
    private const int DeepestInclude = 8;

    /// <summary>
    /// Longer names come first: with 'a' and 'a b' both known, 'a b c' must find 'a b' and leave c
    /// as its argument.
    /// </summary>
    private static readonly (string[] Words, MethodInfo Method)[] Commands =
    [
        .. Discovery.Methods<RobotCommandAttribute>()
            .Select(command => (Words: command.Mark.Words.Split(' '), command.Method))
            .OrderByDescending(command => command.Words.Length),
    ];

    public static List<RobotLine> Read(string path, int depth = 0)
    {
        if (!File.Exists(path)) throw new RobotException($"{path}: there is no such script");
        if (depth > DeepestInclude) throw new RobotException($"{path}: it includes itself");

        return Parse(path, File.ReadAllLines(path), depth);
    }

    public static List<RobotLine> Parse(string path, IEnumerable<string> lines, int depth = 0)
    {
        var script = new List<RobotLine>();
        foreach ((int index, string text) in lines.Index())
        {
            string[] words = Split(text);
            // The path counts from the folder of the including script.
            if (words is ["include", var other])
                script.AddRange(Read(Path.Combine(Path.GetDirectoryName(path) ?? "", other), depth + 1));
            else if (words.Length > 0) script.Add(Resolve($"{path}({index + 1})", text.Trim(), words));
        }

        return script;
    }

    private static RobotLine Resolve(string place, string text, string[] words)
    {
        foreach ((string[] name, MethodInfo method) in Commands)
        {
            if (words.AsSpan().StartsWith(name)) return new RobotLine(place, text, method, words[name.Length..]);
        }

        throw new RobotException($"{place}: '{text}' is no command");
    }

    /// <summary>
    /// Stops at the first word that begins with '#', so 'a#b' stays one word and a '#' inside
    /// quotes survives.
    /// </summary>
    private static string[] Split(string line) =>
    [
        .. Word().Matches(line)
            .TakeWhile(word => word.Value[0] != '#')
            .Select(word => word.Groups[1].Success ? word.Groups[1].Value.Replace("\\\"", "\"").Replace("\\n", "\n") : word.Value),
    ];

    [GeneratedRegex("""
        "((?:\\"|[^"])*)"|\S+
        """)]
    private static partial Regex Word();
}
