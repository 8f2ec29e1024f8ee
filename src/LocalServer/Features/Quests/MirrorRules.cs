namespace Kel.LocalServer;

/// <summary>
/// The same place with nobody in it but the monsters that an objective still asks for. It fades when they have fallen.
/// </summary>
internal sealed class MirrorRules(Objective objective, TableRow group) : InstanceRules
{
    private const int Mirror = 9;
    private const float Radius = 12;
    private const long FadeMilliseconds = 2000;
    private const long LongestJump = 10_000;

    private long? _fadesAt;

    public override int MapType => Mirror;

    /// <summary>The client loads no scene on the way out either, and moves nobody.</summary>
    public override bool KeepsPlaces => true;

    public override void OnOpened()
    {
        long count = objective.Needed - objective.Reached;
        float radius = count > 1 ? Radius : 0;
        Vector3 centre = group.Point("point");
        for (int i = 0; i < count; i++)
        {
            (float sin, float cos) = MathF.SinCos(MathF.Tau * i / count);
            Vector3 place = Line.Map.GroundNear(centre + new Vector3(sin, 0, cos) * radius, centre);
            if (World.MakeMonster(objective.Key, place) is not { } monster) continue;

            monster.Yaw = group.Float("yaw");
            Line.Add(monster);
        }
    }

    public override void Tick()
    {
        if (!Line.Entities.OfType<Monster>().Any(monster => !monster.IsDead))
            _fadesAt ??= Server.Uptime + FadeMilliseconds;

        // The client loads no scene for a mirror, so the way back must lead to the same one. Nobody can be put there in the
        // middle of a jump, whose end only the client knows.
        long patience = Line.Players.Any(static player => player.Track.IsInAir) ? LongestJump : 0;
        if (Server.Uptime >= _fadesAt + patience) World.CloseInstance(Line);
    }
}
