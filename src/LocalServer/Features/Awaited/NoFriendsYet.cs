using com.proto;

namespace Kel.LocalServer;

// LATER(friends): send the real lists, and delete this file
public sealed class NoFriendsYet : Feature
{
    [Handles(SessionState.Playing)]
    private void OnRelations(Player player, ReqRelationListMessage request) => player.Send(new ResRelationListMessage { type = request.type });
}
