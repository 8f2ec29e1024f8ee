using com.proto;

namespace Kel.LocalServer;

// LATER(welfare): send the real rewards, and delete this file
public sealed class NoWelfareYet : Feature
{
    [Handles(SessionState.Playing)]
    private void OnRewards(Player player, ReqIndexRewardMessage request) => player.Send(new ResIndexRewardMessage { type = request.type });
}
