namespace Kel;

/// <summary>The filter tabs of the bag.</summary>
public enum EGoodsType
{
    EGT_all = 0,
    EGT_consume = 1,
    EGT_equip = 2,
    EGT_material = 3,
}
