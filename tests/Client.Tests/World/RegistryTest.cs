/*
 * Supplies tests with ready-made protocol messages and hands them to the message hub or the object
 * registry directly, without a network. Record fills the moving part of an object, Thing wraps it
 * into a full snapshot, and Role and Drop vary that. Announce delivers snapshots for the current
 * map; Build also lets time pass and returns the finished object.
 */
using com.proto;
using Snapshot = com.proto.MapObject;

namespace Kel.Tests;

/// <summary>A client that is handed the server's messages about objects by hand.</summary>
public abstract class RegistryTest : ClientTest
{
    protected const int Moth = 380001;
    protected const int Money = 1103001;
    protected const int Idle = 5060;
    protected const int Dead = 75060;

    protected static GameObjectManager Registry => GameObjectManager.Instance;

    protected static MsgManager Hub => MsgManager.Instance;

    /// <summary>
    /// Hit points are 80 of 100, so a test can tell a full bar from an untouched one.
    /// </summary>
    protected static AbsInfo Record(long id, int type = 0, int status = Idle, float x = 5) =>
        new()
        {
            id = id,
            type = type,
            status = status,
            position = new Vector3(x, 0, 5).ToProtoVector3(),
            hp = 80,
            hpMax = 100,
            speed = 5000,
        };

    /// <summary>
    /// The id and the hit points stand in both absInfo and person, so a test that alters one copy
    /// usually has to alter the other. The type inside absInfo is the kind of view change, not the
    /// kind of object.
    /// </summary>
    protected static Snapshot Thing(long id, MonsterType kind = MonsterType.MONSTER, int row = Moth, ObType type = ObType.Monster) => new()
    {
        id = id,
        type = (int)type,
        monsterType = (int)kind,
        absInfo = Record(id, ViewChange.Comes),
        person = new PlayerAttribute { id = id, modelId = row, hp = 80, maxHp = 100, speed = 5000, job = 1, sex = 2 },
    };

    protected static Snapshot Role(long id) => Thing(id, MonsterType.NONE, row: 120, ObType.Player);

    protected static Snapshot Drop(long id) => Thing(id, MonsterType.NONE, Money, ObType.Drop);

    protected static MapObject? Built(long id) => Registry.FindMapObject<MapObject>(id);

    protected static void Announce(params IEnumerable<Snapshot> snapshots)
    {
        var message = new ResMapObjectEnterMapMessage { mapID = SceneManager.Instance.MapOnlyId };
        message.mapObjects.AddRange(snapshots);
        Hub.ResMapObjectEnterMap(message);
    }

    /// <summary>Announces it, and waits until it has been born.</summary>
    protected static T Build<T>(Snapshot snapshot) where T : MapObject
    {
        Announce(snapshot);
        Seconds(1.5f);
        // IsType accepts neither null nor a derived class, so an object that isn't registered
        // after the wait fails here.
        return Assert.IsType<T>(Built(snapshot.id));
    }

    protected static void Sync(AbsInfo record) =>
        Hub.ResMapObjectSyncMessage(new ResMapObjectSyncMessage { absInfos = { record } });

    protected static void Exit(long id, long picker = 0) =>
        Hub.ResMapObjectExitMapMessage(new ResMapObjectExitMapMessage { exitInfos = { new ExitInfo { id = id, tid = picker } } });

    protected static void Change(long id, AttributeCode code, long value, int second = 0, string text = "") =>
        Registry.ResPersonAttributeChangeMessage(new ResPersonAttributeChangeMessage
        {
            personId = id,
            ability = { new AttributeChanged { type = (int)code, value1 = value, changevalue = second, value = text } },
        });
}
