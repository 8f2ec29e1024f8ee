using com.proto;

namespace Kel.LocalServer;

/// <summary>A character on a map, whether a person plays it or the server does.</summary>
public abstract class Role : Entity
{
    public const int PeacefulPkState = 1;

    protected Role(Character character, RoleStrength strength)
    {
        Character = character;
        Id = character.Id;
        Strengthen(strength);
    }

    public override ObjectKind Kind => ObjectKind.Player;

    public Character Character { get; }

    public RoleStrength Strength { get; private set; }

    /// <summary>Takes on another strength, at full health.</summary>
    public void Strengthen(RoleStrength strength) => (Strength, Hp, MaxHp, Speed) = (strength, strength.Hp, strength.Hp, strength.Speed);

    public override PlayerAttribute Describe() => new()
    {
        id = Id,
        name = Character.Name,
        serverid = (uint)Character.ServerId,
        job = Character.Job,
        sex = Character.Sex,
        modelId = Character.ModelId,
        level = Character.Level,
        faction = Character.Faction,
        hp = Hp,
        maxHp = MaxHp,
        speed = Speed,
        fight = Strength.Power,
        scale = 1,
        pkState = PeacefulPkState,
    };

    /// <summary>The short record that goes with chat lines and into lists.</summary>
    public PlayerSnap Snap() => new()
    {
        id = Id,
        name = Character.Name,
        serverId = Character.ServerId,
        job = Character.Job,
        sex = Character.Sex,
        modelId = Character.ModelId,
        level = Character.Level,
        faction = Character.Faction,
        fight = Strength.Power,
        isOnline = this is not Player { Session: null },
    };
}
