using System.Collections;

namespace Kel;

/// <summary>The robot's commands for a fight.</summary>
internal static class FightCommands
{
    /// <summary><c>wait target [SECONDS]</c>: presses the key for the next target until there is one.</summary>
    [RobotCommand("wait target")]
    public static IEnumerator WaitForTarget(RobotCall call) => RobotCall.Until(
        () =>
        {
            if (UIManager.Instance.SelectObject is not null) return null;

            Input.Post(InputEvent.KeyDown(Key.Tab));
            Input.Post(InputEvent.KeyUp(Key.Tab));
            return "there is no target";
        },
        call.Number(0, 15));

    /// <summary><c>wait kill [SECONDS]</c>: until the selected object is dead.</summary>
    [RobotCommand("wait kill")]
    public static IEnumerator WaitForKill(RobotCall call)
    {
        MapObject target = UIManager.Instance.SelectObject ?? throw new RobotException("nothing is selected");
        return RobotCall.Until(
            () => target.HP > 0 ? $"{target.DisName} has {target.HP} hit points" : null, call.Number(0, 15));
    }

    /// <summary>
    /// <c>perform SKILL</c>: the player goes through anybody's skill, at its target or at a point ahead.
    /// Nothing is hurt.
    /// </summary>
    [RobotCommand("perform")]
    public static void Perform(RobotCall call)
    {
        const float Ahead = 5;
        Player player = Player.MainPlayer;
        SkillTemplate skill = SkillTemplateData.GetTemplate((int)call.Number(0), 1)
            ?? throw new RobotException("there is no such skill");
        MapObject? target = UIManager.Instance.SelectObject;
        player.PlaySkill(skill, target, target?.Position ?? player.Position + player.Object.Forward * Ahead);
    }

    /// <summary><c>wait warning [SECONDS]</c>: until the selected object chants, and an effect shows it.</summary>
    [RobotCommand("wait warning")]
    public static IEnumerator WaitForWarning(RobotCall call) => RobotCall.Until(
        () => UIManager.Instance.SelectObject is { } target && target.IsInBehaviourType(BehaviourType.PreSkill)
            && Effect.Active.Any(effect => effect.Owner == target && effect.SkillID != 0 && effect.MainModel is { IsShown: true })
            ? null
            : "no warning is shown",
        call.Number(0, 15));

    /// <summary><c>keep KEY</c>: holds a key down while the script goes on, until <c>release KEY</c>.</summary>
    [RobotCommand("keep")]
    public static void Keep(RobotCall call) => Input.Post(InputEvent.KeyDown(Enum.Parse<Key>(call.Text(0))));

    [RobotCommand("release")]
    public static void Release(RobotCall call) => Input.Post(InputEvent.KeyUp(Enum.Parse<Key>(call.Text(0))));
}
