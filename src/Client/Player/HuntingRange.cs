namespace Kel;

/// <summary>How far the automatic fight goes for its next enemy: bits of <see cref="HotKetType.AutoFightDis"/>.</summary>
public enum HuntingRange
{
    /// <summary>Whatever comes near the place where the fight began.</summary>
    AroundStart = 1,

    /// <summary>Whatever is near the player, wherever that leads.</summary>
    Nearby = 2,

    WholeMap = 4,
}
