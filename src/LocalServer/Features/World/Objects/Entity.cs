using com.proto;

namespace Kel.LocalServer;

public enum ObjectKind { Player = 1, Monster = 2, Drop = 5 }

/// <summary>The first part of an object's state word.</summary>
public enum BaseStatus
{
    Idle = 0,
    Born = 6,
    Moving = 15,
    PutBack = 18,
    TakeOff = 30,
    TurnInAir = 31,
    SecondJump = 33,
    ThirdJump = 34,
    FourthJump = 35,
    Landing = 36,
}

/// <summary>What a position record says about whether its object is shown.</summary>
public enum Visibility { Unchanged = 0, Shown = 1, Hidden = 2 }

/// <summary>Anything that stands on a map.</summary>
public abstract class Entity
{
    // Behaviour 50 and fight status 60: doing nothing special, at peace.
    private const int CalmWord = 5060;
    private const int DeadStatus = 7;

    private readonly List<Vector3> _path = [];

    /// <summary>Given by the line for all but roles.</summary>
    public long Id { get; internal set; }

    public abstract ObjectKind Kind { get; }

    /// <summary>Null while it is nowhere.</summary>
    public MapLine? Line { get; internal set; }

    public Vector3 Position { get; set; }

    /// <summary>Degrees about y; 0 looks along z.</summary>
    public float Yaw { get; set; }

    public BaseStatus Status { get; protected set; }

    /// <summary>Thousandths of a unit a second.</summary>
    public int Speed { get; set; }

    public long Hp { get; set; } = 1;
    public long MaxHp { get; set; } = 1;

    public bool IsDead => Hp <= 0;

    /// <summary>The corners that still lie ahead.</summary>
    public IReadOnlyList<Vector3> Path => _path;

    /// <summary>The players who see the entity are told of its state at the end of this tick.</summary>
    internal bool HasNews { get; set; }

    protected virtual int StateWord => WordOf(IsDead ? DeadStatus : (int)Status);

    /// <summary>The attribute record that everybody may see.</summary>
    public abstract PlayerAttribute Describe();

    public virtual MapObject Snapshot(Visibility visibility = Visibility.Shown) =>
        new() { type = (int)Kind, id = Id, absInfo = Place(visibility), person = Describe() };

    public virtual AbsInfo Place(Visibility visibility = Visibility.Unchanged)
    {
        // To the client a direction of 0 means "not given".
        int degrees = ((int)Yaw % 360 + 360) % 360;
        var record = new AbsInfo
        {
            id = Id,
            type = (int)visibility,
            position = com.proto.Vector3.From(Position),
            direction = degrees == 0 ? 360 : degrees,
            status = StateWord,
        };
        foreach (Vector3 corner in _path) record.targetPosition.Add(com.proto.Vector3.From(corner));
        if (visibility == Visibility.Shown)
        {
            record.hp = Hp;
            record.hpMax = MaxHp;
            record.speed = Speed;
        }

        return record;
    }

    /// <summary>Sends to all who have it in view; a player sees itself.</summary>
    public virtual void SendToViewers(IMessage message) => Line?.SendToWatchers(this, message);

    /// <summary>
    /// Tells its viewers of changes that have been made. Those who come later read them from <see cref="Describe"/>.
    /// </summary>
    public void Announce(params ReadOnlySpan<(AttributeCode Code, long Value)> changes)
    {
        var message = new ResPersonAttributeChangeMessage { personId = Id, isPlayer = this is Role };
        foreach ((AttributeCode code, long value) in changes)
            message.ability.Add(new AttributeChanged { type = (int)code, value1 = value, changevalue = (int)value });
        SendToViewers(message);
    }

    /// <summary>A change as a message, for what not all of its viewers are to hear.</summary>
    public ResPersonAttributeChangeMessage Change(AttributeCode code, int value) =>
        Change(new AttributeChanged { type = (int)code, value1 = value, changevalue = value });

    /// <inheritdoc cref="Change(AttributeCode, int)"/>
    public ResPersonAttributeChangeMessage Change(AttributeChanged change) =>
        new() { personId = Id, isPlayer = this is Role, ability = { change } };

    /// <summary>For the codes that carry a text or a second number.</summary>
    public void Announce(AttributeChanged change) => SendToViewers(Change(change));

    /// <summary>
    /// Tells its viewers of its place and state now, not at the end of the tick: for what must come
    /// before another message.
    /// </summary>
    public void AnnounceState()
    {
        SendToViewers(new ResMapObjectSyncMessage { absInfos = { Place() } });
        HasNews = false;
    }

    public void Walk(IEnumerable<Vector3> corners)
    {
        _path.Clear();
        _path.AddRange(corners);
        SetOff();
    }

    public void Halt() => Walk([]);

    public virtual void Tick(GameServer server) => Stride();

    protected static int WordOf(int baseStatus) => baseStatus * 10000 + CalmWord;

    /// <summary>Goes one tick's way along the path.</summary>
    protected void Stride()
    {
        float step = Speed / 1000f * GameServer.TickSeconds;
        while (_path.Count > 0)
        {
            float distance = Position.FlatDistanceTo(_path[0]);
            if (distance > step)
            {
                Position = Line!.Map.OnGround(Vector3.Lerp(Position, _path[0], step / distance));
                return;
            }

            step -= distance;
            Position = _path[0];
            _path.RemoveAt(0);
            SetOff();
        }
    }

    /// <summary>
    /// Whoever meets it between this and <see cref="EndBirth"/> sees it come into being.
    /// </summary>
    internal void BeginBirth() => Status = BaseStatus.Born;

    /// <summary>Does nothing to one that has set off meanwhile.</summary>
    internal void EndBirth()
    {
        if (Status != BaseStatus.Born) return;

        Status = BaseStatus.Idle;
        HasNews = true;
    }

    // The client walks an object to the first corner only, so each corner is news.
    private void SetOff()
    {
        Status = _path.Count > 0 ? BaseStatus.Moving : BaseStatus.Idle;
        if (_path.Count > 0 && Position.FlatDistanceTo(_path[0]) > 0) Yaw = Position.YawTo(_path[0]);
        HasNews = true;
    }
}
