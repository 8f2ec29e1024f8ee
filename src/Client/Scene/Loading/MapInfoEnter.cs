namespace Kel;

/// <summary>The map that the server has told the player to enter.</summary>
public struct MapInfoEnter
{
    /// <summary>Tells the lines and instances of one map apart.</summary>
    public long MapID;

    /// <summary>The key of the map's table row.</summary>
    public int MapModelID;

    /// <summary>0 outside instances.</summary>
    public long instanceID;

    public int instanceModelID;
    public Vector3 pos;
    public float X;
    public float Z;
    public bool noRide;
    public bool noFly;

    /// <summary>The lowest height that a jump may fall to.</summary>
    public float minY;

    public bool isHideUi;
    public string? chapter;
    public int chapterID;
    public int chapterPercent;
    public int mapType;
    public List<string>? chapterReward;
}
