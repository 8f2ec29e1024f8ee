namespace Kel;

/// <summary>The panels of the main window, and the slots that it lends to other windows.</summary>
public enum MainSubPanel
{
    UIBottomRight = 1,
    UITopRight = 2,
    UIFunctionNotice = 3,
    UIBottomLeft = 4,
    UILeft = 5,
    UITopLeft = 6,
    UIBottom = 7,
    UITopInfo = 8,
    UIFountionBtnList = 9,
    UIRight = 10,

    /// <summary>A slot only: the main window itself.</summary>
    UICenter = 11,
}
