namespace Kel;

/// <summary>The pages of the window of recharge rewards.</summary>
public enum BillingActivityType
{
    /// <summary>The first charge.</summary>
    SCHL = 1,

    /// <summary>Weekly and monthly cards.</summary>
    ZKYK = 7,
}
