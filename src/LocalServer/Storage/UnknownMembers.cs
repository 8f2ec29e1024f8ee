using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using System.Text.Json;
using System.Text.Json.Serialization.Metadata;

namespace Kel.LocalServer;

/// <summary>
/// What the save holds of an object beyond the members that this build knows: a newer one has written it, or a member has been renamed.
/// It stays with the object, and goes back into the save with it.
/// </summary>
internal static class UnknownMembers
{
    private static readonly ConditionalWeakTable<object, Dictionary<string, JsonElement>> Kept = [];
    private static readonly ConcurrentDictionary<string, bool> Told = [];

    /// <summary>Makes the serializer keep them for objects of that type.</summary>
    public static void Keep(JsonTypeInfo type)
    {
        if (type.Kind != JsonTypeInfoKind.Object) return;

        JsonPropertyInfo unknown = type.CreateJsonPropertyInfo(typeof(Dictionary<string, JsonElement>), nameof(UnknownMembers));
        unknown.IsExtensionData = true;
        unknown.Get = static owner => Kept.TryGetValue(owner, out Dictionary<string, JsonElement>? members) ? members : null;
        unknown.Set = static (owner, members) => Kept.Add(owner, (Dictionary<string, JsonElement>)members!);
        type.Properties.Add(unknown);
        type.OnDeserialized = Tell;
    }

    private static void Tell(object owner)
    {
        if (!Kept.TryGetValue(owner, out Dictionary<string, JsonElement>? members)) return;

        // A value has no identity to which anything could be tied.
        string fate = owner is ValueType ? "It is lost" : "It is kept";
        foreach (string member in members.Keys)
        {
            string name = $"{owner.GetType().Name}.{member}";
            if (Told.TryAdd(name, true)) Log.Fault($"Server: the save holds {name}, which this version doesn't know. {fate}.");
        }
    }
}
