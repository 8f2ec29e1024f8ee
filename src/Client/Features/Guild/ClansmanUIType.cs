namespace Kel;

/// <summary>The pages of the guild window.</summary>
public enum ClansmanUIType
{
    NULL = 0,
    INFO = 1,
    MEMBER = 2,
    AUDIT = 3,
    LIST = 4,
    LOG = 5,
}
