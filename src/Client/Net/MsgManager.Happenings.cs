namespace Kel;

// Who hears what the server says, and what happens in the game.
public sealed partial class MsgManager
{
    private readonly Dictionary<Type, ClientFeature> _features = ClientFeature.MakeAll();

    /// <summary>All whose methods may be marked with <see cref="MessageHandlerAttribute"/>.</summary>
    internal IEnumerable<object> HandlerOwners =>
        [this, GameObjectManager.Instance, GoodsManager.Instance, .. _features.Values];

    private Listeners Listeners =>
        field ??= new Listeners(HandlerOwners, static (happening, error) => Faults.Report($"{happening}", error));

    /// <summary>
    /// Tells all who listen, in their <see cref="Order"/>, before it returns. Raise it when your own
    /// change is complete.
    /// </summary>
    public void Raise<T>(T happening) where T : IHappening => Listeners.Tell(happening);

    /// <inheritdoc cref="Listeners.TellInSteps"/>
    public IEnumerable<Order> RaiseInSteps<T>(T happening) where T : IHappening => Listeners.TellInSteps(happening);

    internal T Feature<T>() where T : ClientFeature => (T)_features[typeof(T)];

    internal void AddListener(object owner) => Listeners.Add(owner);

    internal void RemoveListener(object owner) => Listeners.Remove(owner);
}
