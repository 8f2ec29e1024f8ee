namespace Kel.LocalServer;

/// <summary>The same place with nobody in it but the monsters that an objective still asks for. It fades when they have fallen.</summary>
internal sealed class MirrorRules(Objective objective, Vector3 centre) : InstanceRules
{
    private const int Mirror = 9;
    private const float Radius = 12;
    private const long FadeMilliseconds = 2000;

    private long? _fadesAt;

    public override int MapType => Mirror;

    public override void OnOpened()
    {
        long count = objective.Needed - objective.Reached;
        for (int i = 0; i < count; i++)
        {
            (float sin, float cos) = MathF.SinCos(MathF.Tau * i / count);
            Vector3 place = Line.Map.GroundNear(centre + new Vector3(sin, 0, cos) * Radius, centre);
            if (World.MakeMonster(objective.Key, place) is { } monster) Line.Add(monster);
        }
    }

    public override void Tick()
    {
        if (!Line.Entities.OfType<Monster>().Any(monster => !monster.IsDead)) _fadesAt ??= Server.Uptime + FadeMilliseconds;

        // The client loads no scene for a mirror, so the way back must lead to the same one.
        if (Server.Uptime >= _fadesAt) World.CloseInstance(Line);
    }
}
