/*
 * Checks what one player sees of another: a live record while the other is online, a notice when
 * the other leaves, and a kept record afterwards. Look expects exactly one reply, so the notice
 * has to be taken before the viewer looks again.
 */
using com.proto;

namespace Kel.LocalServer.Tests;

public sealed class InspectionTests : ServerTest
{
    [Fact]
    public void A_viewer_hears_when_the_other_leaves_and_can_still_look_afterwards()
    {
        HeadlessClient viewer = InWorld(), other = InWorld("守夜");
        Player watched = PlayerOf(other);
        ResSelectPlayerAttributeMessage present = Look(viewer, watched.Id);
        Assert.Equal((true, "守夜", watched.MaxHp), (present.online, present.playerAttribute!.name, present.playerAttribute.maxHp));

        other.Dispose();
        Server.Advance(100); // a role without a connection stays for a while
        Assert.False(Assert.Single(viewer.Take<ResSelectPlayerAttributeMessage>()).online);

        ResSelectPlayerAttributeMessage away = Look(viewer, watched.Id);
        // Hit points and attack must match what was seen online, though the role has left by now.
        Assert.Equal((false, watched.MaxHp, present.abilityAttribute!.attackMin), (away.online, away.playerAttribute!.maxHp, away.abilityAttribute!.attackMin));

        viewer.Send(new ReqSelectPlayerAttributeMessage { playerID = -5 });
        AssertTold(viewer, InspectionText.NoSuchPlayer);
    }

    private static ResSelectPlayerAttributeMessage Look(HeadlessClient viewer, long id)
    {
        viewer.Send(new ReqSelectPlayerAttributeMessage { playerID = id });
        return Assert.Single(viewer.Take<ResSelectPlayerAttributeMessage>());
    }
}
