namespace Kel.LocalServer;

/// <summary>Everybody against everybody, round the point to which the client's panel leads.</summary>
internal abstract class FreeForAll(OpenBattleKind kind, DungeonKind panel) : OpenBattle(kind)
{
    private const float Ring = 13;

    // However many come, no two start at one place.
    private const float DegreesApart = 137.5f;

    public override int DungeonId => Battlefield.Int("q_instanceId");

    protected TableRow Battlefield => Kind.Battlefield!.Value;

    protected Vector3 Middle => Line.Map.OnGround(Battlefield.Point("q_coordinate"));

    protected override float Spread => 1;

    protected override Vector3 BaseOf(int side) =>
        Line.Map.Reach(Middle, Middle + Flat.Heading(180 + side * DegreesApart) * Ring);

    // The panel listens for the points only once it is shown.
    protected override void SendState(Player player)
    {
        player.Send(DescribeInstance(panel));
        SendPoints(player);
    }
}
