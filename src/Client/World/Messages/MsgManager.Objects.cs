using com.proto;

namespace Kel;

// The objects of the map come, change and go. The handlers only store and queue, so that a crowd is
// built over several frames.
public sealed partial class MsgManager
{
    /// <summary>Objects built in one frame, at most.</summary>
    public const int sycnLimit = 16;

    private const int MonsterInRoleShape = 24;
    private const float HiddenRoleSeconds = 3;
    private const int MapObjectsChanged = 2;

    private readonly BuildQueue _buildQueue = new();

    private static GameObjectManager Registry => GameObjectManager.Instance;

    [MessageHandler]
    public void ResMapObjectEnterMap(ResMapObjectEnterMapMessage msg)
    {
        if (msg.mapID != SceneManager.Instance.MapOnlyId) return;

        SceneManager.Instance.CurMapType = msg.mapType;
        DelegateManager.ChageUIShow?.Invoke(false);
        Log.Info($"当前地图类型服务器发的为：{msg.mapType}");
        foreach (Snapshot snapshot in msg.mapObjects) Announce(snapshot);
        if (UIManager.Instance.isActiveWindow(UI_ID_ENUM.UIMain)) WindowMain.Instance?.UpdateUI(MapObjectsChanged);
    }

    [MessageHandler]
    public void ResMapObjectExitMapMessage(ResMapObjectExitMapMessage msg)
    {
        foreach (ExitInfo exit in msg.exitInfos)
        {
            _buildQueue.Withdraw(exit.id);
            Registry.DestroyMapObject(exit);
            MagicWeaponManager.Instance.DeleteSceneWeapon(exit.id, false);
        }
    }

    [MessageHandler]
    public void ResMapObjectSyncMessage(ResMapObjectSyncMessage msg)
    {
        foreach (AbsInfo record in msg.absInfos)
        {
            if (Registry.FindMapObject<MapObject>(record.id) is { } built)
            {
                // One that still waits is older, and must not come after this one.
                if (_buildQueue.Withdraw(record.id) is { } older) AbsInfoUpdate(built, older);
                AbsInfoUpdate(built, record);
            }
            else
            {
                KeepFigures(record);
                _buildQueue.Add(record);
            }
        }
    }

    /// <summary>Applies the record to its object, which is built for it if need be.</summary>
    public void SyncHander(AbsInfo absinfo)
    {
        if (Registry.FindMapObject<MapObject>(absinfo.id) is { } built)
        {
            AbsInfoUpdate(built, absinfo);
            return;
        }

        if (absinfo.type == ViewChange.Leaves || Registry.GetMapObjectData(absinfo.id) is not { } snapshot) return;

        Registry.UpdateAbsInfo(snapshot.absInfo, absinfo);
        switch ((ObType)snapshot.type)
        {
            case ObType.Player: Registry.RoleObjectHandler(snapshot); break;
            case ObType.Monster: Registry.MonsterObjectHandler(snapshot); break;
            case ObType.Drop: Registry.DropObjectHandler(snapshot); break;
        }
    }

    public void AbsInfoUpdate(MapObject mo, AbsInfo item)
    {
        if (item.type == ViewChange.Leaves)
        {
            if (mo is not Player) PutOutOfView(mo);
            return;
        }

        if (item.type == ViewChange.Comes)
        {
            mo.CancelDelayDestroy();
            mo.Object.SetActive(true);
            mo.SetPause(false);
            (mo as AnimalObject)?.DropSpentBuffs();
        }

        if (mo.BaseStatus == PersonBaseStatus.STATIC_DIE && IsDead(item))
        {
            Log.Info($"死亡后发出来的消息！{item.status / 1000}");
            return;
        }

        if (!mo.UpdateAbsInfo(item)) _buildQueue.Add(item);
        if (mo is RoleObject role) Registry.UpdateCompanion(role);
        Registry.UpdateAbsInfo(Registry.GetMapObjectData(item.id)?.absInfo, item);
    }

    private static bool IsDead(AbsInfo record) => StateWord.BaseOf(record.status) == PersonBaseStatus.STATIC_DIE;

    // Others are only hidden. A role is costly to keep, but often comes straight back.
    private static void PutOutOfView(MapObject leaving)
    {
        UIManager.Instance.CancelSelectObject(leaving.ID);
        leaving.Object.SetActive(false);
        if (leaving is not RoleObject role) return;

        role.ClearMountState();
        role.DelayDestroy(HiddenRoleSeconds);
    }

    /// <summary>
    /// An object is built from its stored record, which must not keep the figures of an earlier visit.
    /// </summary>
    private static void KeepFigures(AbsInfo record)
    {
        if (record.type != ViewChange.Comes || Registry.GetMapObjectData(record.id)?.absInfo is not { } stored) return;

        stored.hp = record.hp;
        stored.hpMax = record.hpMax;
        stored.speed = record.speed;
        stored.ownerId = record.ownerId;
        stored.avatarId = record.avatarId;
        stored.onlineType = record.onlineType;
    }

    private void Announce(Snapshot incoming)
    {
        if (incoming.monsterType == MonsterInRoleShape) incoming.type = (int)ObType.Player;
        (incoming.absInfo ??= new AbsInfo()).id = incoming.id;

        Snapshot stored = Registry.UpdateAddMapObjectData(incoming);
        AbsInfo record = stored.absInfo!;
        KeepFigures(incoming.absInfo);
        if (stored.id == Player.MainPlayer.ID)
        {
            record.direction = 0;
            Player.MainPlayer.LocalRotation = new Vector3(0, SceneManager.Instance.GetMapRotationY(), 0);

            // A side holds for one map, and nothing else tells the player that it has changed.
            if (incoming.person is { } own) Player.MainPlayer.FightGroup = own.fightGroup;
        }

        // A role that is built already is announced again when it changes its weapon.
        if (incoming.person is { } looks && Registry.FindMapObject<RoleObject>(stored.id) is { } role and not Player)
        {
            role.AddEquipment(looks.equipment);
        }

        // The local player exists already, and lies dead after a reconnect. Whoever else has been built knows of its death:
        // a record that waited would fell it again when it has risen.
        if (!IsDead(record) || stored.id == Player.MainPlayer.ID) _buildQueue.Add(record);
        else if (Registry.FindMapObject<MapObject>(stored.id) is null) _buildQueue.Keep(record);

        if ((ObType)stored.type == ObType.Player
            && stored.person is { } person
            && GoodsTemplateData.FindTemplate(person.fightWeapon) is { } weapon
            && !HumanObject.HidesPets(ofMainRole: person.id == Player.MainPlayer.ID))
        {
            MagicWeaponManager.Instance.AddNewSceneWeapon(person.id, weapon.c_artModelid);
        }
    }

    private void BuildWaitingObjects()
    {
        if (_awaitsGround) return;

        for (int left = Math.Min(sycnLimit, _buildQueue.Count); left > 0; left--)
        {
            if (_buildQueue.Next() is { } record) SyncHander(record);
        }
    }
}
