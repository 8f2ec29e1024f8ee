using com.proto;

namespace Kel.LocalServer;

// LATER(achievements): send the real list, and delete this file
public sealed class NoAchievementsYet : Feature
{
    [Handles(SessionState.Playing)]
    private void OnAchievements(Player player, ReqAchsMessage request) => player.Send(new ResAchsMessage { type = request.type });
}
