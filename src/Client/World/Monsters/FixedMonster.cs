namespace Kel;

/// <summary>
/// The kinds that stay where they are put, and that the player clicks on but never takes as a target.
/// </summary>
public abstract class FixedMonster : Monster
{
    public override void OnCreate()
    {
        hasStatusBase = false;
        base.OnCreate();
    }

    public override bool CanBeSelect(MapObject? selectObjcet) => IsAlive;

    public override bool CanBeSelect(Player player) => false;
}
