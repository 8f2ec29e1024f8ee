/*
 * Checks what a player learns by inspecting another one, online and after a lost connection, and
 * how large a bonus a role gets for lagging behind the world level. Look sends the request and
 * takes exactly one answer, so a reply left in the inbox from an earlier step would make it fail.
 */
using com.proto;

namespace Kel.LocalServer.Tests;

public sealed class InspectionTests : ServerTest
{
    [Fact]
    public void A_viewer_hears_when_the_other_leaves_and_can_still_look_afterwards()
    {
        HeadlessClient viewer = InWorld();
        HeadlessClient other = InWorld("守夜");
        Player watched = PlayerOf(other);
        ResSelectPlayerAttributeMessage present = Look(viewer, watched.Id);
        Assert.Equal((true, "守夜", watched.MaxHp), (present.online, present.playerAttribute!.name, present.playerAttribute.maxHp));

        other.Dispose();
        Server.Advance(100); // a role without a connection stays for a while
        // Nobody asked for this one: the server sends it unprompted, and taking it here leaves the
        // inbox empty for the next Look.
        Assert.False(Assert.Single(viewer.Take<ResSelectPlayerAttributeMessage>()).online);

        ResSelectPlayerAttributeMessage away = Look(viewer, watched.Id);
        Assert.Equal(
            (false, watched.MaxHp, present.abilityAttribute!.attackMin),
            (away.online, away.playerAttribute!.maxHp, away.abilityAttribute!.attackMin));

        viewer.Send(new ReqSelectPlayerAttributeMessage { playerID = -5 });
        AssertTold(viewer, InspectionText.NoSuchPlayer);
    }

    /// <summary>
    /// Against a world level of 32, level 19 gets nothing though it lags by 13, level 20 gets 3000
    /// for a gap of 12, level 25 gets 1500 for 7, and level 31 nothing for 1.
    /// </summary>
    [Theory]
    [InlineData(19, 0)]
    [InlineData(20, 3000)]
    [InlineData(25, 1500)]
    [InlineData(31, 0)]
    public void Lagging_behind_the_world_level_earns_a_bonus_from_its_first_level_on(int level, int bonus)
    {
        LevelFeature levels = Server.Get<LevelFeature>();
        foreach (Character bot in Server.Roster.Bots) levels.SetLevel(bot, 32);
        Player player = PlayerOf(InWorld());
        levels.SetLevel(player, level);
        Assert.Equal((32, bonus), (levels.WorldLevel, levels.WorldBonus(player)));
    }

    private static ResSelectPlayerAttributeMessage Look(HeadlessClient viewer, long id)
    {
        viewer.Send(new ReqSelectPlayerAttributeMessage { playerID = id });
        return Assert.Single(viewer.Take<ResSelectPlayerAttributeMessage>());
    }
}
