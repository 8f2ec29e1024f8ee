using com.proto;

namespace Kel;

// The skill buttons and the settings of the automatic fight.
public sealed partial class Player
{
    private const int AllRanges = 7;
    private const int AllQualities = 31;
    private const int GreenAlone = 1;

    public Dictionary<HotKetType, int> HotKey_ { get; } = [];

    /// <summary>A role that has never chosen has all three, of which the widest counts.</summary>
    public HuntingRange HuntingRange => (HuntingRange)GetHotkey(HotKetType.AutoFightDis) switch
    {
        var ranges when ranges.HasFlag(HuntingRange.WholeMap) => HuntingRange.WholeMap,
        var ranges when ranges.HasFlag(HuntingRange.AroundStart) => HuntingRange.AroundStart,
        _ => HuntingRange.Nearby,
    };

    public int GetHotkey(HotKetType key) => HotKey_.GetValueOrDefault(key);

    public void SetHotKey(HotKetType key, int value) => HotKey_[key] = value;

    public override void SetHotKey(int type, int keyValue) => SetHotKey((HotKetType)type, keyValue);

    public void OnSetHotkey(List<HotKey> hotKeys)
    {
        foreach (HotKey hotKey in hotKeys) SetHotKey(hotKey.key, hotKey.value);
        SetDefaultHotKey();
    }

    /// <summary>Has the server keep the whole table.</summary>
    public void SendHotKeys()
    {
        var request = new ReqPlayerHotkeyMessage();
        request.hotKey.AddRange(HotKey_.Select(entry => new HotKey { key = (int)entry.Key, value = entry.Value }));
        request.Send();
    }

    public void SetDefaultHotKey()
    {
        HotKey_.TryAdd(HotKetType.Fightautomed, 1);
        HotKey_.TryAdd(HotKetType.DailyQuest, 0);
        HotKey_.TryAdd(HotKetType.AutoRecoverHp, Helper.Instance.GlobalConfigIntValue("AutoRecoverHp"));
        HotKey_.TryAdd(HotKetType.DefautGoodID, Helper.Instance.GlobalConfigIntValue("DefautGoodID"));
        HotKey_.TryAdd(HotKetType.AutoFightHero, Helper.Instance.GlobalConfigIntValue("AutoChangeHero"));
        HotKey_.TryAdd(HotKetType.AutoOnHook, Helper.Instance.GlobalConfigIntValue("AutoOnHook"));
        if (GetHotkey(HotKetType.AutoFightDis) is <= 0 or > AllRanges) SetHotKey(HotKetType.AutoFightDis, AllRanges);

        // Green alone can't be chosen, but an earlier settings page has left it with many roles.
        if (GetHotkey(HotKetType.AutoResolveType) is <= GreenAlone or > AllQualities)
            SetHotKey(HotKetType.AutoResolveType, 0);
    }
}
