using com.proto;

namespace Kel.LocalServer;

/// <summary>An instance in which roles fight on sides, which count from 0, and each side has its base.</summary>
public abstract class SidesRules : InstanceRules
{
    /// <summary>
    /// What <see cref="Fighter.Side"/> is on side 0. A client goes by that if it is 1 or 2, and otherwise by its mode.
    /// </summary>
    protected virtual int FirstSide => 1;

    /// <summary>
    /// In force for the stay, so that a client lets its player select others. The server goes by the sides.
    /// </summary>
    protected virtual PkMode Mode => PkMode.All;

    /// <summary>Of those who come to their base.</summary>
    protected virtual float Spread => 5;

    protected abstract Random Dice { get; }

    public override void DescribeEntry(Player player, ResEnterMapMessage entry)
    {
        entry.pkStates.Clear();
        entry.pkStates.Add((int)Mode);
    }

    /// <summary>Where a side arrives and rises: by default the map's points in turn.</summary>
    protected virtual Vector3 BaseOf(int side) =>
        Line.Map.Points.OrderBy(point => point.Id).ElementAt(side % Line.Map.Points.Count).Position;

    protected abstract Brain BrainOf(Bot bot);

    /// <summary>Brings a role to its side's base.</summary>
    protected void Deploy(Role role, int side)
    {
        World.Enter(role, Line, Dice.PointAround(BaseOf(side), Spread));
        // Not before: leaving another instance takes a role's side away.
        role.Side = FirstSide + side;
        if (role is Bot bot) bot.Brain = BrainOf(bot);
    }
}
