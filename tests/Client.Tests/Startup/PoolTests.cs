/*
 * Exercises the life of pooled objects: taken from a Pool, lent out, given back with BackPool, and
 * dropped with their pool when the map changes. Tests build a pool with Create and borrow through
 * Take, which does what a borrower does after GetObject. The Listener on the template counts the
 * returns that an instance is told of. Destruction takes effect at a frame's end, so tests that
 * look for it run Frames first.
 */
namespace Kel.Tests;

public sealed class PoolTests : EngineTest
{
    private readonly PoolManager _pools;

    public PoolTests() => _pools = new SceneObject("Pools").Add<PoolManager>();

    [Fact]
    public void An_instance_is_parked_once_as_it_came_and_one_that_was_destroyed_is_skipped()
    {
        Pool pool = Create("lamp");
        SceneObject first = Take(pool);
        first.Name = "renamed";
        first.LocalScale = Vector3.Zero;

        first.BackPool();
        // The second return must change nothing: one parked instance and one call of OnBackPool.
        // Parked twice, the same object could be lent to two borrowers.
        first.BackPool();

        Assert.Equal((1, 1), (pool.ParkedCount, first.Get<Listener>()!.Returns));
        Assert.Equal(("lamp", false, Vector3.One), (first.Name, first.ActiveSelf, first.LocalScale));
        Assert.Same(first, Take(pool));

        first.BackPool();
        // Destroyed while it is parked, so the pool still holds it and must pass it over at the
        // next loan.
        first.Destroy();
        Assert.NotSame(first, Take(pool));
    }

    [Fact]
    public void Nested_instances_go_back_to_their_own_pools_before_the_rest_is_destroyed()
    {
        var holder = new SceneObject("holder");
        var plain = new SceneObject("plain", holder);
        SceneObject body = Take(Create("body"));
        SceneObject weapon = Take(Create("weapon"));
        body.SetParent(plain);
        // The chain is holder, plain, body, weapon. Both pooled objects must be lifted out before
        // plain is destroyed, or they would go with it.
        weapon.SetParent(body);

        holder.DestroyChildsPool(destroyAllChildren: true);
        Frames();

        Assert.False(plain.Exists());
        Assert.Equal(["Pools/Pools/body/body", "Pools/Pools/weapon/weapon"], new[] { body.Path, weapon.Path });
    }

    [Fact]
    public void A_map_change_drops_the_flagged_pools_that_the_new_map_has_not_used()
    {
        List<string> released = [];
        _pools.destroyBundle = released.Add;
        Create("unflagged");
        Create("unused").DestroyOnChangeScene = true;
        Create("used").DestroyOnChangeScene = true;
        // Still on loan when its pool is dropped, so it has no pool to return to: BackPool answers
        // false, and the object is gone after the frame.
        SceneObject orphan = Take(_pools.GetPool("unused")!);

        PoolManager.MapModelID = 600;
        // Taken after the map's number has changed, which counts as use by the new map.
        // "unflagged" stays for want of the flag, so "unused" alone is released.
        Take(_pools.GetPool("used")!);
        _pools.Object.Send("OnSceneLoaded");
        Assert.Equal(["unused"], released);
        Assert.False(_pools.BackPool("unused", orphan));

        // The dropped pool is destroyed at the frame's end, which must not cost its successor its place.
        Pool successor = Create("unused");
        Frames();
        Assert.Same(successor, _pools.GetPool("unused"));
        Assert.False(orphan.Exists());
    }

    [Fact]
    public void A_thousand_loans_make_no_object_and_no_garbage()
    {
        Pool pool = Create("lamp");
        // The first loans create the instance and whatever is made only once, so that the measured
        // thousand start warm.
        Lend(10);

        long before = GC.GetAllocatedBytesForCurrentThread();
        Lend(1000);

        // At most 1000 bytes for 1000 loans. An object takes more than one byte, so even one
        // allocation for each loan would break the limit.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 1000);
        Assert.Equal(1, pool.Object.ChildCount);

        void Lend(int times)
        {
            for (int i = 0; i < times; i++) Take(pool).BackPool();
        }
    }

    private Pool Create(string name)
    {
        var template = SceneObject.CreateTemplate("template");
        template.Add<Listener>();
        return _pools.CreatePool(name, template);
    }

    /// <summary>
    /// A parked instance is inactive and hangs below its pool, so the borrower gives it a parent
    /// and switches it on.
    /// </summary>
    private SceneObject Take(Pool pool)
    {
        var instance = (SceneObject)pool.GetObject()!;
        instance.SetParent(_pools.RootObject);
        instance.SetActive(true);
        return instance;
    }

    private sealed class Listener : Component
    {
        public int Returns { get; private set; }

        public void OnBackPool() => Returns++;
    }
}
