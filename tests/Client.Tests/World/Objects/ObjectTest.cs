/*
 * Gives the object tests a started client, a walkable field and helpers that make other players
 * without any server. The constructor prepares client and field, Record builds the state a server
 * would send, and Announce registers a role and applies its data. Spawn builds on Announce and
 * waits for the model, so a test picks Announce to see what happens before that and Spawn for a
 * role that is ready.
 */
using com.proto;

namespace Kel.Tests;

/// <summary>The client on a level field of 64 by 64 metres, without a server.</summary>
public abstract class ObjectTest : ClientTest
{
    protected const int Swordswoman = 110;
    protected const int Archer = 420;
    protected const int Mule = 10001;
    protected const int Speed = 5000;

    protected static readonly Vector3 Home = new(10, 0, 10);

    /// <summary>
    /// Counted up before use, so the first role gets 9001 and further roles of the same test get
    /// ids of their own.
    /// </summary>
    private long _lastId = 9000;

    protected ObjectTest()
    {
        StartClient();
        // 128 cells of half a metre make the 64 metres of either side.
        var grid = new WalkGrid(128, 128, 0.5f);
        // One counter runs over the whole grid: the remainder is the column and the quotient the
        // row, so cell 130 is column 2 in row 1.
        for (int cell = 0; cell < grid.Columns * grid.Rows; cell++)
            grid.SetWalkable(cell % grid.Columns, cell / grid.Columns, true);
        new SceneObject("Field").Add<NavSurface>(surface => surface.Mesh = NavMesh.Bake(grid));
    }

    /// <summary>
    /// The record carries no id, since it is handed straight to a role and not looked up. Without
    /// targets the list stays empty.
    /// </summary>
    protected static AbsInfo Record(PersonBaseStatus status, Vector3 position, params Vector3[] targets)
    {
        var record = new AbsInfo { status = StateWord.Of(status), position = position.ToProtoVector3() };
        record.targetPosition.AddRange(targets.Select(target => target.ToProtoVector3()));
        return record;
    }

    /// <summary>The animation state that it shows or is fading to.</summary>
    protected static string Pose(MapObject body) => body.Animator!.NextState ?? body.Animator.CurrentState;

    /// <summary>
    /// Allows 5 centimetres in all three dimensions, so a role left hanging in the air fails too.
    /// </summary>
    protected static void AssertAt(Vector3 place, MapObject body) =>
        Assert.True(Vector3.Distance(place, body.Position) < 0.05f, $"It is at {body.Position}, not at {place}.");

    /// <summary>Another player, whose model has not arrived yet.</summary>
    protected RoleObject Announce(AbsInfo? place = null, Action<PlayerAttribute>? adjust = null)
    {
        var person = new PlayerAttribute
        {
            id = ++_lastId,
            name = "路人",
            job = 1,
            sex = 1,
            modelId = Swordswoman,
            speed = Speed,
            hp = 100,
            maxHp = 100,
            pkState = (int)PkStateType.PEACE,
        };
        // Runs after the defaults, so a test can replace any of them, and before the role is made
        // from the values.
        adjust?.Invoke(person);
        RoleObject role = new SceneObject($"P_{person.id}", PoolManager.Instance.RootObject).Add<RoleObject>();
        role.ID = person.id;
        GameObjectManager.Instance.AddMapObject(role);
        place ??= Record(PersonBaseStatus.STATIC_IDLE, Home);
        role.SetMapObjectData(new com.proto.MapObject { type = (int)ObType.Player, id = person.id, person = person, absInfo = place });
        return role;
    }

    /// <summary>Another player, standing at home with its model and its head display.</summary>
    protected RoleObject Spawn(Action<PlayerAttribute>? adjust = null)
    {
        RoleObject role = Announce(null, adjust);
        // Both are waited for, because either may still be missing after the data has been
        // applied.
        RunUntil(() => role.MainModel is not null && role.HudHead is not null);
        return role;
    }
}
