using com.proto;

namespace Kel.LocalServer;

/// <summary>
/// One part of the game on the server's side. Every subclass is found and made when the server starts, along with its
/// marked methods: <see cref="HandlesAttribute"/>, <see cref="OnAttribute"/>, <see cref="KeyedAttribute"/> and
/// <see cref="ConsoleCommandAttribute"/>. All of it runs on the game's one thread.
/// </summary>
public abstract class Feature
{
    public GameServer Server { get; internal set; } = null!; // set right after construction

    /// <summary>
    /// The feature's own dice, so that one more draw here changes nothing in another feature's driven run.
    /// </summary>
    public Random Dice => field ??= Server.MakeDice(GetType().Name);

    protected PackedTableSet Tables => Server.Tables;
    protected Roster Roster => Server.Roster;
    protected Calendar Calendar => Server.Calendar;
    protected BagFeature Bag => Server.Get<BagFeature>();
    protected AttributeFeature Attributes => Server.Get<AttributeFeature>();
    protected WorldFeature World => Server.Get<WorldFeature>();
    protected Combat Combat => Server.Get<Combat>();

    /// <summary>
    /// Reads tables and adds web routes. Features start in no particular order: what needs another waits
    /// for <see cref="Started"/>.
    /// </summary>
    public virtual void Start() { }

    /// <summary>Called every <see cref="GameServer.TickSeconds"/>.</summary>
    public virtual void Tick() { }

    /// <summary>
    /// Called after every tenth <see cref="Tick"/>: for what expires or falls due without a happening.
    /// </summary>
    public virtual void EverySecond() { }

    /// <summary>Why the character cannot come into the game now, if this feature knows a reason.</summary>
    public virtual ErrorCode? Objection(Character character) => null;

    /// <summary>Adds to what everybody sees of a role on the map, its own client too.</summary>
    public virtual void AddLooks(Role role, PlayerAttribute record) { }

    /// <summary>Adds to what only the player's own client gets, on entering the game.</summary>
    public virtual void Describe(Player player, PlayerAttribute record) { }

    /// <summary>Adds to the short record that goes with chat lines and into lists.</summary>
    public virtual void AddToSnap(Character character, PlayerSnap snap) { }

    /// <summary>Adds to the record of an item, wherever it travels.</summary>
    public virtual void DescribeItem(Item item, ItemAttribute record) { }

    /// <summary>
    /// What waits for this player's answer. It is asked again once the player's client is back on its map: that has closed its
    /// questions, and an answer may have been lost on the way.
    /// </summary>
    public virtual IEnumerable<IMessage> Unanswered(Player player) => [];

    /// <summary>
    /// Adds what the character has gained for good. After a change, call <see cref="AttributeFeature.Recalculate"/>.
    /// </summary>
    public virtual void AddAttributes(Character character, Sheet sheet) { }

    /// <summary>Adds what passes and does not count as power: a buff, the speed of a mount.</summary>
    public virtual void AddBoosts(Role role, Sheet sheet) { }

    /// <summary>The server shuts down in good order. The last save follows.</summary>
    public virtual void Stop() { }
}
