/*
 * Works on the attributes by their type number instead of by field name. Whole and Share turn a
 * type into a reference to its field, or into a null reference, which Write, GetValueByType,
 * ToList and Combine test for before they touch it. The operators build a new record through
 * Combine, while Parse and ClearNegative change the record they are called on. A new int or float
 * attribute needs a case in Whole or Share, and a type between MAX_HP and RDC_EARTH, to take part
 * in the loops.
 */
using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Runtime.CompilerServices;
using static Kel.EGOODS_ADDON_PRO;

namespace Kel;

// The record as windows use it: read from the tables' texts, added up, compared and listed.
public partial struct BaseAbility
{
    // The sums and products leave the hit points out.
    public static BaseAbility operator +(BaseAbility a, BaseAbility b) =>
        Combine(a, b, static (x, y) => x + y, static (x, y) => x + y);

    /// <summary>What has fallen counts as 0.</summary>
    public static BaseAbility operator -(BaseAbility a, BaseAbility b) =>
        Combine(a, b, static (x, y) => Math.Max(x - y, 0), static (x, y) => Math.Max(x - y, 0));

    /// <summary>
    /// Multiplies field by field; a negative product becomes 0, so 3 times -2 gives 0.
    /// </summary>
    public static BaseAbility operator *(BaseAbility a, BaseAbility b) =>
        Combine(a, b, static (x, y) => Math.Max(x * y, 0), static (x, y) => Math.Max(x * y, 0));

    /// <summary>
    /// Combine wants two records, so a is passed twice and the second value ignored. Whole numbers
    /// are cut towards 0: 7 times 0.5 gives 3. Negative values stay negative here.
    /// </summary>
    public static BaseAbility operator *(BaseAbility a, float factor) =>
        Combine(a, a, (x, _) => (int)(x * factor), (x, _) => x * factor);

    /// <summary>Writes the entries of "type_value_max_job,…"; of one type the last counts.</summary>
    /// <param name="job">0 takes the entries of all occupations.</param>
    public void Parse(string? str, int job)
    {
        // Nothing is cleared beforehand, so types that the text doesn't name keep their values; a
        // null text changes nothing.
        foreach (string[] fields in PackedText.Entries(str ?? "", ',', '_'))
        {
            // With job 2, an entry whose fourth field is 1 is skipped; one with 2, with 0 or
            // without that field is taken.
            bool isForOthers = job > 0 && Field(3) > 0 && Field(3) != job;
            // Type and value are required. A missing max reads as 0, which Write raises to the
            // value for an attack.
            if (fields.Length >= 2 && !isForOthers) Write((EGOODS_ADDON_PRO)Field(0), Field(1), Field(2));

            int Field(int index) => PackedText.IntOrZero(fields.ElementAtOrDefault(index));
        }
    }

    /// <summary>Raises all but the hit points to 0.</summary>
    public void ClearNegative() => this = (this - default(BaseAbility)) with { Hp = Hp, MaxHp = MaxHp };

    /// <summary>Of an attack its lower end; empty for a type that the record lacks.</summary>
    public string GetValueByType(int type)
    {
        var kind = (EGOODS_ADDON_PRO)type;
        // Hit points are long and have no case in Whole or Share, so they must be answered first.
        if (kind is HP or MAX_HP) return $"{(kind == HP ? Hp : MaxHp)}";
        if (!Unsafe.IsNullRef(ref Whole(kind))) return $"{Whole(kind)}";
        // At most seven significant digits, with a point as the decimal sign whatever the user's
        // language.
        return Unsafe.IsNullRef(ref Share(kind)) ? "" : Share(kind).ToString("G7", CultureInfo.InvariantCulture);
    }

    /// <summary>
    /// What is above 0, in the order of the types. Only the attacks are ranges; the others have their value in max.
    /// </summary>
    public List<AddonInfo> ToList()
    {
        List<AddonInfo> addons = [];
        // Relies on the enum's order: types outside these two ends aren't listed. A number in
        // between without a field yields 0 and drops out below.
        for (EGOODS_ADDON_PRO kind = MAX_HP; kind <= RDC_EARTH; kind++)
        {
            (int min, double max) = kind switch
            {
                MAX_HP => (0, MaxHp),
                HP => (0, Hp),
                ATTACK => (AttackMin, AttackMax),
                MAGIC_ATTACK => (MagicAttackMin, MagicAttackMax),
                _ when !Unsafe.IsNullRef(ref Whole(kind)) => (0, Whole(kind)),
                _ => (0, Unsafe.IsNullRef(ref Share(kind)) ? 0d : Share(kind)),
            };
            // A double holds both the long and the float values. The fraction is cut after the
            // test: 12.7 is listed with 12.
            if (min > 0 || max > 0) addons.Add(new AddonInfo((int)kind, min, (int)(long)max));
        }

        return addons;
    }

