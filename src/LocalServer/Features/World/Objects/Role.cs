using com.proto;

namespace Kel.LocalServer;

/// <summary>
/// A character's figure in the world, whether a person plays it or the server does. Write rules against this.
/// </summary>
public abstract partial class Role : Fighter
{
    private readonly GameServer _server;

    /// <summary>A role has its strength once it has gone through <see cref="AttributeFeature.Embody"/>.</summary>
    protected Role(GameServer server, Character character)
    {
        _server = server;
        Character = character;
        Id = character.Id;
    }

    public override ObjectKind Kind => ObjectKind.Player;

    public Character Character { get; }

    public string Name => Character.Name;

    public override int Level => Character.Level;

    /// <summary>What takes a character takes its role too.</summary>
    public static implicit operator Character(Role role) => role.Character;

    /// <summary>Reaches its own client; a bot has none.</summary>
    public virtual void Send(IMessage message) { }

    /// <inheritdoc cref="Session.Tell"/>
    public void Tell(Enum text, params ReadOnlySpan<object> values) => Send(_server.Tip(text, values));

    /// <inheritdoc cref="Character.Refuse"/>
    public bool Refuse(Enum text, params ReadOnlySpan<object> values) => Character.Refuse(text, values);

    public override void SendToViewers(IMessage message)
    {
        Send(message);
        base.SendToViewers(message);
    }

    public override PlayerAttribute Describe()
    {
        var record = new PlayerAttribute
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
            fight = Character.Power,
            scale = 1,
        };
        foreach (Feature feature in _server.Features) feature.AddLooks(this, record);
        return record;
    }

    /// <inheritdoc cref="Roster.Snap(Character)"/>
    public PlayerSnap Snap() => _server.Roster.Snap(Character);

    public override string ToString() => Character.ToString();
}
