/*
 * Turns snapshots into scene objects and refreshes those already built. The role and monster
 * handlers look the id up first: a hit takes the new data, a miss goes through Create, which
 * registers the object, and then PlaceAndApply, which positions it and hands over the snapshot. A
 * drop that is already built is left alone. Escort companions are built from the escort's template
 * instead of a snapshot.
 */
using com.proto;

namespace Kel;

// From a snapshot to a scene object of the right class.
public sealed partial class GameObjectManager
{
    public void RoleObjectHandler(Snapshot snapshot)
    {
        // The local player is not built here; it takes just the position record, or an empty one
        // when that is missing.
        if (snapshot.id == Player.MainPlayer.ID) Player.MainPlayer.UpdateAbsInfo(snapshot.absInfo ?? new AbsInfo());
        else if (FindMapObject<RoleObject>(snapshot.id) is { } role) role.SetMapObjectData(snapshot);
        else CreateRoleObject(snapshot);
    }

    public RoleObject CreateRoleObject(Snapshot snapshot)
    {
        // A second object under the same id would replace the first in the registry and leave it
        // in the scene unregistered.
        if (FindMapObject<RoleObject>(snapshot.id) is { } known) return known;

        RoleObject role = Create<RoleObject>($"P_{snapshot.id}", "Player", snapshot.id);
        PlaceAndApply(role, snapshot);
        return role;
    }

    public void MonsterObjectHandler(Snapshot snapshot)
    {
        MonsterObject? built = FindMapObject<MonsterObject>(snapshot.id);
        if (built is not null)
        {
            built.SetMapObjectData(snapshot);
        }
        else
        {
            built = CreateOfItsKind(snapshot);
            if (built.MonsterType is MonsterType.MONSTER or MonsterType.BOSS)
                TimeLineManager.Instance.AddMonster2(snapshot.id);
            if (built.MonsterType == MonsterType.NPC) TimeLineManager.Instance.npcID = snapshot.id;
        }

        // Reached by new and refreshed monsters alike, so a refresh can also enter one here.
        if (built is Monster { bNeedCheck: true } talker) needDialogMonsterCache[snapshot.id] = talker;
    }

    public T CreateMonster<T>(Snapshot snapshot) where T : MonsterObject, new()
    {
        if (FindMapObject<T>(snapshot.id) is { } known) return known;

        var kind = (MonsterType)snapshot.monsterType;
        T monster = Create<T>($"M_{kind}_{snapshot.id}", "Monster", snapshot.id);
        // Set before PlaceAndApply, so the kind is known when the snapshot is applied.
        monster.MonsterType = kind;
        monster.sceneID = snapshot.person?.sceneID ?? 0;
        PlaceAndApply(monster, snapshot);
        return monster;
    }

    public void DropObjectHandler(Snapshot snapshot)
    {
        if (FindMapObject<DropObject>(snapshot.id) is null)
            PlaceAndApply(Create<DropObject>("Drop", "Monster", snapshot.id), snapshot);
    }

    /// <summary>Gives a role on an escort quest its companion, unless that walks beside it already.</summary>
    public void CreateBeautyObject(RoleObject? role)
    {
        if (!role.Exists() || EscortTemplateData.GetTemplateByFinishQuestID(role.Attribute.husongtask) is not { } escort) return;

        // The id follows from role and model: role 1001 with model 20 gives 20020. The same pair
        // therefore finds its companion again, while another model normally gives another id. An
        // overflow wraps instead of throwing.
        long id = unchecked(role.ID * escort.q_Model);
        if (FindMapObject<MapObject>(id) is not null) return;

        // No object has the new id, so a companion still present belongs to another escort and
        // must go first.
        if (role.BeautyObject.Exists()) role.BeautyObject.DetroyObject();
        BeautyObject companion = Create<BeautyObject>($"B_{id}", "Default", id);
        companion.SetAvatarID(escort.q_Model);
        companion.SetTarget(role);
        companion.SetData(escort);
    }

    /// <summary>Lets the role's companion come or go, as its escort quest says.</summary>
    internal void UpdateCompanion(RoleObject role)
    {
        if (role.Attribute.husongtask != 0) CreateBeautyObject(role);
        else if (role.BeautyObject.Exists()) role.BeautyObject.DetroyObject();
    }

    private static void PlaceAndApply(MapObject built, Snapshot snapshot)
    {
        snapshot.absInfo ??= new AbsInfo { id = snapshot.id };

        // The object takes its id from the attribute record, and must keep the one under which it is registered.
        (snapshot.person ??= new PlayerAttribute()).id = snapshot.id;
        built.Position = Helper.ConvertVector3(snapshot.absInfo.position).OnGround();
        built.SetMapObjectData(snapshot);
    }

    /// <summary>
    /// Kinds not listed, MONSTER and BOSS among them, become a plain Monster.
    /// </summary>
    private MonsterObject CreateOfItsKind(Snapshot snapshot) => (MonsterType)snapshot.monsterType switch
    {
        MonsterType.NPC => CreateMonster<NPC>(snapshot),
        MonsterType.GATHER => CreateMonster<Gather>(snapshot),
        MonsterType.DOOR => CreateMonster<Door>(snapshot),
        MonsterType.BLOCK => CreateMonster<Block>(snapshot),
        MonsterType.EFFECT => CreateMonster<EffectMonster>(snapshot),
        MonsterType.GRAVESTONE => CreateMonster<GraveStone>(snapshot),
        MonsterType.FLAG => CreateMonster<Flag>(snapshot),
        MonsterType.BOX => CreateMonster<Box>(snapshot),
        _ => CreateMonster<Monster>(snapshot),
    };

    private T Create<T>(string name, string layer, long id) where T : MapObject, new()
    {
        T created = new SceneObject(name, PoolManager.Instance.RootObject).Add<T>();
        created.SetLayer(layer);
        // The id must be set before AddMapObject, which uses it as the key.
        created.ID = id;
        AddMapObject(created);
        return created;
    }
}
