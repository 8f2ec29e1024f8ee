using System.ComponentModel;
using System.Reflection;

namespace Kel.LocalServer;

/// <summary>
/// Makes a feature's method a console command. The line's words become its parameters; it may return a text to print. A
/// first parameter of type <see cref="Player"/> is the role named by a leading "@name", else the one that entered last.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class ConsoleCommandAttribute(string name, string help) : Attribute
{
    public string Name { get; } = name;
    public string Help { get; } = help;
}

/// <summary>A command cannot be carried out; the message says why.</summary>
public sealed class ConsoleException(string message) : Exception(message);

internal sealed class ServerConsole
{
    private readonly GameServer _server;
    private readonly SortedDictionary<string, Command> _commands = [];

    public ServerConsole(GameServer server, IEnumerable<Feature> features)
    {
        _server = server;
        foreach (var feature in features)
        {
            foreach (var (method, mark) in feature.Marked<ConsoleCommandAttribute>())
            {
                // Add throws on a name that is already there, so two commands of one name stop the
                // construction.
                _commands.Add(mark.Name, new Command(feature, method, mark));
            }
        }
    }

    public string Execute(string line)
    {
        var words = new Queue<string>(line.Split(' ', StringSplitOptions.RemoveEmptyEntries));
        string? roleName = words.TryPeek(out string? first) && first.StartsWith('@') ? words.Dequeue()[1..] : null;
        if (!words.TryDequeue(out string? name) || name == "help")
            return string.Join('\n', _commands.Values.Select(command => $"{command.Usage,-44} {command.Mark.Help}"));
        if (!_commands.TryGetValue(name, out var command))
            throw new ConsoleException($"No command '{name}'; try 'help'.");

        // The array is filled here in full, and Bind takes a word for each parameter except a
        // Player. What is then left in the queue is one word too many.
        object?[] arguments = [.. command.Method.GetParameters().Select(parameter => Bind(command, parameter, words, roleName))];
        if (words.Count > 0) throw command.Misuse();
        // Without this flag an exception from the command would arrive wrapped in a
        // TargetInvocationException, and its own type would be hidden. A result that is no string,
        // or none at all, becomes an empty text.
        return command.Method.Invoke(command.Feature, BindingFlags.DoNotWrapExceptions, null, arguments, null) as string
            ?? "";
    }

    private object? Bind(Command command, ParameterInfo parameter, Queue<string> words, string? roleName)
    {
        if (parameter.ParameterType == typeof(Player)) return FindPlayer(roleName);
        if (!words.TryDequeue(out string? word))
            return parameter.HasDefaultValue ? parameter.DefaultValue : throw command.Misuse();

        try
        {
            object? value = TypeDescriptor.GetConverter(parameter.ParameterType).ConvertFromInvariantString(word);
            // "NaN" converts to a float without an error, so it has to be refused by hand.
            return value is float number && !float.IsFinite(number) ? throw command.Misuse() : value;
        }
        catch (Exception error) when (error is ArgumentException or FormatException)
        {
            throw command.Misuse();
        }
    }

    private Player FindPlayer(string? name) =>
        _server.Players.LastOrDefault(player => name is null || player.Character.Name == name)
        ?? throw new ConsoleException(name is null ? "Nobody is in the world." : $"'{name}' is not in the world.");

    private sealed record Command(Feature Feature, MethodInfo Method, ConsoleCommandAttribute Mark)
    {
        public string Usage => Mark.Name + string.Concat(Method.GetParameters()
            .Where(parameter => parameter.ParameterType != typeof(Player))
            .Select(parameter => parameter.HasDefaultValue ? $" [{parameter.Name}]" : $" <{parameter.Name}>"));

        public ConsoleException Misuse() => new($"Usage: {Usage}");
    }
}
