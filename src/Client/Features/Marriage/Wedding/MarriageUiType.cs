namespace Kel;

/// <summary>The pages of the marriage window.</summary>
public enum MarriageUiType
{
    NULL = 0,
    MARRIAGEOPTION = 1,
    MARRYFLOW = 2,
    PROPOSAL = 3,
    ORDERWEDDING = 4,
    DIVORCE = 5,
}
