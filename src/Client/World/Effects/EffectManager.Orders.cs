/*
 * Queues effects by asset name and starts them from pools. Order looks up the name, begins a pool
 * if no valid one exists, and adds the pair to _orders; LateUpdate walks that list and has Deliver
 * join a pooled body to an Effect and start it. A body without an Effect of its own gets a holder
 * from TakeHolder, which draws on the spares that KeepHolder puts by.
 */
namespace Kel;

// The effects of map objects start at the end of the frame in which they were ordered, or as soon as
// their asset has loaded.
public sealed partial class EffectManager
{
    private readonly List<(EffectOrder Order, string Name)> _orders = [];

    /// <summary>Holders whose effect is over. Only those that no caller has seen are used again.</summary>
    private readonly Stack<Effect> _spareHolders = [];

    public override void LateUpdate()
    {
        // Orders still loading move to the front in their old sequence: with loading, ready,
        // loading, the third goes to slot 1, kept ends at 2 and one entry is cut. An order whose
        // name has no pool is dropped.
        int kept = 0;
        for (int i = 0; i < _orders.Count; i++)
        {
            (EffectOrder order, string name) = _orders[i];
            Pool? pool = PoolManager.Instance.HasThisPool(name) ? PoolManager.Instance.GetPool(name) : null;
            if (pool is { IsLoading: true }) _orders[kept++] = _orders[i];
            else if (pool is not null) Deliver(order, pool);
        }

        _orders.RemoveRange(kept, _orders.Count - kept);
    }

    internal void Order(in EffectOrder order)
    {
        if (EffectTemplateData.GetEffect(order.EffectID) is not { Length: > 0 } name) return;

        bool isLoaded = PoolManager.Instance.HasThisPool(name)
            && PoolManager.Instance.GetPool(name) is { Validity: true };
        if (!isLoaded) StartRoutine(AssetLoader.CreatePool<SceneObject>(name));
        _orders.Add((order, name));
    }

    internal void KeepHolder(Effect holder)
    {
        holder.Object.SetActive(false);
        holder.Object.SetParent(Object, keepWorld: false);
        _spareHolders.Push(holder);
    }

    private void Deliver(in EffectOrder order, Pool pool)
    {
        pool.DestroyOnChangeScene = order.Host is not Player;
        if (pool.GetObject() is not SceneObject body)
        {
            Log.Error("特效未创建出来");
            return;
        }

        // An exception that left this method would skip the RemoveRange in LateUpdate, and
        // delivered orders would start again next frame.
        try
        {
            Effect effect = body.Get<Effect>() ?? TakeHolder(reusable: order.Callback is null);
            effect.Take(body, null);
            order.Start(effect);
        }
        catch (Exception error)
        {
            Faults.Report($"Effect {order.EffectID}", error);
        }
    }

    private Effect TakeHolder(bool reusable)
    {
        if (!reusable || !_spareHolders.TryPop(out Effect? holder)) holder = new SceneObject("Effect").Add<Effect>();
        holder.IsReusable = reusable;
        return holder;
    }
}
