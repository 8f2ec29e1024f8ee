/*
 * Keeps the mounts, mount tasks and equipment in dictionaries and answers what the player owns.
 * The message handlers in MsgManager replace the contents when a full list arrives, or add a
 * single mount, and call the listeners afterwards, so pages read finished data. It also carries
 * small notes between classes, such as the page to open and a jump that waits for getting off.
 */
using com.proto;

namespace Kel;

public enum MountGetState { NoGet, HaveGet, TimeLimitGet }

/// <summary>The player's mounts and their equipment, as the server last told them.</summary>
public sealed class MountManger : Singleton<MountManger>
{
    public const int AdvancedKind = 1;
    /// <summary>
    /// The endTime of a mount that doesn't run out.
    /// </summary>
    private const long ForGood = -1;

    public readonly Dictionary<int, MountInfomation> ServerMountInfo = [];
    public readonly Dictionary<int, MonuntOtherInfo> ServerOtherInfoDic = [];

    /// <summary>By position: what is unlocked.</summary>
    public readonly Dictionary<int, MountEquipment> ServerMountEquipDic = [];

    public MountUIType defaultShowPageType = MountUIType.ADVANCE;

    /// <summary>The jump button has asked to get off.</summary>
    public bool JumpAfterDownMount;

    /// <summary>The collection page selects this one the next time that it fills.</summary>
    public int CurrentSelectMountID;

    /// <summary>
    /// Zero when no position is unlocked, where Max alone would throw on the empty sequence.
    /// </summary>
    public int CurrentMaxStageEquipPos => ServerMountEquipDic.Keys.DefaultIfEmpty().Max();

    public void SetServerMountData(List<MountInfomation> mounts)
    {
        Refill(ServerMountInfo, mounts, static mount => mount.modelID,
            static id => $"警告：服务器返回了重复的坐骑信息，modelID={id}重复！！！");
        // If several advanced mounts are listed the last one counts; if none is, AdvanceMountId
        // keeps its value.
        foreach (MountInfomation mount in mounts.Where(mount => MountTemplateData.IsAdvanceMount(mount.modelID)))
            Player.MainPlayer.AdvanceMountId = mount.modelID;
    }

    /// <summary>
    /// Adds or replaces one record and leaves AdvanceMountId alone.
    /// </summary>
    public void AddServerMountData(MountInfomation mount) => ServerMountInfo[mount.modelID] = mount;

    public void SetServerOtherInfo(List<MonuntOtherInfo> tasks) =>
        Refill(ServerOtherInfoDic, tasks, static task => task.horseId, static id => $"The task of mount {id} is listed twice");

    public void SetServerMountEquipData(List<MountEquipment> pieces) =>
        Refill(
            ServerMountEquipDic,
            pieces,
            static piece => piece.pos,
            static position => $"Position {position} of the mount's equipment is listed twice");

    /// <summary>
    /// An advanced form counts as owned if it has a record or lies below the present one: with
    /// AdvanceMountId 10005, form 10003 is owned without a record and 10006 is not. Kinds 2 and 3
    /// need a record, whose endTime tells a lasting mount from a timed one. An unknown id is not
    /// owned.
    /// </summary>
    public MountGetState MountGetStateById(int id) =>
        (MountTemplateData.FindTemplate(id)?.q_metamorphose, ServerMountInfo.GetValueOrDefault(id)) switch
        {
            (AdvancedKind, var record) when record is not null || id < Player.MainPlayer.AdvanceMountId => MountGetState.HaveGet,
            (2 or 3, { } record) => record.endTime == ForGood ? MountGetState.HaveGet : MountGetState.TimeLimitGet,
            _ => MountGetState.NoGet,
        };

    /// <summary>
    /// Keyed by q_ID, which must be unique within the kind, or ToDictionary throws.
    /// </summary>
    public Dictionary<int, MountTemplate> GetMountData(int kind) =>
        MountTemplateData.Rows.Where(row => row.q_metamorphose == kind).ToDictionary(row => row.q_ID);

    /// <summary>All but the advanced forms, in the order of the collection.</summary>
    public OrderedDictionary<int, MountTemplate> GetCollectMountData() => new(MountTemplateData.Rows
        .Where(row => row.q_metamorphose != AdvancedKind).OrderBy(row => row.q_index).Select(row => KeyValuePair.Create(row.q_ID, row)));

    /// <summary>Of two records with one key the later counts.</summary>
    private static void Refill<T>(Dictionary<int, T> store, List<T> records, Func<T, int> keyOf, Func<int, string> complaint)
    {
        // Emptied and refilled in place: holders of the dictionary see the new data, and records
        // missing from the list are gone.
        store.Clear();
        foreach (T record in records)
        {
            if (store.ContainsKey(keyOf(record))) Log.Error(complaint(keyOf(record)));
            store[keyOf(record)] = record;
        }
    }
}
