namespace Kel.LocalServer;

/// <summary>The flags of the buttons inside the character window.</summary>
public enum CharacterDot
{
    Fashion = 2,
    Titles = 6,
    Peak = 8,
}

public sealed partial class Character
{
    private const int CharacterWindowFlag = 0;

    private static readonly CharacterDot[] CharacterDots = Enum.GetValues<CharacterDot>();

    /// <summary>The button that opens the window is lit while any of them is.</summary>
    public void SetCharacterDot(CharacterDot dot, bool isLit)
    {
        SetRedPoint((int)dot, isLit);
        SetRedPoint(CharacterWindowFlag, Array.Exists(CharacterDots, each => RedPoints.GetValueOrDefault((int)each)));
    }
}
