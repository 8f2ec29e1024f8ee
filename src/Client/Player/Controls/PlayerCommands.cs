using System.Collections;

namespace Kel;

/// <summary>The robot's commands for the world.</summary>
internal static class PlayerCommands
{
    private const float ArrivedWithin = 0.3f;

    private static Player Player => Player.MainPlayer;

    /// <summary><c>wait map ID [SECONDS]</c>: until the player stands on that map and has the controls.</summary>
    [RobotCommand("wait map")]
    public static IEnumerator WaitForMap(RobotCall call) =>
        RobotCall.Until(() => MapComplaint((int)call.Number(0)), call.Number(1, 30));

    /// <summary><c>wait line NUMBER [SECONDS]</c></summary>
    [RobotCommand("wait line")]
    public static IEnumerator WaitForLine(RobotCall call) => RobotCall.Until(
        () => SceneManager.Instance.mapLine == call.Number(0)
            ? MapComplaint(Player.MapModelID)
            : $"the line is {SceneManager.Instance.mapLine}",
        call.Number(1, 10));

    /// <summary>
    /// <c>stick X Y SECONDS</c>: drags the stick on the screen, right and up from -1 to 1, and lets go.
    /// </summary>
    [RobotCommand("stick")]
    public static IEnumerator Stick(RobotCall call)
    {
        Joystick stick = Stage.FindAll<Joystick>().Find(found => found.Object.IsShown)
            ?? throw new RobotException("no stick is shown");
        Vector2 from = WidgetScreen.ToPointer(stick.Find("joystickpad").Position);
        if (Touch.HitTest(from) != stick.Object)
            throw new RobotException($"the stick is covered by {Touch.HitTest(from)?.Path}");

        Vector2 to = from + new Vector2(call.Number(0), call.Number(1)) * stick.Radius;
        Input.Post(InputEvent.Press(from, PointerButton.Left));
        Input.Post(InputEvent.Move(to));
        yield return RobotCall.Pause(call.Number(2));

        Input.Post(InputEvent.Release(to, PointerButton.Left));
        yield return null;
    }

    /// <summary><c>walk X Z</c>: sets off as after a tap on that place, and doesn't wait.</summary>
    [RobotCommand("walk")]
    public static void Walk(RobotCall call)
    {
        if (!Player.Get<PlayerControls>()!.WalkTo(PlaceOf(call)))
            throw new RobotException("the player can't be steered");
    }

    /// <summary><c>goto X Z [SECONDS]</c>: walks until the player is there, or a door has taken it away.</summary>
    [RobotCommand("goto")]
    public static IEnumerator GoTo(RobotCall call)
    {
        Walk(call);
        int map = SceneManager.Instance.CurMapModelID;
        return RobotCall.Until(
            () => SceneManager.Instance.CurMapModelID != map ? null : PlaceComplaint(call, ArrivedWithin), call.Number(2, 120));
    }

    /// <summary><c>expect near X Z [METRES]</c></summary>
    [RobotCommand("expect near")]
    public static IEnumerator ExpectPlace(RobotCall call) =>
        RobotCall.Until(() => PlaceComplaint(call, call.Number(2, 1)), 0);

    /// <summary><c>wait near X Z [METRES [SECONDS]]</c>: for a player who is on the way by itself.</summary>
    [RobotCommand("wait near")]
    public static IEnumerator WaitForPlace(RobotCall call) =>
        RobotCall.Until(() => PlaceComplaint(call, call.Number(2, 1)), call.Number(3, 60));

    /// <summary><c>wait holding GOODS LEAST [MOST [SECONDS]]</c></summary>
    [RobotCommand("wait holding")]
    public static IEnumerator WaitForGoods(RobotCall call) => RobotCall.Until(
        () => Player.GetGoodsNum(PackedText.IntOrZero(call.Text(0))) is var held
            && (held < call.Number(1) || held > call.Number(2, float.MaxValue))
            ? $"the player holds {held}"
            : null,
        call.Number(3, 60));

    /// <summary><c>expect role NAME</c></summary>
    [RobotCommand("expect role")]
    public static IEnumerator ExpectRole(RobotCall call) =>
        RobotCall.Until(() => Player.DisName == call.Text(0) ? null : $"the role is '{Player.DisName}'", 0);

    private static Vector3 PlaceOf(RobotCall call) => new(call.Number(0), 0, call.Number(1));

    private static string? PlaceComplaint(RobotCall call, float slack) =>
        Player.Position.DistanceXZ(PlaceOf(call)) <= slack ? null : $"the player stands at {Player.Position}";

    private static string? MapComplaint(int map) => SceneManager.Instance switch
    {
        { IsLoadingScene: true } scenes => $"the map {scenes.CurMapModelID} is loading",
        { IsMainScene: false } scenes => $"the scene is {scenes.CurrentScene}",
        { CurMapModelID: int current } when current != map => $"the map is {current}",
        _ => NetManager.IsConnect ? null : "there is no connection",
    };
}
