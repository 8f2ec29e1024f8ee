namespace Kel.Data;

/// <summary>
/// Something that has happened, which any feature may hear of. A feature declares its own beside its code.
/// </summary>
public interface IHappening;

/// <summary>When a listener has its turn. Among equals nothing may depend on the order.</summary>
public enum Order
{
    /// <summary>Sets up what others read.</summary>
    First,
    Early,
    Normal,
    Late,

    /// <summary>
    /// Sums up what the others have done: on the server the attributes are sent here, and then the map.
    /// </summary>
    Last,
}

/// <summary>
/// Marks a method <c>void (SomeHappening)</c> as a listener. One that throws keeps nobody else from hearing.
/// </summary>
/// <param name="turn">Among those of one <see cref="Data.Order"/>, for the few whose sequence is given:
/// the lowest comes first.</param>
[AttributeUsage(AttributeTargets.Method)]
public sealed class OnAttribute(Order order = Order.Normal, int turn = 0) : Attribute
{
    public Order Order { get; } = order;

    public int Turn { get; } = turn;

    internal bool ComesBefore(OnAttribute other) => (Order, Turn).CompareTo((other.Order, other.Turn)) < 0;
}
