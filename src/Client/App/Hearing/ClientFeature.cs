namespace Kel;

/// <summary>
/// One part of the game on the client's side: it keeps what the server has said, and tells the windows. Every subclass
/// is found and made when the client starts, along with its methods marked with <see cref="MessageHandlerAttribute"/>,
/// <see cref="OnAttribute"/> and <see cref="ClearsAttribute"/>. Its only object is <c>TheClass.Instance</c>.
/// </summary>
public abstract class ClientFeature
{
    internal static Dictionary<Type, ClientFeature> MakeAll() =>
        typeof(ClientFeature).Assembly.GetTypes()
            .Where(type => type.IsSubclassOf(typeof(ClientFeature)) && !type.IsAbstract)
            .OrderBy(type => type.Name, StringComparer.Ordinal)
            .ToDictionary(type => type, type => (ClientFeature)Activator.CreateInstance(type)!);

    /// <inheritdoc cref="MsgManager.Raise"/>
    protected static void Raise<T>(T happening) where T : IHappening => MsgManager.Instance.Raise(happening);
}

public static class ClientFeatures
{
    extension<T>(T) where T : ClientFeature
    {
        public static T Instance => MsgManager.Instance.Feature<T>();
    }
}
