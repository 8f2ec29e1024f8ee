/*
 * Maps message ids to the feature methods marked as their handlers. The constructor collects them
 * by reflection and throws on contradictory marks, so such mistakes show at the start and not at
 * the first message. Handle then finds the Route of an id, checks the session's state, decodes the
 * body, lets the route choose a Handler by the type field and invokes it.
 */
using System.Reflection;
using com.proto;

namespace Kel.LocalServer;

/// <summary>Decodes each frame and hands it to the feature that handles its id, or its id and type.</summary>
internal sealed class MessageRouter
{
    private readonly Dictionary<int, Route> _routes = [];

    public MessageRouter(IEnumerable<Feature> features)
    {
        foreach (var feature in features)
        {
            foreach (var (method, mark) in feature.Marked<HandlesAttribute>()) Add(feature, method, mark);
        }
    }

    public bool Knows(int id) => _routes.ContainsKey(id);

    public void Handle(Session session, int id, ReadOnlyMemory<byte> body)
    {
        Handler? handler = null;
        IMessage? message = null;
        if (_routes.TryGetValue(id, out var route))
        {
            // This first check takes the states of all handlers together and spares decoding when
            // none could apply. Decode has already closed the session when it returns null.
            if (!Suits(session, id, route.States) || (message = Decode(session, route, body)) is null) return;
            handler = route.HandlerOf(message);
        }
        if (handler is null)
        {
            session.Complain(
                id, route is null ? "no feature handles it" : "no feature handles its type", isOurFault: true);
            return;
        }
        // The chosen handler may allow less than its route. With one type for LoadingMap (8) and
        // another for InWorld (16), the route allows 24, so a message of the second type sent
        // while loading is stopped only here.
        if (!Suits(session, id, handler.States)) return;

        try
        {
            // Player is set here: Add admits player handlers for playing states only, and a
            // session is in those only while it has a player.
            handler.Invoker.Invoke(handler.Feature, handler.TakesPlayer ? session.Player : session, message);
        }
        catch (Exception error)
        {
            // A failing handler costs its sender an error reply, not the connection, and the
            // exception does not reach the loop that serves the others.
            Log.Fault($"Server: handling {id} failed: {error}");
            session.Refuse(ErrorCode.ServerFault);
        }
    }

    private static bool Suits(Session session, int id, SessionState states)
    {
        // A session's state is a single bit, so one common bit is enough: InWorld (16) suits
        // Playing (24).
        if ((states & session.State) != 0) return true;

        session.Complain(id, $"it makes no sense while {session.State}");

        // A player whose connection was renewed in the lobby must learn why the buttons do nothing.
        if (session.State == SessionState.Anonymous && (states & SessionState.Lobby) != 0)
            session.Refuse(ErrorCode.NotLoggedIn);
        return false;
    }

    private static IMessage? Decode(Session session, Route route, ReadOnlyMemory<byte> body)
    {
        try
        {
            return Wire.Merge(body, NewMessage(route.MessageType));
        }
        catch (Exception error)
        {
            // Any exception while decoding counts against the peer and ends its connection.
            session.Close($"its {route.MessageType.Name} does not decode ({error.GetType().Name})");
            return null;
        }
    }

    private static IMessage NewMessage(Type type) => (IMessage)Activator.CreateInstance(type)!;

    private void Add(Feature feature, MethodInfo method, HandlesAttribute mark)
    {
        var parameters = method.GetParameters();
        var handler = new Handler(feature, method, mark.States, TakesPlayer: parameters[0].ParameterType == typeof(Player));
        // Masking out Playing leaves the states without a player. Lobby | Playing is 30, which
        // leaves 6 and throws.
        if (handler.TakesPlayer && (mark.States & ~SessionState.Playing) != 0)
            throw new InvalidOperationException($"{handler.Name} takes a player, but there is none in some of its states.");

        var type = parameters[1].ParameterType;
        // Id can be read only from an instance, so an empty message is made for it.
        int id = NewMessage(type).Id;
        // The first handler fixes the message type of an id; a later one with another type fails
        // the check below.
        _routes.TryAdd(id, new Route(type));
        if (_routes[id].MessageType != type)
            throw new InvalidOperationException($"{handler.Name}: {id} is read as {_routes[id].MessageType.Name}.");
        _routes[id].Add(handler, mark);
    }

    private sealed record Handler(Feature Feature, MethodInfo Method, SessionState States, bool TakesPlayer)
    {
        /// <summary>
        /// Created once for each handler, so that reflection is not prepared anew for every
        /// message.
        /// </summary>
        public MethodInvoker Invoker { get; } = MethodInvoker.Create(Method);

        public string Name => $"{Feature.GetType().Name}.{Method.Name}";
    }

    private sealed class Route(Type messageType)
    {
        /// <summary>
        /// Key of the handler that names no type. A message without a known type field gets this
        /// key too.
        /// </summary>
        private const long AnyType = long.MinValue;

        private readonly Dictionary<long, Handler> _byType = [];
        private PropertyInfo? _typeField;

        public Type MessageType => messageType;

        /// <summary>The states of all the message's handlers.</summary>
        public SessionState States { get; private set; }

        /// <summary>
        /// With handlers for type 1 and for no type, a message of type 3 finds nothing under 3 and
        /// falls back to the latter. Null means that there is no fallback either.
        /// </summary>
        public Handler? HandlerOf(IMessage message) =>
            _byType.GetValueOrDefault(KeyOf(_typeField?.GetValue(message))) ?? _byType.GetValueOrDefault(AnyType);

        public void Add(Handler handler, HandlesAttribute mark)
        {
            if (mark.Type is not null)
            {
                PropertyInfo? named = messageType.GetProperty(mark.By ?? "type")
                    ?? messageType.GetProperty(mark.By ?? "type1");
                // The first typed handler sets the field for the whole route; the others must
                // resolve to the same one, as a message is looked up by one field only.
                if (named is null || named != (_typeField ??= named))
                    throw new InvalidOperationException($"{handler.Name} must name the type field of {messageType.Name} with By.");
            }

            long key = KeyOf(mark.Type);
            // Two handlers without a type share the key AnyType, so they collide here as well.
            if (!_byType.TryAdd(key, handler))
                throw new InvalidOperationException($"{handler.Name} and {_byType[key].Name} handle the same request.");
            States |= handler.States;
        }

        /// <summary>
        /// Enum values and numbers of any width become the same key, so a mark with the number 2
        /// matches a field whose enum value is 2.
        /// </summary>
        private static long KeyOf(object? type) => type is null ? AnyType : Convert.ToInt64(type, null);
    }
}
