using com.proto;

namespace Kel.LocalServer;

/// <summary>
/// The lists that a client asks for on entering, of things that no role can have yet. They are empty, but the client waits for
/// them. Each answer moves to its feature when that is built.
/// </summary>
public sealed class FirstDataFeature : Feature
{
    private const int StorageCells = 50;

    public override void OnDataWanted(Player player, ReqLoadPlayerDataMessage request)
    {
        if (request.type1 == (int)DataGroup.Escort) player.Send(new ResHuSongInfoMessage());
        if (request.type1 != (int)DataGroup.OnEntering) return;

        player.Send(new ResHeroAllAttributeMessage { heroAttribute = new PlayerAbilityAttribute() });
        player.Send(new ResTaskListMessage());
    }

    [Handles(SessionState.Playing)]
    private void OnBag(Player player, ReqBackpackListMessage request) => player.Send(
        new ResBackpackListMessage { playerid = player.Id, bagType = request.bagType, type = request.type, MaxStorageNumber = StorageCells });

    [Handles(SessionState.Playing)]
    private void OnRewards(Player player, ReqIndexRewardMessage request) => player.Send(new ResIndexRewardMessage { type = request.type });

    [Handles(SessionState.Playing)]
    private void OnAchievements(Player player, ReqAchsMessage request) => player.Send(new ResAchsMessage { type = request.type });

    [Handles(SessionState.Playing)]
    private void OnOpenQuests(Player player, ReqTaskCanAcceptListMessage request) => player.Send(new ResTaskCanAcceptListMessage());

    [Handles(SessionState.Playing)]
    private void OnRelations(Player player, ReqRelationListMessage request) => player.Send(new ResRelationListMessage { type = request.type });
}
