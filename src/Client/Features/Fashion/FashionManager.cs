using com.proto;

namespace Kel;

public enum EFashionType
{
    EFT_Cloth = 1,
    EFT_Back = 2,
    EFT_Weapon = 3,
}

/// <summary>What has changed, as <see cref="DelegateManager.FashionDataUpdate"/> tells it.</summary>
public static class FashionNews
{
    public const int List = 0;
    public const int State = 1;
    public const int Cabinet = 3;
}

/// <summary>One colour of one look, as the server has it for the player.</summary>
public sealed class FashionInfo(Fashion record)
{
    public const int Fragments = 41;
    public const int Purchase = 42;

    private const int Attribute = 18;
    private const int LevelKey = 1, RealmKey = 20;

    public readonly Fashion serverFashionInfo = record;
    public readonly FashionTemplate? fashionGoodsData = FashionTemplateData.FindTemplate(record.modelID);

    /// <summary>
    /// This look is worn, in whichever colour. Where each occupation and sex has a model of its own, only
    /// the worn row tells.
    /// </summary>
    public bool isEquip => fashionGoodsData is { } row && (row.q_avatar == getCurModelByType(row.q_type)
        || FashionTemplateData.FindTemplate(getCurIDByType(row.q_type))?.q_avatar == row.q_avatar);

    /// <summary>This very colour is worn.</summary>
    public bool isColor => fashionGoodsData is { } row && row.q_id == getCurIDByType(row.q_type);

    /// <summary>Locked, though all its conditions are met.</summary>
    public bool CanUnlock => !serverFashionInfo.unlock && serverFashionInfo.conditions.TrueForAll(IsMet);

    /// <summary>Locked, though one of its conditions is met. That already marks the tab of its kind.</summary>
    public bool IsBegun => !serverFashionInfo.unlock && serverFashionInfo.conditions.Exists(IsMet);

    public Readiness Unlock => serverFashionInfo.conditions.Find(static condition => !IsMet(condition)) switch
    {
        null => Readiness.Ready,
        { type: Fragments or Purchase, key: var goods, value: var count } => Readiness.Holding(goods, count),
        _ => Readiness.Not(FashionText.ConditionsUnmet),
    };

    public static bool IsMet(AchCondition condition) => ReachedOf(condition) >= condition.value;

    // The server's numbers are as old as its list.
    private static long ReachedOf(AchCondition condition) => (condition.type, condition.key) switch
    {
        (Fragments or Purchase, var goods) => Player.MainPlayer.GetGoodsNum(goods),
        (Attribute, LevelKey) => Player.MainPlayer.Level,
        (Attribute, RealmKey) => Player.MainPlayer.Realm,
        _ => condition.curValue,
    };

    /// <summary>Brings what has been reached up to date. True if something has changed.</summary>
    internal bool Recount()
    {
        bool hasChanged = false;
        foreach (AchCondition condition in serverFashionInfo.conditions)
        {
            if (serverFashionInfo.unlock) continue;

            long reached = ReachedOf(condition);
            hasChanged |= condition.curValue != reached;
            condition.curValue = reached;
        }

        return hasChanged;
    }

    public static int getCurModelByType(int type) => (EFashionType)type switch
    {
        EFashionType.EFT_Cloth => Player.MainPlayer.FashionModelID,
        EFashionType.EFT_Back => Player.MainPlayer.WingModelID,
        EFashionType.EFT_Weapon => Player.MainPlayer.ArtifactWeaponModel,
        _ => 0,
    };

    public static int getCurIDByType(int type) => (EFashionType)type switch
    {
        EFashionType.EFT_Cloth => Player.MainPlayer.FashionID,
        EFashionType.EFT_Back => Player.MainPlayer.WingID,
        EFashionType.EFT_Weapon => Player.MainPlayer.ArtifactWeaponID,
        _ => 0,
    };
}

/// <summary>The player's fashions, locked ones too, and the cabinet that they fill.</summary>
public sealed partial class FashionManager : Singleton<FashionManager>
{
    private const int LooksData = 10;

    /// <summary>Kind → look → colour. A later list replaces entries, and never removes one.</summary>
    public readonly Dictionary<int, OrderedDictionary<int, FashionGroup>> fashionDataCache = [];

    public int treasure;
    public int treLevel;

    /// <summary>What the cabinet's next level costs.</summary>
    public List<PayGood> consumeList = [];

    /// <summary>Whether a look of that kind is on its way.</summary>
    public bool HasBegunAny(EFashionType type)
    {
        // PERF: a tab asks this many times a second.
        if (!fashionDataCache.TryGetValue((int)type, out OrderedDictionary<int, FashionGroup>? looks)) return false;

        foreach ((_, FashionGroup look) in looks)
        {
            foreach ((_, FashionInfo colour) in look)
            {
                if (colour.IsBegun) return true;
            }
        }

        return false;
    }

    /// <summary>Whether one of a look's colours can be unlocked now.</summary>
    public static bool CanUnlockAny(FashionGroup look)
    {
        foreach ((_, FashionInfo colour) in look)
        {
            if (colour.CanUnlock) return true;
        }

        return false;
    }

    /// <summary>Whether the cabinet can rise to its next level.</summary>
    public Readiness CabinetRise
    {
        get
        {
            if (TreasurePavilionTemplateData.FindTemplate(treLevel + 1) is not { } next)
                return Readiness.Not(NotReadyText.AtTop);
            if (treasure < next.q_treasure) return Readiness.Not(FashionText.TreasureNeeded, next.q_treasure);

            return consumeList.Aggregate(
                Readiness.Ready, static (all, cost) => all.Then(Readiness.Holding(cost.index, cost.nNumber)));
        }
    }

    /// <summary>Asks for the looks, which tell how much treasure there is, and for what the cabinet's next level costs.</summary>
    internal static void Fetch()
    {
        GameObjectManager.Instance.ReqLoadData(LooksData);
        MsgManager.Instance.ReqTreasurePavilionMessage(0, (int)FashionWish.CabinetData);
    }

    public static FashionInfo? GetDefaultFashion(FashionGroup group) =>
        group.Values.FirstOrDefault(static fashion => fashion.fashionGoodsData!.q_colrIcon == "")
            ?? group.Values.FirstOrDefault();

    public void SetData(ResFashionListMessage msg)
    {
        treasure = msg.treasure;
        treLevel = msg.treLevel;
        foreach (Fashion record in msg.fashions)
        {
            if (new FashionInfo(record) is not { fashionGoodsData: { } row } fashion) continue;

            OrderedDictionary<int, FashionGroup> looks = fashionDataCache.GetOrCreate(row.q_type);
            looks.TryAdd(record.avatar, []);
            looks[record.avatar][record.modelID] = fashion;
        }
    }

    public override void Clear()
    {
        fashionDataCache.Clear();
        consumeList.Clear();
        treasure = 0;
        treLevel = 0;
        base.Clear();
    }
}
