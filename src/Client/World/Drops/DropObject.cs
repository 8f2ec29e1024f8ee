using System.Collections;
using com.proto;

namespace Kel;

/// <summary>An item that lies on the ground until somebody picks it up or its time is over.</summary>
public sealed class DropObject : PlainBodyObject
{
    private const int CurrencyType = 0;
    private const int PickUpEffect = 4030;
    private const int PickUpEffectSeconds = 3;
    private const float FlightSeconds = 1.5f;
    private const float FlightDegreesASecond = 360;

    /// <summary>On the server's clock; not positive when it lies for ever.</summary>
    private long disappearTime = -1;

    private long ownerID;

    public Goods Goods { get; } = new();

    public override bool IsAlive => true;

    /// <summary>Whether that role may pick it up.</summary>
    public bool IsOwner(long id) => ownerID <= 0 || ownerID == id;

    public override void Update()
    {
        if (disappearTime > 0 && disappearTime < GameApp.ServerTime)
            GameObjectManager.Instance.DestroyMapObject(new ExitInfo { id = ID });
    }

    public override void SetMapObjectData(Snapshot _data)
    {
        if (_data.person is not { } person) return;

        Goods.goodindex = person.modelId;
        if (Goods.GoodsBaseInfo is not { } row) return;

        ownerID = person.ownerID;
        disappearTime = person.disappearTime;
        person.modelId = row.c_dropmodelid;
        base.SetMapObjectData(_data);
        OrgName = DisName = row.DisplayName;
        Goods.GraphicsID = row.c_artModelid;
        SetModelID(row.c_dropmodelid);
    }

    /// <summary>The same few models fall on every map, so their pools stay.</summary>
    public override IEnumerator _LoadModel(string modelName, Action<SceneObject>? callback, Action<Pool>? poolCallback) =>
        base._LoadModel(modelName, callback, static pool => pool.DestroyOnChangeScene = false);

    public override void OnModelLoadSuccess(SceneObject? go)
    {
        base.OnModelLoadSuccess(go);
        if (!go.Exists() || Goods.GoodsBaseInfo is not { } row) return;

        Name = go.Name;
        Play2DSound(row.Type == CurrencyType ? "XT_qianbiluodi" : "XT_wupinluodi");
        if (row.dropEffectID != 0) PlayEffect(row.dropEffectID, Glow, BindPoints.Feet, forcedPlay: false);
        HasHeadUI = true;
    }

    /// <summary>
    /// Lets the item fly to the role that has picked it up, and then go. False when there is nothing to show.
    /// </summary>
    public bool TryFlyTo(RoleObject picker)
    {
        if (!MainModel.Exists() || !PlayManagerEffect(PickUpEffect, only: false, TakeOff, BindPoints.Feet, forcedPlay: false)) return false;

        // No longer registered, it would lie here for ever if the effect never came.
        disappearTime = -1;
        StartTimer(nameof(Destroy), Destroy, PickUpEffectSeconds);
        return true;

        void TakeOff(Effect effect) => GameObjectManager.Instance.StartRoutine(Fly(effect, picker));
    }

    public override void OnDestroy()
    {
        base.OnDestroy();
        Log.Info("销毁凋落物！");
    }

    private static void Glow(Effect effect)
    {
        effect.Loop = true;
        effect.EffectPointType = EffectPointType.BodyPointFollow;
    }

    private IEnumerator Fly(Effect effect, RoleObject picker)
    {
        effect.SetLastTime(PickUpEffectSeconds * 1000);
        effect.Loop = false;
        effect.SkillEffectType = SkillEffectType.NONE;
        SceneObject spark = effect.Object;
        spark.SetParent(PoolManager.Instance.RootObject);
        Object.SetActive(false);

        float speed = picker.Exists()
            ? Vector3.Distance(spark.Position, picker.GetBindPos(BindPoints.Chest).Position) / FlightSeconds
            : 0;
        for (float flown = 0; flown < FlightSeconds && picker.Exists() && effect.Exists(); flown += Time.DeltaTime)
        {
            Vector3 goal = picker.GetBindPos(BindPoints.Chest).Position;
            spark.RotateAround(goal, Vector3.UnitY, FlightDegreesASecond * Time.DeltaTime);
            spark.Position +=
                (goal - spark.Position).Normalized() * Math.Min(speed * Time.DeltaTime, Vector3.Distance(spark.Position, goal));
            yield return null;
        }

        if (effect.Exists()) effect.Destroy();
        if (!IsDestroyed) Destroy();
    }
}
