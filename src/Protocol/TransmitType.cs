namespace Kel;

/// <summary>The kinds of a request to be carried elsewhere, and what its <c>mapModelID</c> means in each.</summary>
public static class TransmitType
{
    /// <summary>By a teleport shoe: a map, with a point and perhaps the quest that leads there.</summary>
    public const int Shoe = 3;

    /// <summary>A map, with a point.</summary>
    public const int ToPlace = 4;

    public const int ToPlayer = 7;
    public const int OutOfMap = 8;

    /// <summary>The id of a transmit point.</summary>
    public const int ToPoint = 9;

    public const int BattleWar = 10;

    /// <summary>A manor's map.</summary>
    public const int PositionalWar = 11;
}
