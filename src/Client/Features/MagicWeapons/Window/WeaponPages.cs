namespace Kel;

/// <summary>The tabs of the magic weapons' window.</summary>
public enum Magic_Weapon_Type
{
    Weapon_Att = 0,
    Weapon_Battle = 1,
    Weapon_Compose = 2,
    MaxType_Nomarl = 3,
}

/// <summary>The pages about one weapon.</summary>
public enum Magic_Weapon_Att
{
    Weapon_Att = 0,
    Weapon_Skill = 1,
    MaxType_Nomarl = 2,
}

/// <summary>The pages about the weapons in battle.</summary>
public enum Magic_Weapon_Formation
{
    Weapon_Battle = 0,
    Weapon_Formation = 1,
    MaxType_Nomarl = 2,
}