    /// <summary>
    /// Whole numbers are passed as long, so that a sum or product of two ints can't overflow before
    /// the cast back. Hp and MaxHp stay 0 in the result, which is why ClearNegative puts them back.
    /// </summary>
    private static BaseAbility Combine(BaseAbility a, BaseAbility b, Func<long, long, long> whole, Func<float, float, float> share)
    {
        // These are the fields that the loop below can't reach, as neither Whole nor Share returns
        // them.
        var result = new BaseAbility
        {
            AttackMax = (int)whole(a.AttackMax, b.AttackMax),
            MagicAttackMax = (int)whole(a.MagicAttackMax, b.MagicAttackMax),
            SkillTime = (int)whole(a.SkillTime, b.SkillTime),
            Fight = whole(a.Fight, b.Fight),
            Hr = share(a.Hr, b.Hr),
            MagicHr = share(a.MagicHr, b.MagicHr),
            Thorns = share(a.Thorns, b.Thorns),
            MagicThorns = share(a.MagicThorns, b.MagicThorns),
        };
        for (EGOODS_ADDON_PRO kind = MAX_HP; kind <= RDC_EARTH; kind++)
        {
            // Whether a type has a field depends on the type alone, so testing a also covers b and
            // the result.
            if (!Unsafe.IsNullRef(ref a.Whole(kind))) result.Whole(kind) = (int)whole(a.Whole(kind), b.Whole(kind));
            else if (!Unsafe.IsNullRef(ref a.Share(kind))) result.Share(kind) = share(a.Share(kind), b.Share(kind));
        }

        return result;
    }

    /// <summary>
    /// Overwrites and doesn't add. Apart from the attacks, max is ignored; a type without a field
    /// is passed over.
    /// </summary>
    private void Write(EGOODS_ADDON_PRO kind, int value, int max)
    {
        // The attacks come before the general case, since Whole knows just their lower end.
        if (kind == ATTACK)
        {
            AttackMin = value;
            // Keeps the range in order: value 10 with max 0 becomes 10 to 10.
            AttackMax = Math.Max(value, max);
        }
        else if (kind == MAGIC_ATTACK)
        {
            MagicAttackMin = value;
            MagicAttackMax = Math.Max(value, max);
        }
        else if (kind == HP) Hp = value;
        else if (kind == MAX_HP) MaxHp = value;
        else if (!Unsafe.IsNullRef(ref Whole(kind))) Whole(kind) = value;
        else if (!Unsafe.IsNullRef(ref Share(kind))) Share(kind) = value;
    }

    /// <summary>The integer field of that type, or a null reference.</summary>
    [UnscopedRef]
    private ref int Whole(EGOODS_ADDON_PRO kind)
    {
        // The reference leads into this very record, so assigning to the result writes the field.
        // UnscopedRef is what lets a struct hand out a reference to its own field.
        switch (kind)
        {
            case ATTACK: return ref AttackMin;
            case MAGIC_ATTACK: return ref MagicAttackMin;
            case DEFENCE: return ref Defence;
            case MAGIC_DEFENCE: return ref MagicDefence;
            case HIT: return ref Hit;
            case DODGE: return ref Dodge;
            case CRIT: return ref Crit;
            case TOUGHNESS: return ref Toughness;
            case STR_CRIT: return ref StrCrit;
            case RE_STR_CRIT: return ref ReStrCrit;
            case SPEED: return ref Speed;
            case EXTRA_DAMAGE: return ref ExtraDamage;
            case EXP_RATE: return ref ExpRate;
            case DROP_RATE: return ref DropRate;
            case ATK_METAL: return ref AtkMetal;
            case ATK_WOOD: return ref AtkWood;
            case ATK_WATER: return ref AtkWater;
            case ATK_FIRE: return ref AtkFire;
            case ATK_EARTH: return ref AtkEarth;
            case RES_METAL: return ref ResMetal;
            case RES_WOOD: return ref ResWood;
            case RES_WATER: return ref ResWater;
            case RES_FIER: return ref ResFire;
            case RES_EARTH: return ref ResEarth;
            case DMG_METAL: return ref DmgMetal;
            case DMG_WOOD: return ref DmgWood;
            case DMG_WATER: return ref DmgWater;
            case DMG_FIRE: return ref DmgFire;
            case DMG_EARTH: return ref DmgEarth;
            case RDC_METAL: return ref RdcMetal;
            case RDC_WOOD: return ref RdcWood;
            case RDC_WATER: return ref RdcWater;
            case RDC_FIRE: return ref RdcFire;
            case RDC_EARTH: return ref RdcEarth;
            // Reading or writing through this would throw; callers must ask Unsafe.IsNullRef
            // first.
            default: return ref Unsafe.NullRef<int>();
        }
    }

    /// <summary>The float field of that type, or a null reference.</summary>
    [UnscopedRef]
    private ref float Share(EGOODS_ADDON_PRO kind)
    {
        // Asked after Whole has found nothing; no type has a case in both.
        switch (kind)
        {
            case DRAINS: return ref Drains;
            case PHY_STRIKE: return ref PhyStrike;
            case MAGIC_STRIKE: return ref MagicStrike;
            case PHY_RESIST: return ref PhyResist;
            case MAGIC_RESIST: return ref MagicResist;
            case PHY_DEEP: return ref PhyDeep;
            case MAGIC_DEEP: return ref MagicDeep;
            case PHY_REDICE: return ref PhyReduce;
            case MAGIC_REDICE: return ref MagicReduce;
            default: return ref Unsafe.NullRef<float>();
        }
    }
}
