using System.Reflection;

namespace Kel.LocalServer;

/// <summary>Marks a <see cref="DungeonRun"/> as that of all dungeons of a kind.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class RunsDungeonAttribute(DungeonKind kind) : Attribute
{
    internal static readonly Dictionary<DungeonKind, Type> Classes = typeof(DungeonRun).Assembly.GetTypes()
        .Where(type => type.IsDefined(typeof(RunsDungeonAttribute)))
        .ToDictionary(type => type.GetCustomAttribute<RunsDungeonAttribute>()!.Kind);

    public DungeonKind Kind => kind;
}
