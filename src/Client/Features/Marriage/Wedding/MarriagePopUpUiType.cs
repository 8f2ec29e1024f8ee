namespace Kel;

/// <summary>What the marriage pop-up tells.</summary>
public enum MarriagePopUpUiType
{
    NULL = 0,
    PROPOSALPOPUP = 1,
    SUCCESSFULPROPOSAL = 2,
    MARRIED = 3,
    WEDDINGINFO = 4,
}
