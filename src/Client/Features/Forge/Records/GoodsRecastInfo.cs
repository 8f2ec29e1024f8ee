using com.proto;

namespace Kel;

/// <summary>The random attributes of a piece of equipment, and what rolling them again costs.</summary>
public sealed class GoodsRecastInfo
{
    /// <summary>What a recast has brought and the player has not yet accepted.</summary>
    public List<UpAddonRandom>? recastAtt = [];

    public List<UpAddonRandom> curAtt = [];
    public List<UpAddonRandom> lockAtt = [];
    public int consumMatId;
    public int consumMatNum;
    public int consumMoneyNum;
    public int consumGemNum;

    public int GetCurAttackValue() => (int)PowerOf(curAtt);

    public int GetRecastAttackValue() => (int)MathF.Ceiling(PowerOf(recastAtt ?? []));

    internal static float PowerOf(List<UpAddonRandom> addons) =>
        addons.Aggregate(0f, (sum, addon) => sum + GoodsManager.GetAddonAtckValue(addon, 0));

    internal void SetCosts(int gems, int material, int materialCount, int money)
    {
        consumGemNum = gems;
        consumMatId = material;
        consumMatNum = materialCount;
        consumMoneyNum = money;
    }
}
