namespace Kel;

/// <summary>The pages of the window of recharge rewards.</summary>
public enum BillingActivityType
{
    NULL = 0,

    /// <summary>The first charge.</summary>
    SCHL = 1,

    /// <summary>What is charged in a day.</summary>
    MRCZ = 2,

    /// <summary>A single charge.</summary>
    DBCZ = 3,

    /// <summary>All that has been charged.</summary>
    LJCZ = 4,

    /// <summary>What is spent in a day.</summary>
    MRXH = 5,

    /// <summary>All that has been spent.</summary>
    LJXH = 6,

    /// <summary>Weekly and monthly cards.</summary>
    ZKYK = 7,

    /// <summary>Charging day after day. It has a tab, but no panel.</summary>
    LXCZ = 8,

    /// <summary>The investment plan.</summary>
    TZJH = 9,

    /// <summary>The VIP investment.</summary>
    VIPTZ = 10,
}
