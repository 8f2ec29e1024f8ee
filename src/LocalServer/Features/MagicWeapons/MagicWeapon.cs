namespace Kel.LocalServer;

/// <summary>What a magic weapon has become.</summary>
public sealed class WeaponGrowth
{
    public int Level { get; set; } = 1;

    /// <summary>Within the level.</summary>
    public long Exp { get; set; }

    /// <summary>Levels by the type of the passive skill.</summary>
    public SortedDictionary<int, int> Skills { get; init; } = [];

    internal IEnumerable<string> SkillKeys => Skills.Select(skill => $"{skill.Key}_{skill.Value}");
}

public sealed partial class Item
{
    /// <summary>Null unless it is a magic weapon.</summary>
    public WeaponGrowth? Weapon { get; set; }
}

public sealed partial class Character
{
    /// <summary>The id of the magic weapon that fights beside it, which stays in the bag; 0 for none.</summary>
    public long MainWeaponId { get; set; }

    /// <summary>By element. They are not in the bag meanwhile.</summary>
    public Dictionary<int, Item> WeaponSlots { get; init; } = [];

    public int FormationLevel { get; set; }

    internal Item? MainWeapon => MainWeaponId == 0 ? null : Bag.Find(MainWeaponId);

    internal IEnumerable<Item> MagicWeapons =>
        Bag.Items.Where(item => item.Weapon is not null).Concat(WeaponSlots.Values);
}

public sealed record WeaponRaised(Character Character, int Weapon, int Level) : IDeed
{
    internal const int Function = 155;

    public Deed Deed => new(Character, Goal.MagicWeaponLevel, Weapon, Level) { IsMeasure = true, Function = Function };
}

public enum MagicWeaponText
{
    TopLevel = 1190101,
    RealmTooLow = 1190102,
    WrongFood = 1190103,
    NotSpare = 1190104,
    WrongOffering = 1190105,
    NoSkillRoom = 1190106,
    TopFormation = 1190107,
}
