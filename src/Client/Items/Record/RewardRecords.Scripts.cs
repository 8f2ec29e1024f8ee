namespace Kel;

/// <summary>A reward as kind and amount.</summary>
public sealed class RewardBasic
{
    public byte _type;
    public int _value;
}

/// <summary>An item reward, as the configured-goods texts describe it.</summary>
public sealed class RewardData
{
    public int rewardModelId;
    public int rewardNum;

    /// <summary>The item's time limit.</summary>
    public int rewardTime;

    public bool rewardBind;
}

/// <summary>A named item reward that may be meant for one occupation only.</summary>
public sealed class RewardInfo
{
    public string _name = "";
    public uint num;

    /// <summary>The item's id.</summary>
    public uint index;

    public uint isfix;
    public uint occupation;
}
