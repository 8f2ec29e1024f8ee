namespace Kel;

/// <summary>The server that the player chose last, as it is stored.</summary>
public sealed class LastSmallServer
{
    public uint zoneid;
    public string zonename = "";
    public string name = "";
    public uint id;
    public int state;
    public string content = "";
    public string ownname = "";
    public int power;
    public string openTime = "";
    public string maintainTime = "";
    public bool newstate;
}
