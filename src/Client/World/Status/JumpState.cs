namespace Kel;

/// <summary>The stages of a jump, numbered like their actions.</summary>
public enum JumpState
{
    NULL = 0,
    JUMP1 = 1011,
    JUMP2 = 1012,
    JUMP3 = 1013,
    JUMP4 = 1014,
    JUMPDOWN = 1015,
    JUMPEND = 1016,
}
