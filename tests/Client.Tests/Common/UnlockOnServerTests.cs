/*
 * Runs the client against the local server: a function the client opens at level 3 has to appear
 * in the character the server holds, where it was absent before.
 */
using Kel.LocalServer;

namespace Kel.Tests;

public sealed class UnlockOnServerTests : ClientTest
{
    private const int WorldChannel = 121;

    [Fact]
    public void The_server_keeps_what_was_unlocked()
    {
        EnterWorld();
        Character saved = Server.Get<RoleFeature>().Players.Single(player => player.Session is not null).Character;
        Assert.DoesNotContain(WorldChannel, saved.OpenedFunctions);

        DataManager.Instance.CheckFunction(NewFunType.LEVEL, 3);
        RunUntil(() => saved.OpenedFunctions.Contains(WorldChannel));
    }
}
