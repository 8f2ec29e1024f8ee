namespace Kel;

/// <summary>A rise of one attribute that waits to be shown.</summary>
public sealed class AttributeGain
{
    private readonly string _name;
    private readonly string _format;
    private double _amount;

    private AttributeGain(string name, string format) => (_name, _format) = (name, format);

    /// <summary>
    /// Joins the one of that name that still waits, so that the lines keep up with a run of upgrades.
    /// </summary>
    public static void Announce(string name, double amount, string format = "0")
    {
        if (amount <= 0) return;

        Queue<AttributeGain> waiting = DataManager.Instance.attributeTipsQueue;
        AttributeGain? gain = waiting.FirstOrDefault(other => other._name == name);
        if (gain is null) waiting.Enqueue(gain = new AttributeGain(name, format));
        gain._amount += amount;
    }

    public override string ToString() => $"{_name}+{_amount.ToString(_format)}";
}
