namespace Kel;

/// <summary>Something to gather. It always stands where the player can walk up to it.</summary>
public sealed class Gather : FixedMonster
{
    public override Vector3 Position
    {
        get => base.Position;
        set => base.Position = value.OnGround();
    }
}
