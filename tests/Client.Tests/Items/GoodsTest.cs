/*
 * Gives the item tests their character and the short ways to act on it. The constructor runs anew
 * for every test, as the test framework creates an instance for each. Do, Send and Use act and
 * then run four frames, so that the server's answer has reached the client when they return. Steps
 * that must happen without frames between them therefore call Server directly.
 */
using com.proto;
using Kel.LocalServer;

namespace Kel.Tests;

/// <summary>A swordsman of level 20 in the world, with the plain sword in its hand and ten salves in its bag.</summary>
public abstract class GoodsTest : PlayerTest
{
    protected const int Salve = 1211027;
    protected const int Stone = 1400001;
    protected const int Bundle = 1230001;
    protected const int PlainSword = 1301100;
    protected const int BlueSword = 1301112;
    protected const int PurpleSword = 1301113;
    protected const int Staff = 1301202;
    protected const int Guardian = 21102003;

    protected GoodsTest()
    {
        EnterWorld();
        Do("level 20");
    }

    protected static GoodsManager Store => GoodsManager.Instance;

    /// <summary>
    /// Looked up by the current player's id at each read, so it follows a change of role.
    /// </summary>
    protected Character OnServer => Server.Roster.Find(Me.ID)!;

    /// <summary>
    /// Expects the kind to be in the bag; the exclamation mark checks nothing.
    /// </summary>
    protected static Goods Held(int kind) => Me.GetGoods(kind)!;

    protected static void Send(IMessage request)
    {
        request.Send();
        Frames(4);
    }

    protected static void Use(Goods item, GoodUseType type = GoodUseType.Use)
    {
        MsgManager.Instance.ReqUseGoodBackpack(item, type);
        Frames(4);
    }

    /// <summary>
    /// Only builds the request for the whole stack; it has no effect until it is passed to Send.
    /// </summary>
    protected static ReqBackpackInOutStoreMessage Move(Goods item, bool intoWarehouse) =>
        new() { goodsId = item.ID, num = item.Amount, type = intoWarehouse ? 1 : 2 };

    protected static UIPackage OpenBag(int mode = BagMode.Bag) =>
        Open<UIPackage>(UI_ID_ENUM.UIPackage, Vector3.Zero, WindowMain.Instance!.Object, true, mode, true, 0, 0);

    protected static bool IsOpen(UI_ID_ENUM id) => UIManager.Instance.isActiveWindow(id);

    protected void Do(string command)
    {
        Server.Execute(command);
        Frames(4);
    }

    protected void Give(int kind, int count = 1) => Do($"give {kind} {count}");

    protected void Gain(int kind, Reason reason)
    {
        Server.Get<BagFeature>().Give(OnServer, [new Amount(kind, 1)], reason);
        Frames(4);
    }

    /// <summary>Loot that was rolled so.</summary>
    protected void GainRolled(int kind, string attributes, string randomAttributes = "")
    {
        BagFeature bag = Server.Get<BagFeature>();
        // The rolled values are set before the piece is given, so the client receives them with
        // it.
        Item piece = bag.Make(new Amount(kind, 1))[0];
        (piece.Attributes, piece.RandomAttributes) = (attributes, randomAttributes);
        bag.Give(OnServer, [piece], Reason.Kill);
        Frames(4);
    }
}
