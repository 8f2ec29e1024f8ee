namespace Kel;

// What happens in the game. Features hear of it with [On] in their parts of the managers that also handle messages.
public sealed partial class MsgManager
{
    private Listeners Listeners =>
        field ??= new Listeners(HandlerOwners, static (happening, error) => Faults.Report($"{happening}", error));

    /// <summary>Tells all who listen, in their <see cref="Order"/>, before it returns. Raise it when your own change is complete.</summary>
    public void Raise<T>(T happening) where T : IHappening => Listeners.Tell(happening);

    /// <inheritdoc cref="Listeners.TellInSteps"/>
    public IEnumerable<Order> RaiseInSteps<T>(T happening) where T : IHappening => Listeners.TellInSteps(happening);
}
