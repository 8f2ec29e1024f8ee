/*
 * Holds the one object that the player has selected, with the ring around it and its head on the
 * main window, and handles a touch on an object of the map. Changes go through SetSelectObject,
 * which keeps the three in step. The ring loads later than the choice is made, so MoveRing checks
 * on arrival whether it is still wanted.
 */
using com.proto;

namespace Kel;

// What the player has picked in the world.
public sealed partial class UIManager
{
    /// <summary>In metres.</summary>
    public const float SELECTDIS = 20;

    private const float RingMargin = 0.35f;
    private const float TurnWithin = 3;
    private const float TurnHeight = 0.5f;

    private Effect? _ring;

    /// <summary>Counts the effects of the whole world.</summary>
    public EffectManagerObject? EffectManagerObject =>
        PoolManager.Instance.Exists() ? PoolManager.Instance.RootObject.GetOrAdd<EffectManagerObject>() : null;

    /// <summary>
    /// An object that has been destroyed reads as null, so callers needn't check for that.
    /// </summary>
    public MapObject? SelectObject { get => field.Exists() ? field : null; private set; }

    /// <summary>Null, the player, or something that can't be selected clears the selection.</summary>
    public void SetSelectObject(MapObject? obj)
    {
        Player player = Player.MainPlayer;
        MapObject? target = obj.Exists() && obj != player && obj.CanBeSelect(selectObjcet: player) ? obj : null;
        // Picking the same target again keeps its ring. Null must still pass: once the target is
        // destroyed SelectObject is null as well, and its ring would otherwise stay.
        if (target is null || target != SelectObject) MoveRing(target);

        SelectObject = target;
        WindowMain.Instance?.HideSelectHead();
        if (target is not null) WindowMain.Instance?.ShowSelectHead();
    }

    public void CancelSelectObject(long id)
    {
        // A selection that has meanwhile moved to another object is left alone.
        if (SelectObject?.ID == id) SetSelectObject(null);
    }

    public void TouchMonsterObject(MapObject obj)
    {
        Player player = Player.MainPlayer;
        var kind = (MonsterType)obj.Data.monsterType;
        Quest? triggered = QuestManager.Instance.GetQuestByTriggerID(obj.Attribute.sceneID);
        // A quest that takes the click ends it here, so the server gets no touch message; a flag
        // has no other use than that.
        if (triggered?.OnClick(null, EQuestState.Doing, runTo: true) == true || kind == MonsterType.FLAG) return;
        if (kind == MonsterType.GATHER) player.CheckIsRideDownByMonsterType(kind);
        if (kind == MonsterType.GATHER && player.PackegIsFull)
        {
            UINormalTips.ShowNormalTip((int)QuestText.BagFull);
            return;
        }

        SendTouchNPC(obj.ID, kind);
        Vector3 way = player.Position - obj.Position;
        // The height is tested apart from the distance: an NPC 2 away but 0.6 higher doesn't turn.
        if (kind is (MonsterType.NPC or MonsterType.SHOPNPC) && way.Length() < TurnWithin
            && Math.Abs(way.Y) < TurnHeight)
        {
            obj.LookAt(player.Position);
        }
    }

    public void SendTouchNPC(long id, MonsterType type) =>
        new ReqMapObjectClickMessage { type = (int)type, mapObjectID = id }.Send();

    private void MoveRing(MapObject? target)
    {
        _ring?.Destroy();
        _ring = null;
        if (target is null) return;

        // The ring is no ornament, so it shows at any quality setting, and it stays until the next
        // MoveRing destroys it.
        PlayUIEffect(target.GetSelectEffectID(), target.Object, autoDestroy: false, ignoreQualitySetting: true, loadFinish: ring =>
        {
            ring.EffectID = target.GetSelectEffectID();
            // A radius of 0.5 gives a scale of 0.85.
            ring.LocalScale = target.Radius + RingMargin;

            // The choice may have moved on, or away and back, while this one was loading.
            if (SelectObject == target && _ring is null) _ring = ring;
            else ring.Destroy();
        });
    }
}
