namespace Kel;

/// <summary>What is to be raised by some progress.</summary>
public static class MountGrowth
{
    public const int Mount = 1;
    public const int Equipment = 2;
}
