namespace Kel;

public delegate void StateEventHandler(object?[]? infos);

/// <summary>
/// A current and a previous state, with listeners. A state is reached at once or by shares that add up to 100.
/// </summary>
public abstract class StateBase
{
    protected const int Whole = 100;

    private readonly Dictionary<int, List<StateEventHandler>> StateEvents = [];
    private readonly Dictionary<int, int> StateValue = [];

    public virtual int PreState { get; private set; }
    public virtual int CurrentState { get; private set; }

    public virtual void AddListener(StateEventHandler handler, int state)
    {
        if (!StateEvents.TryGetValue(state, out var handlers)) StateEvents[state] = handlers = [];
        handlers.Add(handler);
    }

    public virtual void DelListener(StateEventHandler handler, int state) =>
        StateEvents.GetValueOrDefault(state)?.Remove(handler);

    public void SetState(int state, int value, object?[]? infos)
    {
        if (value < Whole)
        {
            StateValue[state] = StateValue.GetValueOrDefault(state) + value;
            if (StateValue[state] < Whole) return;
            StateValue.Remove(state);
        }

        PreState = CurrentState;
        CurrentState = state;
        Log.Info($"--------------- [{GetType().Name}] state change: {PreState}->{CurrentState} ");
        SetEvent(state, infos);
    }

    private void SetEvent(int state, object?[]? infos)
    {
        if (!StateEvents.TryGetValue(state, out var handlers)) return;

        // By index: a handler that is added meanwhile runs in the same pass.
        for (int i = 0; i < handlers.Count; i++) handlers[i](infos);
    }
}

/// <summary>A static front over one shared <see cref="StateBase"/>.</summary>
public sealed class AppState : StateBase
{
    public static readonly StateBase appState = new AppState();

    public static void SetState(int state) => appState.SetState(state, Whole, null);

    public static void SetState(int state, int value) => appState.SetState(state, value, null);

    public static void SetState(int state, object?[]? infos) => appState.SetState(state, Whole, infos);

    public static new void AddListener(StateEventHandler handler, int state) => appState.AddListener(handler, state);

    public static new void DelListener(StateEventHandler handler, int state) => appState.DelListener(handler, state);
}
