using com.proto;

namespace Kel.LocalServer;

public sealed partial class WorldFeature
{
    // LATER(dungeons): answer with 304102 where the instance has a tracker
    /// <summary>The rules have heard of the load already, and the newcomer's ferry has nothing to track.</summary>
    [Handles(SessionState.Playing)]
    private static void OnInstanceLoaded(Player player, ReqLoadedInstanceMessage request) { }
}
