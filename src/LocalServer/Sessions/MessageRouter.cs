using System.Reflection;
using com.proto;

namespace Kel.LocalServer;

/// <summary>Decodes each frame and hands it to the feature that handles its id.</summary>
internal sealed class MessageRouter
{
    private readonly Dictionary<int, Route> _routes = [];

    public MessageRouter(IEnumerable<Feature> features)
    {
        foreach (var feature in features)
        {
            foreach (var method in feature.GetType().GetMethods(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic))
                if (method.GetCustomAttribute<HandlesAttribute>() is { } handles) Add(feature, method, handles.States);
        }
    }

    public void Handle(Session session, int id, ReadOnlyMemory<byte> body)
    {
        if (!_routes.TryGetValue(id, out var route))
        {
            session.Complain(id, "no feature handles it", isOurFault: true);
            return;
        }
        if ((route.States & session.State) == 0)
        {
            session.Complain(id, $"it makes no sense while {session.State}");

            // A player whose connection was renewed in the lobby must learn why the buttons do nothing.
            if (session.State == SessionState.Anonymous && (route.States & SessionState.Lobby) != 0) session.Refuse(ErrorCode.NotLoggedIn);
            return;
        }
        if (Decode(session, route, body) is not { } message) return;

        try
        {
            route.Method.Invoke(route.Feature, route.TakesPlayer ? session.Player : session, message);
        }
        catch (Exception error)
        {
            Log.Fault($"Server: handling {id} failed: {error}");
            session.Refuse(ErrorCode.ServerFault);
        }
    }

    private static IMessage? Decode(Session session, Route route, ReadOnlyMemory<byte> body)
    {
        try
        {
            return Wire.Merge(body, NewMessage(route.MessageType));
        }
        catch (Exception error)
        {
            session.Close($"its {route.MessageType.Name} does not decode ({error.GetType().Name})");
            return null;
        }
    }

    private static IMessage NewMessage(Type type) => (IMessage)Activator.CreateInstance(type)!;

    private void Add(Feature feature, MethodInfo method, SessionState states)
    {
        var parameters = method.GetParameters();
        bool takesPlayer = parameters[0].ParameterType == typeof(Player);
        if (takesPlayer && (states & ~SessionState.Playing) != 0)
            throw new InvalidOperationException($"{method.Name} takes a player, but there is none in some of its states.");

        var type = parameters[1].ParameterType;
        _routes.Add(NewMessage(type).Id, new Route(feature, MethodInvoker.Create(method), type, states, takesPlayer));
    }

    private sealed record Route(Feature Feature, MethodInvoker Method, Type MessageType, SessionState States, bool TakesPlayer);
}
