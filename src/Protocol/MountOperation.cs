namespace Kel;

/// <summary>What is to be done with the mount that a player names.</summary>
public static class MountOperation
{
    public const int GetOn = 1;
    public const int GetOff = 2;

    /// <summary>It is the one to ride from now on.</summary>
    public const int MakeDefault = 3;
}
