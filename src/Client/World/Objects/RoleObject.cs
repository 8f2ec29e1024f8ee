namespace Kel;

/// <summary>A player's character on the map.</summary>
public class RoleObject : MapObject
{
    public Dictionary<int, GoodsUpTemplate> WeaponStrongData = [];
}
