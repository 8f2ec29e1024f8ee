/*
 * Sets up a player of level 30 on a test server and gives derived tests short ways to build or
 * send requests about magic weapons, runes and artifacts. Gain supplies the items whose ids these
 * requests need, and Refused checks that a rejected request changes nothing. A derived test that
 * restarts the server must assign Client anew, because Me and the sending helpers go through it.
 */
using com.proto;

namespace Kel.LocalServer.Tests;

/// <summary>A role of level 30 with magic weapons, runes and artifacts to gain.</summary>
public abstract class RelicTest : ServerTest
{
    protected const int Lamp = 1904001, Gourd = 1902001, Sand = 1450001;
    protected const int AttackRune = 2301002;
    protected const int Wings = 1101;

    protected HeadlessClient Client { get; set; }

    protected RelicTest()
    {
        Client = InWorld();
        Server.Execute("level 30");
    }

    /// <summary>
    /// Looked up on each use, so it follows the current client after a restart.
    /// </summary>
    protected Character Me => PlayerOf(Client).Character;

    public override void Dispose()
    {
        // The client goes before the server that the base class owns.
        Client.Dispose();
        base.Dispose();
    }

    protected static ReqWeaponUpLevelMessage Feed(long weapon, int food, long count) =>
        new() { weanponId = weapon, item = { new WeaponUpLevelItem { goodid = food, num = count } } };

    protected static ReqWeaponSkillUpLevelMessage Skills(long weapon, params long[] offered)
    {
        var request = new ReqWeaponSkillUpLevelMessage { weanponId = weapon };
        request.weanpon.AddRange(offered);
        return request;
    }

    protected static ReqWeaponLineUpLevelMessage Formation(params long[] offered)
    {
        var request = new ReqWeaponLineUpLevelMessage();
        request.weanponId.AddRange(offered);
        return request;
    }

    protected static ReqRuneInlayMessage Inlay(long rune, int hole) => new() { runeId = rune, pos = hole };

    protected static ReqArtifactOperMessage Operate(int type, int id, int food = 0) =>
        new() { type = type, id = id, cost = food };

    protected static ReqArtifactMetaOperMessage OperateLook(int type, int id) => new() { type = type, id = id };

    protected void Slot(long weapon) => Client.Send(new ReqUseGoodBackpackMessage { useType = 2, gID = weapon });

    protected bool Resolve(params long[] runes)
    {
        var request = new ReqRuneDecomposeMessage();
        request.runeId.AddRange(runes);
        Client.Send(request);
        // A refusal is answered as well, with success false.
        return Assert.Single(Client.Take<ResRuneDecomposeMessage>()).success;
    }

    protected long Held(int item) => Bag.Count(Me, item);

    protected long Gain(int item)
    {
        Server.Execute($"give {item}");
        // Relies on a new item standing behind older ones of its model in the bag.
        return Me.Bag.Items.Last(held => held.ModelId == item).Id;
    }

    /// <summary>With the reason, and with nothing lost or gained.</summary>
    protected void Refused(IMessage request, Enum reason)
    {
        // Power and the amounts in the bag serve as a fingerprint, so a refusal that still takes a
        // price or changes strength is noticed.
        string before = State();
        Client.Discard();
        Client.Send(request);
        AssertTold(Client, reason);
        Assert.Equal(before, State());

        string State() => $"{Me.Power} {Amount.Join(Me.Bag.Items.Select(item => item.Amount))}";
    }
}
