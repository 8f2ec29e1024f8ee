namespace Kel;

/// <summary>The dungeon that the player is in.</summary>
public sealed partial class DungeonManager : Singleton<DungeonManager>
{
    /// <summary>0 outside dungeons.</summary>
    public int CurrentModelId { get; set; }

    public DungeonType CurrentType { get; set; }

    /// <summary>Here players fight each other.</summary>
    public bool IsPlayerBattle => CurrentType is DungeonType.BATTLE or DungeonType.TianTiJJC or DungeonType.DFZC;
}
