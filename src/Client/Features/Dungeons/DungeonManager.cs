using com.proto;

namespace Kel;

/// <summary>What the server has said of the dungeons, and of the one that the player is in.</summary>
public sealed partial class DungeonManager : Singleton<DungeonManager>
{
    public DungeonListType defaultShowListType = DungeonListType.PERSONAL;

    /// <summary>The dungeon that the list selects when it opens; 0 for its first.</summary>
    public int idWhenMainShow;

    /// <summary>0 outside dungeons.</summary>
    public int CurrentModelId { get; set; }

    public DungeonType CurrentType { get; set; }

    /// <summary>0 while the list is closed.</summary>
    public int CurrentSweepId { get; set; }

    /// <summary>The entries of all lists, by model id.</summary>
    public OrderedDictionary<int, InstanceInfo> InstanceInfoDic { get; } = [];

    public ResInstanceFinishMessage? InstanceFinish { get; set; }

    public ResRealmUpMessage? RealmUpInfo { get; set; }

    public List<int> SelectCardIdList { get; set; } = [];

    /// <summary>Here players fight each other.</summary>
    public bool IsPlayerBattle => CurrentType is DungeonType.BATTLE or DungeonType.TianTiJJC or DungeonType.DFZC;

    /// <summary>The id of this copy of the map; 0 outside instances.</summary>
    public static long CurrentInstanceId => SceneManager.Instance.msgScene.instanceID;

    /// <summary>A quest's mirror has no id, but holds the player as an instance does.</summary>
    public static bool IsOutside =>
        CurrentInstanceId == 0 && (MapType)SceneManager.Instance.msgScene.mapType != MapType.MirrorInstance;

    /// <summary>From one instance there is no way into another.</summary>
    public static Readiness Outside => Readiness.When(IsOutside, DungeonUiText.LeaveFirst);

    public static Readiness Entry(int modelId) => BattleWidgets.Unescorted.Then(Allowance(modelId));

    /// <summary>Whether an entry can be used, be it for a sweep.</summary>
    public static Readiness Allowance(int modelId) => Outside.Then(HasEntry(modelId));

    /// <summary>Whether there is an entry to be used, now or after leaving this place. By the newest record of that dungeon.</summary>
    public static Readiness HasEntry(int modelId) => Instance.InstanceInfoDic.GetValueOrDefault(modelId) is not { } dungeon
        ? Readiness.Not(NotReadyText.Locked)
        : Readiness.FromLevel(dungeon.level)
            .Then(Readiness.When(dungeon.unlock, DungeonUiText.EasierFirst))
            .Then(Readiness.When(dungeon.challengeLeftCount >= 1, NotReadyText.NoneLeftToday))
            .Then(Readiness.Holding(dungeon.costs));

    public override void Clear()
    {
        defaultShowListType = DungeonListType.PERSONAL;
        CurrentType = DungeonType.NONE;
        idWhenMainShow = CurrentModelId = CurrentSweepId = 0;
        InstanceFinish = null;
        RealmUpInfo = null;
        SelectCardIdList = [];
        InstanceInfoDic.Clear();
        base.Clear();
    }

    public void SetInstanceInfoDic(IEnumerable<InstanceInfo> infos)
    {
        foreach (InstanceInfo info in infos) InstanceInfoDic[info.modelID] = info;
    }

    public InstanceInfo? GetInstanceInfoByType(DungeonType type) => GetInstanceListByType(type).FirstOrDefault();

    public List<InstanceInfo> GetInstanceListByType(DungeonType type)
    {
        List<InstanceInfo> found = [.. InstanceInfoDic.Values.Where(info => info.type == (int)type)];
        if (found.Count == 0) Log.Error($"无该类型副本！:{type}");
        return found;
    }
}
