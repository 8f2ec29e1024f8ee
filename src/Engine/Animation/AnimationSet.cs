namespace Kel.Engine;

/// <summary>The skeleton and the states of a model, shared by all its copies.</summary>
public sealed class AnimationSet(string name, Skeleton skeleton)
{
    private static readonly StateDefinition RestPose = new(new AnimationClip("", length: 1, frameCount: 1), Loops: true);

    private readonly Dictionary<string, AnimationState> _fitted = [];

    /// <summary>No bones and no states.</summary>
    public static AnimationSet Empty { get; } = new("", new Skeleton([], [], []));

    public Skeleton Skeleton { get; } = skeleton;

    /// <summary>By name. A state that has once been played keeps the definition that it had then.</summary>
    public Dictionary<string, StateDefinition> States { get; } = [];

    /// <summary>
    /// The state that plays until another is asked for; without one the model stands in its rest pose.
    /// </summary>
    public string DefaultState { get; set; } = "";

    /// <summary>The state that setting an integer parameter to a value fades to.</summary>
    public Dictionary<(string Parameter, int Value), string> Triggers { get; } = [];

    /// <summary>
    /// An unknown state plays the default clip under its own name, so that whoever waits for its end goes on.
    /// </summary>
    internal AnimationState Find(string state)
    {
        if (_fitted.TryGetValue(state, out AnimationState? fitted)) return fitted;

        if (!States.TryGetValue(state, out StateDefinition? definition))
        {
            if (state != DefaultState && this != Empty) Log.Warning($"Model '{name}' has no animation state '{state}'");
            definition = States.GetValueOrDefault(DefaultState, RestPose) with { Next = null };
        }

        return _fitted[state] = new AnimationState(state, definition, Skeleton);
    }
}
