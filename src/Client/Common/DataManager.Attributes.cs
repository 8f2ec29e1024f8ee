using com.proto;

namespace Kel;

// Attribute bonuses from their packed texts, "type_min_max,…".
public sealed partial class DataManager
{
    private static readonly string[] NameColors =
    [
        "[c6c0ba]", "[cdfe77]", "[77fcfe]", "[fe77fe]", "[ffd475]", "[ef4a4a]", "[ff0000]", "[e5cc80]",
    ];

    public List<AddonInfo> GetAddonInfoList(string? str, int occ = 0)
    {
        MalformedText.ReportUnlessNumbers("attribute list", str, ',', '_');
        return AddonInfo.GetAddonInfoList(str, occ);
    }

    /// <summary>By type; of two entries of one type the first counts.</summary>
    public Dictionary<int, AddonInfo> GetAddonInfoDic(string? str)
    {
        var byType = new Dictionary<int, AddonInfo>();
        foreach (AddonInfo addon in GetAddonInfoList(str))
        {
            if (byType.TryAdd(addon.type, addon)) continue;

            UINormalTips.ShowNormalTip($"温馨提示,属性键值重复：key={addon.type}");
            Log.Error($"严重警告,属性键值重复：key={addon.type}");
        }

        return byType;
    }

    /// <summary>None at all when an entry has no value.</summary>
    public List<UpAddonRandom> GetRecastInfoDataList(string? str)
    {
        if (PackedText.IsNone(str)) return [];

        MalformedText.ReportUnlessNumbers("recast list", str, ',', '_');
        return MalformedText.ReadOr<List<UpAddonRandom>>([], "recast list", str, static text => [.. text.Split(',').Select(Read)]);

        static UpAddonRandom Read(string entry) => entry.Split('_') is [var type, var value, ..]
            ? new UpAddonRandom { type = PackedText.IntOrZero(type), value = PackedText.IntOrZero(value) }
            : throw new FormatException();
    }

    /// <summary>The attributes that have grown from before to now, for the player's occupation.</summary>
    public List<AddonInfo> GetAddonInfoListByOcc(string? nowProperty, string? beforeProperty)
    {
        BaseAbility now = TotalsOf(nowProperty);
        BaseAbility before = TotalsOf(beforeProperty);

        // The difference of two records leaves the hit points out.
        return ((now - before) with { MaxHp = now.MaxHp - before.MaxHp, Hp = now.Hp - before.Hp }).ToList();
    }

    public List<AttributeStr> GetAttrubuteStructList(string? addStr, int occ = 0, bool showtip = false, bool showAddFlag = false) =>
        GetAddonInfoList(addStr, occ).ConvertAll(addon => Helper.Instance.GetAddionStruct(addon, occ, showtip, showAddFlag));

    /// <summary>The fight power of the bonuses, times the rate.</summary>
    public int CaculateFight(IEnumerable<AddonInfo?> addList, int occ, float rate = 1) =>
        (int)(addList.OfType<AddonInfo>().Aggregate(0f, (sum, addon) => sum + AddonInfo.GetAddonAtckValue(addon, occ)) * rate);

    /// <summary>The colour tag of a name of quality 0 to 7; empty for any other.</summary>
    public string GetNameColor(int Quality) => Quality >= 0 && Quality < NameColors.Length ? NameColors[Quality] : "";

    private static BaseAbility TotalsOf(string? text)
    {
        BaseAbility totals = default;
        totals.Parse(text, Player.MainPlayer.Job);
        return totals;
    }
}
