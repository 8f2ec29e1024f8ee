namespace Kel;

/// <summary>The fight attributes of a creature.</summary>
public partial struct BaseAbility
{
    public long Hp;
    public long MaxHp;

    /// <summary>Millimetres a second.</summary>
    public int Speed;

    /// <summary>The fight power.</summary>
    public long Fight;
}
