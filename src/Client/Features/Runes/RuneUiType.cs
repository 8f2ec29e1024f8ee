namespace Kel;

/// <summary>The pages of the rune window.</summary>
public enum RuneUiType
{
    NULL = 0,
    INLAY = 1,
    RESOLVE = 2,
    TOWER = 3,
}
