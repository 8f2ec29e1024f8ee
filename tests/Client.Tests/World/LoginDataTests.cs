/*
 * Checks two messages from the local server after entering the world: a rename, which reaches the
 * role or its guild according to its type, and the world level, which is passed to
 * WorldLevelAction after a request.
 */
using com.proto;

namespace Kel.Tests;

public sealed class LoginDataTests : ClientTest
{
    [Fact]
    public void A_new_name_goes_to_the_role_or_to_its_guild_and_an_empty_one_nowhere()
    {
        EnterWorld();
        Player me = Player.MainPlayer;
        me.SetUnionBaseInfo(new GuildBaseInfo { guildid = 7, name = "旧宗" });
        LocalServer.Player onServer = Server.Get<LocalServer.RoleFeature>().Players[0];
        // The empty names come last, so they would wipe out the new ones if they were applied.
        foreach ((int type, string name) in new[] { (1, "新名"), (2, "新宗"), (1, ""), (2, "") })
            onServer.Send(new ResRenameMessage { type = type, newname = name });
        Frames(2);

        Assert.Equal(("新名", "新名"), (me.DisName, TextOf(UIPlayerInfo.Instance!, "Slider/Label_Name")));
        Assert.Contains("新宗", me.UnionHeadName);
    }

    [Fact]
    public void The_world_level_comes_when_it_is_asked_for()
    {
        EnterWorld();
        long level = 0;
        DelegateManager.WorldLevelAction += reply => level = reply.worldlevel;
        GameObjectManager.Instance.ReqWorldLv();
        Frames(2);

        Assert.True(level > 0);
    }
}
