/*
 * Hands a client's report of a loaded instance to that instance's rules.
 */
using com.proto;

namespace Kel.LocalServer;

public sealed partial class WorldFeature
{
    [Handles(SessionState.Playing)]
    private static void OnInstanceLoaded(Player player, ReqLoadedInstanceMessage request)
    {
        // Ignored before the map has loaded, on open lines, or when the id names another line.
        if (player is { HasLoadedMap: true, Line: { Rules: { } rules } line } && line.Id == request.id)
            rules.OnReady(player);
    }
}
