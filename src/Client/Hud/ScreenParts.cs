namespace Kel;

/// <summary>The parts of the main screen that not every situation leaves there.</summary>
[Flags]
internal enum ScreenParts
{
    None = 0,

    /// <summary>The mini-map, and the features' buttons beside it.</summary>
    MapCorner = 1,
    LeftEdge = 2,
    RightEdge = 4,

    /// <summary>The card of the function that unlocks next.</summary>
    NextFunction = 8,

    /// <summary>The strip of activities that run or are about to.</summary>
    Announcements = 16,

    /// <summary>The chapter under the tracker.</summary>
    Chapter = 32,

    /// <summary>Experience, chat and heroes.</summary>
    BottomEdge = 64,

    /// <summary>The buttons of company, bag and mount.</summary>
    Belongings = 128,

    /// <summary>The button of the menu, the quick use, and what else a newcomer has yet to hear of.</summary>
    Menu = 256,

    /// <summary>
    /// The mode of fighting, the automatic fight and the features' buttons, on which a match leaves no choice.
    /// </summary>
    Choices = 512,

    All = 1023,
}
