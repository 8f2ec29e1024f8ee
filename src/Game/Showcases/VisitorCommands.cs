using System.Collections;

namespace Kel.Game.Showcases;

/// <summary>The robot's commands for <see cref="SceneShowcase"/>.</summary>
internal static class VisitorCommands
{
    private static Figure Figure =>
        Stage.FindAll<Visitor>().FirstOrDefault()?.Figure ?? throw new RobotException("there is no visitor");

    /// <summary><c>visitor runs POINT [SECONDS]</c>: to a named point of the scene, where it must arrive.</summary>
    [RobotCommand("visitor runs")]
    public static IEnumerator Run(RobotCall call)
    {
        Vector3 goal = Scenes.Active?.Point(call.Text(0))?.Position
            ?? throw new RobotException($"the scene has no point '{call.Text(0)}'");
        Figure figure = Figure;
        figure.Agent.SetDestination(goal);
        return RobotCall.Until(() => Complaint(figure, goal, 0.1f), call.Number(1, 90));
    }

    /// <summary><c>visitor appears X Z</c></summary>
    [RobotCommand("visitor appears")]
    public static void Warp(RobotCall call)
    {
        if (!Navigation.TryNearest(PlaceOf(call), 20, out Vector3 place) || !Figure.Agent.Warp(place))
            throw new RobotException("no ground is near");
    }

    /// <summary><c>visitor looks HEADING [HEIGHT [ZOOM]]</c>: sets the orbit.</summary>
    [RobotCommand("visitor looks")]
    public static void Look(RobotCall call)
    {
        OrbitCamera orbit = Camera.Main?.Get<FollowingCamera>()?.Orbit
            ?? throw new RobotException("no camera follows a visitor");
        orbit.Heading = call.Number(0);
        orbit.Height = call.Number(1, orbit.Height);
        orbit.Zoom = call.Number(2, orbit.Zoom);
    }

    /// <summary><c>visitor gathers COUNT</c>: that many more people round the visitor.</summary>
    [RobotCommand("visitor gathers")]
    public static IEnumerator Gather(RobotCall call)
    {
        Routine gathering = Figure.StartRoutine(Stroller.Gather((int)call.Number(0), Figure.Object.Position));
        return RobotCall.Until(() => gathering.IsDone ? null : "the crowd is still coming", 60);
    }

    /// <summary><c>expect visitor near X Z METRES</c></summary>
    [RobotCommand("expect visitor near")]
    public static IEnumerator ExpectPlace(RobotCall call) =>
        RobotCall.Until(() => Complaint(Figure, PlaceOf(call), call.Number(2)), 0);

    /// <summary><c>expect visitor pose STATE</c></summary>
    [RobotCommand("expect visitor pose")]
    public static IEnumerator ExpectPose(RobotCall call) =>
        RobotCall.Until(() => Figure.Pose == call.Text(0) ? null : $"the visitor's pose is {Figure.Pose}", 0.1f);

    /// <summary>
    /// <c>expect drawn DRAWS TRIANGLES</c>: the last picture took at most so many, in all its passes.
    /// </summary>
    [RobotCommand("expect drawn")]
    public static void ExpectCost(RobotCall call)
    {
        DrawStatistics drawn = Renderer.Statistics;
        string cost = $"the picture took {drawn.Draws} draws and {drawn.Triangles} triangles";
        if (drawn.Draws > call.Number(0) || drawn.Triangles > call.Number(1)) throw new RobotException(cost);

        Log.Info(cost);
    }

    private static Vector3 PlaceOf(RobotCall call) => new(call.Number(0), 0, call.Number(1));

    private static string? Complaint(Figure figure, Vector3 goal, float slack) =>
        (figure.Object.Position - goal).Flat().Length() <= slack
            ? null
            : $"the visitor stands at {figure.Object.Position}";
}
