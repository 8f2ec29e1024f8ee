namespace Kel;

/// <summary>The ways in which a map object gets about, each with its status component.</summary>
public enum StatusType
{
    Run = 0,
    Jump = 1,
    Mount = 2,
    Fly = 3,
}
