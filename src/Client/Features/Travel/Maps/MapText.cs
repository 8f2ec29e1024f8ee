namespace Kel;

internal enum MapText
{
    MonsterLevel = 740304,
    Monsters = 740311,
    People = 740313,
    Doors = 740318,
    SceneLocked = 740319,
    RegionLocked = 740320,
    TransferQuestion = 740321,
    AlreadyThere = 700851,

    /// <summary>What begins a name whose first two characters the list leaves out.</summary>
    NamePrefix = 750036,
}
