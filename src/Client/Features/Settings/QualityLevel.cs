namespace Kel;

/// <summary>How much the player lets the game spend on its looks.</summary>
public enum QualityLevel
{
    Fast = 0,
    Default = 1,
    Fantastic = 2,
}
