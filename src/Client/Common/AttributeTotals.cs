using static Kel.EGOODS_ADDON_PRO;

namespace Kel;

/// <summary>The fight attributes that a text of "type_value_max_occupation" entries gives one occupation. Of one type the last entry counts.</summary>
internal sealed class AttributeTotals
{
    // Only the two attacks are ranges; every other attribute has its value in Max.
    private readonly SortedDictionary<EGOODS_ADDON_PRO, (int Min, int Max)> _values = [];

    public AttributeTotals(string? text, int job)
    {
        foreach (string[] fields in PackedText.Entries(text ?? "", ',', '_'))
        {
            var type = (EGOODS_ADDON_PRO)Field(0);
            bool isForOthers = job > 0 && Field(3) > 0 && Field(3) != job;
            if (isForOthers || !IsFightAttribute(type)) continue;

            _values[type] = type is ATTACK or MAGIC_ATTACK ? (Field(1), Math.Max(Field(1), Field(2))) : (0, Field(1));

            int Field(int index) => PackedText.IntOrZero(fields.ElementAtOrDefault(index));
        }
    }

    /// <summary>What is above 0, or above the earlier totals, in the order of the types.</summary>
    public List<AddonInfo> Gains(AttributeTotals? earlier = null) =>
    [
        .. from entry in _values
           let before = earlier?._values.GetValueOrDefault(entry.Key) ?? default
           let gain = new AddonInfo((int)entry.Key, Math.Max(0, entry.Value.Min - before.Min), Math.Max(0, entry.Value.Max - before.Max))
           where gain.min > 0 || gain.max > 0
           select gain,
    ];

    private static bool IsFightAttribute(EGOODS_ADDON_PRO type) =>
        type is (>= MAX_HP and <= SPEED) or (>= PHY_STRIKE and <= EXTRA_DAMAGE) or EXP_RATE or DROP_RATE or (>= ATK_METAL and <= RDC_EARTH);
}
