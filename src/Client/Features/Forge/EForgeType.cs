namespace Kel;

/// <summary>The tabs of the forge.</summary>
public enum EForgeType
{
    EFT_STRENGTHEN = 0,
    EFT_INLAY = 1,
    EFT_RECAST = 2,
    EFT_UPSTAR = 3,
    EFT_BLOODSTONE = 4,
    EFT_SUIT = 5,
}
