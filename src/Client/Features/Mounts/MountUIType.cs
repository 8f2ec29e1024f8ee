namespace Kel;

/// <summary>The pages of the mount window.</summary>
public enum MountUIType
{
    NULL = 0,
    COLLECT = 1,
    ADVANCE = 2,
    EWUIP = 3,
}
