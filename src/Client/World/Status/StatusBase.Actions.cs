/*
 * Turns action ids into animation state names and starts those states on the owner's animator.
 * Play cuts and CrossFade blends; both get the name through StateOf, from a table filled once when
 * the type is initialized. Without an animator or a name they start nothing and return false, upon
 * which PlayBehaviour and _PlayInvoke time no end and run no callback.
 */
namespace Kel;

public partial class StatusBase
{
    /// <summary>The share of the new state's length over which one action fades into the next.</summary>
    protected const float Blend = 0.05f;

    /// <summary>The animation state of each action.</summary>
    public static IReadOnlyDictionary<ActionID, string> ActionNameDic { get; } = NameActions();

    /// <summary>Cuts to the beginning of an action.</summary>
    public virtual bool Play(ActionID actionID, float transitionDuration = Blend)
    {
        if (Animator is not { } states || StateOf(actionID) is not { } state) return false;

        states.Play(state);
        return true;
    }

    /// <summary>
    /// Fades to an action. One that is looping already goes on, so that a change of course doesn't break the stride.
    /// </summary>
    public virtual bool CrossFade(ActionID actionID, float transitionDuration = Blend)
    {
        if (Animator is not { } states || StateOf(actionID) is not { } state) return false;

        // A state that is being faded to counts as shown, so asking for a looping run again in
        // mid-fade doesn't restart it. One that doesn't loop, or that the set doesn't list, is
        // faded to afresh.
        bool isLooping = Shows(actionID) && states.Set.States.GetValueOrDefault(state) is { Loops: true };
        if (!isLooping) states.ForceCrossFade(state, transitionDuration);
        // True also when the loop was left alone, since callers time the end of the action by it.
        return true;
    }

    /// <summary>Whether that action is playing, or being faded to.</summary>
    public bool Shows(ActionID actionID) =>
        Animator is { } states && (states.NextState ?? states.CurrentState) == StateOf(actionID);

    public virtual void SetAnimatorSpeed(float speed) => Animator?.Speed = speed;

    /// <summary>
    /// An id without a name is logged and gives null rather than throwing, so the caller can
    /// decline the action.
    /// </summary>
    private static string? StateOf(ActionID action)
    {
        if (ActionNameDic.TryGetValue(action, out string? state)) return state;

        Log.Error($"播放动作 {action} 错误：it has no animation state");
        return null;
    }

    private static Dictionary<ActionID, string> NameActions()
    {
        var names = new Dictionary<ActionID, string>
        {
            [ActionID.IDLE] = "stand",
            [ActionID.FSTAND] = "fstand",
            [ActionID.FRUN] = "frun",
            [ActionID.RUN] = "run",
            [ActionID.DEAD] = "death",
            [ActionID.Die] = "death",
            [ActionID.HURT] = "hit1",
            [ActionID.SHOW_1] = "switch1",
            [ActionID.SHOW_2] = "switch2",
            [ActionID.ID_DIYER] = "diyer",
            [ActionID.SHOW_STAND] = "showstand",
            [ActionID.DODGE] = "shanbi",
            [ActionID.DIZZINESS] = "xuanyun",
            [ActionID.GATHER] = "pick",
            [ActionID.MEDITATION] = "meditation",
            [ActionID.BORN] = "born",
            [ActionID.J_RUN_DOWN] = "jumpdown",
            [ActionID.J_RUN_END] = "jumpend",
            [ActionID.M_IDLE] = "mstand",
            [ActionID.M_RUN] = "mrun",
            [ActionID.M_UP] = "mup",
            [ActionID.M_DOWN] = "mdown",
            [ActionID.M_IDLE_2] = "mstand2",
            [ActionID.M_RUN_2] = "mrun2",
            [ActionID.M_IDLE_3] = "mstand3",
            [ActionID.M_RUN_3] = "mrun3",
        };
        Number(ActionID.ATK_1, ActionID.ATK_21, "attack");
        Number(ActionID.SING_1, ActionID.SING_3, "sing");
        Number(ActionID.J_RUN_1, ActionID.J_RUN_4, "jump");
        // The name is the member's own in lower case, so Cam_1_1 becomes "cam_1_1". Renaming a
        // member changes the state it looks for.
        for (ActionID shot = ActionID.Cam_1_1; shot <= ActionID.Cam_2_5; shot++)
            names[shot] = shot.ToString().ToLowerInvariant();
        return names;

        void Number(ActionID first, ActionID last, string stem)
        {
            // Numbers count from 1 by distance from the first id: two past J_RUN_1 gives "jump3".
            // A gap in the enum's values would shift the later names.
            for (ActionID action = first; action <= last; action++) names[action] = $"{stem}{action - first + 1}";
        }
    }
}
