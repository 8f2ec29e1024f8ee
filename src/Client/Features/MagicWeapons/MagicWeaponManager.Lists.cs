using com.proto;

namespace Kel;

// The weapons in the orders that the pages show. Each list is the caller's to keep.
public sealed partial class MagicWeaponManager
{
    private IEnumerable<ItemAttribute> Main => GetItemByID(mainItemID) is { } main ? [main] : [];

    private IEnumerable<ItemAttribute> Spare => backPackItemDic.Values.Where(weapon => weapon.id != mainItemID);

    public List<ItemAttribute> GetBattleItem() => [.. Main, .. equipItemDic.Values];

    public List<ItemAttribute> GetAllItem() =>
        [.. Main, .. equipItemDic.Values.OrderBy(weapon => weapon.Element), .. SpareBestFirst()];

    public List<ItemAttribute> GetIdenticalTypeByType(int subType) =>
        [.. GetBattleItem().Concat(SpareBestFirst()).Where(weapon => weapon.Element == subType)];

    /// <summary>What each weapon in battle passes on to the player at that level of the formation.</summary>
    internal IEnumerable<(int Type, int Value)> SharesAt(int formationLevel)
    {
        WeaponFormationTemplate? formation = WeaponFormationTemplateData.FindTemplate(formationLevel);
        return GetBattleItem().SelectMany(weapon =>
        {
            float ratio = (weapon.id == mainItemID ? formation?.q_ratiomajor : formation?.q_ratiominor) ?? 0;
            return weapon.Attributes().Select(bonus => (bonus.Type, WeaponFormulas.Share(bonus.Value, ratio)));
        });
    }

    /// <inheritdoc cref="SharesAt"/>
    internal List<AddonInfo> TotalsAt(int formationLevel) =>
        [.. SharesAt(formationLevel)
            .GroupBy(static share => share.Type, static (type, shares) => (Type: type, Value: shares.Sum(static share => share.Value)))
            .Where(static total => total.Value != 0)
            .Select(static total => new AddonInfo(total.Type, total.Value, total.Value))];

    /// <summary>The weapons that the formation can take, the least loss first.</summary>
    public List<ItemAttribute> GetIdenticalQualityByQuality(int quality) =>
        [.. ByKind(Spare.Where(weapon => weapon.Goods?.s_quality == quality))
            .ThenBy(weapon => weapon.level)
            .ThenBy(weapon => weapon.SkillLevels)];

    /// <summary>The weapons that another one's skills can take, the least loss first.</summary>
    public List<ItemAttribute> GetIdenticalModelIdByModelId(int modelId, long id) =>
        [.. Spare
            .Where(weapon => weapon.modelId == modelId && weapon.id != id)
            .OrderBy(weapon => weapon.level)
            .ThenBy(weapon => weapon.SkillLevels)];

    /// <summary>How many weapons of that model another one's skills can take.</summary>
    internal int CountSpares(int model, long other)
    {
        // PERF: dots ask for it many times a second.
        int count = 0;
        foreach ((long id, ItemAttribute weapon) in backPackItemDic)
            count += id != mainItemID && id != other && weapon.modelId == model ? 1 : 0;
        return count;
    }

    /// <summary>How many weapons of that quality the formation can take.</summary>
    internal int CountSpares(int quality)
    {
        int count = 0;
        foreach ((long id, ItemAttribute weapon) in backPackItemDic)
            count += id != mainItemID && weapon.Goods?.s_quality == quality ? 1 : 0;
        return count;
    }

    private static IOrderedEnumerable<ItemAttribute> ByKind(IEnumerable<ItemAttribute> weapons) =>
        weapons.OrderBy(weapon => weapon.Element).ThenByDescending(weapon => weapon.modelId);

    private IEnumerable<ItemAttribute> SpareBestFirst() =>
        ByKind(Spare).ThenByDescending(weapon => weapon.level).ThenByDescending(weapon => weapon.SkillLevels);
}
